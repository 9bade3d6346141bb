const colors: Record<string, string | undefined> = {
  restaurant_check: '#ff980e',
  nursery_check: '#528dcb',
  transport_check: '#5aae25',
  health_insurance: '#03a9f4',
}

/** By which the cards of a product are known; kinds of a company's own have no picture. */
export const productLook = (code = '') => ({
  color: colors[code] ?? '#fc5700',
  picture: colors[code] && `/img/flex_payments/${code}.svg`,
})
