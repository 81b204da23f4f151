/*
 * Runs a duel from loading to the way home. `init` fetches the bout, `makeFighters` creates both
 * heroes and the `Duel` that judges them, and `makeHUD` then needs both heroes for its bars. The
 * fight rests until the count-in; after that `fightGoesOn` advances the `Duel` with each step
 * until there is a result, and `showEnd` passes it to `ended`, which reports it or goes home.
 * `surrender` is the shorter way out. Both ways set `over_`, so that a duel ends only once.
 */
#include "Classes/battle/duels/pk_scene.h"

#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/ai_heroes/copies.h"
#include "Classes/app/global_manager.h"
#include "Classes/app/sound_manager.h"
#include "Classes/battle/duels/pk_hud_layer.h"
#include "Classes/battle/duels/report.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/features/duels/pk_manager.h"
#include "Classes/heroes/body/role_factory.h"
#include "Classes/heroes/body/role_spr.h"
#include "Classes/lib/registry.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/windows/answer.h"

namespace {

// Nothing reads this constant: constructing it at program start registers the kind.
const QZPKScene::Entry challenge({.scene = GameStates::SCENE_PK, .level = kArena, .next = [] {
                                    return pks().getDuelSetup();
                                  }});

}  // namespace

QZPKScene::Entry::Entry(const Kind& kind) {
  // The creator holds its own copy of `kind`, since the argument is usually a temporary that is
  // gone when the scene is made.
  const Creator<Scene> registration(kind.scene, [kind] { return make<QZPKScene>(kind); });
}

QZPKScene::QZPKScene() = default;
// A virtual call in a destructor doesn't reach derived classes, so the qualified name states which
// version runs.
QZPKScene::~QZPKScene() { QZPKScene::leaveFight(); }

// A side without `desc` stands for the player's own hero. At least one side needs a `desc`, or the
// player would fight himself.
bool QZPKScene::init(const Kind& kind) {
  kind_ = kind;
  bout_ = kind.next();
  return (bout_.left.desc || bout_.right.desc) && FightScene::init();
}

// --- Loading

std::vector<StepwiseScene::Step> QZPKScene::loadingSteps() {
  auto steps = FightScene::loadingSteps();
  constexpr float kBeforeFighters = 30, kAfterFighters = 35;
  steps.push_back({kBeforeFighters, {"interface/scenes/scene_pk/layer_hud"}});
  // `makeFighters` sets `duel_` last, so this one condition covers both heroes: it stays false if
  // either is missing.
  steps.push_back(needs(kAfterFighters, [this] { return duel_ != nullptr; }));
  return steps;
}

/// Creates the map. `kind_.level` is the id of a level or of a place.
QZGameLayer* QZPKScene::makeMap() {
  // If both tables know the id, the level wins over the place. If neither does, the result is null
  // and the music isn't switched.
  const auto* level = gameData().findData<QZSubLevelData>(kind_.level);
  const auto* place = gameData().findData<QZLevelData>(kind_.level);
  if (!level && !place) return nullptr;
  sounds().switchBgm("LevelBgm" + std::to_string(level ? level->bgm : static_cast<int>(place->bgm_id)), true);
  return level ? QZGameLayer::createWithSubLevelData(level) : QZGameLayer::createWithLevelData(place);
}

void QZPKScene::makeFighters() {
  // `kWatched`: width of the narrowest window, so that both heroes are visible on all devices
  constexpr float kApart = 80, kGround = 8, kWatched = 480;
  const Rect map = getCurGameLayer()->getLevelTotalRegion();
  const float middle = map.minX() + map.size.width / 2;
  // A watched fight has the same width on each map, so that its course doesn't depend on the map's
  // size. On a map from 0 to 960 the middle is 480, the arena reaches from 240 to 720, and the
  // heroes start at 400 and 560.
  const float width = isWatched() ? kWatched : map.size.width - 2 * QZGameLayer::kRoomForButtons;
  const Rect arena{middle - width / 2, map.minY(), width, map.size.height};
  left_ = makeFighter(bout_.left);
  right_ = makeFighter(bout_.right);
  if (!left_ || !right_) return;
  placeFighter(bout_.left, *left_, {middle - kApart, kGround});
  placeFighter(bout_.right, *right_, {middle + kApart, kGround});
  limit(arena);
  for (QZRoleObj* hero : {left_.get(), right_.get()}) hero->setLimitationRegion(arena);
  left_->setOrientation(1);
  right_->setOrientation(0);
  getCurGameLayer()->setCameraPosition({middle, 0}, 0);
  if (!isWatched()) {  // showBoth() moves the camera
    getCurGameLayer()->setSafeCameraMarginHorizontalCoeff(.5f);
    getCurRole()->setCameraPushEnabled(false);
  }
  // Negative power counts as 0, which also keeps the difference within the range of int: 500
  // against -20 gives a gap of 500.
  const int gap = std::max(bout_.left.power, 0) - std::max(bout_.right.power, 0);  // the server may send any number
  duel_ = std::make_unique<Duel>(*left_, *right_, gap, getRules());
}

