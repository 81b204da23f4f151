#pragma once
#include <variant>

#include "Classes/features/gifts/campaign_info.h"
#include "Classes/ui/lists/record_list.h"

class PromptBox;

/// A row of a campaign's page. The first row describes the campaign. Each other row has a target and its button.
class CampaignRowCell : public RecordCell<std::variant<QZCampaignInfo, QZCampaignTargetInfo>> {
 public:
  static constexpr Size kView{282, 260};
  enum Element : int { REWARDS = 0, CLAIM = 1, OPEN = 2 };
  static float heightFor(const Record& row);
  static int idOf(const Record& row);

  const QZCampaignTargetInfo* getTarget() const { return std::get_if<QZCampaignTargetInfo>(&getData()); }
  std::string getEditBoxInputText() const;  ///< the reward code that the player has typed

 protected:
  void _updateInfo() override;

 private:
  void show(const QZCampaignInfo& campaign);
  void show(const QZCampaignTargetInfo& target);
  void addButton(const QZCampaignTargetInfo& target);
  void addPrompt(const QZCampaignTargetInfo& target);

  Ref<PromptBox> code_;
  std::string hint_;  // owns the text of the box's hint
};
