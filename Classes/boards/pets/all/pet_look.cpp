/*
 * Builds the framed picture of a pet and the row descriptions for bars that several pet boards
 * share.
 */
#include "Classes/boards/pets/all/pet_look.h"

#include "Classes/pets/body/pet_figure.h"
#include "Classes/pets/pet.h"
#include "Classes/pictures/skeleton_animation.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

Node* createPetIcon(const Pet& pet) {
  constexpr Color kElite{250, 230, 0}, kPlain{220, 220, 220};
  constexpr float kRoom = 66;
  Node *frame = patch("frm_common_obj_bg.png", {81, 81}), *kind = patch("frm_center_mark.png", {60, 15});
  lay(*kind, {{pet.getIsElite() ? text("品质:宝宝", {11, kElite}) : text("品质:普通 ", {11, kPlain}), at(kCentre)}});
  // A pet without a figure still gets the frame and the mark.
  if (Node* figure = createPetFigure(pet.getPetID())) {
    shrinkTo(*figure, kRoom, kRoom);
    // The figure goes half its scaled height below the centre, plus 4: one that is 60 high after
    // shrinking is placed at 4 - 30 = -26.
    lay(*frame, {{figure, at(kCentre, 0, 4 - figure->getContentSize().height * figure->getScaleY() / 2)}});
  }
  lay(*frame, {{kind, at(kBottom, 0, 10)}});
  return frame;
}

const std::vector<ValueBar>& innateValueBars() {
  // Built at the first call and kept, so the returned reference stays valid. The qualifications
  // are copied, and the shared list isn't extended.
  static const std::vector<ValueBar> bars = [] {
    std::vector<ValueBar> all = ValueBars::kQualifications;
    all.push_back({"寿       命", &Pet::getLifeTime, [](const Pet&) { return Pet::MAX_LIFE; }});
    return all;
  }();
  return bars;
}

const std::vector<ValueBar>& experienceBar() {
  static const std::vector<ValueBar> bar{{"经验", &Pet::getEXP, &Pet::getEXPBase}};
  return bar;
}
