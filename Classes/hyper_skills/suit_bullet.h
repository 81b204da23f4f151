#pragma once
#include "Classes/world/bullets/bullet_obj.h"

/// A bullet of any kind whose picture lies with those of suits.
template <class Bullet>
class SuitBullet final : public Bullet {
  std::string imgResPath_impl() const override {
    return Bullet::sheetIn("suit_skills/bullet", "bul_" + std::to_string(Bullet::getResourceId()));
  }
};
