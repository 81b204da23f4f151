/*
 * Listens for kill events while it is on a map, remembers the last fighter killed on the same map
 * and then fires its trigger.
 */
#include "Classes/world/field/killings_info.h"
#include "Classes/world/mechanisms/mohist_organ.h"
#include "Classes/world/objects/game_obj.h"

namespace {

/// Fires whenever a fighter on its map dies.
class QZOrganDeathNote final : public QZMohistOrgan {
 public:
  QZGameObj* getLastDeadGameObj() const override { return lastDead_; }

 private:
  void objectDidEnterMap() override { observe(this, QZ_EVENT_GAME_OBJ_KILLED, &QZOrganDeathNote::onKill); }
  void objectWillExitMap() override {
    events().forget(this);
    lastDead_ = nullptr;
  }
  void onKill(QZKillingsInfo* kill) {
    QZGameObj* dead = kill->killed;
    if (!dead || dead->getGameLayer() != getGameLayer()) return;
    // Stored before `trigger()` runs, because the owner's function may ask for the dead fighter.
    lastDead_ = dead;
    trigger();
  }

  Ref<QZGameObj> lastDead_;
};

const Creator<QZMohistOrgan> note(ORGAN_DEATH_NOTE, [] { return fresh<QZOrganDeathNote>(); });

}  // namespace
