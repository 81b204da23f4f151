/*
 * Lists the fights of a battle and plays their recordings. showRecordings() is the way in: it
 * requests the list of videos and opens the window once that has arrived. init() shows both sides
 * and the fights, and has chooseFirst() select a row; play() then requests the recording of the
 * selected row, and showMeeting() sends both players to the middle. Fights without a recording
 * stay visible, but offer nothing to tap.
 */
#include "Classes/boards/guild/wars/sides/recordings_window.h"

#include <algorithm>

#include "Classes/features/guild/wars/guild_map.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/marks/taoism_badge.h"

using namespace ui;

// --- The row of a fight

void QZGuildSnatchWarVideoCell::_updateInfo() {
  removeAllChildren();
  Node* both = Node::create();
  both->setContentSize(getContentSize());
  // Hands the darkening of a pressed button down to both halves; createPlayer() does the same for
  // its plate.
  both->setCascadeColorEnabled(true);
  if (getData().players[0]) lay(*both, {{createPlayer(0), at(kLeft).by(kLeft)}});
  if (getData().players[1]) lay(*both, {{createPlayer(1), at(kRight).by(kRight)}});
  // Without a recording the row gets no button, and both halves are laid down as they are.
  if (!getData().hasVideos()) return lay(*this, {{both, at(0, 0)}});
  if (isChosen()) lay(*both, {{picture("cell_title_vs.png"), at(kCentre)}});
  lay(*this, {{element(QZSingleButton::createWithDarkenSelectedEffect(0, both, nullptr)), at(kCentre)}});
}

/// Creates one half of the row. The right half is mirrored.
Node* QZGuildSnatchWarVideoCell::createPlayer(size_t side) const {
  constexpr float kGap = 4, kLine = 14;
  const QZGuildSnatchRecordVideoInfo& video = getData();
  const QZGuildSnatchWarMemberInfo& player = *video.players[side];
  const bool isRight = side == 1;
  // Makes offsets point to the middle of the row: rightwards in the left half, leftwards in the
  // right half.
  const float inwards = isRight ? -1 : 1;
  const Point edge = isRight ? kRight : kLeft, corner = isRight ? kTopRight : kTopLeft;

  auto* face = picture("avatar_" + std::to_string(player.getPerson().getDesc().getRoleID()) + ".png");
  auto* badge = TaoismBadge::create(player.getTaoismType());
  auto* head = picture("item_common_bg.png");
  face->setScaleX(inwards);
  badge->setScale(.56f);
  lay(*head, {{face, at(kCentre)}, {badge, at(kCentre, 12, -11)}});
  if (video.isWinner(player.getRid())) lay(*head, {{picture("img_mark_win.png"), at(corner).by(corner)}});

  auto* plate = patch("cell_bg_role_info.png", {getContentSize().width / 2 - 2, kHeight - 2});
  plate->setCascadeColorEnabled(true);
  lay(*plate, {{head, at(edge, kGap * inwards).by(edge)}});
  const struct {
    const char *before, *after;
    std::string value;
  } lines[] = {{"昵称：", "：昵称", player.getPerson().getName()},
               {"胜场：", "：胜场", video.hasVideos() ? std::to_string(video.winTimes[side]) : "未参战"},
               {"战力：", "：战力", std::to_string(player.getPower())}};
  float y = kLine;
  for (const auto& [before, after, value] : lines) {
    // The caption stands next to the head in both halves, so in the right one it follows the
    // value.
    auto* line = text(isRight ? value + after : before + value, {11});
    lay(*plate, {{line, at(edge, (head->getContentSize().width + 2 * kGap) * inwards, y).by(edge)}});
    y -= kLine;
  }
  return plate;
}

// --- The window with all fights

bool QZGuildSnatchWarVideoLayer::init(QZGuildSnatchRecordInfo* battle) {
  if (!battle || !SidesWindow::init("title_war_report.png")) return false;
  battle_ = battle;
  for (const Side side : {LEFT, RIGHT}) {
    showGuild(side, battle->sides[side].level, battle->sides[side].name);
    showFighters(side, battle->getPlayerList(side));
  }
  list_ = RecordList<QZGuildSnatchWarVideoCell>::create({344, 154}, "没有对战录像");
  list_->onTap([this](QZGuildSnatchWarVideoCell* fight, int) { list_->choose(fight->getIndex()); });
  list_->show(battle->videos);
  lay(getBoard(), {{list_, at(16, 16)}});
  chooseFirst();
  // No fight has a recording: the window opens without the play button, because play() needs a
  // chosen row.
  if (list_->getChosen() < 0) return true;
  play_ = button(1, "btn_common_green_s_2.png", "btn_text_play.png", {this, &QZGuildSnatchWarVideoLayer::play},
                 {.titleOffset = {0, 2}});
  lay(*this, {{play_, at(kBottom, 0, 50)}});
  return true;
}

/// Selects the last watched fight, or otherwise the first one with a recording.
void QZGuildSnatchWarVideoLayer::chooseFirst() {
  const auto& all = battle_->videos;
  // The last watched fight counts only if it has a recording. With recordings 7 and 9 in rows 1
  // and 2, and none in row 0, a lastWatched of 9 selects row 2, and one that matches no row
  // selects row 1.
  auto first = std::ranges::find_if(
      all, [&](const auto& one) { return one.recordingID == battle_->lastWatched && one.hasVideos(); });
  if (first == all.end()) first = std::ranges::find_if(all, &QZGuildSnatchRecordVideoInfo::hasVideos);
  if (first == all.end()) return;
  const int index = static_cast<int>(first - all.begin());
  list_->choose(index);
  list_->showRow(index);
}

void QZGuildSnatchWarVideoLayer::play(Object*) {
  // A copy, so that the answer leads to the requested fight even if another row has been chosen
  // meanwhile.
  const auto video = list_->getRecords()[static_cast<size_t>(list_->getChosen())];
  ask(
      *this, [&] { return guildMap().requestGuildPlaySnatchRecordingInfo(battle_, video.recordingID); },
      [this, video](const QZError* error) {
        if (!error) showMeeting(video);
      });
}

/// Lets both players run to the middle before the recording begins.
void QZGuildSnatchWarVideoLayer::showMeeting(const QZGuildSnatchRecordVideoInfo& video) {
  rest(true);
  play_->setVisible(false);
  // Reads both players without a check, so a fight with a recording must have two.
  for (const Side side : {LEFT, RIGHT}) runToMiddle(side, *video.players[side]);
}

void showRecordings(Node& part, QZGuildSnatchRecordInfo* battle) {
  ask(
      part, [battle] { return guildMap().requestGuildSnatchVideoList(battle); },
      [&part, held = Ref(battle)](const QZError* error) {
        if (!error) showOver(part, QZGuildSnatchWarVideoLayer::create(held));
      });
}
