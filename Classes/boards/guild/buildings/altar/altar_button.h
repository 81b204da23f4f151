#pragma once
#include "Classes/ui/layout/layout.h"

/// The altar's buttons are smaller than their plates, and grey while they can't be used.
inline QZSingleButton* altarButton(std::string_view plate, Size size, std::string_view title,
                                   QZSingleButton::Handler onTap) {
  auto* button =
      QZSingleButton::createWithDarkenSelectedEffect(0, ui::patch(plate, size), ui::picture(title), std::move(onTap));
  button->setLabelOffset({0, 3});
  button->useDesaturationDisableEffect(true);
  return button;
}
