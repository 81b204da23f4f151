#pragma once
#include "Classes/boards/meeting/meeting_board.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/record_pages.h"

/// Where players look for others to fight: the rooms that are open, and how to make one. Kinds of it are rows, and
/// enter a scene each:
///   const LobbyBoard::Entry teams(GameStates::SCENE_TEAM_LOBBY,
///                                 {.ways = {.title = "title_team_dungeon.png", .leave = leaveLobby, .hears = {…}},
///                                  .list = [](LobbyBoard& board) {
///                                    return board.listRooms<TeamRoomCell>(roomsOfTeams, joinTeam);
///                                  }, …});
class LobbyBoard final : public MeetingBoard {
 public:
  struct Kind {
    Ways ways;
    Node* (*list)(LobbyBoard& board);  ///< of the open rooms: `listRooms`
    // They send something, or answer false.
    bool (*enter)();  ///< he has come in
    bool (*refresh)();
    bool (*create)();
    bool (*joinAny)();
    const char* none = "";                         ///< what he reads where there are no rooms
    const char* notice = "";                       ///< under the list
    int (*latency)() = nullptr;                    ///< milliseconds
    float refreshedEvery = 0;                      ///< seconds after each list; 0: only when he wants it
    Node* (*corner)(LobbyBoard& board) = nullptr;  ///< something more, at the top left
  };
  struct Entry {
    Entry(int scene, const Kind& kind);
  };

  static LobbyBoard* create(const Kind& kind) { return make<LobbyBoard>(kind); }
  bool init(const Kind& kind);

  /// The list of a kind. A cell's buttons join its room:
  ///   bool join(const TeamRoom& room);
  template <class Cell, class Rooms>
  Node* listRooms(Rooms rooms, bool (*join)(const typename Cell::Record& room)) {
    auto* list = RecordPages<Cell>::create(kList);
    list->onTap([this, join](Cell* cell, int) { ask([&] { return join(cell->getData()); }); });
    showRooms_ = [list, rooms] {
      const auto& all = rooms();
      list->show(all);
      return std::size(all);
    };
    return list;
  }

  void startWaitingLobbyInfo();
  void refresh(float = 0);
  /// The rooms, as the manager knows them now.
  void update() override;
  void updateLatency() override;

 private:
  static constexpr Size kList{384, 146};
  void tapped(Object* item);

  Kind kind_{};
  std::function<size_t()> showRooms_;
  std::vector<Ref<QZSingleButton>> buttons_;
  Ref<Label> none_, latency_;
};
