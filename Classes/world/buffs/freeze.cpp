#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/objects/game_obj.h"

namespace {

/// Freezes the target. If the target can't be bound, the buff has no effect and is invisible.
class Freeze : public QZBuffObj {
 protected:
  virtual bool holds(const QZGameObj& target) const { return target.isBindable(); }
  void launchEffect_impl(float) override {
    setVisible(holds(*getTarget()));
    if (getVisible()) getTarget()->pauseForDuration(getEffectValue());
  }
};

class ForcedFreeze final : public Freeze {
  bool holds(const QZGameObj&) const override { return true; }
};

const BuffClass<Freeze> freeze("QZDebuffFreeze"), bind("QZDebuffBind");
const BuffClass<ForcedFreeze> bindForcibly("QZDebuffBindForcibly");

}  // namespace
