#pragma once
#include "Classes/boards/guild/wars/lineups/lineup_window.h"

/// The window to arrange the five teams for a war against another guild. The caller requests the teams first.
class QZGuildDeclareWarDeployLayer final : public LineupWindow {
 public:
  static QZGuildDeclareWarDeployLayer* create() { return make<QZGuildDeclareWarDeployLayer>(); }
  bool init() override;

 private:
  Draft getSaved() const override;
  ui::Sent save(const Draft& draft) override;
  std::string question(Step step, const Members& team) const override;
};
