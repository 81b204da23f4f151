/*
 * Shows how the war between the player's guild and another one stands. init() picks one of two
 * views by the war's type: showGuilds() draws both guild plates and marks the winner, showTeams()
 * draws a button for each pair of teams. Both read the scores from other_, so these must have been
 * requested before the window is created. A tap on a pair goes to choose(), which requests the
 * members of both teams and then opens their window over this one. The last functions give the
 * window its wooden frame.
 */
#include "Classes/boards/guild/wars/map/war_window.h"

#include "Classes/boards/guild/guild_plate.h"
#include "Classes/boards/guild/wars/sides/opponents_window.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/guild/wars/guild_wars.h"
#include "Classes/pictures/custom_shaders.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/frames/frm_board_bg_spr.h"
#include "Classes/ui/layout/ask.h"
#include "engine/draw/shader.h"

using namespace ui;

namespace {

using Score = QZGuildDeclareWar::QZGuildDeclareWinInfo;
// Stands in winGID for a draw; 0 means no result yet, and any other value is the winner's guild
// ID.
constexpr int kDraw = -1;

bool isOwn(int gid) { return guilds().getGuild() && guilds().getGuild()->getGID() == gid; }

Label* count(const char* whose, int victories) {
  auto* label = text(whose + std::to_string(victories) + "胜", {10, {255, 255, 255}});
  label->setOutline(TextOutline{{10, 10, 10}});
  return label;
}

/// Creates the picture of a pair of teams: the player's guild below, the other guild above, the loser in grey.
Node* pairOf(const Score& score, int team) {
  constexpr Size kBoard{60, 154};
  auto* board = QZSimpleWoodFrmBoardBgSpr::create(kBoard);
  auto* ours = picture("frm_guild_team_bg_make_war_bottom.png");
  auto* theirs = picture("frm_guild_team_bg_make_war_top.png");
  auto* title = picture("frm_guild_declare_war_team_" + std::to_string(team) + ".png");
  shrinkTo(*title, kBoard.width - 8);
  // The attackers' wins are labelled as ours and the defenders' as theirs, so the scores must come
  // with the player's guild on the attacking side.
  lay(*board, {{ours, at(kBottom, 0, 7).by(kBottom)},
               {theirs, at(kTop, 0, -7).by(kTop)},
               {picture(score.isMeIn ? "cell_title_red_vs.png" : "cell_title_vs.png"), at(kCentre)},
               {title, at(kTop, 0, 8)},
               {count("我方：", score.attackWinCount), at(kBottom, 0, 20)},
               {count("对方：", score.defenseWinCount), at(kTop, 0, -22)}});
  if (!score.winGID) return board;
  if (score.winGID == kDraw) {
    for (const float side : {-1.f, 1.f})
      lay(*board, {{picture("frm_guild_declare_war_equal_mask.png"), at(kCentre, 0, 38 * side)}});
    return board;
  }
  const bool won = isOwn(score.winGID);
  (won ? theirs : ours)->setShaderProgram(Shader::find(QZShaderDesaturation));
  // Our half is the lower one: a victory puts the mark 38 below the centre, a defeat 38 above it,
  // on the half that keeps its colours.
  lay(*board, {{picture("frm_guild_declare_war_win_mask.png"), at(kCentre, 0, won ? -38 : 38)}});
  return board;
}

}  // namespace

bool QZGuildDeclareWarMakeLayer::init(QZGuildInfo* other) {
  constexpr int kGuildsOnly = 1;
  // showGuilds() reads the player's own guild without another check, so the window must not open
  // without one.
  if (!other || !guilds().getGuild() || !initWithFrameSize({400, 200})) return false;
  other_ = other;
  const auto& war = other->part<QZGuildDeclareWar>();
  if (war.type != kGuildsOnly && war.winInfos.empty()) return false;
  war.type == kGuildsOnly ? showGuilds() : showTeams();
  return true;
}

