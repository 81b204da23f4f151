/*
 * Builds the night scene around the name of a place that the meadow passes in. The diary's text is
 * kept in the settings, not in the scene, so it is there again when a later camp is made. The way
 * back is a fade to a new meadow.
 */
#include "tests/showcase/camp.h"

#include "engine/controls/edit_box.h"
#include "engine/draw/nine_patch.h"
#include "engine/figures/particle_system.h"
#include "engine/files/settings.h"
#include "engine/stage/director.h"
#include "engine/stage/transition.h"
#include "tests/showcase/meadow.h"
#include "tests/showcase/things.h"

namespace showcase {

using namespace engine;

namespace {

/// An edit box that saves its text.
class Diary : public EditBox, public EditBoxDelegate {
 public:
  using EditBox::init;
  bool init() override {
    if (!EditBox::init({220, 34}, NinePatch::create("panel.png"))) return false;
    setFontColor({80, 37, 5});
    setMaxLength(12);
    setString(settings().getText("diary", "点这里写日记"));
    // The box is its own delegate, so its editing events arrive at the two methods below.
    setDelegate(this);
    return true;
  }
  // Only the box is emptied here; the saved text stays until editBoxReturn() overwrites it.
  void editBoxEditingDidBegin(EditBox*) override { setString(""); }
  void editBoxReturn(EditBox*) override { settings().setText("diary", getString()); }
};

}  // namespace

bool Camp::init(const std::string& place) {
  addLandscape(*this, {10, 14, 40}, {60, 50, 90}, {90, 90, 140});
  addChild(title(place, {240, 285}));
  auto* fighter = knight("red", "strike");
  fighter->setPosition(130, 50);
  addChild(fighter);
  auto* fire = ParticleSystem::create("spark.plist");
  fire->setPosition(250, 45);
  addChild(fire);
  auto* diary = make<Diary>();
  diary->setPosition({240, 215});
  addChild(diary);
  addChild(button("回去", {400, 40}, {this, &Camp::goBack}));
  return true;
}

void Camp::goBack(Object*) { director().replaceScene(FadeTransition::create(1, make<Meadow>())); }

}  // namespace showcase
