#pragma once
#include "Classes/features/duels/online/online_duel.h"
#include "tests/duels/ring.h"

/// A fight between two devices without a screen. It asks `frames` what may happen to a hero, as the scene does.
struct PeerField : AnyFight {
  PeerField() { online = true; }
  bool canObjHPChange(QZGameObj* who, float amount, bool critical) override {
    return !frames || frames->canObjHPChange(who, amount, critical);
  }
  bool objWillGetHurt(QZGameObj* who) override { return !frames || frames->objWillGetHurt(who); }
  bool objWillApplyImpulse(QZGameObj* who, const QZImpulse& blow, Point from, bool mirror, bool force) override {
    return !frames || frames->objWillApplyImpulse(who, blow, from, mirror, force);
  }
  void objHPChanged(QZGameObj* who) override {
    if (frames) frames->objHPChanged(who);
  }
  PeerFrames* frames = nullptr;
};
