#include "Classes/ai_heroes/likeness.h"

#include "Classes/account/player.h"
#include "Classes/ai_heroes/fighter.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/lib/game_events.h"
#include "Classes/world/field/game_scene_protocol.h"

namespace {

constexpr unsigned kMirror = 700135;

struct Likeness {
  int suit, weapon;
  Color tint;
  std::vector<int> skills;
};
const std::map<int, Likeness> kLikenesses{
    {31, {1504, 1304, {200, 100, 128}, {1110, 1130, 1200, 1240}}},
    {32, {2504, 2304, {0, 255, 128}, {2120, 2130, 2240, 2140}}},
    {33, {3504, 3306, {0, 128, 255}, {3110, 3140, 3240, 3210}}},
    {34, {4504, 4306, {128, 255, 255}, {4120, 4200, 4210, 4220, 4240}}},
    {35, {5504, 5306, {255, 255, 255}, {}}},
};

/// Adjusts the copy's strength to the player's when it enters, and when the player equips something.
class LikenessMind final : public Fighter {
 public:
  LikenessMind(QZRoleInfoDesc& own, Color tint)
      : worn_(own.getEquipPropPlus()), extraHP_(own.getExtraPropPlus().hpBase), tint_(tint) {}

  void entered(QZRoleObj& hero) override {
    Fighter::entered(hero);
    hero.setPercentOfHpToEnterSuperArmor(100);  // super armour at any HP
    measure(nullptr);
    hero.setHP(hero.getSumHPBase());
    if (Node* figure = hero.getSkeletonAnimation()) figure->setColor(tint_);
    observe(this, QZ_EVENT_EQUIP_EQUIPED, &LikenessMind::measure);
  }
  void left(QZRoleObj& hero) override {
    events().forget(this);
    Fighter::left(hero);
  }

 private:
  void measure(Object*) {
    constexpr float kMoreHP = 200000, kHarder = 300000;
    const Hero* player = ::player().getHero();
    if (!player || !hero()) return;
    const RolePropPlus playersGear = player->getRoleInfoDesc().getAllEquipPropPlus();
    QZRoleInfoDesc& desc = *hero()->getRoleInfoDesc();
    RolePropPlus &equip = desc.getEquipPropPlus() = worn_, &extra = desc.getExtraPropPlus();
    equip.copyMaxValueWith(playersGear);
    equip.str = equip.str / 2;
    const auto* fight = QZGameSceneProtocol::running();
    const unsigned level = fight ? fight->getLevelId() : 0;
    extra.hpBase = std::max(extraHP_, playersGear.hpBase + kMoreHP + (level == kGhostTownLevel ? kHarder : 0));
    extra.str = 0;
    hero()->refreshProperties();
    if (level == kMirror) equalPlayer(*player, extra);
  }

  /// If the player meets a copy of the same hero, the fight should last about a minute: the copy has more HP and does
  /// less damage.
  void equalPlayer(const Hero& player, RolePropPlus& extra) {
    constexpr float kTimesHP = 6, kSofter = .58f;
    extra.hpBase = (kTimesHP - 1) * player.getSumHPBase();
    extra.str = -kSofter * hero()->getSumStr();
    hero()->refreshProperties();
  }

  const RolePropPlus worn_;  // attributes from the copy's own equipment
  const float extraHP_;      // additional HP at the start
  const Color tint_;
};

}  // namespace

QZIntelligentRoleProtocol* createLikenessMind(QZRoleInfoDesc& desc) {
  const auto at = kLikenesses.find(desc.getRoleID());
  if (at == kLikenesses.end()) return fresh<LikenessMind>(desc, Color{255, 255, 255});
  const auto& [suit, weapon, tint, learnt] = at->second;
  desc.setSuitID(suit);
  desc.setWeaponID(weapon);
  QZRoleInfoDesc::Skills skills;
  for (const int skill : learnt) skills.emplace_back(skill, static_cast<int>(skills.size()));
  if (!skills.empty()) desc.setInitialSkillList(std::move(skills));
  return fresh<LikenessMind>(desc, tint);
}
