#pragma once
#include "Classes/boards/guild/wars/lineups/lineup_window.h"

/// The five teams of a war against another guild. Whoever opens it has asked for them.
class QZGuildDeclareWarDeployLayer final : public LineupWindow {
 public:
  static QZGuildDeclareWarDeployLayer* create() { return make<QZGuildDeclareWarDeployLayer>(); }
  bool init() override;

 private:
  Draft getSaved() const override;
  ui::Sent save(const Draft& draft) override;
  std::string question(Step step, const Members& team) const override;
};
