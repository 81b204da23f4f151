#pragma once
#include <deque>

#include "Classes/ai_heroes/copies.h"

class QZTownLayer;

/// Heroes of other players that walk around in a town. They appear one after the other, at most a dozen at a time.
/// Those that leave by a gate return later.
class PassersBy final : public Object, public QZDummyRoleObjDelegate {
 public:
  /// Other destinations than the street: flags of places in the town, and their weights (`getPosByPosFlag`).
  using Places = std::vector<std::pair<int, int>>;

  PassersBy(QZTownLayer& town, Scheduler* scheduler, ActionManager* actionManager, Places places = {});
  ~PassersBy() override;

  void invite(const std::vector<Ref<QZRoleObj>>& people);
  void sendAway();  ///< removes all heroes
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
