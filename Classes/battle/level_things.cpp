/*
 * Fills a level with its landscape, traps, items, plates, barriers, guards, eggs and portals, and
 * reacts when the hero reaches or uses them. The constructor places everything, and update() then
 * brings in guards and eggs as the hero advances. Traps, items, mechanisms, plates and barriers
 * draw their numbers from one shared counter, and the level manager remembers by number which are
 * gone. The order of placing is therefore part of the saved meaning of a number. Barriers open
 * through open(), called with the id of whatever kept them closed.
 */
#include "Classes/battle/level_things.h"

#include "Classes/account/hero_stats.h"
#include "Classes/battle/battle_field.h"
#include "Classes/battle/special/plate_effects.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/features/missions/mission_manager.h"
#include "Classes/levels/eggs/easter_egg_helper.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/sections/gang_members.h"
#include "Classes/pets/drops.h"
#include "Classes/world/elements/map_element.h"
#include "Classes/world/mechanisms/mohist_organ.h"
#include "Classes/world/mechanisms/trap.h"
#include "Classes/world/portals/portal.h"

namespace {
template <class T>
const T* find(int id) {
  return gameData().getData<T>(static_cast<unsigned>(id));
}
}  // namespace

// The order of the calls matters: the picked landscape decides what is placed, and the numbers are
// handed out in this sequence. Moving or inserting a step would give later things other numbers,
// so that the wrong ones would count as gone.
LevelThings::LevelThings(BattleField& field, const QZSubLevelData& level) : field_(field) {
  spot_ = levels().currentSpot();
  if (spot_) pickedLandscape_ = spot_->getLandscape();
  placeLandscape(level);
  for (const QZTrapPlace& thing : level.trap) place(thing);
  if (pickedLandscape_) placePlates(level);
  placeBarriers(level);
  placePortals(level);
  constexpr Point kAhead{700, 0};
  for (const int stranger : missions().getMissionEnemies(static_cast<int>(level.id.raw())))
    placeGuard(stranger, playerHero().getLevel(), level.init_role_pos + kAhead);  // waits like a guard
  // Guards near the starting point appear right away. The eggs are added only afterwards, so none
  // of them begins before the first regular update.
  update();
  hideEggs(level);
}

LevelThings::~LevelThings() {
  // Eggs that have begun are in a separate list from those still waiting, so both need clearing.
  for (const auto& egg : begun_) egg->clearTriggers();
  for (const auto& egg : eggs_) egg->clearTriggers();
}

void LevelThings::update() {
  for (const auto& piece : landscape_) piece->updateTemplate(field_.getCurGameLayer(), &field_);
  constexpr float kNear = 350;
  // The condition also does the work: returning true drops the guard from the list, so it is
  // placed once. A barrier at 1000 has its guard at 940, which appears when the hero reaches 590.
  std::erase_if(guards_, [&](const Guard& guard) {
    if (guard.place.x > field_.getCurRole()->getPosition().x + kNear) return false;
    Rect before = field_.getCurGameLayer()->getLevelTotalRegion();
    before.size.width = guard.place.x - before.minX();
    guard.fighter->setLimitationRegion(before);  // the guard stays in front of its barrier
    field_.placeEnemy(guard.fighter, guard.place);
    return true;
  });
  if (!eggs_.empty()) beginEggs();
}

/// Places the parts of the landscape from left to right.
void LevelThings::placeLandscape(const QZSubLevelData& level) {
  Point origin{level.first_map_offset_x, level.first_map_offset_y};
  const std::vector<int> usual(level.element_conf_list.begin(), level.element_conf_list.end());
  // A picked landscape replaces the usual pieces of the level completely.
  for (const int id : pickedLandscape_ ? pickedLandscape_->pieces : usual) {
    const auto* record = find<QZMapElementConfData>(id);
    auto* piece = QZMapElementTemplate::create(record, origin);
    if (!piece) continue;
    landscape_.emplace_back(piece);
    // The positions of these traps are relative to their piece, so they must be placed before the
    // origin moves on.
    for (const QZTrapPlace& thing : record->traps) place(thing, origin);
    for (const QZMapElementInfo& info : record->elements)
      if (auto* sample = QZMapElement::createMapElement(find<QZMapElementData>(info.element_id), nullptr, nullptr)) {
        // The sample isn't put on the map; it is only kept in the list after its sprite was
        // requested.
        sample->getSprite(true);
        samples_.emplace_back(sample);
      }
    // Each piece starts where the previous one ends: with an offset of 0 and widths of 500 and
    // 300, the third piece starts at 800.
    origin.x += piece->getTemplateWidth();
  }
}