void QZGuildDeclareWarMakeLayer::showGuilds() {
  const auto& scores = other_->part<QZGuildDeclareWar>().winInfos;
  const QZGuildInfo& own = *guilds().getGuild();
  Node* ours = createGuildPlate(own.getLevel(), own.getName());
  Node* theirs = createGuildPlate(other_->getLevel(), other_->getName());
  lay(getWindowNode(), {{text("开战时间为周六中午12点", {12, kRed}), at(100, 178)},
                        {ours, at(136, 22)},
                        {theirs, at(263, 177)},
                        {picture("cell_title_vs.png"), at(kCentre)}});
  // In this view the first score alone decides what is marked; without a result the plates stay
  // plain.
  if (scores.empty() || !scores[0].winGID) return;
  const auto mark = [&](Node* plate, const char* frame) {
    constexpr float kInwards = 28;  // distance from the guild's plate, towards the middle
    // Our plate is at the bottom, so its mark moves up by 28; theirs is at the top, so its mark
    // moves down.
    lay(getWindowNode(), {{picture(frame), {kLeft, {28, plate == ours ? kInwards : -kInwards}, plate, {}}}});
  };
  if (scores[0].winGID != kDraw)
    return mark(isOwn(scores[0].winGID) ? ours : theirs, "frm_guild_declare_war_win_mask_l.png");
  for (Node* plate : {ours, theirs}) mark(plate, "frm_guild_declare_war_equal_mask_l.png");
}

void QZGuildDeclareWarMakeLayer::showTeams() {
  constexpr float kFirst = 45, kApart = 77.5f;
  lay(getWindowNode(), {{picture("title_guild_declare_make_war.png"), at(kTop, 0, 12)}});
  int team = 0;
  for (const Score& score : other_->part<QZGuildDeclareWar>().winInfos) {
    // Pairs stand at 45, 122.5, 200 and so on; a fifth one at 355 is as far from the right edge as
    // the first is from the left. The increment happens here, so the button's tag and the
    // picture's number count from 1.
    const float x = kFirst + kApart * static_cast<float>(team++);
    lay(getWindowNode(), {{QZSingleButton::createWithDarkenSelectedEffect(team, pairOf(score, team), nullptr,
                                                                          {this, &QZGuildDeclareWarMakeLayer::choose}),
                           at(x, 92)}});
  }
}

void QZGuildDeclareWarMakeLayer::choose(Object* sender) {
  const int team = static_cast<Node*>(sender)->getTag();
  // The tag counts from 1, the scores from 0.
  const Score& score = other_->part<QZGuildDeclareWar>().winInfos[static_cast<size_t>(team) - 1];
  // A nonzero winType marks a result that was settled automatically, as the tip says, so the
  // teams' window stays closed.
  if (score.winGID && score.winType) return showTip("存在某方队伍未出战成员，结果已自动结算");
  askThen(
      *this, [&] { return guildWars().requestGuildDeclareWarTeamInfo(other_, team); },
      [this, team] { showOver(*this, QZGuildDeclareWarPKLayer::create(other_, team)); });
}

// --- The window's frame

void QZGuildDeclareWarMakeLayer::loadLayerResources() {
  loadResources("interface/scenes/scene_guild_map/guild_declare_make_war.plist");
}

/// Creates the background. It is larger than the window, to fill the space under the wooden frame.
Node* QZGuildDeclareWarMakeLayer::createFrameNodeWithFrameSize(Size size) {
  constexpr float kWood = 16;
  auto* ground = picture("frm_guild_bg_make_war.png");
  // Each direction has its own scale, so the picture's proportions aren't kept: a size of 400 x
  // 200 gives a ground of 416 x 216.
  ground->setScaleX((size.width + kWood) / ground->getContentSize().width);
  ground->setScaleY((size.height + kWood) / ground->getContentSize().height);
  return ground;
}

void QZGuildDeclareWarMakeLayer::doLayout() {
  constexpr float kCorners = 44;
  const auto edge = [&](bool upright, bool turned) {
    // A rod is 44 shorter than its side, which leaves room for the corners: 356 and 156 for a
    // frame of 400 x 200.
    const Size size = upright ? Size{16, getFrameSize().height - kCorners} : Size{getFrameSize().width - kCorners, 16};
    auto* rod = patch(upright ? "frm_wood_edge_vertical.png" : "frm_wood_edge_horizontal.png", size, {2, 2});
    rod->setRotation(turned ? 180 : 0);
    return rod;
  };
  Node& wood = layFrame();
  lay(wood, {{edge(true, false), at(kLeft)},
             {edge(true, true), at(kRight)},
             {edge(false, false), at(kTop)},
             {edge(false, true), at(kBottom)}});
  lay(wood, corners("frm_wood_corner.png", 8, 8));
  lay(getWindowNode(), {{&getCloseButton(), at(kTopRight, 8, 4)}});
}
