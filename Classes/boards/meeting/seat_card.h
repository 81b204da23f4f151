#pragma once
#include <string>

#include "Classes/ui/layout/layout.h"

/// A seat in a room, and its player.
struct Seat {
  enum State { UNREADY, READY, LOADING, LOADED };
  int roleId = 0;  ///< the hero's type, 1 to 5; 0 = the seat is empty
  std::string name;
  int level = 1, power = 0;
  int latency = 0;  ///< in milliseconds
  State state = UNREADY;
  bool isHost = false, isOwn = false;
};

/// The card of a seat: the player's face, name, level, power and latency, and whether they are ready.
class SeatCard final : public Node {
 public:
  static constexpr Size kSize{92, 158};
  /// Texts and pictures that depend on the kind of room.
  struct Words {
    const char* states[4];  ///< pictures, indexed by Seat::State
    const char *power, *latency;
  };

  static SeatCard* create(const Words& words) { return make<SeatCard>(words); }
  using Node::init;
  bool init(const Words& words);
  void show(const Seat& seat, bool toHost = false);
  /// Adds a button with which the host removes the player.
  void offerToKick(QZSingleButton::Handler kick);

 private:
  Words words_{};
  Ref<Node> face_, state_, crown_, kick_;
  Ref<Label> name_, level_, power_, latency_;
};

/// Shows a latency in blue, green, yellow or red, from good to bad.
void showLatency(Label& label, int milliseconds, const char* words = "延迟:%d");
