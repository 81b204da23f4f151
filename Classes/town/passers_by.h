#pragma once
#include <deque>

#include "Classes/ai_heroes/copies.h"

class QZTownLayer;

/// Other players' heroes who walk about in a town. One after the other they appear, a dozen at most; who leaves by a
/// gate comes back when it is his turn again.
class PassersBy final : public Object, public QZDummyRoleObjDelegate {
 public:
  /// Where else than into the street they go: flags of the town's places, and how often (`getPosByPosFlag`).
  using Places = std::vector<std::pair<int, int>>;

  PassersBy(QZTownLayer& town, Scheduler* scheduler, ActionManager* actionManager, Places places = {});
  ~PassersBy() override;

  void invite(const std::vector<Ref<QZRoleObj>>& people);
  void sendAway();  ///< the town closes
  const std::vector<Ref<QZRoleObj>>& getPresent() const { return present_; }

  void objWillLeaveTown(QZGameObj* one) override;
  void objDidLeaveTown(QZGameObj* one) override;

 private:
  void bringNext(float);
  void partNames(float);

  Weak<QZTownLayer> town_;
  Ref<Scheduler> scheduler_;
  Ref<ActionManager> actionManager_;
  Places places_;
  std::deque<Ref<QZRoleObj>> waiting_;
  std::vector<Ref<QZRoleObj>> present_;
};
