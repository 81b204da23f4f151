#pragma once
#include "Classes/features/duels/duel_setup.h"
#include "Classes/features/duels/online/peer_frames.h"

class Hero;

/// One duel between two devices: all that they tell each other, from who they are to the last blow. Each plays its own
/// hero; a copy of him follows on the other one. It knows no socket: whoever has one sends its frames, and hands on
/// what comes.
///   duel_ = make<OnlineDuel>(OnlineDuel::Line{.isHost = true, .send = …, .latency = …});
///   duel_->onRivalKnown = {this, &QZOLPKManager::tryToLoad};
///   duel_->tellRole();
/// It is made when a device logs into the game server, lives until it logs out, and serves for one duel only.
class OnlineDuel final : public Object {
 public:
  using Line = PeerLine;
  bool init(Line line);
  bool isHost() const { return line_.isHost; }

  /// Every frame of the other side's, also those before the fight. What is damaged, or not his to say, is dropped.
  void heard(std::string_view frame);

  // --- Who they are: once both are on the game server
  void tellRole();  ///< the player's
  void tellRole(const Hero& hero);
  const Rival& getRival() const { return rival_; }  ///< no `desc`: not known yet
  Callback<> onRivalKnown;                          ///< once

  // --- Both stand on the stage, and agree on when they begin
  /// The deputy says so; the host waits for it.
  void deputySendDidEnterOLPKScene();
  bool hasDeputyEntered() const { return deputyEntered_; }
  void hostSendSyncTime();
  bool isSyncDone() const { return syncDone_; }
  float getStartDelay() const { return startDelay_; }  ///< seconds from then to "3"
  Callback<> onSyncDone;                               ///< `QZ_EVENT_OLPK_DELAY_COUNT_DOWN_TO_BEGIN`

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