Ref<QZRoleObj> QZPKScene::makeFighter(const Rival& who) {
  return who.desc ? makeRival(who) : createRole(player().getHero(), getFightScheduler(), getFightActionManager());
}

/// Puts a fighter on the map. The player's own name is yellow, as in towns, since both heroes may look alike.
void QZPKScene::placeFighter(const Rival& who, QZRoleObj& hero, Point place) {
  auto* looks = static_cast<QZRoleSpr*>(hero.getSprite(true));
  looks->setRoleNameVisible(true);
  if (who.desc) looks->setRoleNameColor(kWhite);
  // The player's hero becomes the role of the scene on whichever side he stands. In a watched
  // fight the left copy takes the place of a friend; the remaining fighter is the enemy and the
  // main target.
  if (!who.desc) return setRole(&hero, place);
  if (isWatched() && &hero == left_) return placeFriend(&hero, place);
  hero.setIsMainBattleTarget(true);
  placeEnemy(&hero, place);
}

QZRoleObj* QZPKScene::makeRival(const Rival& rival) {
  return createDuelist(rival.desc, getFightScheduler(), getFightActionManager());
}

QZHUDLayer* QZPKScene::makeHUD() {
  bars_ = QZPKHUDLayer::create(this);
  bars_->createHostRoleBar(*left_);
  bars_->createDeputyRoleBar(*right_);
  return bars_;
}

void QZPKScene::onEnter() {
  FightScene::onEnter();
  // HP and MP that changed before the bars existed weren't shown, so both bars are filled here.
  for (QZRoleObj* hero : {left_.get(), right_.get()}) objHPChanged(hero), objMPChanged(hero);
  setResting(PauseReason::COUNT_IN, true);
}

void QZPKScene::onEnterTransitionFinished() {
  FightScene::onEnterTransitionFinished();
  // Counting starts only when the transition is over, so that the player sees all of it. `onEnter`
  // has already put the fight to rest.
  countIn(3);
}

// --- The fight

/// Centres the camera between both heroes; if they don't fit, the player's hero stays visible. The camera follows
/// slowly, since a jumping hero would make it jerk.
void QZPKScene::showBoth() {
  constexpr float kToEdge = 80, kCatchesUp = .1f;
  // a defeated hero has left the map
  if (isWatched() || left_->getPosition() == kNoPlace || right_->getPosition() == kNoPlace) return;
  QZGameLayer& map = *getCurGameLayer();
  const Point own = getCurRole()->getPosition(), rival = (getCurRole() == left_ ? right_ : left_)->getPosition();
  // The hero may come no closer than 80 to the edge of the view. With a view 480 wide, `room` is
  // 160. If the camera is at 400, the own hero at 300 and the rival at 600, the middle is 450, and
  // the camera moves a tenth of the way, to 405. That lies between 140 and 460, so the clamp
  // leaves it alone.
  const float room = map.getCameraViewWidth() / 2 - kToEdge, camera = map.getCameraPosition().x;
  const float x = camera + ((own.x + rival.x) / 2 - camera) * kCatchesUp;
  map.pushCameraByPosition({std::clamp(x, own.x - room, own.x + room), own.y}, 0, false);
}

void QZPKScene::fightGoesOn(float seconds) {
  // Comes before the check of `over_`, so that the camera still follows the heroes after the
  // result.
  showBoth();
  if (over_) return;
  // The time left equals the full length only before `advance` has used some of it, so this must
  // stay above that call.
  if (duel_->getSecondsLeft() == getRules().seconds) {
    bars_->showFight();
    sounds().playSfx("SfxGong");
  }
  const Duel::Result result = duel_->advance(seconds);
  bars_->updateFightTime(duel_->getSecondsLeft());
  if (result == Duel::OPEN) return;
  over_ = true;
  setEnable(false);
  // Further hits shouldn't change the heroes' HP between the result and `showEnd`.
  for (QZRoleObj* hero : {left_.get(), right_.get()}) hero->setInvincibleEnabled(true, kind_.level);
  scheduleOnce(&QZPKScene::showEnd, getLastMoment());
}

