#pragma once
#include "Classes/features/missions/mission_item.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/record_list.h"

/// A mission whole: its stars, what there is to do, how far he is, and what he gets. It is the only row of a list,
/// which scrolls it where it is long.
///   content_ = RecordList<QZMissionContentLayer>::create(QZMissionContentLayer::kView);
///   content_->onTap([this](auto*, int deed) { … });
class QZMissionContentLayer : public RecordCell<Ref<QZMissionItem>> {
 public:
  enum Deed : int { ACCEPT = 0, CLAIM = 1, UPGRADE = 3, AT_ONCE = 4, PASS = 100002 };
  static constexpr Size kView{255, 200};
  static float heightFor(const Ref<QZMissionItem>& mission);

  /// A flash on each of so many stars, one after another: he has got more than he has paid for.
  void playCriticalAni(int start, int count);

 protected:
  void _updateInfo() override;

 private:
  void addDeeds(const QZMissionItem& mission, const ui::Place& place, bool besideEachOther);
  Ref<Node> stars_;
};
