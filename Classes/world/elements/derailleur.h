#pragma once
#include "Classes/world/objects/game_obj.h"

/// Changes a fighter's walking and jumping speed by a share, and later takes back exactly this amount.
class QZGameObjDerailleur {
 public:
  QZGameObjDerailleur() = default;
  QZGameObjDerailleur(const QZGameObjDerailleur&) = delete;
  ~QZGameObjDerailleur() { revertShift(); }

  /// Adds these shares of the fighter's speeds. Ends an earlier change first.
  void applyShift(QZGameObj& fighter, float paceRate, float jumpRate) {
    revertShift();
    target_ = &fighter;
    pace_ = fighter.getPaceLength() * paceRate;
    jump_ = fighter.getJumpSpeed() * jumpRate;
    shift(1);
  }
  void revertShift() {
    if (target_) shift(-1);
    target_ = nullptr;
  }

 private:
  void shift(float way) {
    target_->setPaceLength(target_->getPaceLength() + way * pace_);
    target_->setJumpSpeed(target_->getJumpSpeed() + way * jump_);
  }

  Ref<QZGameObj> target_;
  float pace_ = 0, jump_ = 0;
};
