#include "Classes/account/player.h"
#include "Classes/data/built_in_data.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/floor_strength.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/fighters/skill_data.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/failure.h"
#include "Classes/lib/random.h"
#include "Classes/world/field/game_scene_protocol.h"

// Reads the descriptions of enemies' skills from the tables.

/// Returns the hero whose skill descriptions the enemies use: their skills differ for each of the player's heroes.
/// Against a hired hero, they use those for the first one.
static unsigned heroTheyMeet() {
  const QZRoleObj* hero = QZRoleObj::fighting();
  const int own = session().getCurrentRoleDataID();
  return hero && own > 0 && &hero->getHero() == player().getHero() ? static_cast<unsigned>(own) : 1;
}

void QZEnemyObj::readSkills() {
  descriptions_.clear();
  const unsigned hero = heroTheyMeet();
  for (const int skill : getEnemyData()->skills) {
    const auto id = static_cast<unsigned>(skill);
    const auto* description = gameData().getEnemySkillDescDataByID(id * 10 + hero);
    if (!description) {
      reportFailure(AfterFailure::worldMap, "数据已损坏,将返回大地图!(10022)");
      description = static_cast<const QZEnemySkillDescData*>(getDefaultDataByType(ENEMY_SKILL_DESC_DATA));
    }
    descriptions_.emplace_back(id, description);
  }
}

const QZEnemySkillDescData* QZEnemyObj::describe(unsigned skill) const {
  for (const auto& [id, description] : descriptions_)
    if (id == skill) return description;
  return nullptr;
}

bool QZEnemyObj::canCastSkill(unsigned id) const {
  const auto* description = describe(id);
  if (!description || isSkillOnCD(id)) return false;
  const QZEnemySkillDescData& rule = *description;
  return (rule.fire_probability >= 1 || qzChance() < rule.fire_probability) &&
         getHP() / getHPBase() <= rule.hp_percent_to_cast && (!rule.need_to_fire_on_terra || isOnTerraReally()) &&
         isTargetOfHatredInSight(rule.max_dist, rule.min_dist, rule.need_face_to_target);
}

float QZEnemyObj::describedCD(unsigned skill) const {
  const auto* description = describe(skill);
  return description ? description->cd : QZSkilledObj::describedCD(skill);
}

static bool isInTower() {
  const auto* fight = QZGameSceneProtocol::running();
  return fight && fight->isTower();
}

/// Returns the damage factor of skills, which grows with the level like heroes' HP. Normal attacks use strength
/// instead, which grows faster, since armour reduces them.
float QZEnemyObj::growth() const {
  constexpr float kEachLevel = .3f;
  const bool byFloor = getLevelMode() == ENDLESS_LEVEL;
  const float level = byFloor ? strengthOfFloor(getLevel()) : static_cast<float>(getLevel());
  return 1 + kEachLevel * (level - 1);
}

float QZEnemyObj::factorByLevel(float factor) const {
  const float usual = QZSkilledObj::factorByLevel(factor);
  return isInTower() ? getEnemyData()->damageCoeffByLevelInEndless(static_cast<float>(getLevel()), usual) : usual;
}
