// `game --referee HOST:PORT/ROOM` runs the fight of the team in that room.
#include <algorithm>
#include <cstdlib>

#include "Classes/app/application.h"
#include "Classes/battle/teams/referee.h"
#include "Classes/data/data_manager.h"
#include "Classes/features/teams/team_room.h"
#include "Classes/lib/sheets.h"
#include "engine/net/link.h"
#include "engine/stage/director.h"

namespace {

// Connects to the lobby and asks for a room, then creates the `Referee` when the answer describes
// that room. Until then, `heard` ignores frames and `goOn` has nothing to advance.
class RefereeLine final : public Object {
 public:
  bool init(const std::string& lobby) {
    // `find` returns `npos` for a missing character, and adding 1 wraps that to 0, so 0 means not
    // found. In "host:7000/12", `port` is 5 and `room` is 10.
    const size_t port = lobby.find(':') + 1, room = lobby.find('/') + 1;
    if (!port || !room || !gameData().loadDataBases()) return false;
    qz_preload_plist_img_res("enemies/enemy_common/enemy_common.plist", true);
    link_ = make<Link>(Framing{.head = sizeof(team::Head), .lengthAt = offsetof(team::Head, length)});
    link_->onMessage = {this, &RefereeLine::heard};
    link_->onClosed = [](std::string_view) { director().end(); };
    // `atoi` stops at the first character that isn't a digit, so the slash ends the port number.
    link_->open(lobby.substr(0, port - 1), static_cast<uint16_t>(std::atoi(lobby.c_str() + port)));
    const char* ticket = std::getenv(team::kTicket);
    link_->send(team::message(team::REFEREE, team::Sender{},
                              team::Leads{static_cast<uint32_t>(std::atoi(lobby.c_str() + room)),
                                          ticket ? std::strtoull(ticket, nullptr, 10) : 0}));
    director().getScheduler()->schedule(this, &RefereeLine::goOn);
    return true;
  }

 private:
  void heard(std::string_view message) {
    const auto head = take<team::Head>(message);
    if (!head || !take<team::Time>(message)) return;
    // A second answer is ignored once a referee exists, so it can't replace a running fight.
    if (head->type == team::REFEREE && !referee_) begin(message);
    if (head->type != team::FRAMES || !referee_) return;
    const auto frames = take<team::Frames>(message);
    while (const auto frame = frames ? take<team::Frame>(message) : std::nullopt) referee_->heard(*frame);
  }

  void begin(std::string_view message) {
    const auto room = TeamRoom::read(message);
    // `referee_` stays null after an unreadable room, so a later answer can still begin the fight.
    if (!room) return;
    battle_ = room->battle;
    field_.setGameLayer(createTeamMap());
    referee_ = std::make_unique<Referee>(field_, room->getHeroes());
  }

  void goOn(float) {
    // Once the fight is over, later calls return here, so the result below isn't sent again.
    if (!referee_ || referee_->isOver()) return;
    std::string frames;
    for (const team::Frame& frame : referee_->advance()) put(frames, frame);
    if (!frames.empty())
      link_->send(team::message(team::FRAMES, team::Time{}, team::Frames{battle_, static_cast<uint32_t>(frames.size())},
                                std::string_view(frames)));
    if (referee_->isOver())
      link_->send(team::message(team::GAME_ENDS, team::Time{}, static_cast<uint32_t>(referee_->isWon())));
  }

  Ref<Link> link_;
  // Must stay above `referee_`, which is constructed with it: members are destroyed in reverse
  // order, so the referee goes first.
  RefereedField field_;
  std::unique_ptr<Referee> referee_;
  uint32_t battle_ = 0;
};

const bool registration = [] {
  GameApplication::refereeFor = [](const std::string& lobby) {
    // Static, so that the line outlives this call.
    static Ref<RefereeLine> line;
    line = make<RefereeLine>(lobby);
    if (!line) director().end();
  };
  return true;
}();

}  // namespace
