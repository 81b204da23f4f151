#include "Classes/account/player.h"
#include "Classes/app/global_manager.h"
#include "Classes/battle/game_scene.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/features/missions/mission_manager.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/spots/spot_kinds.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/server_time.h"
#include "Classes/paying/pay.h"
#include "Classes/ui/windows/alert_layer.h"
#include "Classes/ui/windows/answer.h"
#include "Classes/ui/windows/msg_box.h"
#include "Classes/world/loot/loot.h"
#include "Classes/world/portals/portal.h"

// The end of a level: by the hero's defeat, or after its last enemy.

void QZGameScene::objIsDead(QZGameObj* fighter) {
  levels().gameObjIsDead(fighter);
  FightScene::objIsDead(fighter);
}

void QZGameScene::heroFell() {
  fallenAt_ = getCurRole()->getPosition();
  getCurRole()->setWaitingRevive(true);
  setResting(PauseReason::REVIVAL, true);
  scheduleOnce(&QZGameScene::askForRevival, 0);  // in the next frame, after all observers were notified of the death
}

void QZGameScene::askForRevival(float) {
  constexpr float kSoon = .3f;
  if (over_) return;
  if (isOfferingPoints() || QZMsgBox::countOnStage()) return scheduleOnce(&QZGameScene::askForRevival, kSoon);
  if (isWon()) return handleLevelPassed(true);  // all enemies are defeated
  if (const auto left = levels().takeFreeRevival()) return tellFreeRevival(*left);
  constexpr auto kService = QZStoreManager::REVIVE_IN_BATTLE;
  if (!level_->can_revive || !canPay(kService)) return handleLevelPassed(false);
  noteFall(true);
  const std::string has = std::to_string(player().getPoints());
  const char* end = store().canPay(kService) ? "是否花费%s原地复活？" : "原地复活需要%s，是否先充值？";
  pay(*this, {.question = "你倒下了，还有" + has + "点券。\n" + end, .service = kService, .fontSize = 16},
      {this, &QZGameScene::reviveRole}, [this](Unpaid why) {
        if (why == Unpaid::declined) return handleLevelPassed(false);
        scheduleOnce(&QZGameScene::askForRevival, 0);  // asks again after a failed payment
      });
}

/// Tells the player about the free revival, and revives the hero after a tap on OK.
void QZGameScene::tellFreeRevival(int left) {
  constexpr int kAboveHud = 20;
  auto* box = QZAlertLayer::createWithTextAndConfirmBtn(
      "你倒下了，但可以免费复活。\n此后还有" + std::to_string(left) + "次机会。", nullptr, true);
  box->setTextFontSize(16);
  ui::onAnswer(*box, [this](int) { reviveRole(); });
  addChild(box, kAboveHud);
}

/// Saves on this device whether the hero has fallen, since the player may close the game instead of answering.
void QZGameScene::noteFall(bool fallen) {
  QZLevelSpotInfo* run = levels().getLevelSpotInfo(getReportedLevel());
  if (!run || run->getHasFallen() == fallen) return;
  run->setHasFallen(fallen);
  levels().setNeedToUploadSpotInfo(getReportedLevel(), true);
  savedGame().keepUnsentUserData();
}

void QZGameScene::reviveRole() {
  noteFall(false);
  revived_ = true;
  const Ref<QZRoleObj> hero = getCurRole();
  placeCurRole(fallenAt_);
  hero->revive();
  hero->setWaitingRevive(false);
  limit(course_->getRegion());
  setResting(PauseReason::REVIVAL, false);
}

/// Starts or stops the time of a section, which only runs during its fight.
void QZGameScene::setSectionClock(bool runs) {
  const auto& times = level_->sec_count_down_times;
  const size_t section = course_->getSectionIndex();
  const int seconds = runs && section < times.size() ? times[section].raw() : 0;
  sectionEnds_ = seconds > 0 ? getGameTimeInSecs() + static_cast<float>(seconds) : kNever;
}

/// Updates the remaining time. Some levels are lost when their time, or that of a section, is over.
void QZGameScene::watchClock() {
  const bool hurries = level_->count_down_time > 0 && !course_->isDone();
  const float end = std::min(sectionEnds_, hurries ? static_cast<float>(level_->count_down_time) : kNever);
  if (end == kNever) return hud_->hideTimeLeft();
  const float left = std::max(0.f, end - getGameTimeInSecs());
  hud_->showTimeLeft(static_cast<unsigned>(std::ceil(left)), level_->count_down_label_param);
  if (left <= 0) timeIsUp();
}

void QZGameScene::timeIsUp() {
  game().showGameTip("时间到");
  handleLevelPassed(false);
}

