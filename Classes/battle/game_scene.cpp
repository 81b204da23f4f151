/*
 * Runs a fight through the sections of one level. Loading adds the level's course to the steps of
 * `FightScene` and can resume from a saved spot. In the fight, each step advances the course and
 * turns its news into changes of the clock, the arrow, the camera and the region open to the hero.
 * Events of fighters go to the base class first and then to the level manager. `things_` and
 * `course_` exist only from `loadCourse` on, so handlers that may be called earlier check them.
 */
#include "Classes/battle/game_scene.h"

#include "Classes/account/player.h"
#include "Classes/app/global_manager.h"
#include "Classes/app/notices.h"
#include "Classes/app/sound_manager.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/enemies/enemy_drops.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/heroes/body/role_factory.h"
#include "Classes/levels/level_manager.h"
#include "Classes/lib/registry.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/world/objects/damage_info.h"

static Scene* createScene() { return QZGameScene::createWithLevelID(game().getCurrentLevelId()); }
static const Creator<Scene> registration(GameStates::SCENE_BATTLE, createScene);

QZGameScene* QZGameScene::createWithLevelID(unsigned levelId) {
  const int id = static_cast<int>(levelId);
  // Levels with a registered scene of their own get that one, and all others get the plain scene.
  QZGameScene* scene = Creator<QZGameScene>::isKnown(id) ? Creator<QZGameScene>::create(id) : fresh<QZGameScene>();
  return scene->initWithLevelID(levelId) ? scene : nullptr;
}

QZGameScene::QZGameScene() = default;
// Named explicitly, because overrides in derived classes can no longer be called at this point.
QZGameScene::~QZGameScene() { QZGameScene::leaveFight(); }

bool QZGameScene::initWithLevelID(unsigned levelId) {
  level_ = gameData().getData<QZSubLevelData>(levelId);
  return level_ && StepwiseScene::init();
}

// --- Loading

std::vector<StepwiseScene::Step> QZGameScene::loadingSteps() {
  auto steps = FightScene::loadingSteps();
  constexpr float kCourse = 66, kAlmost = 99;
  // Comes after the base steps, since `loadCourse` needs the hero that they create.
  steps.push_back(needs(kCourse, [this] { return loadCourse(); }));
  const float sections = static_cast<float>(level_->sections.size());
  for (float i = 1; i <= sections; ++i) {
    // Spreads the sections evenly between 66 and 99. Three sections end at 77, 88 and 99.
    const float progress = kCourse + (kAlmost - kCourse) * i / sections;
    // Takes no index: each call prepares the section after the last one, so the steps have to run
    // in this order.
    steps.push_back({progress, {}, [this] { return course_->prepareNext(); }});
    steps.push_back({progress, {}, [this] { return course_->loadSamples(); }});
  }
  return steps;
}

QZGameLayer* QZGameScene::makeMap() {
  QZGameLayer* layer = QZGameLayer::createWithSubLevelData(level_);
  // Through this the scene hears that a camera movement is over, which `lookAhead` needs to give
  // the hero back to the player.
  if (layer) layer->setCameraDelegate(this);
  return layer;
}

void QZGameScene::makeFighters() {
  healing_ = QZLevelManager::getLevelHPIncreaseCoeff(static_cast<int>(level_->id.raw()));
  QZRoleObj* hero = createRole(&shownHero(), getFightScheduler(), getFightActionManager());
  // Isn't reported here. `loadCourse` finds the hero missing and lets the loading fail.
  if (!hero) return;
  hero->setRidingAllowed(level_->id != kRunningLevel);
  setRole(hero, level_->init_role_pos);
  hero->setOrientation(1);
}

