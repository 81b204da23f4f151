#pragma once
#include "Classes/boards/meeting/meeting_board.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/record_pages.h"

/// A lobby, in which players look for others to fight. It lists the rooms, and has buttons to create or join one.
/// Each kind of lobby is a row, which registers its scene:
///   const LobbyBoard::Entry teams(GameStates::SCENE_TEAM_LOBBY,
///                                 {.common = {.title = "title_team_dungeon.png", .leave = leaveLobby, …},
///                                  .list = [](LobbyBoard& board) {
///                                    return board.listRooms<TeamRoomCell>(roomsOfTeams, joinTeam);
///                                  }, …});
class LobbyBoard final : public MeetingBoard {
 public:
  struct Kind {
    CommonSettings common;
    Node* (*list)(LobbyBoard& board);  ///< creates the list of rooms, with `listRooms`
    // Requests to the server. They return false if nothing was sent.
    bool (*enter)();  ///< enters the lobby
    bool (*refresh)();
    bool (*create)();
    bool (*joinAny)();
    const char* none = "";                         ///< text if there are no rooms
    const char* notice = "";                       ///< note below the list
    int (*latency)() = nullptr;                    ///< in milliseconds; null = not shown
    float refreshedEvery = 0;                      ///< seconds until the list is requested again, 0 = only on a tap
    Node* (*corner)(LobbyBoard& board) = nullptr;  ///< creates an additional button at the top left
  };
  struct Entry {
    Entry(int scene, const Kind& kind);
  };

  static LobbyBoard* create(const Kind& kind) { return make<LobbyBoard>(kind); }
  bool init(const Kind& kind);

  /// Creates the list of rooms, for `Kind::list`. The button of a row calls `join` with its room.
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
  /// Shows the rooms that the manager knows, and schedules the next refresh.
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
