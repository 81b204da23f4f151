#pragma once
#include "Classes/app/requests/feature.h"
#include "Classes/levels/relay/relay_info.h"

/// The levels that players fight in turns, each where the one before has left off. They live on the server; this
/// manager asks for them, and lets the player in.
class Relays final : public Feature<Relays> {
 public:
  static const std::vector<RequestType> kRequests;

  bool requestReceiveGameCopylist();
  const std::vector<QZGameCopyInfo>& getRelays() const { return relays_; }
  /// Those of one level that are open.
  bool requestReceiveSubCopylist(int levelID);
  const std::vector<QZSubCopyProgressInfo>& getProgresses() const { return progresses_; }

  /// Into one that is open, or with 0 into a new one. False: the player reads why not.
  bool enter(const QZGameCopyInfo& relay, int progressID);

 private:
  bool relaysReceived(const Json::Value& reply);
  bool progressesReceived(const Json::Value& reply);

  std::vector<QZGameCopyInfo> relays_;
  std::vector<QZSubCopyProgressInfo> progresses_;
};

inline Relays& relays() { return *Relays::sharedManager(); }
