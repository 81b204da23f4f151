#pragma once
#include "Classes/boards/skills/skill_page.h"

class SkillSlots;

/// The page of active skills: the hero can learn five, and the player assigns them to the buttons.
class QZInitiativeSkillLayer : public SkillPage {
 public:
  static QZInitiativeSkillLayer* create() { return make<QZInitiativeSkillLayer>(); }
  bool init() override;
  void setEnabled(bool enabled) override;
  void updateContent() override;
  void skillWillBeCentered(SkillFace* skill) override;
  void tableCellTouched(TableView* strip, TableViewCell* cell) override;
  Rect getSlotsBoxInWorld() const;  ///< for tutorials

 protected:
  Said describe(const QZSkillObj& skill) const override;
  void tried(bool learnt) override;

 private:
  void found();
  void moved(int slot);
  void askToReset(Object*);

  Ref<SkillSlots> slots_;
  Ref<QZSingleButton> reset_;
};