// Depends on who is hit, not on who strikes: 50 damage to a hero with a weariness of 0.2 gives 10.
// Targets other than the two heroes give 0.
float QZPKScene::calcLevelExtraDamage(const QZGameObj*, const QZGameObj* target, float damage) const {
  return damage * (target == left_ ? bout_.left.weariness : target == right_ ? bout_.right.weariness : 0);
}

void QZPKScene::objHPChanged(QZGameObj* fighter) {
  // Heroes can change while they are being created, before `makeHUD` has made the bars.
  if (!bars_) return;
  if (fighter == left_) bars_->updateRoleHp(fighter->getHP(), fighter->getSumHPBase());
  if (fighter == right_) bars_->updateRivalHp(*right_);
}

void QZPKScene::objMPChanged(QZGameObj* fighter) {
  if (!bars_) return;
  if (fighter == left_) bars_->updateRoleMp(fighter->getMP(), fighter->getSumMPBase());
  if (fighter == right_) bars_->updateRivalMp(*right_);
}

void QZPKScene::objHyperEnergyChanged(QZGameObj* fighter) {
  FightScene::objHyperEnergyChanged(fighter);
  if (!bars_) return;
  // The left bar is refreshed whichever hero changed, the right one only for its own hero.
  bars_->updateRoleHyperEnergy(left_->getHyperEnergy() / QZRoleObj::getHyperEnergyBase(), left_->getHyperEnabled());
  if (fighter == right_) bars_->updateRivalHyperEnergy(*right_);
}

/// Ignores magic weapons that aren't allowed in duels.
void QZPKScene::raiseJoyStickEvent(int unit, int event) {
  if (event != JOYSTICK_MAGIC || (weapon_ && weapon_->canBeCastInPK())) FightScene::raiseJoyStickEvent(unit, event);
}

/// Handles the pause button: asks whether the player wants to leave. Offline duels pause until the player has answered.
void QZPKScene::hudBoardWanted(int) {
  if (over_) return;
  if (!isOnline()) setResting(PauseReason::PLAYER, true);
  ui::confirm(isWatched() ? "确定要离开吗？" : "现在离开将判定为战败，确定要认输吗？", {this, &QZPKScene::surrender},
              15, [self = Weak<QZPKScene>(this)] {
                if (self) self->setResting(PauseReason::PLAYER, false);
              });
}

/// Ends the duel with a defeat. A separate scene reports it if necessary (pk_result_scene.cpp).
void QZPKScene::surrender() {
  // If the fight already has a result, giving up no longer changes it. Otherwise `over_` also
  // keeps `fightGoesOn` from finding a second one.
  if (std::exchange(over_, true)) return;
  setResting(PauseReason::PLAYER, true);
  duel_->decide(Duel::LOST);
  // Leaving a watched fight is no defeat of the player's, so nothing is reported or announced.
  if (isWatched()) return goHome(*this, bout_, 0);
  if (!bout_.report) return ended(Duel::LOST);
  game().showPKReuslt({.subLevelId = static_cast<int>(kind_.level),
                       .roleId = static_cast<int>(left_->getData()->id),
                       .battleSeconds = getGameTimeInSecs(),
                       .hpPercent = static_cast<int>(100 * left_->getHP() / left_->getSumHPBase()),
                       .maxCombo = static_cast<int>(hud_->getHighestCombo()),
                       .won = false,
                       .levelFlag = false});
}

// --- After the fight

void QZPKScene::showEnd(float) {
  setResting(PauseReason::PLAYER, true);
  ended(duel_->getResult());
}

void QZPKScene::ended(Duel::Result result) {
  constexpr float kReadsIt = 2;
  // A draw counts as not won, both for the sound and for the report.
  const bool won = result == Duel::WON;
  sounds().playSfx(std::string_view(won ? "SfxWin" : "SfxLose"));
  // `reportDuel` takes over the way home. Without a report, the player gets two seconds to read
  // the tip.
  if (bout_.report) return reportDuel(*this, bout_, won);
  ui::showTip(won ? "战斗胜利" : "战斗失败");
  goHome(*this, bout_, kReadsIt);
}

/// Ending the duel restores the heroes' attributes, which must happen before they leave.
void QZPKScene::leaveFight() {
  duel_ = nullptr;
  FightScene::leaveFight();
}
