/*
 * Lets officers move members between the waiting ones and the teams of a draft. Taps change the
 * draft and end in update(), which shows it in both tables; the saved line-up comes from the
 * subclass through getSaved(). Confirming, switching tabs and closing the window can all lead to
 * askAndSave(), which asks the subclass for a question and goes on to saveThen(). The selected tab
 * decides which team the tables and the questions refer to.
 */
#include "Classes/boards/guild/wars/lineups/lineup_window.h"

#include <algorithm>

#include "Classes/features/guild/guild_manager.h"
#include "Classes/ui/frames/frm_board_bg_spr.h"
#include "Classes/ui/windows/answer.h"

using namespace ui;

namespace {

using Member = QZGuildSnatchWarMemberInfo;

int heroOf(const Ref<Member>& member) { return member->getPerson().getDesc().getRoleID(); }

// Puts the state in place of the *: "tab_text_team_1_*.png" becomes "tab_text_team_1_active.png".
// A name without a * would make replace() throw.
QZSprite* titleOf(std::string frame, std::string_view state) {
  return picture(frame.replace(frame.find('*'), 1, state));
}

}  // namespace

bool LineupWindow::init(const Kind& kind) {
  constexpr Size kWaitingFrame{140, 225}, kTeamFrame{265, 225};
  constexpr float kAboveButtons = 30, kList = 120, kUpTo = 210;
  if (!initWithFrameSize({435, 270})) return false;
  // Only the address is kept, so the kind must outlive the window. Subclasses pass a static
  // object.
  kind_ = &kind;
  // The additional entry at index 0 is for the waiting members. With this size, getTeam() has a
  // valid index even before the first renew().
  draft_.resize(kind.teams.size() + 1);
  waiting_ = MemberTable::create({kList, kUpTo - kind.bottomSpace}, 2, {this, &LineupWindow::tappedWaiting});
  team_ = MemberTable::create(kind.table, kind.columns, {this, &LineupWindow::tappedInTeam});
  nobody_ = text("没有备选成员~", {12, kRed});
  auto* left = QZFrmBoardBgSpr::create(kWaitingFrame);
  auto* right = QZFrmBoardBgSpr::create(kTeamFrame);
  lay(*left, {{waiting_, at(12, kind.bottomSpace)}, {nobody_, at(kTop, 0, -22)}});
  lay(*right, {{team_, at(kBottom, 0, kAboveButtons).by(kBottom)}});

  tabs_ = QZTabNavigationLayer::create(0, "tab_active_bg.png", "tab_inactive_bg.png", right, {190, 245},
                                       QZTabNavigationLayer::TAB_ABOVE);
  for (unsigned team = 0; team < kind.teams.size(); ++team)
    tabs_->setTabContent(team, titleOf(kind.teams[team], "active"), titleOf(kind.teams[team], "inactive"));
  tabs_->setTabBlank(kind.tabStep);
  tabs_->setNavigationDelegate(this);
  auto* caption = patch("tab_active_bg.png");
  lay(*caption, {{picture(kind.waiting), at(kCentre)}});
  confirm_ = button(3, "btn_common_green_s_3.png", "btn_text_comfirm_lineup.png", {this, &LineupWindow::confirmed},
                    {.titleOffset = {0, 2}, .asWide = true});
  lay(getWindowNode(), {{tabs_, at(0, 0)},
                        {left, at(12, 12).by(kBottomLeft)},
                        {caption, at(50, 245)},
                        {picture("title_guild_snatch_lineup.png"), at(kTop, 0, 10)},
                        {confirm_, at(374, 33)}});
  lay(*tabs_, {{right, at(158, 12).by(kBottomLeft)}});
  return true;
}

/// Requests the line-up. After an error, the window can't save: it would replace the unknown teams with empty ones.
void LineupWindow::onEnter() {
  QZAlertFrameLayer::onEnter();
  renew();
  ask(
      *this, [this] { return request(); },
      [this](const QZError* error) {
        isUnknown_ = showError(error);
        renew();
      });
}

void LineupWindow::renew() {
  draft_ = getSaved();
  update();
}

