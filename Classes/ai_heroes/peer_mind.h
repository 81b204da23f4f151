#pragma once
#include "Classes/heroes/body/intelligent_role_protocol.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/magic_weapons/magic_weapon.h"

/// Controls the hero of a player on another device. It decides nothing, and only follows that device's messages
/// (heroes/body/order.h).
class PeerMind final : public QZIntelligentRoleProtocol {
 public:
  bool isPlayer() const override { return true; }
  void decide(QZRoleObj&, float) override {}
  void entered(QZRoleObj& hero) override {
    if (weapon_ && hero.getGameLayer()) weapon_->accompany(hero);
  }
  void left(QZRoleObj&) override {
    if (weapon_) weapon_->cleanup();
  }
  void setMagicWeapon(QZMagicWeapon* weapon) override { weapon_ = weapon; }
  QZMagicWeapon* getMagicWeapon() const { return weapon_; }

 private:
  Ref<QZMagicWeapon> weapon_;
};