// --- Way out

void QZGameScene::openWayOut() {
  constexpr float kFallen = 1, kWithoutPortal = 3;
  QZPortal* wayOut = things_->getWayOut();
  Scheduler* clock = getFightScheduler();  // stops while the fight is paused
  clock->once(kFallen, this, &QZGameScene::bringLoot);
  if (!wayOut) return clock->once(kWithoutPortal, this, &QZGameScene::levelDone);
  wayOut->awake();
  hud_->setGoArrowVisible(true);
}

/// Calls `see` for all loot of enemies. Treasures of the level don't count: the player has to find them.
void QZGameScene::forEachDrop(const std::function<void(QZLoot&)>& see) {
  for (const auto& element : getCurElementPoolCluster().getStagedPoolByType(POOL_LOOT))
    if (auto& loot = static_cast<QZLoot&>(*element); !loot.getSleep() && !things_->isTreasure(loot)) see(loot);
}
void QZGameScene::bringLoot(float) {
  forEachDrop([](QZLoot& loot) { loot.flyToHero(); });
}
void QZGameScene::takeLoot() {
  const Ref<QZRoleObj> hero = getCurRole();
  if (!hero) return;
  const bool fell = hero->isDead();  // an orb of health would revive a fallen hero
  forEachDrop([&](QZLoot& loot) {
    loot.setIsLastChance(true);
    if (!fell || loot.isKept()) loot.hasCollidedWith(*hero);
  });
}

/// Gives the player the items and spirit that enemies have left, since the system may end a paused game. Other loot
/// waits: orbs would heal the hero from afar, and the player has to catch the coins of a bonus game.
void QZGameScene::pauseFight() {
  const Ref<QZRoleObj> hero = getCurRole();
  forEachDrop([&](QZLoot& loot) {
    if (!hero || !loot.isKept() || loot.getLootDelegate()) return;
    loot.setIsLastChance(true);
    loot.hasCollidedWith(*hero);
  });
  FightScene::pauseFight();
}

bool QZGameScene::endFight() {
  if (std::exchange(over_, true)) return false;
  takeLoot();
  return true;
}

/// Uses a portal only if the hero has stood in it long enough.
void QZGameScene::watchPortal(float seconds) {
  const QZPortal* portal = things_->findEnteredPortal();
  const float before = inPortal_;
  inPortal_ = portal ? before + seconds : 0;
  if (const QZPortal* wayOut = things_->getWayOut(); wayOut && !wayOut->getSleep())  // the way out is open
    hud_->setGoArrowVisible(!getCurGameLayer()->cameraRegionToMapSpace().contains(wayOut->getPosition()));
  if (!portal) return;
  if (const QZPortal* otherEnd = things_->findOtherEnd(*portal)) {
    constexpr float kShort = .6f, kBeside = 36;  // puts the hero beside the other portal, so that it isn't taken back
    const Point way{otherEnd->getPosition().x > portal->getPosition().x ? kBeside : -kBeside, 0};
    if (inPortal_ >= kShort && !goTo(otherEnd->getPosition() + way)) inPortal_ = 0;  // tries again after `kShort`
    return;
  }
  const float patience = getPatience(*portal);
  const auto left = [&](float since) { return static_cast<unsigned>(std::ceil(patience - since)); };
  if (inPortal_ >= patience) {
    if (before < patience) goThrough(*portal);
  } else if (inPortal_ > 0 && (before == 0 || left(inPortal_) != left(before))) {
    hud_->updateCountdownTip(left(inPortal_));
    hud_->setCountdownVisible(true);
  }
}

/// Moves the hero to another part of the level. Returns false if a fight keeps the hero in its section.
bool QZGameScene::goTo(Point place) {
  constexpr float kLook = .4f;
  QZRoleObj& hero = *getCurRole();
  const Rect region = hero.getLimitationRegion();
  if (region.size != Size{} && !region.contains(place)) return false;
  hero.QZMovableObj::setPosition(place);
  getCurGameLayer()->setCameraPosition(place, kLook);
  return true;
}

void QZGameScene::goThrough(const QZPortal& portal) {
  if (!portal.is(QZPortal::TO_DUNGEON | QZPortal::TO_HOME_TOWN | QZPortal::TO_GUILD_MAP))
    return handleLevelPassed(true);
  if (!portal.is(QZPortal::TO_DUNGEON))
    return leaveWon(portal.is(QZPortal::TO_HOME_TOWN) ? GameStates::STATE_TO_TOWN : GameStates::STATE_TO_GUILD_MAP);
  const int next = static_cast<int>(portal.getNextLevelID());
  takeLoot();
  levels().updateSpotInfoWhenGameWin();
  levels().levelWon(static_cast<int>(level_->id.raw()), reckonEntryTime());
  levels().enterLevel(next, 1, levels().getPreferredLevelEnterMode(next));
}

