#pragma once
#include "Classes/boards/guild/wars/lineups/lineup_window.h"
#include "Classes/features/guild/wars/fairy_island.h"
#include "Classes/features/guild/wars/lineup.h"

/// The window to arrange the two squads that fight for islands. Saving a squad sends it to the island whose window has
/// opened this one. Officers can also remove volunteers.
class QZGuildFairyIslandLineupLayer final : public LineupWindow {
 public:
  static QZGuildFairyIslandLineupLayer* create(QZGuildFairyIslandInfo* island) {
    return make<QZGuildFairyIslandLineupLayer>(island);
  }
  using LineupWindow::init;
  bool init(QZGuildFairyIslandInfo* island);

 private:
  using Lineup = QZGuildSnatchWarLineupInfo;
  ui::Sent request() override;
  Draft getSaved() const override;
  ui::Sent save(const Draft& draft) override;
  std::string question(Step step, const Members& team) const override;
  bool isWorthSaving() const override;
  void tappedWaiting(QZGuildSnatchWarMemberInfo* member) override;
  void update() override;

  int getSquad() const { return Lineup::TIANGANG + getTeamIndex(); }
  int getTarget() const;  ///< island of the selected squad, 0 = none
  Lineup::Targets targetsWithThisIsland() const;
  void setRemoving(bool removing);
  void beginRemoving(Object*);
  void finishRemoving(Object*);
  void cancelRemoving(Object*);

  Ref<QZGuildFairyIslandInfo> island_;
  Ref<QZSingleButton> begin_, finish_, cancel_;
  Ref<Label> count_, target_;
  bool removing_ = false;
};
