#pragma once
#include "Classes/ui/layout/layout.h"

/// Creates a button for the altar's pages. It is grey while disabled.
inline QZSingleButton* altarButton(std::string_view plate, Size size, std::string_view title,
                                   QZSingleButton::Handler onTap) {
  auto* button =
      QZSingleButton::createWithDarkenSelectedEffect(0, ui::patch(plate, size), ui::picture(title), std::move(onTap));
  button->setLabelOffset({0, 3});
  button->useDesaturationDisableEffect(true);
  return button;
}
