#include "Classes/battle/level_course.h"

#include "Classes/data/levels/level_data.h"
#include "Classes/enemies/ghost_obj.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/sections/enemy_gang.h"
#include "Classes/levels/sections/level_section.h"
#include "Classes/lib/app_config.h"
#include "Classes/world/objects/movable_spr.h"

LevelCourse::LevelCourse(BattleField& field, const QZSubLevelData& level)
    : field_(field), level_(&level), endless_(field, level) {}

LevelCourse::~LevelCourse() = default;

QZLevelSection* LevelCourse::current() const { return at_ < sections_.size() ? sections_[at_].get() : nullptr; }

bool LevelCourse::prepareNext() {
  const size_t next = sections_.size();
  if (next >= level_->sections.size()) return false;
  const QZLevelSectionData* data = level_->sections[next];
  levels().startToCreateSection(static_cast<int>(next), data);
  auto* section = QZLevelSection::create(data, field_.getCurGameLayer(), field_.getFightScheduler());
  section->setEnemyGameDelegate(&field_);
  section->setRole(field_.getCurRole());
  levels().finishCreatingSection();
  sections_.emplace_back(section);
  if (next == at_) showBoxes();
  return true;
}

void LevelCourse::loadSamples() { sections_.back()->loadSamples(); }

/// Outlines hitboxes and the current section, if the setting "boxes" is on. For developers.
void LevelCourse::showBoxes() {
  const bool wanted = !appConfig().get("boxes").empty();
  QZMovableSpr::setEnableDebugDraw(wanted);
  if (current()) current()->setDebugDrawEnabled(wanted);
}

/// Calls `see` for the enemies that must be defeated to go on.
template <class See>
void LevelCourse::forEachRival(See see) const {
  for (const auto pool : {POOL_ENEMIES, POOL_BOSSES})
    field_.forEachFoe(pool, [&](QZGameObj& foe) {
      if (QZGameObj::isFightable(&foe) && foe.holdsUpLevel()) see(foe);
    });
}

LevelCourse::News LevelCourse::advance(float seconds) {
  constexpr size_t kAlmostDone = 1;  // the next wave comes when at most this many are left
  QZLevelSection* section = current();
  QZRoleObj* hero = field_.getCurRole();
  if (done_ || held_) letSoulsGo();
  if (!section || !hero || held_ || done_) return NOTHING;
  section->setRole(hero);  // a replacement hero may be fighting
  watchRivals(seconds);

  if (section->canTriggerEnemyEmitter(hero->getPosition()) &&
      rivals_ <= (section->isFinalSection() ? 0 : kAlmostDone)) {
    section->triggerEnemyEmitter();
    if (std::exchange(fighting_, true)) return NOTHING;
    endless_.enterSection(at_);
    levels().startingFightInSection(static_cast<int>(at_));
    levels().updateSpotInfoWithTriggerPos(section->getEnemyEmitterTriggerPosition());
    return FIGHT_BEGINS;
  }
  if (!section->isClear() || rivals_ > 0) return NOTHING;
  fighting_ = false;
  endless_.stop();
  done_ = section->isFinalSection() || at_ + 1 == level_->sections.size();
  if (done_) return DONE;
  section->cleanup();
  ++at_;
  showBoxes();
  // An enemy whose soul was left behind can revive, and must be able to follow the hero.
  field_.forEachFoe(POOL_ENEMIES, [](QZGameObj& foe) { foe.setLimitationRegion({}); });
  return WAY_IS_FREE;
}

/// Removes all souls, so that no enemy revives in a section that was won.
void LevelCourse::letSoulsGo() {
  std::vector<Ref<QZGhostObj>> souls;
  field_.forEachFoe(POOL_ENEMIES, [&](QZGameObj& foe) {
    if (auto* soul = dynamic_cast<QZGhostObj*>(&foe)) souls.emplace_back(soul);
  });
  for (const auto& soul : souls) soul->goForGood();
}

