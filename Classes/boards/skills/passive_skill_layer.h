#pragma once
#include "Classes/boards/skills/skill_page.h"

/// The passive skills, which work by themselves: the hero raises them grade by grade.
class QZPassiveSkillLayer : public SkillPage {
 public:
  static QZPassiveSkillLayer* create() { return make<QZPassiveSkillLayer>(); }
  bool init() override;
  void updateContent() override;

 protected:
  Said describe(const QZSkillObj& skill) const override;
  void tried(bool learnt) override;

 private:
  Ref<Node> grid_;
};
