/*
 * Builds the HUD, the controls, the buff window and the cut-in one at a time, drives them with
 * taps, keys and passing time, and checks what they report or show. The fixture passes itself as
 * delegate, so a wanted board ends up in `boards` and a closing in `closed`, where the tests read
 * them. Layers have to be shown before `play` or `tap` has an effect on them.
 */
#include "Classes/app/global_manager.h"
#include "Classes/battle/battle_field.h"
#include "Classes/battle/controls/joystick_layer.h"
#include "Classes/battle/hud/buff_component.h"
#include "Classes/battle/hud/buff_info_layer.h"
#include "Classes/battle/hud/cut_in_animation.h"
#include "Classes/battle/hud/hud_layer.h"
#include "Classes/battle/hud/hud_number.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/ui/boards/board_place.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/world/map/game_layer.h"
#include "engine/platform/keys.h"
#include "engine/text/label.h"
#include "tests/battle/stage.h"

namespace {

struct HudTest : FightStage, QZHUDDelegate, QZJoystickUnitDelegate {
  void hudBoardWanted(int board) override { boards.push_back(board); }
  void hudBoardDone() override { ++closed; }
  void raiseJoyStickEvent(int, int) override {}
  void addMap() {
    const Ref<QZSubLevelData> level(new QZSubLevelData);
    level->staticb = 5;
    scene->addChild(QZGameLayer::createWithSubLevelData(level));
  }
  std::vector<int> boards;
  int closed = 0;
};

// `PICTURES=/tmp ./test hudtest` saves a picture of the HUD.
TEST_F(HudTest, DrawsTheHud) {
  // The map goes into the scene first, so that the HUD is drawn over it.
  addMap();
  auto* hud = QZHUDLayer::create(this);
  show(hud);
  hud->createRoleInfoBar(1, 12);
  hud->updateRoleHp(1200, 1200);
  hud->updateRoleMp(300, 400);
  hud->updateRoleHyperEnergy(.6f, false);
  hud->createPetInfoBar("avatar_3.png");
  hud->updatePetHp(50, 80);
  hud->updatePetMp(20, 80);
  hud->getBuffs()->show({7, 12, 33});
  hud->showBoss("牛魔王", 5000, 5000);
  auto* controls = QZJoystickLayer::create(SKILLS_AROUND_ATTACK, 3, this);
  show(controls);
  controls->setUnitVisible(UNIT_HYPER, true);
  // Slots 1, 2 and 3 get the skills 1100, 1110 and 1120. The cooldown below is addressed by skill,
  // so 1110 means slot 2, while the next call takes the slot itself.
  for (const unsigned slot : {1, 2, 3}) controls->setSkill(slot, 1090 + 10 * slot);
  controls->updateSkillCDDisplayByID(1110, .6f);
  controls->updateSkillJoystickEnable(3, false);
  play(1);
  // The second values come a second after the first ones, so the picture shows bars that have
  // changed and not just their initial state.
  hud->updateRoleHp(700, 1200);
  hud->showBoss("牛魔王", 3200, 5000);
  hud->increaseComboCounts(12);
  hud->setGoArrowVisible(true);
  hud->showTimeLeft(125, "油沸");
  hud->showFullBagTip();
  play(.3f);
}

TEST_F(HudTest, ButtonsOpenBoards) {
  auto* hud = QZHUDLayer::create(this);
  show(hud);
  const Size window = director().getWinSize();
  tap({window.width - 22, window.height - 21});  // pause
  // The key must ask for the same board as the button, hence two equal entries in the list.
  events().post(kKeyDown, box("pause"));
  EXPECT_EQ(boards, (std::vector<int>{BOARD_OPTIONS, BOARD_OPTIONS}));
  tap({window.width - 62, window.height - 21});  // the menu
  // Gives the menu time to unfold before its buttons are tapped.
  play(1.5f);
  boards.clear();
  for (const auto& part : hud->getChildren())
    if (const auto* menu = dynamic_cast<QZPopMenuLayer*>(part.get()))
      for (const QZSingleButton* button : menu->getAllButtons()) tap(button);
  EXPECT_NE(std::find(boards.begin(), boards.end(), BOARD_BAG), boards.end());
  // A button is of no use if its board isn't registered, so each number that was asked for must be
  // found.
  for (const int board : boards) EXPECT_TRUE(Board::find(BOARD_ENUM(board))) << board;
  boards.clear();
  // While the HUD is disabled, a tap on the pause button does nothing, but the key still gets
  // through and reports a closing instead of a wanted board.
  hud->setEnabled(false);
  tap({window.width - 22, window.height - 21});
  EXPECT_EQ(closed, 0);
  events().post(kKeyDown, box("pause"));
  EXPECT_EQ(closed, 1) << "the key that opens the menu closes it, too";
  EXPECT_TRUE(boards.empty());
}

TEST_F(HudTest, DamagedFontShowsNoNumbers) {
  BitmapLabel* number = createHudNumber("3", "fonts/none.fnt");
  number->setString("4");
  show(number);
  EXPECT_EQ(number->getContentSize(), Size());
}

TEST_F(HudTest, CountsConsecutiveHits) {
  auto* hud = QZHUDLayer::create(this);
  show(hud);
  hud->increaseComboCounts(5);
  // Two seconds don't end a series, so the hits add up to 5 + 2 + 1 = 8. The 3.5 seconds further
  // down do end it, and the next series starts at 7, below the record.
  play(2);
  hud->increaseComboCounts(2);
  play(2);
  hud->increaseComboCounts(1);
  EXPECT_EQ(hud->getHighestCombo(), 8u);
  play(3.5f);
  hud->increaseComboCounts(7);
  EXPECT_EQ(hud->getHighestCombo(), 8u);
  hud->setEnabled(false);  // the fight is paused, and so is the counter
  play(9);
  hud->setEnabled(true);
  // Continues the series of 7 and makes it 9. If the nine seconds of pause had counted, a new
  // series of 2 would leave the record at 8.
  hud->increaseComboCounts(2);
  EXPECT_EQ(hud->getHighestCombo(), 9u);
}

TEST_F(HudTest, BuffTimesRunOnlyDuringTheFight) {
  struct : BattleField {
    bool isPaused() const override { return rests; }
    bool rests = false;
  } fight;
  game().assumeState(GameStates::STATE_BATTLE);
  const Ref<QZBuffInfoLayer> info(QZBuffInfoLayer::create());
  info->addExpMultiple(2, 62);
  info->addBuff(7, 1);
  info->renderBlock();
  // Joins the texts of all labels in the first child, each followed by a space; this is why the
  // expected strings end with one.
  const auto times = [&] {
    std::string read;
    for (const auto& part : info->getChildren()[0]->getChildren())
      if (const auto* time = dynamic_cast<const Label*>(part.get())) read += time->getString() + ' ';
    return read;
  };
  ui::lay(*scene, {{info, ui::at(100, 100)}});
  play(.1f);
  EXPECT_EQ(times(), "00:01:02 00:00:01 ");
  play(3);
  // After 3.1 seconds the 62 seconds show as 59, and the buff of one second stays at zero instead
  // of going below it.
  EXPECT_EQ(times(), "00:00:59 00:00:00 ");
  fight.rests = true;
  play(3);
  EXPECT_EQ(times(), "00:00:59 00:00:00 ");
  // The first tap hits the window and leaves it open; the second one lands beside it and closes
  // it.
  tap({150, 150});
  EXPECT_TRUE(info->getParent());
  tap({300, 150});
  EXPECT_FALSE(info->getParent());
  game().assumeState(GameStates::STATE_NONE);
  fight.clear();
}

TEST_F(HudTest, FaceMovesAcrossTheScreen) {
  addMap();
  // This reference keeps the animation alive after it has removed itself, so its parent can still
  // be asked for at the end.
  const Ref<QZCutInAnimation> cutIn(QZCutInAnimation::create(1));
  cutIn->setAutoRemoveWhenStopped(true);
  show(cutIn);
  // The 0 is only a mark that the callback has run. It must come once, between 2.5 and 2.8 seconds
  // after the start.
  cutIn->play([this] { boards.push_back(0); });
  play(2.5f);
  EXPECT_TRUE(boards.empty());
  play(.3f);
  EXPECT_EQ(boards.size(), 1u);
  EXPECT_FALSE(cutIn->getParent());
}

}  // namespace
