/*
 * Shows a hero's skeleton with its clothes, its weapon and the effects of its equipment. Creating
 * the figure loads the skeleton once; each later call of show() dresses that same skeleton again,
 * picks the resting or riding pose and rebuilds the effects. The chosen pose is remembered, so
 * that run(false) can return to it.
 */
#include "Classes/heroes/body/hero_figure.h"

#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/heroes/body/equip_glow.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/heroes/role_info_desc.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/pictures/skeleton_animation.h"

bool HeroFigure::init(const QZRoleInfoDesc& hero) {
  const auto* data = gameData().getData<QZRoleData>(static_cast<unsigned>(hero.getRoleID()));
  // Several heroes can share a skeleton through resource_id; without a record or with 0 there, the
  // role id names the file.
  const unsigned look = data && data->resource_id ? data->resource_id.raw() : static_cast<unsigned>(hero.getRoleID());
  skeleton_ = QZSkeletonAnimation::createWithAnimationKeyMap(
      "skeleton/" + std::to_string(look) + ".json",
      {{kRests, {"rest", true}}, {kRides, {"fly", true}}, {kRuns, {"run", true}}});
  if (!skeleton_) return false;
  addChild(skeleton_);
  show(hero);
  return true;
}

void HeroFigure::show(const QZRoleInfoDesc& hero, const QZEquipItem* tried) {
  // The looks are copied into a new description, so trying on a piece doesn't change the hero's
  // own.
  auto* looks = QZRoleInfoDesc::create();
  looks->setSuitID(hero.getSuitID());
  looks->setWeaponID(hero.getWeaponID());
  looks->setWingID(hero.getWingID());
  looks->setRideID(hero.getRideID());
  const int type = tried ? tried->getEquipType() : -1, id = tried ? static_cast<int>(tried->getRealPreviewID()) : 0;
  if (type == QZEquipItem::WEAPON) looks->setWeaponID(id);
  if (type == QZEquipItem::ARMOR || type == QZEquipItem::FASHION) looks->setSuitID(id);
  if (type == QZEquipItem::WING) looks->setWingID(id);
  QZRoleObj::dress(*skeleton_, *looks);
  const int pose = hero.getRideID() ? kRides : kRests;
  // The animation is set only when the pose changes, so dressing the hero again doesn't restart
  // it. The first call always sets it, because pose_ starts as kNoPose.
  if (std::exchange(pose_, pose) != pose) skeleton_->setAnimationByKey(pose);
  constexpr float kCarried = 11;  // height above the ground while riding
  skeleton_->setPosition(0, pose == kRides ? -kCarried : 0);

  if (glow_) glow_->removeFromParent();
  glow_ = Node::create();
  addChild(glow_);
  const auto add = [&](const QZEquipItem& piece) {
    if (Node* glow = createEquipGlow(piece, hero.getRoleID(), getActionManager())) glow_->addChild(glow);
  };
  // A worn piece of the type being tried on is left out, since the tried piece takes its place and
  // adds its own effect.
  for (const auto& piece : hero.getEquipedItems())
    if (const auto& worn = static_cast<const QZEquipItem&>(*piece); worn.getEquipType() != type) add(worn);
  if (tried) add(*tried);
}

void HeroFigure::run(bool runs) { skeleton_->setAnimationByKey(runs ? kRuns : pose_); }
