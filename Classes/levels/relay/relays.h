#pragma once
#include "Classes/app/requests/feature.h"
#include "Classes/levels/relay/relay_info.h"

/// The relays on the server: requests their lists, and lets the player enter.
class Relays final : public Feature<Relays> {
 public:
  static const std::vector<RequestType> kRequests;

  bool requestReceiveGameCopylist();
  const std::vector<QZGameCopyInfo>& getRelays() const { return relays_; }
  /// Requests the open relays of one level.
  bool requestReceiveSubCopylist(int levelID);
  const std::vector<QZSubCopyProgressInfo>& getProgresses() const { return progresses_; }

  /// Enters an open relay, or with 0 creates a new one. Returns false if that isn't possible; the player is told why.
  bool enter(const QZGameCopyInfo& relay, int progressID);

 private:
  bool relaysReceived(const Json::Value& reply);
  bool progressesReceived(const Json::Value& reply);

  std::vector<QZGameCopyInfo> relays_;
  std::vector<QZSubCopyProgressInfo> progresses_;
};

inline Relays& relays() { return *Relays::sharedManager(); }