Rect LevelCourse::getRegion() const {
  constexpr float kButtons = 66;  // width of the buttons, which would cover the hero at the end of the map
  Rect level = field_.getCurGameLayer()->getLevelTotalRegion();
  level.size.width -= kButtons;
  if (!fighting_ || !current()) return level;
  Rect region = current()->getBattleRegion();
  region.size.width = std::min(region.size.width, level.maxX() - region.minX());
  return region;
}

Point LevelCourse::getCameraDestination() const { return current() ? current()->cameraPanningDestination() : Point{}; }

bool LevelCourse::isWayShown() const { return current() && current()->isWayShown(); }

float LevelCourse::findNext(unsigned kind) const {
  bool isHere = false;
  for (const auto pool : {POOL_ENEMIES, POOL_BOSSES})
    field_.forEachFoe(
        pool, [&](const QZGameObj& foe) { isHere |= foe.getData()->id == kind && QZGameObj::isFightable(&foe); });
  size_t next = at_;
  while (!isHere && next < sections_.size() && !sections_[next]->isStillToCome(kind)) ++next;
  if (next >= sections_.size()) return FLT_MAX;
  return next > 0 ? sections_[next - 1]->getRegion().maxX() : 0;
}

/// Moves enemies into view that stay off screen: they would block the level, and the player wouldn't know where they
/// are.
void LevelCourse::watchRivals(float seconds) {
  constexpr float kTimeout = 15, kWait = 2;
  const Rect picture = field_.getCurGameLayer()->cameraRegionToMapSpace();
  size_t rivals = 0;
  float hp = 0;
  bool isInSight = false;
  forEachRival([&](const QZGameObj& foe) {
    ++rivals, hp += foe.getHP();
    isInSight |= picture.contains(foe.getObjCenter());
  });
  const bool nobodyHurt = rivals == rivals_ && hp >= rivalsHP_;  // enemies may also regain HP
  quiet_ = nobodyHurt ? quiet_ + seconds : 0;
  unseen_ = rivals > 0 && !isInSight ? unseen_ + seconds : 0;
  if (rivals == 0 || isInSight) side_ = 0;
  rivals_ = rivals, rivalsHP_ = hp;
  if (quiet_ >= kTimeout) {
    constexpr Point kBeside{100, 40};
    const Point hero = field_.getCurRole()->getPosition();
    quiet_ = 0;
    bringBackLost([&](const QZGameObj& foe) { return hero + Point{foe.forward(-kBeside.x), kBeside.y}; });
  } else if (unseen_ >= kWait) {
    constexpr float kOutside = 5;
    unseen_ = 0;
    bringBackLost([&](const QZGameObj& foe) { return atEdgeOfPicture(field_, foe.getPosition(), kOutside); });
    forEachRival([&](const QZGameObj& foe) {
      if (!foe.mayBeFetched()) side_ = foe.getPosition().x < field_.getCurRole()->getPosition().x ? -1 : 1;
    });
  }
}

template <class Place>
void LevelCourse::bringBackLost(Place placeOf) {
  const Rect picture = field_.getCurGameLayer()->cameraRegionToMapSpace();
  forEachRival([&](QZGameObj& foe) {
    if (picture.contains(foe.getObjCenter()) || !foe.mayBeFetched()) return;
    foe.setLimitationRegion(getRegion());  // the enemy may still have the region of another section
    foe.setPosition(placeOf(foe));
    // standing on ground turns gravity off: turn it on again after moving the enemy
    if (foe.getGravity() != 0) foe.setGravityEffectEnabled(true);
  });
}

void LevelCourse::enemyRanAway(QZGameObj* enemy) {
  const auto section = static_cast<size_t>(enemy->getRunAwaySecIdx());
  enemy->removeSpriteFromMap(false);
  enemy->sleep();
  enemy->setRunAwayHpPercent(0);  // the enemy won't run away again
  enemy->setRunAwayTime(-1);
  if (section >= sections_.size() || !sections_[section]->pushEnemyInEmitter(enemy)) enemy->cleanup();
}

void LevelCourse::cleanup() {
  endless_.stop();
  for (const auto& section : std::exchange(sections_, {})) section->cleanup();
}
