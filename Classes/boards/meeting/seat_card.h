#pragma once
#include <string>

#include "Classes/ui/layout/layout.h"

/// Who sits in a room where players meet for a fight.
struct Seat {
  enum State { UNREADY, READY, LOADING, LOADED };
  int roleId = 0;  ///< 1 to 5; 0: nobody sits there
  std::string name;
  int level = 1, power = 0;
  int latency = 0;  ///< milliseconds
  State state = UNREADY;
  bool isHost = false, isOwn = false;
};

/// A seat as the room shows it: his face, his name, how strong he is, how far, and whether he is ready.
class SeatCard final : public Node {
 public:
  static constexpr Size kSize{92, 158};
  /// How kinds of rooms say it.
  struct Words {
    const char* states[4];  ///< pictures
    const char *power, *latency;
  };

  static SeatCard* create(const Words& words) { return make<SeatCard>(words); }
  using Node::init;
  bool init(const Words& words);
  void show(const Seat& seat, bool toHost = false);
  /// The host has a button below, which throws him out.
  void offerToKick(QZSingleButton::Handler kick);

 private:
  Words words_{};
  Ref<Node> face_, state_, crown_, kick_;
  Ref<Label> name_, level_, power_, latency_;
};

/// In blue, green, yellow or red: how well one can fight with it.
void showLatency(Label& label, int milliseconds, const char* words = "延迟:%d");