/// Places a trap, a mechanism or an item, depending on which table has the id.
void LevelThings::place(const QZTrapPlace& thing, Point origin) {
  const auto id = static_cast<int>(thing.id);
  // The number is taken before anything can be skipped. A thing that is gone thus still uses up
  // its number, and those after it keep theirs.
  const int number = placed_++;
  if (levels().isThingGone(number)) return;
  const Point at = origin + Point{thing.x, thing.y};
  Scheduler* scheduler = field_.getFightScheduler();
  ActionManager* actionManager = field_.getFightActionManager();
  // The tables are asked in a fixed order, so an id found among the traps is never looked up as
  // loot or as a mechanism.
  if (const auto* trapData = find<QZTrapData>(id)) {
    auto* trap = make<QZTrap>(trapData, scheduler, actionManager);
    field_.placeOnMap(POOL_TRAPS, *trap, at);
    trap->setBullet();
    return;
  }
  if (const auto* treasure = find<QZLootData>(id)) {
    constexpr float kForEver = 0;
    auto* loot = QZDropLoot::create(treasure, scheduler, actionManager);
    loot->setLifecycle(kForEver);
    loot->setLootDelegate(this);
    // The number is stored before the item enters the fight, so that lootCollisionWithRole() can
    // find it from the first contact on.
    treasures_[loot] = number;
    return loot->enterFight(at);
  }
  auto* organ = QZMohistOrgan::createMohistOrgan(find<QZMohistOrganData>(id), scheduler, actionManager);
  if (!organ) return;
  // The mechanism reports its table id, not its number, because barriers list the ids that keep
  // them closed.
  organ->setTrigger([this, id](QZMohistOrgan&) { open(id); });
  field_.placeOnMap(POOL_ORGANS, *organ, at);
}

/// Places the plates. Each works once.
void LevelThings::placePlates(const QZSubLevelData& level) {
  // The effects get the level of the first enemy in the first section as a measure of strength, or
  // 1 if there is no such enemy.
  const QZLevelSectionData* first = level.sections.empty() ? nullptr : level.sections.front().get();
  const bool hasFoes = first && !first->emitters.empty() && !first->emitters.front().empty();
  const unsigned foesLevel = hasFoes ? first->emitters.front().front().lv.raw() : 1;
  for (const auto& [id, at, effect] : pickedLandscape_->plates) {
    const int number = placed_++;
    if (levels().isThingGone(number)) continue;
    auto* plate = QZMohistOrgan::createMohistOrgan(find<QZMohistOrganData>(id), field_.getFightScheduler(),
                                                   field_.getFightActionManager());
    if (!plate) continue;
    // The plate is destroyed last, since the effect still needs its position.
    plate->setTrigger([number, happen = preparePlateEffect(effect, field_, foesLevel)](QZMohistOrgan& plate) {
      levels().thingIsGone(number);
      if (happen) happen(plate.getPosition());
      plate.destroy();
    });
    field_.placeOnMap(POOL_ORGANS, *plate, at);
  }
}

void LevelThings::lootCollisionWithRole(QZLoot* treasure) { levels().thingIsGone(treasures_[treasure]); }

// --- Barriers

void LevelThings::placeBarriers(const QZSubLevelData& level) {
  for (const ElementRelatedInfo& info : level.extra_elements) {
    const int number = placed_++;
    if (levels().isThingGone(number)) continue;
    auto* element = QZMapElement::createMapElement(find<QZMapElementData>(info.element_id), field_.getFightScheduler(),
                                                   field_.getFightActionManager());
    if (!element) continue;
    field_.placeOnMap(POOL_MAP_ELEMENTS, *element, {info.pos.first, info.pos.second});
    // An element without a group is mere scenery here: it stays on the map but never gets into the
    // list that open() searches.
    const auto group = level.extra_elements_related.find(info.related_group);
    if (group == level.extra_elements_related.end()) continue;
    barriers_.push_back({number, element, group->second.related_ids});
    if (!pickedLandscape_ || !pickedLandscape_->guards.contains(info.related_group)) continue;
    const int guard = pickedLandscape_->guards.at(info.related_group);
    // The guard takes the place of all ids from the level data. If the id belongs to a mechanism,
    // placeGuard() creates nobody, and the trigger set in place() opens the barrier instead.
    barriers_.back().closedBy = {guard};
    placeGuard(guard, info.related_level, element->getPosition());
  }
}

