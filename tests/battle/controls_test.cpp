/*
 * Feeds touches and keys to the controls of a fight and compares the events they raise. The
 * fixture is the delegate: `heard` collects the number of each event, and "r" with the unit for
 * each released button, until `hear` returns and clears them. So an empty string means that
 * nothing was reported since the last call. The events of the pad and of the arrow keys share the
 * same numbers, where 26 is reported once no direction is held.
 */
#include "Classes/battle/controls/joystick_layer.h"
#include "engine/platform/keys.h"
#include "tests/battle/stage.h"

namespace {

struct ControlsTest : FightStage, QZJoystickUnitDelegate {
  ~ControlsTest() override { scene->removeAllChildren(); }  // the controls must be destroyed before the delegate
  void raiseJoyStickEvent(int, int event) override { heard += std::to_string(event) + ' '; }
  void joyStickButtonReleased(int unit) override { heard += 'r' + std::to_string(unit) + ' '; }
  std::string hear() { return std::exchange(heard, ""); }
  void key(const char* name, bool down = true) { events().post(down ? kKeyDown : kKeyUp, box(name)); }
  QZJoystickLayer* put(DIRECTION_CONTROL_TYPE type, unsigned openSlots = 4) {
    auto* controls = QZJoystickLayer::create(type, openSlots, this);
    show(controls);
    return controls;
  }
  std::string heard;
};

TEST_F(ControlsTest, PadReportsEachNewDirectionOnce) {
  QZJoystickLayer* controls = put(SKILLS_AROUND_ATTACK);
  const Point middle = middleOf(controls->getChildByTag(UNIT_PAD));
  press(middle);
  EXPECT_EQ(hear(), "");
  // Pushes are measured from the middle of the pad. A short push and a long one to the right
  // differ (12 and 20), while changes within the same direction, or beyond the edge of the pad,
  // report nothing.
  const struct {
    Point push;
    const char* heard;
  } steps[] = {{{15, 0}, "12 "},  {{16, 1}, ""},    {{60, 0}, "20 "},   {{200, 0}, ""},
               {{40, 40}, "19 "}, {{0, 50}, "18 "}, {{-40, 40}, "25 "}, {{-50, 0}, "24 "},
               {{0, -50}, "22 "}, {{1, 1}, "26 "},  {{-50, 0}, "24 "}};
  for (const auto& [push, expected] : steps) {
    move(middle + push);
    EXPECT_EQ(hear(), expected) << push.x << ", " << push.y;
  }
  EXPECT_EQ(controls->getDirection(), 24);
  controls->setEnabled(false);
  move(middle + Point{50, 0});
  EXPECT_EQ(hear(), "26 ");
  controls->setEnabled(true);  // the finger was never lifted
  EXPECT_EQ(hear(), "20 ");
  // The second finger stays silent while the first is down. Lifting the first gives 26, moving the
  // second to the left gives 24, and lifting that one gives 26 again.
  director().touches().began(2, middle);  // a rolling finger is reported as a new one first
  EXPECT_EQ(hear(), "");
  release(middle);
  director().touches().moved(2, middle - Point{50, 0});
  director().touches().ended(2, middle);
  EXPECT_EQ(hear(), "26 24 26 ");
}

TEST_F(ControlsTest, ButtonsReactWhenTheFingerLands) {
  // Only two slots are open.
  QZJoystickLayer* controls = put(SKILLS_AROUND_ATTACK, 2);
  const auto unit = [&](int tag) { return middleOf(controls->getChildByTag(tag)); };
  press(unit(UNIT_ATTACK));
  EXPECT_EQ(hear(), "1 ");
  EXPECT_TRUE(controls->isHeld(UNIT_ATTACK));
  release(unit(UNIT_ATTACK));
  EXPECT_EQ(hear(), "r-120 ");
  EXPECT_FALSE(controls->isHeld(UNIT_ATTACK));

  tap(unit(UNIT_SKILL));  // an empty button
  tap(unit(UNIT_HYPER));  // a hidden button
  EXPECT_EQ(hear(), "");
  controls->setUnitVisible(UNIT_HYPER, true);
  tap(unit(UNIT_HYPER));
  EXPECT_EQ(hear(), "2 r-125 ");

  press(unit(UNIT_JUMP));
  controls->setEnabled(false);
  EXPECT_EQ(hear(), "0 r-121 ");  // disabling the controls releases everything
  tap(unit(UNIT_ATTACK));
  EXPECT_EQ(hear(), "");

  press(unit(UNIT_ATTACK));
  // The first `true` changes nothing, `false` releases the button, and the last `true` presses it
  // again for the finger that still rests there.
  for (const bool enabled : {true, false, true}) controls->setEnabled(enabled);
  EXPECT_EQ(hear(), "1 r-120 1 ");  // the finger was never lifted
}

TEST_F(ControlsTest, ControlsThatCoverAFighterBecomeTransparent) {
  QZJoystickLayer* controls = put(SKILLS_AROUND_ATTACK);
  const Node &pad = *controls->getChildByTag(UNIT_PAD), &attack = *controls->getChildByTag(UNIT_ATTACK);
  const Point feet = middleOf(&pad);
  // Calls the check for ten frames, so that the fading can get far enough. The area passed in
  // belongs to one control at a time, and only that of the pad contains the feet.
  const auto look = [&](bool isSomebodyThere) {
    for (int frames = 0; frames < 10; ++frames)
      controls->showWhoIsBehind([&](const Rect& place) { return isSomebodyThere && place.contains(feet); });
  };
  look(true);
  EXPECT_LT(pad.getChildren()[0]->getDisplayedOpacity(), 128);
  EXPECT_EQ(attack.getOpacity(), 255);
  look(false);
  EXPECT_EQ(pad.getOpacity(), 255);
}

TEST_F(ControlsTest, KeysWorkLikeTheControls) {
  for (const auto type : {SKILLS_AROUND_ATTACK, SKILLS_IN_A_ROW}) {
    QZJoystickLayer* controls = put(type);
    key("right");
    key("right");  // held keys are repeated
    key("up");
    key("right", false);
    key("up", false);
    // Right gives 20, up added to it 19, up alone 18, and no key 26. The repeated press adds
    // nothing.
    EXPECT_EQ(hear(), "20 19 18 26 ");
    key("attack");
    EXPECT_TRUE(controls->isHeld(UNIT_ATTACK));
    key("attack", false);
    EXPECT_EQ(hear(), "1 r-120 ");
    key("skill1");
    EXPECT_EQ(hear(), "");

    key("left");
    controls->setEnabled(false);
    EXPECT_EQ(hear(), "24 26 ");
    controls->setEnabled(true);  // the key was never released
    EXPECT_EQ(hear(), "24 ");
    // Disturbed controls turn left into right: the held key changes from 24 to 20 at once, letting
    // go gives 26, pressing left again gives 20, and the end of the disturbance restores 24.
    controls->setDisturbed(true);  // the direction changes at once, and back again
    key("left", false);
    key("left");
    controls->setDisturbed(false);
    EXPECT_EQ(hear(), "20 26 20 24 ");
    // Otherwise the controls of the next type would share the keys with these. The second line
    // drops whatever the removal reports for the key still held.
    controls->removeFromParent();
    hear();
  }
}

TEST_F(ControlsTest, MagicWeaponButtonShowsItsCooldown) {
  QZJoystickLayer* controls = put(SKILLS_IN_A_ROW, 3);
  const Node* button = controls->getChildByTag(UNIT_MAGIC);
  EXPECT_FALSE(button->isVisible());
  // The button appears only once it has a picture.
  controls->refreshMagic("streak/frm_str_ball.png");
  tap(middleOf(button));
  EXPECT_EQ(hear(), "3 r-124 ");
  frame();
  // With 4 of 8 seconds left, the edge of the shade lies near the middle, so a point 6 below it
  // changes and one 6 above doesn't. Comparing with earlier colors makes the test independent of
  // the picture.
  const Point low = middleOf(button) - Point{0, 6}, high = middleOf(button) + Point{0, 6};
  const auto shaded = [&](Point place) { return pixel(int(place.x), int(place.y)); };
  const ColorA lowBefore = shaded(low), highBefore = shaded(high);
  controls->updateMagicCD(4, 8);
  frame();
  EXPECT_NE(shaded(low), lowBefore);  // the shade has moved
  EXPECT_EQ(shaded(high), highBefore);
}

}  // namespace
