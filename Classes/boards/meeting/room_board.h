#pragma once
#include <vector>

#include "Classes/boards/meeting/meeting_board.h"
#include "Classes/boards/meeting/seat_card.h"

/// The room where players wait for each other before a fight. While that loads, the room stays on the stage, without
/// its buttons. Kinds are rows, as those of LobbyBoard.
class RoomBoard final : public MeetingBoard {
 public:
  /// What it shows.
  struct Room {
    int number = 0;
    std::string name;
    std::vector<Seat> seats;  ///< those that are empty, too
    bool mayStart = false;    ///< all others are ready
    bool isStarting = false;  ///< the fight is on its way
  };
  struct Kind {
    Ways ways;
    SeatCard::Words words;
    const char *startTitle, *readyTitle, *cancelTitle;  ///< pictures
    Room (*room)();
    // They send something, or answer false.
    bool (*start)();
    bool (*getReady)(bool ready);
    bool (*kick)(int seat) = nullptr;  ///< none: nobody can be thrown out
    const char* between = "";          ///< a picture in the middle of two seats
    bool hidesEmptySeats = false;
  };
  struct Entry {
    Entry(int scene, const Kind& kind);
  };

  static RoomBoard* create(const Kind& kind) { return make<RoomBoard>(kind); }
  bool init(const Kind& kind);

  void update() override;
  /// It is the loading screen of the fight.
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
