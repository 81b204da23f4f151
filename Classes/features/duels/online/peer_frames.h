#pragma once
#include <deque>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/lib/game.h"
#include "Classes/lib/messages/duel_score.h"
#include "Classes/lib/messages/on_message.h"
#include "engine/core/geometry.h"

class QZGameObj;
class QZRoleObj;
struct Order;
struct QZImpulse;

/// The connection to the other device.
struct PeerLine {
  bool isHost = false;
  /// Sends a frame's data, starting with its clock. The owner of the connection adds the header before it, and zeros
  /// after it until the length is a multiple of 4.
  std::function<void(std::string frame)> send;
  std::function<int()> latency;  ///< round-trip times of both devices to the server, added, in milliseconds
};

/// The actions of the heroes in an online duel, exchanged by two devices. Actions of the own hero are sent at once;
/// received ones move the copy of the rival. Each device decides about its own hero's HP, and only accepts possible
/// values from the other one.
class PeerFrames final : public Object {
 public:
  bool init(PeerLine line);
  ~PeerFrames() override;

  /// Queues the frame for the next call of `advance`. It may arrive before the fight has started on this device.
  void take(std::string_view frame);

  /// Starts the fight. Create the rival with `createFollower`.
  void begin(QZRoleObj& own, QZRoleObj& rival);
  /// Call this once a frame after the fighters. Returns the seconds by which the fight should advance in
  /// addition, to catch up with the other device.
  float advance(float seconds);
  /// Call this at the end of the fight: the own hero's HP no longer change, while the rival's last losses are still on
  /// their way.
  void finish();
  /// Returns the seconds after which the last messages have certainly arrived.
  float getSettlingTime() const { return 2 * getLatency() + .3f; }
  /// Returns the winner according to both sides' reports; NOBODY: a draw.
  duel::Side getWinner() const;
  duel::Side getOwnSide() const { return own_; }
  /// Returns whether the rival loses too few HP despite many hits, which late messages can't explain. The server checks
  /// the same.
  bool isRivalUnfair() const { return doubted_ > getSettlingTime(); }

  // --- Called by the fight for questions about fighters (game_obj_delegate.h), and when the magic weapon is used
  bool canObjHPChange(const QZGameObj* fighter, float amount, bool critical);
  bool objWillGetHurt(const QZGameObj* fighter);
  bool objWillApplyImpulse(const QZGameObj* fighter, const QZImpulse& blow, Point origin, bool mirror, bool force);
  void objHPChanged(const QZGameObj* fighter);
  void magicWeaponHasCast();

 private:
  static const OnMessage<PeerFrames> kReaders[];

  template <class... Data>
  void tell(duel::Kind kind, const Data&... data) const;
  void tellOrder(const Order& order);
  void tellHP();
  void tellPlace();

  float getLatency() const;
  float getSecondsSinceBegin() const;
  bool isRivalSilent() const;
  bool seemsRivalUnfair() const;
  bool isNew(const duel::Frame& frame, const std::string& bytes);
  void apply(const std::string& bytes);
  // Handlers of received frames
  void onAim(const duel::Target& target);
  void onHp(const duel::HP& life);
  /// Returns the reported HP, limited to the maximum of the copy. The result of the duel uses the reported value.
  float getRivalsHP() const;
  void onPlace(const duel::Place& place);
  void onDeed(const duel::Deed& deed);
  bool hasTimeFor(const Order& order);
  void onPush(const duel::Push& push);
  void onPain();
  void onWound(const duel::Wound& wound);
  void put(const duel::Place& place);
  void believe(int32_t full);

  PeerLine line_;
  duel::Side own_ = duel::HOST;
  Ref<QZRoleObj> hero_, rival_;
  duel::Score score_;
  std::deque<std::string> waiting_;
  float clock_ = 0, heardClock_ = 0;
  float blowBegan_ = 0, strikesUntil_ = 0;  // begin and end of the rival's last attack, by `heardClock_`
  static constexpr int kMaxPainsDue = 3;
  int painsDue_ = kMaxPainsDue;  // hits that the rival may still answer with `PAIN`
  std::vector<std::string> heardAtIt_;
  double began_ = 0;
  unsigned frames_ = 0;
  bool applies_ = false, finished_ = false;
  bool receiptSent_ = false;  // limits receipts to one per frame: the server disconnects clients that send too much
  Point aim_{duel::kNowhere, duel::kNowhere};
  float reckoned_ = 0;  // damage that the own hero's attacks should have done
  float silence_ = 0;   // seconds since the last message
  float doubted_ = 0;   // seconds since the rival's reports stopped being credible
};
