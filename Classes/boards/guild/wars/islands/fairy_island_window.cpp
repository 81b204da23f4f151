/*
 * Shows an island's rewards, its holder and a list of guilds or battles, and lets the player's
 * guild apply or open its line-up. Entering the window and applying both send a request and then
 * call update(), which rebuilds the whole content from the island object and lastWeek_. The create
 * functions only read that state, so a change becomes visible with the next update(). The lists
 * share one template, which takes the row class for the kind of record.
 */
#include "Classes/boards/guild/wars/islands/fairy_island_window.h"

#include <algorithm>

#include "Classes/boards/guild/wars/lineups/squads_window.h"
#include "Classes/boards/guild/wars/sides/recordings_window.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/guild/wars/guild_map.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/lists/record_list.h"

using namespace ui;

namespace {

// The nodes for the state and the list have the size of the main panel and lie at its origin, so
// that their offsets count from the same corners as those of the panel.
constexpr Size kMain{288, 230}, kList{272, 110};

/// Creates a label with a guild's name, shrunk to the width.
Label* nameOf(const std::string& words, float width) {
  Label* name = text(words, {12});
  shrinkTo(*name, width, 20);
  return name;
}

// --- Rows of the lists

class QZGuildSnatchCompetitorCell final : public RecordCell<QZGuildSnatchApplyInfo> {
 public:
  static constexpr float kHeight = 25;

 private:
  void _updateInfo() override {
    // The index starts at 0, so the first two rows get the special plate and the red label.
    // Nothing here sorts the guilds: the rows rely on the order of the island's competitors.
    const bool mayFight = getIndex() < 2;
    removeAllChildren();
    auto* plate = patch(mayFight ? "frm_guild_fairy_island_cell_bg.png" : "frm_board_substrate.png",
                        {getContentSize().width, 23});
    auto* rank = text(std::to_string(getIndex() + 1) + "、", {12});
    lay(*plate, {{rank, at(kLeft, 5).by(kLeft)},
                 {nameOf(getData().gName, 110), rightOf(rank, 2)},
                 {text(std::to_string(getData().prosperity), {12}), at(kCentre, 15, 0).by(kLeft)}});
    if (mayFight) lay(*plate, {{text("挑战权", {12, kRed}), at(kCentre, 85, 0).by(kLeft)}});
    lay(*this, {{plate, at(kCentre)}});
  }
};

class QZGuildSnatchRecordCell final : public RecordCell<Ref<QZGuildSnatchRecordInfo>> {
 public:
  static constexpr float kHeight = 50;

 private:
  void _updateInfo() override {
    removeAllChildren();
    // The first side defends and the second attacks, in line with the captions that createList()
    // puts above these rows.
    const auto& [left, right] = getData()->sides;
    lay(*this, {{patch("frm_board_substrate.png", {getContentSize().width, 45}), at(kCentre)},
                {nameOf(left.name, 76), at(kCentre, -96, 0)},
                {text("VS", {15}), at(kCentre, -46, 0)},
                {nameOf(right.name, 76), at(kCentre, 4, 0)},
                {element(button(0, "btn_guild_snatch_record.png", "", nullptr)), at(kCentre, 88, 0)}});
  }
};

class QZGuildSnatchBattleCell final : public RecordCell<QZGuildSnatchBattleInfo> {
 public:
  static constexpr float kHeight = 50;

 private:
  void _updateInfo() override {
    removeAllChildren();
    const QZGuildSnatchBattleInfo& battle = getData();
    lay(*this, {{patch("frm_board_substrate.png", {getContentSize().width, 45}), at(kCentre)},
                {text(std::to_string(getIndex() + 1) + "、", {12}), at(kLeft, 10).by(kLeft)}});
    // A battle without a record has no result yet, so its row shows the challenger and the
    // starting time, and ends here. The code below may therefore use the record without a check.
    if (!battle.record)
      return lay(*this, {{nameOf(battle.gName, 86), at(kLeft, 30).by(kLeft)},
                         {text(battle.startTime, {12}), at(kLeft, 120).by(kLeft)}});
    const auto& [left, right] = battle.record->sides;
    lay(*this, {{nameOf(left.name + " VS " + right.name, 160), at(kLeft, 30).by(kLeft)},
                {text(battle.isWin ? "胜" : "负", {12}), at(kCentre, 70, 0)},
                {element(button(0, "btn_guild_snatch_record.png", "", nullptr)), at(kCentre, 108, 0)}});
  }
};

// With these overloads, listOf() can treat all three kinds of rows alike. A guild that has applied
// has no battle, hence the null pointer.
QZGuildSnatchRecordInfo* battleOf(const Ref<QZGuildSnatchRecordInfo>& record) { return record; }
QZGuildSnatchRecordInfo* battleOf(const QZGuildSnatchBattleInfo& battle) { return battle.record; }
QZGuildSnatchRecordInfo* battleOf(const QZGuildSnatchApplyInfo&) { return nullptr; }

/// Creates a list of guilds or battles. The button of a battle opens its recorded fights.
template <class Cell, class Records>
Node* listOf(const Records& records) {
  auto* list = RecordList<Cell>::create(kList);
  list->onTap([list](Cell* cell, int) { showRecordings(*list, battleOf(cell->getData())); });
  list->show(records);
  return list;
}

/// Returns the guild that holds the island now: the winner of this week's latest battle, or else the previous holder.
std::string hostOf(const QZGuildFairyIslandInfo& island) {
  // Follows the battles in order and stops at the first one without a record. If A held the
  // island, a battle of A against B with isWin false makes B the holder; a second one of B against
  // C with isWin true leaves it with B. isWin thus refers to the first side.
  std::string host = island.getHostGName();
  for (const auto& battle : island.battles) {
    if (!battle.record) break;
    host = battle.record->sides[battle.isWin ? 0 : 1].name;
  }
  // The name is empty if there was no previous holder and no battle has a record; the window then
  // shows the word for "none".
  return host.empty() ? "无" : host;
}

}  // namespace

