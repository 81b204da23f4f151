#pragma once
#include "Classes/boards/skills/skill_page.h"

/// The page of passive skills, which always work and have many grades.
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
