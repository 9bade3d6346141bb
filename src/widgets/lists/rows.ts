/** An icon is one of ionicons', imported by name, so that only those in use travel with the app. */
type Icon = string

/** A row of `QuorvelinNavigationList`. */
export interface NavigationListItem {
  /** A section's title instead of an entry; `class` applies to these only. */
  divider?: boolean
  class?: string
  title?: string
  /** The colour of a dot before the title, such as "pending-bubble". */
  bubble?: string
  titleClass?: string
  leftIcon?: Icon
  /** The address of a picture. */
  leftImg?: string
  leftImgClass?: string
  name?: string
  /** Sets the name of a request off from its details. */
  itemRequest?: boolean
  /** Markup, each text on a line of its own. */
  smallText?: string[]
  status?: string
  statusDesc?: string
  rightText?: string | number
  /** "badge badge-light" for a grey badge; red without it. */
  rightTextClass?: string
  rightIcon?: Icon
  action?: () => void
}

/** A row of `QuorvelinListData`. */
export interface ListDataItem {
  id?: string
  class?: string
  /** A section's title; such a row shows nothing else but its `rightAction`. */
  title?: string
  rightAction?: { rightIcon: Icon; action: () => void }
  strongDesc?: string
  leftIcon?: Icon
  data?: string
  /** Markup, with which a text of the company can be shown too. */
  smallText?: string
  rightIcon?: Icon
  /** Buttons that open a call, a message or a mail. */
  aTag?: { href: string; btnClass?: string; iconClass: Icon }[]
  action?: () => void
}

export interface CardListItem {
  title: { leftValue: string; rightValue?: string }
  /** With `bubble`, the approved value stands at the left and the pending one at the right. */
  content: { bubble?: boolean; leftValue: string; rightValue?: string }[]
  navigate: () => void
}

/** What an option shows or stands for: the field that its list was told to look at. */
export const fieldOf = (option: object, name?: string): unknown =>
  name && (option as Record<string, unknown>)[name]
