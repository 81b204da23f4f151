/*
 * Turns taps on registered buttons into calls of the cell's delegate, with the button's tag
 * telling which one was tapped.
 */
#include "Classes/ui/lists/list_table_cell.h"

#include "Classes/ui/buttons/single_button.h"

void QZListTableCell::setEnabled(bool enabled) {
  // Reaches direct children only; controls nested deeper aren't switched here.
  for (const auto& child : getChildren())
    if (auto* control = dynamic_cast<Control*>(child.get())) control->setEnabled(enabled);
}

QZSingleButton* QZListTableCell::element(QZSingleButton* button) {
  button->swallowTouches(false);
  button->getCore()->onTap({this, &QZListTableCell::tapped});
  return button;
}

void QZListTableCell::tapped(Object* item) {
  if (auto* delegate = getCellDelegate()) delegate->onTouchByCellElement(this, static_cast<Node*>(item)->getTag());
}
