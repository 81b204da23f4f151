#pragma once
#include "Classes/features/guild/buildings/altar.h"
#include "Classes/ui/layout/layout.h"

/// The panel about the selected skill of the altar: its level and damage, the unsaved result of the last upgrade, and
/// the prices of another upgrade.
class SkillPanel final : public Node {
 public:
  enum Button : int { FOR_CONTRIBUTION, FOR_POINTS, SAVE };
  static constexpr Size kSize{303, 243};

  static SkillPanel* create(Callback<int> tapped) { return make<SkillPanel>(std::move(tapped)); }
  using Node::init;
  bool init(Callback<int> tapped);

  void show(const QZGuildAltarSkillUpgradeInfo& skill);
  Node* getButton(Button which) const { return buttons_[which]->getCore(); }

 private:
  void showOutcome(int damage);
  void showPrices(const QZGuildAltarSkillUpgradeInfo& skill);

  Ref<Label> name_, level_, damage_, nextName_, nextLevel_, nextDamage_;
  Ref<Node> cost_;
  Ref<Label> prices_[2];  // indexed by FOR_CONTRIBUTION and FOR_POINTS
  Ref<QZSingleButton> buttons_[3];
  Ref<Node> arrows_;
};

/// The lesson about the first skill upgrade. In this lesson, upgrades for contribution are free.
inline constexpr unsigned kSkillLesson = 900033;