void LineupWindow::update() {
  // Sorts the draft itself, strongest first; members of equal power keep their order. This never
  // counts as a change, as isChanged() ignores the order of the waiting members. The teams stay
  // unsorted, because their order does count.
  std::ranges::stable_sort(getWaiting(), std::greater(), [](const auto& one) { return one->getPower(); });
  waiting_->show(getWaiting());
  team_->show(getTeam(), kind_->places);
  nobody_->setVisible(getWaiting().empty());
  confirm_->setVisible(mayChange());
}

bool LineupWindow::mayChange() const { return !isUnknown_ && guilds().isAllowed(kind_->right); }

void LineupWindow::setTeamsEnabled(bool enabled) {
  tabs_->setEnabled(enabled);
  team_->setEnabled(enabled);
}

// --- Changing the draft

void LineupWindow::tappedWaiting(Member* member) {
  if (!mayChange()) return;
  const auto alike = std::ranges::count(getTeam(), heroOf(member), heroOf);
  if (getTeam().size() >= kind_->places) return showTip("人数已满！");
  // The count leaves out the tapped member: with a maximum of 3, a third hero of a type still gets
  // in, and the fourth is refused.
  if (alike >= kind_->maxOfOneHero)
    return showTip("一个阵容相同职业最多" + std::to_string(kind_->maxOfOneHero) + "人噢！");
  move(member, getWaiting(), getTeam());
}

void LineupWindow::tappedInTeam(Member* member) {
  if (mayChange()) move(member, getTeam(), getWaiting());
}

void LineupWindow::move(Member* member, Members& from, Members& to) {
  // The member is added before it is erased, so that one list still holds a reference. The other
  // way round, the plain pointer might be left without an owner.
  to.emplace_back(member);
  std::erase(from, member);
  update();
}

/// Returns whether the draft differs from the saved line-up. Waiting members are only counted: if the teams are equal,
/// the other members are, too.
bool LineupWindow::isChanged() const {
  const Draft saved = getSaved();
  return draft_[0].size() != saved[0].size() ||
         !std::equal(draft_.begin() + 1, draft_.end(), saved.begin() + 1, saved.end(), [](auto& one, auto& other) {
           // Members are compared by ID, since a new answer may bring new objects, and in order:
           // if the first of team 1, 2 is taken out and put back, the team is 2, 1 and counts as
           // changed.
           return std::ranges::equal(one, other, {}, &Member::getRid, &Member::getRid);
         });
}

// --- Saving

/// Saves the draft, then calls `next`. After an error, the draft stays. If another officer has saved first, shows that
/// line-up and doesn't call `next`.
void LineupWindow::saveThen(const std::function<void()>& next) {
  ask(
      *this, [this] { return save(draft_); },
      [this, next](const QZError* error) {
        if (error) return;
        // This has to come before renew(), after which the draft equals the saved line-up and the
        // comparison would say nothing.
        const bool isTaken = !isChanged();
        renew();
        if (isTaken && next) next();
      });
}

void LineupWindow::askAndSave(Step step, const std::function<void()>& next, const std::function<void()>& otherwise) {
  const std::string words = question(step, getTeam());
  if (words.empty()) return saveThen(next);
  // Copies `next`, because the player answers after this method has returned.
  const auto saveNow = [this, next] { saveThen(next); };
  confirm(*this, words, saveNow, 15, otherwise);
}

void LineupWindow::confirmed(Object*) { isWorthSaving() ? askAndSave(CONFIRM, {}) : showTip(kind_->unchangedTip); }

// Holds a changed draft back from the switch by returning false. Once it is saved, the callback
// selects the tab itself.
bool LineupWindow::tabWillBeClicked(unsigned index) {
  const int tab = static_cast<int>(index);
  if (tab == getTeamIndex() || !isChanged()) return true;
  askAndSave(SWITCH, [this, tab] {
    tabs_->setCurrentTab(tab);
    update();
  });
  return false;
}

bool LineupWindow::canWindowCloseDirectly() {
  if (!isChanged()) return true;
  askAndSave(
      CLOSE, [this] { closeWindow(); },
      [this] {
        renew();
        closeWindow();
      });
  return false;
}
