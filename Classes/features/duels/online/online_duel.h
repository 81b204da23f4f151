#pragma once
#include "Classes/features/duels/duel_setup.h"
#include "Classes/features/duels/online/peer_frames.h"

class Hero;

/// An online duel: all messages between the two devices, from exchanging the heroes to the last attack. Each device
/// controls its own hero, and shows a copy of the other one. The class doesn't use the network itself: its owner sends
/// its frames and passes on received ones.
///   duel_ = make<OnlineDuel>(OnlineDuel::Line{.isHost = true, .send = …, .latency = …});
///   duel_->onRivalKnown = {this, &QZOLPKManager::tryToLoad};
///   duel_->tellRole();
/// It exists while the device is connected to the game server, and is used for one duel only.
class OnlineDuel final : public Object {
 public:
  using Line = PeerLine;
  bool init(Line line);
  bool isHost() const { return line_.isHost; }

  /// Pass all frames of the other device to this, also those before the fight. Damaged frames, and those that the
  /// sender may not send, are ignored.
  void heard(std::string_view frame);

  // --- Exchanging the heroes, when both are connected to the game server
  void tellRole();  ///< sends the player's own hero
  void tellRole(const Hero& hero);
  const Rival& getRival() const { return rival_; }  ///< `desc` is null until it is known
  Callback<> onRivalKnown;                          ///< called once

  // --- Agreeing on the start, when both have loaded the scene
  /// The guest tells the host that it is ready.
  void deputySendDidEnterOLPKScene();
  bool hasDeputyEntered() const { return deputyEntered_; }
  void hostSendSyncTime();
  bool isSyncDone() const { return syncDone_; }
  float getStartDelay() const { return startDelay_; }  ///< seconds until the countdown begins
  Callback<> onSyncDone;                               ///< called when `getStartDelay` is known

  // --- The fight
  PeerFrames& getFrames() const { return *frames_; }

 private:
  template <class... Data>
  void tell(duel::Kind kind, const Data&... data) const;
  void recvRivalRoleInfoDesc(const duel::Frame& frame, std::string_view text);
  void recvHostSyncTime();
  void recvDeputySyncTime();
  void recvHostSeedTime(int seed);
  void agree(int seed, float later);

  Line line_;
  Ref<PeerFrames> frames_;
  Rival rival_;
  double syncSent_ = 0;
  int syncsAnswered_ = 0;
  bool deputyEntered_ = false, syncDone_ = false;
  float startDelay_ = .5f;
};
