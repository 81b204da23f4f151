/*
 * Puts an enlarged bonus strip into the middle of a framed window, filled once when the window is
 * created.
 */
#include "Classes/boards/pets/growth/suit_window.h"

#include "Classes/boards/pets/growth/suit_strip.h"

bool QZPetSuitBenefitLayer::init(const Pet* pet) {
  if (!initWithFrameSize({290, 160})) return false;
  auto* strip = QZPetSuitBenefitLayerVer2::create();
  strip->setScale(1.3f);
  strip->show(pet);
  ui::lay(getWindowNode(), {{strip, ui::at(ui::kCentre).by(ui::kCentre)}});
  return true;
}
