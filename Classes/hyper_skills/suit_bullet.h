#pragma once
#include "Classes/world/bullets/bullet_obj.h"

/// A bullet of any class whose pictures are in the folder of suits.
template <class Bullet>
class SuitBullet final : public Bullet {
  std::string imgResPath_impl() const override {
    return Bullet::sheetIn("suit_skills/bullet", "bul_" + std::to_string(Bullet::getResourceId()));
  }
};
