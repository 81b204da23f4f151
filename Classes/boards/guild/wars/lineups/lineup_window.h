#pragma once
#include "Classes/boards/guild/wars/lineups/member_table.h"
#include "Classes/features/guild/rights.h"
#include "Classes/ui/boards/tab_navigation_layer.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/windows/alert_frame_layer.h"

/// Officers put members into teams here: a tap moves one from those who wait into the team that is shown, and back.
/// They change a draft; the guild's own line-up stays as it is until the server has taken the new one. What differs
/// from one kind of fight to another is a row, and what that fight's manager is asked.
class LineupWindow : public QZAlertFrameLayer, private QZTabNavigationDelegate {
 public:
  using Members = QZGuildSnatchWarMemberInfo::List;
  void onEnter() override;

 protected:
  struct Kind {
    const char* waiting;             ///< the title over them: a picture
    std::vector<const char*> teams;  ///< their tabs; "*" stands for active or inactive
    float tabStep;
    Size table;
    int columns;
    size_t places;        ///< in a team
    int ofOneHero;        ///< so many in a team may be the same one
    GuildRight right;     ///< who may change it
    const char* nothing;  ///< what he reads who saves without a change
    float below = 30;     ///< who waits stands so high, over the buttons there
  };
  /// First those who wait, then each team.
  using Draft = std::vector<Members>;
  enum Step { CONFIRM, SWITCH, CLOSE };

  using QZAlertFrameLayer::init;
  bool init(const Kind& kind);

  /// For what it shows, if it must ask.
  virtual ui::Sent request() { return false; }
  virtual Draft getSaved() const = 0;
  virtual ui::Sent save(const Draft& draft) = 0;
  /// Before that is saved; "" asks nothing.
  virtual std::string question(Step step, const Members& team) const = 0;
  /// Not only by what he has changed.
  virtual bool isWorthSaving() const { return isChanged(); }
  virtual void tappedWaiting(QZGuildSnatchWarMemberInfo* member);
  virtual void update();

  bool mayChange() const;
  bool isChanged() const;
  int getTeamIndex() const { return tabs_->getCurrentTab(); }
  Members& getWaiting() { return draft_[0]; }
  /// Forgets what he has changed.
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
  bool isUnknown_ = false;  // the server hasn't said what he would change
  Ref<MemberTable> waiting_, team_;
  Ref<QZTabNavigationLayer> tabs_;
  Ref<Node> nobody_;
  Ref<QZSingleButton> confirm_;
};
