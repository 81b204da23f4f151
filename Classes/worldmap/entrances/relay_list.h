#pragma once
#include <optional>

#include "Classes/levels/relay/relay_info.h"
#include "Classes/ui/lists/record_list.h"
#include "Classes/ui/windows/alert_layer.h"

class QZCampaignRewardsLayer;
class QZPercentBar;

/// Creates a window with the rewards of a relay. Each kind that has rewards takes the next heading from `captions`.
QZCampaignRewardsLayer* createRelayRewards(const RelayRewards& rewards, std::initializer_list<const char*> captions);

/// A row for an open relay: who created it, its progress and remaining time. Without a value: a button to create
/// another one.
struct QZSubCopyProgressListTableCell : RecordCell<std::optional<QZSubCopyProgressInfo>> {
  static constexpr float kHeight = 40;
  enum Element : int { CHALLENGE = 8874, REWARDS = 8875, CREATE = 8876 };

  void build() override;
  void _updateInfo() override;

 private:
  void showNew();
  void showOpen(const QZSubCopyProgressInfo& relay);
  void expired() { challenge_->setVisible(false); }

  Ref<Label> number_, creator_, percent_, time_;
  Ref<QZPercentBar> bar_;
  Ref<QZSingleButton> challenge_, rewards_, create_;
};

/// All open relays of a level. The player can enter one or create another.
class QZSubCopyDetailListBoardLayer : public QZAlertLayer {
 public:
  static QZSubCopyDetailListBoardLayer* createWithGameCopyInfo(const QZGameCopyInfo& relay) {
    return make<QZSubCopyDetailListBoardLayer>(relay);
  }
  using QZAlertLayer::init;
  bool init(const QZGameCopyInfo& relay);
  void onEnter() override;

 private:
  void requestProgressData();
  void show();
  void tapped(QZSubCopyProgressListTableCell* cell, int element);
  void enter(int progressID);

  QZGameCopyInfo relay_;
  Ref<RecordList<QZSubCopyProgressListTableCell>> list_;
  Ref<Label> count_;
};
