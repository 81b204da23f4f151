#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/objects/game_obj.h"

namespace {

/// He stands still, frozen or bound. Who can't be bound walks on, and nothing shows.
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
