/*
 * Gives other code access to the running fight: terrain tests, buffs, loot, damage, corpses,
 * darkness and controls. It holds no state of its own. Where a function needs the fight, it looks
 * up the running scene at each call, and without one it does nothing or returns false, null, zero
 * or an empty list. Terrain tests ask the map first and then, if wanted, the map elements.
 */
#include "Classes/world/field/battle_manager.h"

#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/elements/map_element.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/loot/loot.h"
#include "Classes/world/map/game_layer.h"
#include "Classes/world/objects/game_obj.h"
#include "engine/core/log.h"

namespace {
const QZGameLayer* map() {
  const auto* fight = QZGameSceneProtocol::running();
  return fight ? fight->getCurGameLayer() : nullptr;
}

// Needs a running fight, because it doesn't test for null. Callers check `map()` first.
const QZGameElementPoolCluster::Pool& elements() {
  return QZGameSceneProtocol::running()->getCurElementPoolCluster().getStagedPoolByType(POOL_MAP_ELEMENTS);
}

QZDropLoot* dropLoot(const QZLootData* record, QZItem* item, Point place, int picture) {
  const auto* fight = QZGameSceneProtocol::running();
  if (!fight || !fight->getCurGameLayer() || !record) return nullptr;
  auto* loot = QZDropLoot::create(record, fight->getFightScheduler(), fight->getFightActionManager());
  loot->setItem(item);
  loot->setResourceID(picture);
  loot->enterFight(place);
  return loot;
}
}  // namespace

bool QZBattleManager::isPositionSolid(Point point, bool terracesOnly, bool considerElements) const {
  if (!map()) return false;
  // `terracesOnly` concerns just the map; the elements are tested in the same way with or without
  // it.
  if (map()->isMapPostitionSoild(point, terracesOnly)) return true;
  const auto& all = elements();
  return considerElements && std::any_of(all.begin(), all.end(), [&](const auto& one) {
           return static_cast<const QZMapElement&>(*one).isSolidAt(point);
         });
}

bool QZBattleManager::searchReachablePosWithSolidTest(Point from, Point to, Point& reached,
                                                      bool considerElements) const {
  if (!map()) return false;
  bool stopped = map()->searchReachablePosWithSolidTest(from, to, reached);
  if (!considerElements) return stopped;
  // Each element gets the movement as shortened so far. If the map stops a walk from 0 to 100 at
  // 80, a wall at 60 shortens it to just before 60, and one at 70 is no longer reached. `stops`
  // takes its points by value, so `reached` can be both input and output.
  for (const auto& one : elements())
    stopped |= static_cast<const QZMapElement&>(*one).stops(from, stopped ? reached : to, reached);
  return stopped;
}

bool QZBattleManager::applyBuffToGameObj(unsigned buffId, QZGameObj* target, QZGameObj* launcher) const {
  if (!target) return false;
  // Without a launcher, the buff is created as if by the target itself, but `applyToTarget` still
  // gets null.
  QZBuffObj* buff = QZBuffFactory::sharedFactory()->createBuff(buffId, launcher ? *launcher : *target);
  return applyBuffToGameObj(buff, target, launcher);
}

bool QZBattleManager::applyBuffToGameObj(QZBuffObj* buff, QZGameObj* target, QZGameObj* launcher) const {
  return buff && target && buff->applyToTarget(target, launcher);
}

QZDropLoot* QZBattleManager::dropLoot(const QZLootData* record, Point place) const {
  return ::dropLoot(record, nullptr, place, 0);
}

QZDropLoot* QZBattleManager::dropLoot(QZItem* item, Point place, int picture) const {
  // The item must not be null. Its id is also the key of the loot record; without a record, the
  // helper returns null.
  const unsigned id = item->getData()->id;
  const auto* record = gameData().getData<QZLootData>(id);
  if (!record) logError("loot " + std::to_string(id) + " is in no table, so it can't be picked up");
  return ::dropLoot(record, item, place, picture);
}

float QZBattleManager::calcGodPowerDamage(const QZGameObj* attacker, const QZGameObj* target, float damage) const {
  if (!attacker || !target || attacker->isImmuneForGodPower() || target->isImmuneForGodPower()) return 0;
  constexpr float kHalf = 2000;  // with this value, the share is one half
  // Grows with the sum but never reaches 1: 2000 gives 0.5 and 6000 gives 0.75. Zero and negative
  // sums give 0.
  const auto share = [](float sum) { return sum > 0 ? sum / (sum + kHalf) : 0; };
  const float power = share(attacker->getSumGodPower()), immunity = share(target->getSumImmunity());
  // If both shares were 0, the formula below would divide by zero. If just one were 0, it would
  // give three quarters of the damage for any strength of the other. Here, a power of 2000 without
  // immunity adds half the damage.
  if (power == 0 || immunity == 0) return (power - immunity) * damage;
  // With a power of 6000, an immunity of 2000 and a damage of 100, this is 300 * 0.25 / (4 * 1.25)
  // = 15.
  return damage * 3 * (power - immunity) / (4 * (power + immunity));
}

float QZBattleManager::calcLevelExtraDamage(const QZGameObj* attacker, const QZGameObj* target, float damage) const {
  const auto* fight = QZGameSceneProtocol::running();
  return fight ? fight->calcLevelExtraDamage(attacker, target, damage) : 0;
}

void QZBattleManager::triggerEnemyRunAway(QZGameObj* enemy) const {
  if (enemy) enemy->runAway();
}

void QZBattleManager::leaveCorpse(Node* body) const {
  if (auto* fight = QZGameSceneProtocol::running()) fight->corpses.emplace_back(body);
}

std::vector<Ref<Node>> QZBattleManager::getCorpseOnScene(bool clear) const {
  auto* fight = QZGameSceneProtocol::running();
  if (!fight) return {};
  // Clearing hands over the list itself; otherwise the caller gets a copy. Both hold references to
  // the nodes.
  return clear ? std::exchange(fight->corpses, {}) : fight->corpses;
}

bool QZBattleManager::isGameWorldDark() const { return map() && map()->isDark(); }

void QZBattleManager::setDark(bool dark) {
  constexpr float kDusk = .5f;
  auto* fight = QZGameSceneProtocol::running();
  if (!fight || !fight->getCurGameLayer()) return;
  fight->getCurGameLayer()->setDark(dark, kDusk);
  // Waits as long as the change of light takes, so listeners hear of it when it is complete.
  // `dark` is captured by value, so a later call doesn't alter which event is posted.
  fight->getFightScheduler()->once(kDusk, this, [dark](float) {
    post(dark ? QZ_EVENT_GAME_SCENE_HAS_BEEN_DARKENED : QZ_EVENT_GAME_SCENE_HAS_BEEN_LIGHTENED);
  });
}

void QZBattleManager::disturbJoystickLayer() const {
  if (auto* fight = QZGameSceneProtocol::running()) fight->disturbControls(true);
}

void QZBattleManager::resetJoystickLayer() const {
  if (auto* fight = QZGameSceneProtocol::running()) fight->disturbControls(false);
}
