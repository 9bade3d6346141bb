package com.quorvelin.employee;

import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {}