/// Creates a guard. It appears in front of the barrier when the hero comes near. Does nothing if `id` is a mechanism,
/// which doesn't fight.
void LevelThings::placeGuard(int id, int level, Point barrier) {
  constexpr float kBefore = 60, kGround = 60;
  if (find<QZMohistOrganData>(id)) return;
  QZGameObj* guard = GangMember::create({.id = id, .count = 1, .level = level});
  if (!guard) return;
  samples_.add(guard->preloadSkillResource());
  // Loads what the guard can drop, provided there is a spot to ask; without one there is nothing
  // to add.
  if (const auto drops = spot_ ? spot_->getEnemyDrops(guard, false) : std::nullopt)
    for (const auto& item : *drops) addSampleLoot(samples_, item->getData()->id, item->getResourcesID());
  guards_.push_back({guard, {barrier.x - kBefore, kGround}});
}

void LevelThings::open(int by, float kept) {
  std::erase_if(barriers_, [&](Barrier& barrier) {
    // Barriers at this position or further right are left closed, and their lists stay untouched.
    if (barrier.element->getPosition().x >= kept) return false;
    // A barrier opens with the call that removes its last id. If 7 and 9 keep it closed, open(7)
    // leaves 9 and open(9) opens it; an id that isn't in the list has no effect.
    const bool opens = std::erase(barrier.closedBy, by) > 0 && barrier.closedBy.empty();
    if (opens) barrier.element->destroy(), levels().thingIsGone(barrier.number);
    return opens;
  });
}

// --- Eggs

void LevelThings::hideEggs(const QZSubLevelData& level) {
  for (const auto& [id, egg] : easterEggs().getLevelEasterEggs(static_cast<int>(level.id))) {
    egg->prepare();
    eggs_.push_back(egg);
  }
}

void LevelThings::beginEggs() {
  const auto* hero = field_.getCurRole();
  if (!hero) return;
  // Puts the eggs still ahead of the hero first and those reached last, so the tail can be cut off
  // in one step. An egg exactly at the hero's position counts as reached.
  const auto reached = std::partition(eggs_.begin(), eggs_.end(),
                                      [&](const auto& egg) { return egg->getEggPos() > hero->getPosition().x; });
  const std::vector<Ref<QZLevelEasterEgg>> begin(reached, eggs_.end());
  eggs_.erase(reached, eggs_.end());
  begun_.insert(begun_.end(), begin.begin(), begin.end());
  // Triggers start only after both lists are up to date, and from a separate copy, so a trigger
  // can't disturb this loop by changing them.
  for (const auto& egg : begin) egg->startTriggers();
}

// --- Portals

void LevelThings::placePortals(const QZSubLevelData& level) {
  Scheduler* scheduler = field_.getFightScheduler();
  ActionManager* actionManager = field_.getFightActionManager();
  const auto* place = find<QZLevelData>(static_cast<int>(level.level_id));
  for (const unsigned id : place ? place->portals : std::vector<unsigned>{}) {
    const auto* record = find<QZPortalData>(static_cast<int>(id));
    // The portals are listed for the whole level, so those of its other parts are skipped.
    if (!record || record->levelID != level.id) continue;
    auto* portal = make<QZPortal>(record, scheduler, actionManager);
    portal->enterFight();
    // A portal that leads back into the same part is one end of a passage. The order of the table
    // is kept, as findOtherEnd() relies on it.
    if (record->nextLevelID == level.id) passages_.emplace_back(portal);
  }
  // A target of 0, 0 means that this part has no way out, and getWayOut() then has none to return.
  if (level.tx == 0 && level.ty == 0) return;
  wayOut_ = QZPortal::create({level.tx, level.ty}, level.nextlevelid, static_cast<unsigned>(level.portal_type),
                             scheduler, actionManager);
  wayOut_->enterFight();
  // The way out is put to sleep as soon as it is on the map, unlike the other portals.
  wayOut_->sleep();
}

QZPortal* LevelThings::getWayOut() const { return wayOut_; }

QZPortal* LevelThings::findEnteredPortal() const {
  // The cast is unchecked, so this pool must hold nothing but portals.
  for (const auto& one : field_.getCurElementPoolCluster().getStagedPoolByType(POOL_PORTALS))
    if (auto* portal = static_cast<QZPortal*>(one.get()); portal->isHeroInside()) return portal;
  return nullptr;
}

/// Returns the other portal of a pair. The table lists the two one after the other.
QZPortal* LevelThings::findOtherEnd(const QZPortal& portal) const {
  const auto at = std::find(passages_.begin(), passages_.end(), &portal);
  // Flipping the lowest bit swaps neighbours: 0 and 1, 2 and 3. With three passages, index 2 would
  // lead to 3, which is out of range, so the result is null.
  const size_t other = static_cast<size_t>(at - passages_.begin()) ^ 1;
  return at != passages_.end() && other < passages_.size() ? passages_[other].get() : nullptr;
}
