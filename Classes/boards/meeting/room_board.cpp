/*
 * Shows a room, both while the players get ready and while their fight loads. Each update() takes
 * a fresh description from the kind and spreads it over the cards, the title and the buttons. The
 * scene switches the board to loading when it receives a target, and starts that target once the
 * transition has ended.
 */
#include "Classes/boards/meeting/room_board.h"

#include <algorithm>

#include "Classes/app/scene_interfaces.h"
#include "Classes/boards/meeting/meeting_scene.h"
#include "Classes/lib/registry.h"

using namespace ui;

namespace {

class RoomScene final : public MeetingScene<RoomBoard>, public LoadingScreen {
 public:
  // A target has to be set before the transition ends, since loading is started only there. Null
  // puts the board back into its ordinary mode.
  void setLoadingTarget(QZLoadingTarget* target) override {
    target_ = target;
    board_->setIsForLoadingPK(target != nullptr);
  }
  void onEnterTransitionFinished() override {
    QZCommonScene::onEnterTransitionFinished();
    // The board ignores events during a transition, so this update catches up on what changed
    // meanwhile.
    board_->update();
    if (target_) target_->startLoading();
  }

 private:
  Weak<QZLoadingTarget> target_;
};

}  // namespace

RoomBoard::Entry::Entry(int scene, const Kind& kind) {
  const Creator<Scene> registration(scene, [kind] { return make<RoomScene>(kind); });
}

bool RoomBoard::init(const Kind& kind) {
  if (!MeetingBoard::init(kind.common)) return false;
  kind_ = kind;
  title_ = text("", {14});
  start_ = button(0, "btn_common_orange_s.png", kind.startTitle, [this](Object*) { ask(kind_.start); }, {.grey = true});
  ready_ = button(0, "btn_common_green_s.png", kind.readyTitle,
                  [this](Object*) { ask([this] { return kind_.getReady(true); }); });
  cancel_ = button(0, "btn_common_green_s.png", kind.cancelTitle,
                   [this](Object*) { ask([this] { return kind_.getReady(false); }); });
  lay(*this, {{patch("frm_board_substrate.png", {400, 186}), at(kCentre, 0, 2)}, {title_, at(kCentre, 0, 84)}});
  // The three buttons can share one place, since updateButtons() shows at most one of them.
  for (QZSingleButton* one : {start_.get(), ready_.get(), cancel_.get()}) lay(*this, {{one, at(kCentre, 0, -112)}});
  update();
  return true;
}

/// Creates the cards of the seats. If there are only two, there is space for a picture between them.
void RoomBoard::createCards(size_t count) {
  const float apart = count == 2 ? 190 : 98;
  for (size_t seat = 0; seat < count; ++seat) {
    SeatCard* card = SeatCard::create(kind_.words);
    if (kind_.kick)
      card->offerToKick([this, seat](Object*) { ask([&] { return kind_.kick(static_cast<int>(seat)); }); });
    // Centres the row of cards: two seats stand at -95 and 95, three at -98, 0 and 98.
    const float x = (static_cast<float>(seat) - static_cast<float>(count - 1) / 2) * apart;
    lay(*this, {{card, at(kCentre, x, -7).by(kCentre)}});
    cards_.emplace_back(card);
  }
  // An empty name means no picture. The pointer is read here, so it must not be null.
  if (*kind_.between) lay(*this, {{picture(kind_.between), at(kCentre, 0, -7)}});
}

void RoomBoard::setIsForLoadingPK(bool loading) {
  constexpr float kTimeout = 10;
  // Has to be set before update(), because updateButtons() reads it.
  loading_ = loading;
  update();
  // While loading, updateButtons() leaves the close button alone, so an update can't cut this
  // pause short.
  if (loading) getCloseButton()->disableForSeconds(kTimeout);
}

void RoomBoard::update() {
  const Room room = kind_.room();
  // The number of seats is known only from the room, so the cards are created at the first update
  // and kept afterwards.
  if (cards_.empty()) createCards(room.seats.size());
  const bool isHost = std::ranges::any_of(room.seats, [](const Seat& seat) { return seat.isOwn && seat.isHost; });
  // If the number of seats changes later, surplus seats get no card, and surplus cards keep what
  // they showed.
  for (size_t i = 0; i < std::min(cards_.size(), room.seats.size()); ++i) {
    cards_[i]->show(room.seats[i], isHost);
    cards_[i]->setVisible(room.seats[i].roleId > 0 || !kind_.hidesEmptySeats);
  }
  title_->setString(std::to_string(room.number) + "  " + room.name);
  updateButtons(room);
}

void RoomBoard::updateButtons(const Room& room) {
  const auto own = std::ranges::find_if(room.seats, &Seat::isOwn);
  // Without an own seat, the iterator is at the end and must not be read. The lines below test
  // canAct first, so they stop before reading it.
  const bool canAct = !loading_ && !room.isStarting && own != room.seats.end();
  const bool isReady = canAct && !own->isHost && own->state == Seat::READY;
  start_->setVisible(canAct && own->isHost);
  // A host sees the start button even when the fight can't start yet, but can't press it.
  start_->setEnabled(room.mayStart);
  ready_->setVisible(canAct && !own->isHost && !isReady);
  cancel_->setVisible(canAct && !own->isHost && isReady);
  // A player who is ready can't leave, since the others rely on it.
  if (!loading_) getCloseButton()->setEnabled(!room.isStarting && !isReady);
}
