#pragma once
#include "Classes/app/requests/feature.h"
#include "Classes/levels/relay/copy_info.h"

/// Copies of a level that players fight in turns, each where the one before has left off. They live on the server; this
/// manager asks for them, and lets the player in.
class RelayCopies final : public Feature<RelayCopies> {
 public:
  static const std::vector<Ask> kAsks;

  bool requestReceiveGameCopylist();
  const std::vector<QZGameCopyInfo>& getCopies() const { return copies_; }
  /// Those of one level that are open.
  bool requestReceiveSubCopylist(int copyID);
  const std::vector<QZSubCopyProgressInfo>& getProgresses() const { return progresses_; }

  /// Into one that is open, or with 0 into a new one. False: the player reads why not.
  bool enter(const QZGameCopyInfo& copy, int progressID);

 private:
  bool copiesGotten(const Json::Value& reply);
  bool progressesGotten(const Json::Value& reply);

  std::vector<QZGameCopyInfo> copies_;
  std::vector<QZSubCopyProgressInfo> progresses_;
};

inline RelayCopies& relayCopies() { return *RelayCopies::sharedManager(); }