int QZGameScene::getReportedLevel() const { return levels().ownerOf(static_cast<int>(level_->id.raw())); }

void QZGameScene::willReturnToWorldMap(QZOptionLayer*) {
  giveUp(levels().getDestGameStateAfterLeaveLevel(getReportedLevel()));
}

/// If all enemies are defeated, the level counts as won. Behind a door of the tower, the run goes on instead. A level
/// that can be resumed keeps its checkpoint.
void QZGameScene::giveUp(GameStates::GLOBAL_STATE destination) {
  const int reported = getReportedLevel();
  if (isWon() && reported == static_cast<int>(level_->id.raw())) return leaveWon(destination);
  const SpotKind::Row* kind = SpotKind::find(reported);
  const bool canGoOn = kind && !kind->isAlwaysNew;
  leave(canGoOn ? LEAVE_ABORTED : static_cast<LEAVE_LEVEL_MODE>(level_->leave_level_mode.raw()), destination);
}

/// Lets the next scene open the board from which the player has started the level.
static void openAgain(const QZSubLevelData& level) {
  const auto sentFrom = levels().getErrand(static_cast<int>(level.id)).wayBack;
  const auto place = sentFrom ? sentFrom : static_cast<GameStates::UI_AUTO_DEST>(level.ui_to_return);
  if (place) game().setAutoReachUI(place);
}

/// Leaves a level that is won, without the result screen. No stars are counted then, so the level gets one.
void QZGameScene::leaveWon(GameStates::GLOBAL_STATE destination) {
  if (over_) return;
  levels().updateSpotInfoWhenGameWin();
  levels().passSubLevel(static_cast<int>(level_->id.raw()), 1);
  tellMissions();
  leave(LEAVE_WON, destination);
}

/// Leaves the level without the result screen.
void QZGameScene::leave(LEAVE_LEVEL_MODE mode, GameStates::GLOBAL_STATE destination) {
  if (!endFight()) return;
  openAgain(*level_);
  setResting(PauseReason::PLAYER, true);
  const int level = getReportedLevel();
  levels().leaveLevel({.levelID = level,
                       .mode = mode,
                       .destState = destination,
                       .nextLevel = mode == LEAVE_TO_NEXT_FLOOR ? static_cast<unsigned>(level) : 0,
                       .entryTime = reckonEntryTime()});
}

/// Returns the current time minus the time fought, so that pauses don't count. The server identifies the fight by it.
long QZGameScene::reckonEntryTime() const { return qzGetServerNow() - static_cast<long>(getGameTimeInSecs()); }

/// Reports the victory to the missions.
void QZGameScene::tellMissions() const {
  missions().levelEnded(
      {.subLevelId = getReportedLevel(), .battleSeconds = getGameTimeInSecs(), .won = true, .unhurt = unhurt_});
}

void QZGameScene::handleLevelPassed(bool won) {
  if (!endFight()) return;
  won_ = won;
  entryTime_ = reckonEntryTime();
  setEnable(false);
  if (won) setResting(PauseReason::REVIVAL, false);
  if (QZRoleObj* hero = getCurRole()) hero->setInvincibleEnabled(true, level_->id);
  if (won) {
    levels().updateSpotInfoWhenGameWin();
    levels().levelWon(static_cast<int>(level_->id.raw()), entryTime_);
    tellMissions();
  }
  openAgain(*level_);
  constexpr float kLastLook = 1;  // no delay after a defeat: the player has already seen the hero die
  scheduleOnce(&QZGameScene::showResult, won || !getCurRole()->isDead() ? kLastLook : 0);
}

void QZGameScene::showResult(float) {
  const QZRoleObj& hero = *getCurRole();
  game().showGameResult({.subLevelId = getReportedLevel(),
                         .nextLevelId = static_cast<int>(level_->nextlevelid.raw()),
                         .roleId = static_cast<int>(getRole()->getData()->id.raw()),
                         .battleSeconds = getGameTimeInSecs(),
                         .hpPercent = static_cast<int>(100 * hero.getHP() / hero.getSumHPBase()),
                         .maxCombo = static_cast<int>(hud_->getHighestCombo()),
                         .won = won_,
                         .levelFlag = level_->replayable != 0,
                         .sceneFlag = !revived_,
                         .unhurt = unhurt_,
                         .entryTime = entryTime_});
}

void QZGameScene::leaveFight() {
  if (course_) course_->cleanup();
  things_ = nullptr;
  FightScene::leaveFight();
}
