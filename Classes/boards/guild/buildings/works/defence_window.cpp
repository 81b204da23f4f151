/*
 * Builds the window in which a member meets the monster: figure and description above, the rewards
 * on a plate below them, and a button to fight. All parts read the record given to `init`, so it
 * has to be filled before the window is made. The button sends that record once more and then
 * enters the level named in it.
 */
#include "Classes/boards/guild/buildings/works/defence_window.h"

#include "Classes/boards/items/gift_cell.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/enemies/enemy_figure.h"
#include "Classes/levels/level_manager.h"
#include "Classes/ui/layout/ask.h"

using namespace ui;

namespace {

// The plate is 340 wide, which leaves 10 on both sides. It stands at 43 and is 54 high, so its
// upper edge is at 97 and the caption starts at 99.
constexpr Size kWindow{360, 220}, kPlate{kWindow.width - 20, 54};
constexpr float kButtonY = 22, kPlateY = 43;

}  // namespace

bool QZGuildMonsterInvasionDefenseAlertLayer::init(QZGuildMonsterInvasionDefenseInfo* info) {
  if (!info || !initWithFrameSize(kWindow)) return false;
  // Must be set before the methods below, which read it unchecked.
  info_ = info;
  showEnemy();
  showRewards();
  lay(getWindowNode(), {{button(0, "btn_common_green_s.png", "btn_text_challenge.png",
                                {this, &QZGuildMonsterInvasionDefenseAlertLayer::challenge}, {{0, 4}}),
                         at(kBottom, 0, kButtonY)}});
  return true;
}

void QZGuildMonsterInvasionDefenseAlertLayer::showEnemy() {
  constexpr Size kRoom{120, 90};
  constexpr float kFeet = 118, kWords = 163, kWidth = 153;
  const auto enemyId = static_cast<unsigned>(info_->enemyID);
  const auto* enemy = gameData().findData<QZGameObjData>(enemyId);
  // An enemy missing from the game data gets no figure and the name "神秘怪物". Level, loss and
  // description are shown all the same.
  if (Node* figure = enemy ? createEnemyFigure(*enemy) : nullptr) {
    shrinkTo(*figure, kRoom.width, kRoom.height);
    lay(getWindowNode(), {{figure, at(81, kFeet)}});
  }
  const std::string strength =
      "怪物等级：" + std::to_string(info_->enemyLevel) + "\n损失繁荣度：" + info_->lostProsperityRule;
  // Kept in a variable because the description is placed against its right edge.
  Label* about = text("描述：", {12});
  lay(getWindowNode(),
      {{text(enemy ? enemy->name : "神秘怪物", {16}), at(kTopLeft, kWords, -10).by(kTopLeft)},
       {text(strength, {.size = 14, .align = HorizontalAlignment::left}), at(kTopLeft, kWords, -32).by(kTopLeft)},
       {about, at(kTopLeft, kWords, -74).by(kTopLeft)},
       {text(info_->desc, {.size = 12, .width = kWidth, .align = HorizontalAlignment::left}),
        Place{kTopRight, {}, about, kTopLeft}}});
}

void QZGuildMonsterInvasionDefenseAlertLayer::showRewards() {
  constexpr float kApart = 64, kHigh = 48;
  auto* plate = patch("frm_board_substrate.png", kPlate);
  // Each reward has a column 64 wide after a margin of 10. Three of them stand at 42, 106 and 170;
  // five columns would end at 330, still on the plate.
  for (float x = 10 + kApart / 2; const auto& reward : info_->rewards) {
    QZGiftCell* cell = QZGiftCell::create(reward);
    shrinkTo(*cell, kApart, kHigh);
    lay(*plate, {{cell, at(kLeft, x)}});
    x += kApart;
  }
  lay(getWindowNode(),
      {{plate, at(kBottom, 0, kPlateY).by(kBottom)},
       {text("首位战胜随机获得以下三种奖励", {12}), at(12, kPlateY + kPlate.height + 2).by(kBottomLeft)}});
}

void QZGuildMonsterInvasionDefenseAlertLayer::challenge(Object*) {
  // The callback holds the record and not the window, so it can run without the window.
  askThen(
      *this, [this] { return guildDefence()._requestToDefendMonsterInvasion(*info_); },
      [info = info_] {
        // A level id of 0 means that there is no level to enter.
        if (info->levelID) levels().enterLevel(info->levelID, 1, ENTER_GO_ON);
      });
}
