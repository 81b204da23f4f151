#pragma once
#include <vector>

#include "Classes/boards/meeting/meeting_board.h"
#include "Classes/boards/meeting/seat_card.h"

/// A room in which players wait for each other before a fight. It is also the fight's loading screen, then without its
/// buttons. Each kind of room is a row, as with LobbyBoard.
class RoomBoard final : public MeetingBoard {
 public:
  /// The state of the room, which the board shows.
  struct Room {
    int number = 0;
    std::string name;
    std::vector<Seat> seats;  ///< all seats, also empty ones
    bool mayStart = false;    ///< whether all other players are ready
    bool isStarting = false;  ///< whether the fight is being loaded
  };
  struct Kind {
    CommonSettings common;
    SeatCard::Words words;
    const char *startTitle, *readyTitle, *cancelTitle;  ///< pictures on the buttons
    Room (*room)();
    // Requests to the server. They return false if nothing was sent.
    bool (*start)();
    bool (*getReady)(bool ready);
    bool (*kick)(int seat) = nullptr;  ///< removes a player; null = the host can't do that
    const char* between = "";          ///< picture between two seats
    bool hidesEmptySeats = false;
  };
  struct Entry {
    Entry(int scene, const Kind& kind);
  };

  static RoomBoard* create(const Kind& kind) { return make<RoomBoard>(kind); }
  bool init(const Kind& kind);

  void update() override;
  /// Turns the room into the loading screen of the fight, or back.
  void setIsForLoadingPK(bool loading);
  bool isForLoadingPK() const { return loading_; }

 private:
  void createCards(size_t count);
  void updateButtons(const Room& room);

  Kind kind_{};
  std::vector<Ref<SeatCard>> cards_;
  Ref<Label> title_;
  Ref<QZSingleButton> start_, ready_, cancel_;
  bool loading_ = false;
};
