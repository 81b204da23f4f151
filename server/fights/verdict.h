#pragma once
#include <array>
#include <optional>
#include <string>

#include "Classes/lib/messages/duel_score.h"
#include "Classes/lib/messages/on_message.h"

namespace server {

/// Who has won a duel between two games: it hears all that they tell each other, and the HP of both decide. Who has
/// lost may call it a draw; that counts only where the other one was struck at again and again, and says that he has
/// lost next to nothing. A real server must also know what a hero's blows can take, and that the other one's HP fall by
/// them.
class Verdict {
 public:
  Verdict() = default;
  /// `savedHP`: the HP of both heroes in a duel, according to their saved roles. The host's come first. 0: unknown.
  explicit Verdict(std::array<double, 2> savedHP) : savedHP_(savedHP) {}

  /// Evaluates a frame from the game in a seat: 0 is the host, 1 the deputy. Returns false if no honest game sends it:
  /// there are too many frames, or its clock is ahead. If the frame claims more HP than the hero can have, they are
  /// reduced in it. So the other game calculates with the same numbers.
  /// `now`: the server's time in seconds. `latency`: seconds until both games have received the frame and answered.
  bool heard(int seat, std::string& frame, double now, double latency = 0);
  /// He has hung up. Until the end, that is a defeat.
  void gone(int seat);
  /// How it has ended, says his game.
  void reported(int seat, bool asDraw);
  /// Decided once, then it stays. NOBODY: a draw; nothing: it isn't over, has never begun, or somebody's fall may still
  /// be on its way, for which the games wait longer than this does; or he who has lost to somebody unhurt has yet to
  /// report it.
  std::optional<duel::Side> decided();

 private:
  struct Player {
    float clock = 0, x = 0;
    double second = 0;
    int framesInIt = 0;
    bool hasReported = false;
    std::optional<int> excess;  // HP that the hero can't have; unknown before the first `HP`
  };
  static const OnMessage<Verdict> kHears[];
  void onHp(const duel::HP& life);
  void onPlace(const duel::Place& place);
  void onDeed(const duel::Deed& deed);
  void limitHP(int seat, std::string& frame);
  bool isOver() const;
  bool isSettled() const { return settles_ && now_ >= *settles_; }

  std::array<double, 2> savedHP_{};
  duel::Score score_;
  Player players_[3];                  // by side
  duel::Side speaker_ = duel::NOBODY;  // whose frame it hears
  bool deputyEntered_ = false;
  double began_ = 0;               // 0: they aren't both on the stage yet
  double now_ = 0;                 // when the last frame came
  std::optional<double> settles_;  // once it is over
  std::optional<duel::Side> winner_;
};

}  // namespace server