bool QZGuildFairyIslandInfoLayer::init(QZGuildFairyIslandInfo* island) {
  // A null island makes init fail, so the other methods can use island_ without a check.
  if (!island || !initWithFrameSize({410, 265})) return false;
  island_ = island;
  const std::string kind = QZFairyIslandInfo::keyOf(island->getIslandType());
  lay(getWindowNode(), {{picture(kind + "_island_title.png"), at(kTop)}});
  // Fills the window with what the island object holds already, so that it isn't empty until the
  // request from onEnter() is answered.
  update();
  return true;
}

void QZGuildFairyIslandInfoLayer::onEnter() {
  QZAlertFrameLayer::onEnter();
  askThen(*this, [this] { return guildMap().requestGuildFairyIslandInfo(island_); },
          {this, &QZGuildFairyIslandInfoLayer::update});
}

bool QZGuildFairyIslandInfoLayer::hasApplied() const {
  constexpr int kJoined = 1;
  const QZGuildInfo* own = guilds().getGuild();
  // Either sign is enough: the join status, or the guild's own ID among the competitors. Without a
  // guild the result is false, whatever the status says.
  return own && (island_->getJoinStatus() == kJoined ||
                 std::ranges::any_of(island_->competitors, [&](const auto& one) { return one.GID == own->getGID(); }));
}

// --- Contents of the window

void QZGuildFairyIslandInfoLayer::update() {
  Node* content = Node::create();
  content->setContentSize(getFrameSize());
  auto* main = patch("frm_board_substrate.png", kMain);
  const auto line = [] { return patch("frm_guild_fairy_island_line.png", {284, 2}, {1, 0}); };
  const ButtonLook look{.titleOffset = {0, 2}, .grey = true, .asWide = true};
  auto* join = button(0, "btn_common_green_s.png", "btn_text_guild_join_snatch.png",
                      {this, &QZGuildFairyIslandInfoLayer::apply}, look);
  auto* lineup = button(0, "btn_common_green_s.png", "btn_text_snatch_team.png",
                        {this, &QZGuildFairyIslandInfoLayer::showLineup}, look);
  // At most one of the two buttons is enabled: joining needs a guild that hasn't applied yet, the
  // line-up one that has.
  join->setEnabled(guilds().getGuild() && !hasApplied());
  lineup->setEnabled(hasApplied());
  // The button for the weeks names the list that a tap leads to, not the visible one: while last
  // week's records are shown, it offers this week.
  lay(*main, {{createState(), at(0, 0)},
              {line(), at(kTop, 0, -42)},
              {line(), at(kBottom, 0, 42)},
              {createList(), at(0, 0)},
              {button(0, "btn_common_orange_m.png",
                      lastWeek_ ? "btn_text_this_week_case.png" : "btn_text_last_week_record.png",
                      {this, &QZGuildFairyIslandInfoLayer::toggleWeek}, look),
               at(kTop, 85, -22)},
              {join, at(kBottom, 80, 20)},
              {lineup, at(kBottom, -80, 20)}});
  // content_ is set nowhere else, so this call also has to store the new node there for the next
  // update to replace.
  replaceChild(getWindowNode(), content_, content, at(kCentre).by(kCentre));
  lay(*content, {{createRewards(), at(kCentre, -146, 0)}, {main, at(kCentre, 46, 0)}});
}