bool QZGameScene::loadCourse() {
  if (!getCurRole()) return false;
  sounds().switchBgm("LevelBgm" + std::to_string(level_->bgm), true);
  levels().clearCurrentLevelInfo();
  things_ = std::make_unique<LevelThings>(*this, *level_);
  course_ = std::make_unique<LevelCourse>(*this, *level_);
  if (const auto* spot = levels().currentSpot()) goOnFrom(*spot);
  const auto* run = levels().getLevelSpotInfo(getReportedLevel());
  // Only remembered here. The first step of the fight carries it out, when everything is loaded.
  cameInFallen_ = run && run->getHasFallen();
  return true;
}

// Place, health and magic are each optional, and what is missing keeps the value of a fresh start.
// Needs `course_`, so it can't run earlier.
void QZGameScene::goOnFrom(const QZLevelSpotInfo& spot) {
  setGameTimeInSecs(spot.getSecondsFought());
  const auto [section, place, hp, mp] = spot.getStart();
  course_->begin(section);
  QZRoleObj& hero = *getCurRole();
  if (place) hero.QZMovableObj::setPosition(*place);
  // At least 1, so that the hero doesn't start dead, and at most the present maximum: 500 saved HP
  // become 400 if the maximum is now 400. Magic may be 0.
  if (hp) hero.setHP(std::clamp(*hp, 1.f, hero.getSumHPBase()));
  // A hero who resumes with less than full health doesn't count as unhurt.
  unhurt_ = hero.getHP() >= hero.getSumHPBase();
  if (mp) hero.setMP(std::clamp(*mp, 0.f, hero.getSumMPBase()));
  if (hp) objHPChanged(&hero);
  if (mp) objMPChanged(&hero);
}

// --- During the level

void QZGameScene::onEnter() {
  constexpr float kOften = .5f;
  FightScene::onEnter();
  schedule(&QZGameScene::meetWildPet, kOften);
  observe(this, QZ_EVENT_GAME_OBJ_HAS_TAKEN_DAMAGE, &QZGameScene::fighterHurt);
}

void QZGameScene::fightGoesOn(float seconds) {
  constexpr float kDeadly = 1e9f;
  // The exchange makes sure that this happens only once. The damage goes through guards and is far
  // above any normal health, so that the hero falls again.
  if (std::exchange(cameInFallen_, false))
    getCurRole()->takeDamageThroughGuards(nullptr, QZGameObj::UNREDUCED, kDeadly, false);
  things_->update();
  // The flag is read anew after each stage, since the calls in between may end the fight.
  if (!over_) {
    const LevelCourse::News news = course_->advance(seconds);
    follow(news);
    const bool isFirst = !std::exchange(isUnderWay_, true);
    if (isFirst) remindOfPet();
    // On the first step there may be no news yet to switch the arrow on. If there is news,
    // `follow` has already set it.
    if (isFirst && news == LevelCourse::NOTHING && !course_->isHeld()) hud_->setGoArrowVisible(course_->isWayShown());
    watchPortal(seconds);
  }
  hud_->pointAside(over_ ? 0 : course_->getSideOfUnseen());
  if (!over_) watchClock();
}

/// Reminds the player of a resting pet if no pet fights. It may have been defeated in the last fight.
void QZGameScene::remindOfPet() const {
  constexpr float kToRead = 4;
  const auto& all = pets().getPets();
  const auto resting = std::ranges::find(all, Pet::RESTING, &Pet::getTameState);
  // Silent if a pet is already fighting, if pets aren't allowed here, or if none is resting.
  if (getCurPet() || !isPetAllowed() || resting == all.end()) return;
  const char* way = player().isPetModuleOpen() ? "在休息，打开“宠物”，让它出战" : "在休息，回村可以派它出战";
  notices().showGameTip((*resting)->getName() + way, 0, kWhite, nullptr, kToRead);
}

