#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "Classes/features/duels/bout.h"

/// One duel between two devices: all that they tell each other, from who they are to the last blow. Each plays its own
/// hero; a copy of him follows on the other one. It knows no socket: whoever has one sends its frames, and hands on
/// what comes.
///   duel_ = make<OnlineDuel>(OnlineDuel::Line{.isHost = true, .send = …, .latency = …});
///   duel_->onRivalKnown = {this, &QZOLPKManager::tryToLoad};
///   duel_->tellRole();
/// It is made when a device logs into the game server, lives until it logs out, and serves for one duel only.
class OnlineDuel final : public Object {
 public:
  struct Line {
    bool isHost = false;
    /// A frame's data, from its clock on: the socket's owner puts head, user and desk before it, and zeros behind it
    /// until its length is a multiple of 4.
    std::function<void(std::string frame)> send;
    std::function<int()> latency;  ///< milliseconds from hero to hero: that of both devices, added
  };
  bool init(Line line);
  bool isHost() const { return line_.isHost; }

  /// Every frame of the other side's, also those before the fight. What is damaged, or not his to say, is dropped.
  void heard(std::string_view frame);

  // --- Who they are: once both are on the game server
  void tellRole();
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

 private:
  Line line_;
  Rival rival_;
  bool deputyEntered_ = false, syncDone_ = false;
  float startDelay_ = .5f;
};
