/*
 * Builds a lobby from its Kind and keeps the list of rooms current. Once the scene's transition
 * has ended, the scene makes the board enter the lobby. Each update() shows the known rooms and
 * can set a timer for the next request. The entry, the timer and the three buttons all send their
 * requests through ask().
 */
#include "Classes/boards/meeting/lobby_board.h"

#include "Classes/app/sound_manager.h"
#include "Classes/boards/meeting/meeting_scene.h"
#include "Classes/boards/meeting/seat_card.h"
#include "Classes/lib/registry.h"

using namespace ui;

namespace {

class LobbyScene final : public MeetingScene<LobbyBoard> {
 public:
  void onEnter() override {
    QZCommonScene::onEnter();
    sounds().playBgm("MainBgm", true);
  }
  void onEnterTransitionFinished() override {
    QZCommonScene::onEnterTransitionFinished();
    board_->startWaitingLobbyInfo();
  }
};

}  // namespace

LobbyBoard::Entry::Entry(int scene, const Kind& kind) {
  // The creator keeps its own copy of the kind, since the one passed in may be a temporary that is
  // gone when the scene is made.
  const Creator<Scene> registration(scene, [kind] { return make<LobbyScene>(kind); });
}

bool LobbyBoard::init(const Kind& kind) {
  if (!MeetingBoard::init(kind.common)) return false;
  kind_ = kind;
  none_ = text("", {16}), latency_ = text("", {12});
  // The kind's list has to come from listRooms(), which sets showRooms_. update() calls that
  // function, so it must not run before this step.
  lay(*this, {{patch("frm_board_substrate.png", {400, 172}), at(kCentre, 0, 8)},
              {kind.list(*this), at(kCentre, 0, 16).by(kCentre)},
              {none_, at(kCentre, 0, 16)},
              {text(kind.notice, {11, {235, 0, 23}}), at(kCentre, 0, -86)},
              {latency_, at(kCentre, 0, -150)}});
  constexpr struct {
    const char *frame, *title;
    float x;
  } kButtons[] = {{"btn_common_green_s.png", "btn_text_pk_refresh_lobby.png", -120},
                  {"btn_common_green_s.png", "btn_text_pk_create_room.png", 0},
                  {"btn_common_orange_s.png", "btn_text_pk_fast_join_room.png", 120}};
  for (const auto& [frame, title, x] : kButtons) {
    // The tag is the button's index. tapped() uses it for its table of requests too, so both
    // tables must keep the order refresh, create, join.
    buttons_.emplace_back(button(static_cast<int>(buttons_.size()), frame, title, {this, &LobbyBoard::tapped}));
    lay(*this, {{buttons_.back(), at(kCentre, x, -112)}});
  }
  if (kind.corner) lay(*this, {{kind.corner(*this), at(kTopLeft, 32, -30)}});
  updateLatency();
  return true;
}

/// Sends the request of a button, and disables the button for three seconds.
void LobbyBoard::tapped(Object* item) {
  constexpr float kCooldown = 3;
  bool (*const requests[])() = {kind_.refresh, kind_.create, kind_.joinAny};
  const auto which = static_cast<size_t>(static_cast<Node*>(item)->getTag());
  buttons_[which]->disableForSeconds(kCooldown);
  ask(requests[which]);
}

void LobbyBoard::startWaitingLobbyInfo() { ask(kind_.enter); }
void LobbyBoard::refresh(float) { ask(kind_.refresh); }

void LobbyBoard::update() {
  none_->setString(showRooms_() ? "" : kind_.none);
  // Cancelling the pending timer keeps a single refresh ahead. With an interval of 24 seconds, an
  // update after 10 seconds moves the next request to second 34.
  unschedule(&LobbyBoard::refresh);
  if (kind_.refreshedEvery > 0) scheduleOnce(&LobbyBoard::refresh, kind_.refreshedEvery);
  updateLatency();
}

void LobbyBoard::updateLatency() {
  if (kind_.latency) showLatency(*latency_, kind_.latency());
}
