#pragma once
#include <array>
#include <optional>
#include <string>

#include "Classes/lib/messages/duel_score.h"
#include "Classes/lib/messages/on_message.h"

namespace server {

/// Decides who has won an online duel, by the HP in the frames of both games. The loser may report a draw. This only
/// counts if the winner was attacked many times and has still lost almost no HP. A real server must also check how much
/// damage a hero can do, and whether the other one's HP fall accordingly.
class Verdict {
 public:
  Verdict() = default;
  /// `savedHP`: the HP of both saved heroes in a duel, the host's first. 0: unknown.
  explicit Verdict(std::array<double, 2> savedHP) : savedHP_(savedHP) {}

  /// Evaluates a frame from the game in a seat: 0 is the host, 1 the deputy. Returns false if no honest game sends it:
  /// there are too many frames, or its clock is ahead. If the frame claims more HP than the hero can have, they are
  /// reduced in it. So the other game calculates with the same numbers.
  /// `now`: the server's time in seconds. `latency`: seconds until both games have received the frame and replied.
  bool heard(int seat, std::string& frame, double now, double latency = 0);
  /// Handles the end of a game's connection. During the duel, that is a defeat.
  void gone(int seat);
  /// Stores that a game has reported the end. `asDraw`: it claims a draw.
  void reported(int seat, bool asDraw);
  /// Returns the winner, or NOBODY for a draw. This result never changes. Returns nullopt if the duel isn't over or
  /// hasn't begun, or while a hero's last HP may still be on their way. If the loser can still claim a draw, it also
  /// waits for the loser's report.
  std::optional<duel::Side> decided();

 private:
  struct Player {
    float clock = 0, x = 0;
    double second = 0;
    int framesInIt = 0;
    bool hasReported = false;
    int excess = 0;  // claimed HP above those of the saved hero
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
  duel::Side speaker_ = duel::NOBODY;  // sender of the current frame
  bool deputyEntered_ = false;
  double began_ = 0;               // 0: not both players have entered
  double now_ = 0;                 // time of the last frame
  std::optional<double> settles_;  // time from which the result is final; null before the end
  std::optional<duel::Side> winner_;
};

}  // namespace server
