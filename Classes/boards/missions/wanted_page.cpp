// The page of the bounty: a boss that the player has to beat.
#include "Classes/boards/missions/mission_page.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/enemies/enemy_figure.h"
#include "Classes/features/missions/mission_manager.h"
#include "Classes/ui/texts/count_down.h"

using namespace ui;

namespace {

// The plate behind the boss. `updateContent` gives `boss_` the same size and place, so whatever is
// laid on that node is measured from the plate.
constexpr Size kPlate{125, 210};

/// Returns the boss's figure with its idle animation, scaled to fit.
Node* figureOf(const QZGameObjData& boss) {
  constexpr Size kRoom{115, 120};
  Node* figure = createEnemyFigure(boss);
  // Without a figure, the placeholder picture is returned at its own size, since the scaling below
  // is skipped.
  if (!figure) return picture("unknown_boss_bg.png");
  shrinkTo(*figure, kRoom.width, kRoom.height);
  return figure;
}

}  // namespace

bool QZWantedMissionLayer::init() {
  if (!MissionPage::init()) return false;
  lay(*this, {{patch("frm_board_substrate.png", kPlate), at(8, 10).by(kBottomLeft)}});
  return true;
}

void QZWantedMissionLayer::updateContent() {
  using S = MissionState;
  // Each update swaps the whole node, so the figure, name or countdown of the previous state goes
  // with it and nothing has to be removed one by one. With no mission, the fresh node stays empty.
  replaceChild(*this, boss_, Node::create(), at(8, 10));
  boss_->setContentSize(kPlate);
  QZWantedMissionItem* mission = missions().getWantedMission();
  if (!mission) return show(nullptr);
  const int state = mission->getState();
  const QZGameObjData* boss = mission->getCurrentTargetData();
  if (!boss || state == S::CLAIMED || state == S::EXPIRED || state == S::NOT_OPEN) return waitForNext(*mission);
  show(mission);
  lay(*boss_, {{figureOf(*boss), at(kCentre, 0, -35)}, {text(boss->name, {16}), at(kBottom, 0, 45)}});
}

void QZWantedMissionLayer::waitForNext(const QZWantedMissionItem& mission) {
  constexpr float kUnknown = .8f;
  show(nullptr);
  QZSprite* unknown = picture("unknown_boss_bg.png");
  unknown->setScale(kUnknown);
  lay(*boss_, {{unknown, at(kCentre, 0, 28)}});
  // The bounty is running, but the game doesn't know its boss.
  if (mission.getState() == MissionState::ACCEPTED) return;
  Label* left = text("", {.size = 14, .color = kRed});
  // The countdown takes an end time on the server's clock, not a duration. Seconds below zero
  // count as zero: with -5 left, the end is now and not a moment in the past.
  countDown(*left, qzGetServerNow() + std::max(0L, mission.getSecsTillNextRefresh()), qzConvertSeceondsToStringFormat3,
            {this, &QZWantedMissionLayer::refresh});
  lay(*boss_, {{text("距下次悬赏刷新还需:", {12}), at(kCentre, 0, -48)}, {left, at(kCentre, 0, -65)}});
}

void QZWantedMissionLayer::refresh() {
  askThen(*this, [] { return Sent(missions().updateWantedMissionCountdown()); },
          {this, &QZWantedMissionLayer::updateContent});
}
