#pragma once
#include "Classes/boards/guild/wars/lineups/member_table.h"
#include "Classes/features/guild/rights.h"
#include "Classes/ui/boards/tab_navigation_layer.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/windows/alert_frame_layer.h"

/// The base of the windows in which officers assign members to teams. A tap moves a member from the waiting ones into
/// the selected team, or back. This changes a draft: the guild's line-up stays until the server has saved the new one.
/// Subclasses have a `Kind`, and requests of their own.
class LineupWindow : public QZAlertFrameLayer, private QZTabNavigationDelegate {
 public:
  using Members = QZGuildSnatchWarMemberInfo::List;
  void onEnter() override;

 protected:
  struct Kind {
    const char* waiting;             ///< picture of the title above the waiting members
    std::vector<const char*> teams;  ///< pictures of the teams' tabs, with * for "active" or "inactive"
    float tabStep;
    Size table;
    int columns;
    size_t places;             ///< maximum number of members in a team
    int maxOfOneHero;          ///< maximum number of heroes of one type in a team
    GuildRight right;          ///< right to change the line-up
    const char* unchangedTip;  ///< tip for players who save without a change
    float bottomSpace = 30;    ///< space for buttons below the waiting members
  };
  /// The waiting members, followed by the members of each team.
  using Draft = std::vector<Members>;
  enum Step { CONFIRM, SWITCH, CLOSE };

  using QZAlertFrameLayer::init;
  bool init(const Kind& kind);

  /// Requests the line-up. Returns false if the caller has requested it already.
  virtual ui::Sent request() { return false; }
  virtual Draft getSaved() const = 0;
  virtual ui::Sent save(const Draft& draft) = 0;
  /// Returns the question to ask before saving. Empty = save without a question.
  virtual std::string question(Step step, const Members& team) const = 0;
  /// Returns whether there is something to save. Subclasses may save more than changed teams.
  virtual bool isWorthSaving() const { return isChanged(); }
  virtual void tappedWaiting(QZGuildSnatchWarMemberInfo* member);
  virtual void update();

  bool mayChange() const;
  bool isChanged() const;
  int getTeamIndex() const { return tabs_->getCurrentTab(); }
  Members& getWaiting() { return draft_[0]; }
  /// Replaces the draft with the saved line-up.
  void renew();
  void saveThen(const std::function<void()>& next);
  QZSingleButton& getConfirmButton() const { return *confirm_; }
  MemberTable& getWaitingTable() const { return *waiting_; }
  void setTeamsEnabled(bool enabled);

 private:
  Members& getTeam() { return draft_[static_cast<size_t>(getTeamIndex()) + 1]; }
  void tappedInTeam(QZGuildSnatchWarMemberInfo* member);
  void move(QZGuildSnatchWarMemberInfo* member, Members& from, Members& to);
  void confirmed(Object*);
  void askAndSave(Step step, const std::function<void()>& next, const std::function<void()>& otherwise = {});

  bool tabWillBeClicked(unsigned index) override;
  void tabClicked(unsigned) override { update(); }
  bool canWindowCloseDirectly() override;

  const Kind* kind_ = nullptr;
  Draft draft_;
  bool isUnknown_ = false;  // whether the request for the line-up has failed
  Ref<MemberTable> waiting_, team_;
  Ref<QZTabNavigationLayer> tabs_;
  Ref<Node> nobody_;
  Ref<QZSingleButton> confirm_;
};
