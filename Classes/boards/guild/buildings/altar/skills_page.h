#pragma once
#include "Classes/boards/guild/buildings/altar/skill_panel.h"
#include "Classes/ui/boards/page.h"
#include "Classes/ui/lists/record_list.h"

/// An icon with a skill that can be upgraded, and its level.
class AltarSkillCell final : public RecordCell<int> {
 public:
  static constexpr float kHeight = 50;

 private:
  void _updateInfo() override;
};

/// The altar's first page: a list of skills, and a panel about the selected one.
class SkillsPage final : public Page {
 public:
  bool init() override;
  void updateContent() override;
  SkillPanel& getPanel() const { return *panel_; }

 private:
  const QZGuildAltarSkillUpgradeInfo* getSkill() const;
  void choose(int index);
  void tapped(AltarSkillCell* cell, int element);
  void buttonTapped(int button);
  void deal(const std::function<ui::Sent()>& request);

  Ref<RecordList<AltarSkillCell>> list_;
  Ref<SkillPanel> panel_;
};
