/*
 * Shows a team of the player's guild beside the opposing team and lets the player start their own
 * fight. The members come from getTeam(), which looks them up in other_ anew each time. update()
 * fills both sides, the count of victories and the fight button; it runs at the end of init() and
 * again after a successful request to fight. mayFight() decides both whether opponents can be
 * chosen and whether the button is visible.
 */
#include "Classes/boards/guild/wars/sides/opponents_window.h"

#include <algorithm>

#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/guild/wars/guild_wars.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/marks/taoism_badge.h"

using namespace ui;

namespace {

enum State { TO_FIGHT, WON };  // any other value = lost

bool isSelf(const QZGuildSnatchWarMemberInfo& member) { return member.getRid() == savedGame().getCurrentNumRid(); }

Node* faceOf(const QZGuildSnatchWarMemberInfo& member) {
  auto* face = picture("item_common_bg.png");
  auto* badge = TaoismBadge::create(member.getTaoismType());
  badge->setScale(.5f);
  lay(*face, {{picture("avatar_" + std::to_string(member.getPerson().getDesc().getRoleID()) + ".png"), at(kCentre)},
              {badge, at(kTopRight, -4, -5)}});
  face->setScale(.8f);
  return face;
}

}  // namespace

// --- The row of a member

void QZGuildDeclareWarPKCell::_updateInfo() {
  constexpr Size kPlate{134, 45};
  removeAllChildren();
  const QZGuildSnatchWarMemberInfo& member = *getData();
  const int state = member.getBattleState();
  auto* plate = patch("cell_bg_role_info.png", kPlate);
  auto* outcome = text(state == TO_FIGHT ? "未出战" : state == WON ? "胜" : "负", {8, kRed});
  outcome->setOutline(TextOutline{{255, 255, 255}});
  lay(*plate, {{faceOf(member), at(kLeft, 24)},
               {text("昵称：", {9}), at(kCentre, 7, 12).by(kRight)},
               {text(member.getPerson().getName(), {9}), at(kCentre, 7, 12).by(kLeft)},
               {text("战况：", {8}), at(kCentre, 7, 0).by(kRight)},
               {outcome, at(kCentre, 7, 0).by(kLeft)},
               {text("战力：", {8}), at(kCentre, 7, -12).by(kRight)},
               {text(std::to_string(member.getPower()), {8}), at(kCentre, 7, -12).by(kLeft)}});
  // The gold border marks the chosen opponent, and also the player's own row.
  if (isChosen() || isSelf(member))
    lay(*plate, {{picture("frm_cell_border_gold.png"), at(kCentre)},
                 {picture("frm_corner_ribbon.png"), at(kTopLeft, 2, -2).by(kTopLeft)}});
  if (state == WON) lay(*plate, {{picture("frm_guild_declare_war_win_mask.png"), at(8, 40)}});
  // Only an opponent who hasn't fought, in a list that allows a choice, becomes a button; other
  // rows are plain plates.
  if (getCanBeChosen() && state == TO_FIGHT)
    lay(*this, {{element(QZSingleButton::createWithDarkenSelectedEffect(0, plate, nullptr)), at(kCentre)}});
  else
    lay(*this, {{plate, at(kCentre)}});
}

// --- The window with both teams

bool QZGuildDeclareWarPKLayer::init(QZGuildInfo* other, int team) {
  constexpr Size kList{140, 156};
  constexpr float kMiddle = 20;
  // getTeam() looks up the team without a check, so an unknown number has to be refused here.
  if (!other || !guilds().getGuild() || !other->part<QZGuildDeclareWar>().teams.contains(team)) return false;
  if (!SidesWindow::init("title_declare_war_news.png")) return false;
  other_ = other, team_ = team;
  for (const float side : {-1.f, 1.f}) {
    auto* edge = patch("frm_wood_edge_vertical.png", {10, 192}, {2, 2});
    edge->setRotation(side < 0 ? 180 : 0);
    lay(getBoard(), {{edge, at(kCentre, side * kMiddle, -6)}});
  }
  ours_ = List::create(kList);
  theirs_ = List::create(kList);
  // Has to be set before update() shows the records, as mayFight() is asked when a cell is made.
  // Our own list gets no handlers, since only opponents are chosen.
  theirs_->onNewCell([this](QZGuildDeclareWarPKCell& cell) { cell.setCanBeChosen(mayFight()); });
  theirs_->onTap({this, &QZGuildDeclareWarPKLayer::choose});
  victories_ = text("", {15, {255, 255, 255}});
  victories_->setOutline(TextOutline{{10, 10, 10}});
  fight_ = button(2, "btn_common_green_s_2.png", "btn_text_gi_make_war.png", {this, &QZGuildDeclareWarPKLayer::fight},
                  {.titleOffset = {0, 2}});
  lay(getBoard(), {{ours_, at(18, 16)}, {theirs_, at(216, 16)}});
  lay(*this, {{picture("cell_title_vs.png"), at(kCentre, 0, 25)},
              {victories_, at(kBottom, 0, 68)},
              {fight_, at(kBottom, 0, 35)}});
  update();
  return true;
}

// In this data the player's guild is the attacker, so attack is our team and defense the other
// one.
const QZGuildDeclareWar::QZGuildDeclareWarTeam& QZGuildDeclareWarPKLayer::getTeam() const {
  return other_->part<QZGuildDeclareWar>().teams[team_];
}

// False for a player who isn't in this team, as well as for one who has fought.
bool QZGuildDeclareWarPKLayer::mayFight() const {
  return std::ranges::any_of(
      getTeam().attack, [](const auto& member) { return isSelf(*member) && member->getBattleState() == TO_FIGHT; });
}

void QZGuildDeclareWarPKLayer::update() {
  const QZGuildInfo& own = *guilds().getGuild();
  showGuild(LEFT, own.getLevel(), own.getName());
  showGuild(RIGHT, other_->getLevel(), other_->getName());
  showFighters(LEFT, getTeam().attack);
  showFighters(RIGHT, getTeam().defense);
  ours_->show(getTeam().attack);
  theirs_->show(getTeam().defense);
  victories_->setString("我方胜场：" + std::to_string(getTeam().winSum));
  fight_->setVisible(mayFight());
}

void QZGuildDeclareWarPKLayer::choose(QZGuildDeclareWarPKCell* cell, int) { theirs_->choose(cell->getIndex()); }

/// Starts the fight against the selected opponent. Takes the record, since the opponent's cell may be out of view.
void QZGuildDeclareWarPKLayer::fight(Object*) {
  // Negative while nobody is chosen.
  const int chosen = theirs_->getChosen();
  if (chosen < 0) return showTip("请先选择对手！");
  const int rid = theirs_->getRecords()[static_cast<size_t>(chosen)]->getRid();
  // On success update() reads the results again, and the button disappears once the player's state
  // is no longer TO_FIGHT.
  askThen(*this, [&] { return guildWars().requestEnterDeclareWar(other_, rid, team_); },
          {this, &QZGuildDeclareWarPKLayer::update});
}
