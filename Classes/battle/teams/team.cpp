/*
 * Puts the heroes and enemies of a team fight on a field and keeps them under numbers that
 * messages can carry. A number is a base for the kind of fighter plus a place: the seat of a hero,
 * or the order of arrival of an enemy. `numberOf` builds these numbers and `find` takes them
 * apart, so places must not shift: a hero who leaves keeps an empty seat behind, and enemies are
 * only appended. The constructor reads the map's region, so the field needs its game layer before
 * a `Team` is created.
 */
#include "Classes/battle/teams/team.h"

#include <algorithm>

#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/heroes/body/role_factory.h"
#include "Classes/items/gear/equip_item.h"
#include "engine/stage/director.h"

namespace {

constexpr float kGround = 8;
constexpr uint32_t kDigit = 10;

// The last decimal digit is the place: 23 has place 3, and `find` compares the remaining 20 with
// the bases. These must therefore be multiples of `kDigit`.
size_t placeOf(uint32_t object) { return object % kDigit; }

}  // namespace

float frameTime() { return static_cast<float>(director().getFrameInterval()); }

QZGameLayer* createTeamMap() { return QZGameLayer::createWithLevelData(gameData().findData<QZLevelData>(kArena)); }

Team::Team(BattleField& field, const Heroes& who, int own) : field_(field) {
  constexpr float kFirst = 40, kApart = 20;
  const Rect map = field.getCurGameLayer()->getLevelTotalRegion();
  arena_ = {map.minX() + QZGameLayer::kRoomForButtons, map.minY(), map.size.width - 2 * QZGameLayer::kRoomForButtons,
            map.size.height};
  for (size_t seat = 0; seat < heroes_.size(); ++seat) {
    // Skipped seats stay null instead of being closed up, so an index in `heroes_` is still the
    // seat.
    if (!who[seat]) continue;
    who[seat]->showFashion();
    QZRoleObj* hero = createRoleByRoleInfoDesc(who[seat], field.getFightScheduler(), field.getFightActionManager());
    if (!hero) continue;
    heroes_[seat] = hero;
    // The heroes line up to the left of the middle: seat 0 stands 40 away from it, seat 1 60 and
    // seat 3 100.
    const Point place{getMiddle().x - kFirst - kApart * static_cast<float>(seat), kGround};
    // With `own` at -1 no seat matches, and all heroes are placed as friends.
    const bool isOwn = static_cast<int>(seat) == own;
    isOwn ? field.setRole(hero, place) : field.placeFriend(hero, place);
    hero->setCameraPushEnabled(isOwn);
    hero->setLimitationRegion(arena_);
    hero->setOrientation(1);
    if (isOwn) continue;
    weapons_[seat] = QZMagicWeapon::createMagicWeaponByItem(who[seat]->getEquipedItem(QZEquipItem::MAGIC_WEAPON),
                                                            field.getFightScheduler(), field.getFightActionManager());
    if (weapons_[seat]) weapons_[seat]->accompany(*hero);
  }
}

Team::~Team() {
  for (const auto& weapon : weapons_)
    if (weapon) weapon->cleanup();
}

Point Team::getMiddle() const { return {arena_.minX() + arena_.size.width / 2, kGround}; }

QZRoleObj* Team::getHero(int seat) const {
  return seat >= 0 && seat < team::kSeats ? heroes_[static_cast<size_t>(seat)].get() : nullptr;
}

QZMagicWeapon* Team::getWeapon(int seat) const { return weapons_[static_cast<size_t>(seat)]; }
void Team::setWeapon(int seat, QZMagicWeapon* weapon) { weapons_[static_cast<size_t>(seat)] = weapon; }

QZGameObj* Team::find(uint32_t object) const {
  const size_t place = placeOf(object);
  switch (object - place) {
    case team::Frame::HERO:
      return getHero(static_cast<int>(place));
    case team::Frame::FOE:
      return place < foes_.size() ? foes_[place].get() : nullptr;
    default:
      return nullptr;
  }
}

uint32_t Team::numberOf(const QZGameObj* fighter) const {
  // Null must be caught first, since it would match the first empty seat and get that hero's
  // number.
  if (!fighter) return 0;
  if (const auto at = std::ranges::find(heroes_, fighter); at != heroes_.end())
    return team::Frame::HERO + static_cast<uint32_t>(at - heroes_.begin());
  const auto at = std::ranges::find(foes_, fighter);
  return at == foes_.end() ? 0 : team::Frame::FOE + static_cast<uint32_t>(at - foes_.begin());
}

std::vector<QZGameObj*> Team::getAll() const {
  std::vector<QZGameObj*> all;
  for (const auto& hero : heroes_)
    if (hero) all.push_back(hero);
  for (const auto& foe : foes_) all.push_back(foe);
  return all;
}

void Team::leave(int seat) {
  // The seat is emptied first, so a second call finds nothing to do. `gone` keeps the hero alive
  // until it has left the pool and is cleaned up.
  const Ref<QZRoleObj> gone = std::exchange(heroes_[static_cast<size_t>(seat)], nullptr);
  if (!gone) return;
  if (const auto weapon = std::exchange(weapons_[static_cast<size_t>(seat)], nullptr)) weapon->cleanup();
  field_.getCurElementPoolCluster().removeElementFromPool(POOL_PLAYER_SIDE_STATIC, gone, false);
  gone->cleanup();
}

uint32_t Team::addFoe(unsigned record, unsigned level, Point place, float hp) {
  constexpr float kMax = 1e9f;
  // An eleventh enemy would need place 10, which `placeOf` would read as place 0 of another kind.
  if (foes_.size() == kDigit) return 0;
  const Ref<QZEnemyObj> foe(
      QZEnemyFactory::sharedFactory()->createEnemy(record, field_.getFightScheduler(), field_.getFightActionManager()));
  if (!foe) return 0;
  foe->setLevel(std::clamp(level, 1u, QZGameObj::MAX_ROLE_LEVEL));
  foe->setIsMainBattleTarget(true);
  foe->setLimitationRegion(arena_);
  // Fills the gap up to `hp`: an enemy with 300 gets 700 more for a minimum of 1000, but nothing
  // for a minimum of 200. Infinity is cut to `kMax`, and with this order of arguments NaN gives a
  // bonus of 0. The HP are set afterwards, so that they include the bonus.
  foe->getBuffPropPlus().hpPlus = std::max(0.f, std::min(hp, kMax) - foe->getSumHPBase());
  foe->setHP(foe->getSumHPBase());
  field_.placeEnemy(foe, place, true);
  foes_.push_back(foe);
  return numberOf(foe);
}