void QZGameScene::follow(LevelCourse::News news) {
  constexpr float kUntilLesson = .8f;  // until the camera has stopped
  switch (news) {
    case LevelCourse::FIGHT_BEGINS:
      setSectionClock(true);
      hud_->setGoArrowVisible(false);
      return limit(course_->getRegion());
    case LevelCourse::WAY_IS_FREE:
      setSectionClock(false);
      // The course already points to the next section, so the one just cleared is one lower. At
      // `DONE` there is no next section, and the index is used as it is.
      sectionIsClear(course_->getSectionIndex() - 1);
      hud_->setGoArrowVisible(course_->isWayShown());
      limit(course_->getRegion());
      if (!course_->isHeld()) lookAhead();
      // Longer than the half second that the camera takes in `lookAhead`.
      scheduleOnce(&QZGameScene::learnOnTheWay, kUntilLesson);
      return;
    case LevelCourse::DONE:
      setSectionClock(false);
      sectionIsClear(course_->getSectionIndex());
      limit(course_->getRegion());
      return openWayOut();
    case LevelCourse::NOTHING:
      return;
  }
}

/// Moves the camera to show where the level continues. The hero waits, since the camera would jump after it.
void QZGameScene::lookAhead() {
  constexpr float kCameraMoves = .5f;  // seconds
  const Point from = getCurGameLayer()->getCameraPosition(), place{course_->getCameraDestination().x, from.y};
  // Returns before the hero is stopped. Without a movement nothing would report its end, and the
  // hero would stay out of control.
  if (place == from) return;
  getCurRole()->stopPacing();
  // Lasts until `cameraMovingFinished`.
  getCurRole()->setIsOutOfControl(true);
  getCurGameLayer()->setCameraPosition(place, kCameraMoves);
}

void QZGameScene::cameraMovingFinished(Point) { getCurRole()->setIsOutOfControl(false); }

// --- Events of fighters

void QZGameScene::objKilledByAttacker(QZGameObj* killed, QZGameObj* attacker) {
  FightScene::objKilledByAttacker(killed, attacker);
  // Checking `things_` is enough for `course_` too, since `loadCourse` creates them together.
  if (const unsigned kind = killed->getData()->id; things_)
    things_->open(static_cast<int>(kind), course_->findNext(kind));
  if (killed->getGroupIndex() == QZGameObj::FOE_GROUP)
    // before `gameObjIsKilled`, which removes the enemy's spawn point: the loot may depend on it
    killed->leaveLoot(killed->getObjCenter());
  levels().gameObjIsKilled(killed);
}

void QZGameScene::fighterHurt(QZDamageInfo* hurt) {
  // Once false, this stays false. Hits on the hero that take nothing away don't count.
  unhurt_ &= !isRole(hurt->target) || hurt->amount <= 0;
  auto* enemy = level_->drop_item_every_hurt_amount > 0 ? dynamic_cast<QZEnemyObj*>(hurt->target) : nullptr;
  // Only for enemies that survive the hit. The loot of a killed one comes from
  // `objKilledByAttacker`.
  if (enemy && !enemy->isDead())
    dropLootsForHurt(*enemy, hurt->amount, static_cast<float>(level_->drop_item_every_hurt_amount));
}

void QZGameScene::objHPChanged(QZGameObj* fighter) {
  FightScene::objHPChanged(fighter);
  // `course_` is null while the hero is created: its initial HP are no change to save
  if (isRole(fighter) && course_) levels().fightingRoleHPChanged(fighter);
  if (fighter->getIsMainBattleTarget()) levels().bossHPChanged(fighter);
}

void QZGameScene::objMPChanged(QZGameObj* fighter) {
  FightScene::objMPChanged(fighter);
  // As with HP, values set while the hero is created aren't passed on.
  if (isRole(fighter) && course_) levels().fightingRoleMPChanged(fighter);
}

void QZGameScene::enemyRanAway(QZGameObj* enemy) {
  // The bar of a boss would otherwise stay on the screen without its owner.
  if (enemy->getIsMainBattleTarget()) hud_->hideBoss();
  course_->enemyRanAway(enemy);
}
