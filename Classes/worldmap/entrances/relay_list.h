#pragma once
#include <optional>

#include "Classes/levels/relay/relay_info.h"
#include "Classes/ui/lists/record_list.h"
#include "Classes/ui/windows/alert_layer.h"

class QZCampaignRewardsLayer;
class QZPercentBar;

/// What a relay gives, and to whom: one caption for each kind that it has.
QZCampaignRewardsLayer* createRelayRewards(const RelayRewards& rewards, std::initializer_list<const char*> captions);

/// An open relay: whose it is, how far it has come, and how long it still lasts. Nothing: here one creates another.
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

/// All relays of a level that are open. The player goes into one, or creates his own.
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
