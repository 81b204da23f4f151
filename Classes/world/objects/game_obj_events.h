#pragma once
#include <algorithm>
#include <vector>

#include "Classes/lib/game.h"

class QZGameObjEventDispatcher;

class QZGameObjEventReceiver : public virtual Watchable {
 public:
  /// `count`: the number of calls for this registration, including this one.
  virtual void handleGameObjEvent(QZGameObjEventDispatcher* dispatcher, int event, int count) = 0;
};

/// Public API, unused in this repository. The game uses Event.
/// Posts numbered events of one game object. A receiver that has registered twice is called twice. Destroyed receivers
/// are skipped.
class QZGameObjEventDispatcher : public virtual Watchable {
 public:
  void registerEvent(int event, QZGameObjEventReceiver* receiver) { links_.push_back({event, receiver}); }
  /// Removes one registration of this receiver.
  void unregisterEvent(int event, QZGameObjEventReceiver* receiver) {
    const auto at = std::find_if(links_.begin(), links_.end(),
                                 [&](const Link& one) { return one.event == event && one.receiver == receiver; });
    if (at != links_.end()) links_.erase(at);
  }
  void raiseEvent(int event) {
    std::vector<Link> calls;  // a copy: handlers may add and remove registrations
    std::erase_if(links_, [](const Link& one) { return !one.receiver; });
    for (Link& link : links_)
      if (link.event == event) ++link.count, calls.push_back(link);
    for (const Link& call : calls)
      if (call.receiver) call.receiver->handleGameObjEvent(this, event, call.count);
  }

 private:
  struct Link {
    int event;
    Weak<QZGameObjEventReceiver> receiver;
    int count = 0;
  };
  std::vector<Link> links_;
};
