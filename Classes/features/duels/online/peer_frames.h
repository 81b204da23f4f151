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

/// The way to the other device.
struct PeerLine {
  bool isHost = false;
  /// A frame's data, from its clock on: the socket's owner puts head, user and desk before it, and zeros behind it
  /// until its length is a multiple of 4.
  std::function<void(std::string frame)> send;
  std::function<int()> latency;  ///< milliseconds: what both devices take to the server and back, added
};

/// A duel's steps and blows, as two devices tell them each other. What the own hero does goes out as it happens; what
/// comes in moves the rival's copy here. Each device rules over its own hero's HP, and believes the other one only what
/// can be.
class PeerFrames final : public Object {
 public:
  bool init(PeerLine line);
  ~PeerFrames() override;

  /// They wait until the fight begins here, too.
  void take(std::string_view frame);

  /// Now both may move. The rival is made by `createFollower`.
  void begin(QZRoleObj& own, QZRoleObj& rival);
  /// Once a frame, after the fighters. So many seconds more have passed: the other device was ahead.
  float advance(float seconds);
  /// From now on the own hero's HP are what they are; what the other one has still lost is on its way.
  void finish();
  /// Seconds until it has come for sure.
  float getSettlingTime() const { return 2 * getLatency() + .3f; }
  /// By what both have told. NOBODY: a draw.
  duel::Side getWinner() const;
  duel::Side getOwnSide() const { return own_; }
  /// Whatever hits him, he loses next to nothing, and no late frame explains it. The server will have seen the same.
  bool isRivalUnfair() const { return doubted_ > getSettlingTime(); }

  // --- The fight hands on what it is asked about fighters (game_obj_delegate.h), and when the magic weapon casts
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
  // What his frames do
  void onAim(const duel::Target& target);
  void onHp(const duel::HP& life);
  /// However many he claims: the score keeps that, but no body has more than it can.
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
  float blowBegan_ = 0, strikesUntil_ = 0;  // begin and end of the rival's last blow, by `heardClock_`
  static constexpr int kMaxPainsDue = 3;
  int painsDue_ = kMaxPainsDue;  // hits that the rival may still answer with `PAIN`
  std::vector<std::string> heardAtIt_;
  double began_ = 0;
  unsigned frames_ = 0;
  bool applies_ = false, finished_ = false;
  bool receiptSent_ = false;  // one a frame: whoever says too much is hung up on
  Point aim_{duel::kNowhere, duel::kNowhere};
  float reckoned_ = 0;  // what the own hero's blows should have taken from him
  // Seconds
  float silence_ = 0;  // since he has been heard
  float doubted_ = 0;  // since he has seemed unfair
};
