/*
 * Creates AI heroes as enemies of the player. The functions differ in the mind that they give the
 * hero and in whether it gets its duel equipment, but apart from sent bosses they all end in
 * `createFoe`, which sets the groups and the mind. Null means that no hero could be created, and
 * is passed on to the caller. At the end, ranges of ids are registered for enemies that come with
 * a gang.
 */
#include "Classes/ai_heroes/copies.h"

#include "Classes/account/player.h"
#include "Classes/ai_heroes/fighter.h"
#include "Classes/ai_heroes/likeness.h"
#include "Classes/ai_heroes/peer_mind.h"
#include "Classes/ai_heroes/sent_boss.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/heroes/body/role_factory.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/sections/gang_members.h"
#include "Classes/levels/spots/gang_place.h"
#include "Classes/magic_weapons/magic_weapon.h"
#include "Classes/world/objects/movable_spr.h"
#include "engine/core/log.h"

namespace {

QZRoleObj* createFoe(QZRoleInfoDesc* desc, QZIntelligentRoleProtocol* mind, Scheduler* scheduler,
                     ActionManager* actionManager) {
  QZRoleObj* copy = createRoleByRoleInfoDesc(desc, scheduler, actionManager);
  if (!copy) return nullptr;
  copy->setGroupIndex(QZGameObj::FOE_GROUP);
  copy->setGroupIndexOfTarget(QZGameObj::PLAYER_GROUP);
  copy->setMind(mind);
  return copy;
}

/// Adds the magic weapon and the fashion.
QZRoleObj* equipForDuel(QZRoleObj* copy) {
  // Lets callers pass on the result of a failed creation without checking it.
  if (!copy) return nullptr;
  QZRoleInfoDesc& desc = *copy->getRoleInfoDesc();
  copy->setIsOnPK(true);  // otherwise its skills would start with a cooldown
  desc.showFashion();
  // Needs the mind that `createFoe` has set. The weapon gets the copy's own scheduler and action
  // manager.
  copy->getMind()->setMagicWeapon(QZMagicWeapon::createMagicWeaponByItem(
      desc.getEquipedItem(QZEquipItem::MAGIC_WEAPON), copy->getScheduler(), copy->getActionManager()));
  return copy;
}

}  // namespace

QZRoleObj* createDummyRoleByRoleInfoDesc(QZRoleInfoDesc* desc, Scheduler* scheduler, ActionManager* actionManager) {
  // Sent bosses need a boss role besides their id, so they are created by `createSentBoss`
  // instead.
  if (!desc || isSentBoss(desc->getRoleID())) return nullptr;
  return createFoe(desc, isLikeness(desc->getRoleID()) ? createLikenessMind(*desc) : fresh<Fighter>(), scheduler,
                   actionManager);
}

QZRoleObj* createDuelist(QZRoleInfoDesc* desc, Scheduler* scheduler, ActionManager* actionManager) {
  return equipForDuel(createDummyRoleByRoleInfoDesc(desc, scheduler, actionManager));
}

QZRoleObj* createFollower(QZRoleInfoDesc* desc, Scheduler* scheduler, ActionManager* actionManager) {
  // Calls `createFoe` directly, because `createDummyRoleByRoleInfoDesc` would choose a mind that
  // makes its own decisions.
  return equipForDuel(createFoe(desc, fresh<PeerMind>(), scheduler, actionManager));
}

QZRoleObj* createDummyRoleByID(int roleId, Scheduler* scheduler, ActionManager* actionManager) {
  // Must come before the table lookup, which would otherwise decide whether a sent boss exists.
  if (isSentBoss(roleId)) return createSentBoss(roleId, levels().getBossRole(), scheduler, actionManager);
  if (!gameData().findData<QZRoleData>(static_cast<unsigned>(roleId))) return nullptr;
  QZRoleInfoDesc* desc = QZRoleInfoDesc::create();
  desc->setRoleID(roleId);
  return createDummyRoleByRoleInfoDesc(desc, scheduler, actionManager);
}

// --- Enemies in levels

static QZGameObj* comeWithGang(const GangEnemies& who) {
  constexpr int kAbovePlayer = 10, kOwnHero = 30;  // 31 to 35 are copies of the heroes 1 to 5
  const Hero* player = ::player().getHero();
  // For id 30 and a player with hero 3, `own` is 3 and the copy gets id 33. Other ids stay as they
  // are, and so does 30 if there is no player's hero.
  const int own = who.id == kOwnHero && player ? player->getRoleInfoDesc().getRoleID() : 0;
  QZRoleObj* copy =
      isSentBoss(who.id) ? createSentBoss(who.id, who.boss, nullptr, nullptr) : createDummyRoleByID(who.id + own);
  if (!copy) logError("nobody to come with a gang as " + std::to_string(who.id));
  if (!copy) return nullptr;
  // A player at level 20 meets a copy at level 30. Sent bosses keep the level they were created
  // with.
  if (!isSentBoss(who.id) && player) copy->setLevel(static_cast<unsigned>(player->getLevel() + kAbovePlayer));
  copy->getSprite(true);
  return copy;
}

static const GangMember rivals(1, 5, [](const GangEnemies& who) -> QZGameObj* { return createRival(who.boss); });
// The first range is wider than the ids in use: an id without a row in the tables ends in the log
// message above and a null result.
static const GangMember likenesses(30, 49, comeWithGang), sentBosses(101, 118, comeWithGang);