Node* QZGuildFairyIslandInfoLayer::createRewards() const {
  // The ranks differ only in the amount. The picture is the same for all of them, since it comes
  // from the island's reward ID.
  const struct {
    const char* who;
    const QZItem* reward;
  } kRanks[] = {{"盟主奖励", island_->presidentReward},
                {"副盟主奖励", island_->vicepresidentReward},
                {"队员奖励", island_->participantorReward},
                {"成员奖励", island_->othersReward}};
  auto* panel = patch("frm_board_substrate.png", {85, kMain.height});
  // Captions start 10 below the top and follow at steps of 56, each with its item 28 further down.
  // The fourth is at -178 and its item at -206, within the panel's height of 230. A fifth rank
  // wouldn't fit.
  float y = -10;
  for (const auto& [who, reward] : kRanks) {
    auto* cell = picture("item_common_bg.png");
    // A rank without a reward shows "x0" instead of being left out.
    auto* amount = text("x" + std::to_string(reward ? reward->getAmount() : 0), {11, {255, 255, 255}});
    amount->setOutline(TextOutline{{50, 50, 50}});
    lay(*cell, {{QZSprite::create("interface/items/" + std::to_string(island_->getRewardID()) + ".png"), at(kCentre)},
                {amount, at(kBottom).by(kBottom)}});
    shrinkTo(*cell, 38, 38);
    lay(*panel, {{text(who, {11}), at(kTop, 0, y)}, {cell, at(kTop, 0, y - 28)}});
    y -= 56;
  }
  return panel;
}

Node* QZGuildFairyIslandInfoLayer::createState() const {
  const int loss = island_->getWeariness();
  Node* state = Node::create();
  state->setContentSize(kMain);
  auto* host = text("岛主：", {11, kRed});
  lay(*state, {{host, at(kTopLeft, 6, -16).by(kLeft)}, {text(hostOf(*island_), {14, kRed}), rightOf(host, 3)}});
  // As soon as there are battles, the line says that the island is being fought for, whatever the
  // loss. Otherwise a loss of 20 gives a text that ends in "20%", and 0 the text for no loss.
  const std::string words = !island_->battles.empty() ? "仙岛争夺中..."
                            : loss ? "连胜损耗：守军受伤害提高" + std::to_string(loss) + "%"
                                   : "连胜损耗：无";
  lay(*state, {{text(words, {11, kRed}), at(kTopLeft, 6, -32).by(kLeft)}});
  return state;
}

/// Creates the visible list: last week's battles, the guilds that have applied, or once applications are closed, this
/// week's battles.
Node* QZGuildFairyIslandInfoLayer::createList() const {
  Node* all = Node::create();
  all->setContentSize(kMain);
  const auto show = [&](Node* list, const char* captions, const char* foot = "") {
    lay(*all, {{text(captions, {11}), at(kTop, 0, -51)}, {list, at(6, 60)}, {text(foot, {11}), at(kBottom, 0, 51)}});
    return all;
  };
  if (lastWeek_)
    return show(listOf<QZGuildSnatchRecordCell>(island_->records), "守方　　　　　　攻方　　　　上期战报录像");
  // The holder counts in addition to the guilds that have applied. One applicant and a holder make
  // 2, which is enough for a battle; one applicant for an island without a holder makes 1.
  const size_t guildsThere = island_->competitors.size() + (island_->getHostGID() ? 1 : 0);
  const bool isClosed = island_->getIsJoinStopped();
  // While guilds can still apply, a single applicant is listed. Once applications are closed,
  // fewer than two guilds lead to the tip instead of a list.
  if (island_->competitors.empty() || (isClosed && guildsThere < 2)) {
    lay(*all, {{text(isClosed ? "参战仙盟不足" : "还没有仙盟参战噢！快来报名吧~", {13, kRed}), at(kTop, 0, -62)}});
    return all;
  }
  if (isClosed)
    return show(listOf<QZGuildSnatchBattleCell>(island_->battles), "挑战者　　　　　挑战时间　　　　　结果");
  return show(listOf<QZGuildSnatchCompetitorCell>(island_->competitors), "报名仙盟　　　　　　　　本周获得繁荣度",
              "周六晚上12时排名前2位获得挑战权");
}

// --- Actions of the player

void QZGuildFairyIslandInfoLayer::apply(Object*) {
  // No flag is set here. The buttons change because update() asks hasApplied() again, which reads
  // the island object.
  askThen(*this, [this] { return guildMap().requestToJoinGuildSnatchWar(island_); },
          {this, &QZGuildFairyIslandInfoLayer::update});
}

void QZGuildFairyIslandInfoLayer::showLineup(Object*) {
  // update() doesn't disable this button when applications close, so the tap has to be checked
  // here.
  if (island_->getIsJoinStopped()) return showTip("参战截止，不能再调整阵容咯");
  showOver(*this, QZGuildFairyIslandLineupLayer::create(island_));
}

void QZGuildFairyIslandInfoLayer::toggleWeek(Object*) {
  // Empty records only block the way to last week. The way back to this week stays open.
  if (!lastWeek_ && island_->records.empty()) return showTip("还没有战报！");
  lastWeek_ = !lastWeek_;
  update();
}
