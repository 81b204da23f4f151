#pragma once
#include "Classes/features/missions/mission_item.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/record_list.h"

/// A mission in full: its stars, targets, progress and rewards. It is the only row of a list, which can scroll it:
///   content_ = RecordList<QZMissionContentLayer>::create(QZMissionContentLayer::kView);
///   content_->onTap([this](auto*, int action) { … });
class QZMissionContentLayer : public RecordCell<Ref<QZMissionItem>> {
 public:
  enum MissionAction : int { ACCEPT = 0, CLAIM = 1, UPGRADE = 3, AT_ONCE = 4, PASS = 100002 };
  static constexpr Size kView{255, 200};
  static float heightFor(const Ref<QZMissionItem>& mission);

  /// Plays a flash on the new stars, one after another. For a payment that has added more than one star. `start`: the
  /// number of stars before it. `count`: the number of new stars besides the first.
  void playCriticalAni(int start, int count);

 protected:
  void _updateInfo() override;

 private:
  void addButtons(const QZMissionItem& mission, const ui::Place& place, bool besideEachOther);
  Ref<Node> stars_;
};
