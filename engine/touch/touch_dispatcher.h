#pragma once
#include <vector>

#include "engine/core/handles.h"
#include "engine/touch/touch.h"

namespace engine {

/// Passes each touch to the registered handlers: the smallest priority first, among equals the newest. A handler that
/// claims and swallows it is the last one asked. Handlers are held weakly, but stay alive during their calls.
class TouchDispatcher {
 public:
  /// Registering again changes priority and swallowing. The handler keeps its touches, and, if the priority is the
  /// same, its place.
  void add(TouchHandler* handler, int priority, bool swallows);
  /// The handler gets no more events, also for touches that it has claimed.
  void remove(TouchHandler* handler);
  bool isRegistered(const TouchHandler* handler) const;
  int getPriority(const TouchHandler* handler) const;  ///< 0 if it isn't registered

  /// While a modal node is visible on stage, handlers that are drawn below it get no new touches, whatever their
  /// priority. A touch that they have claimed before ends with `touchCancelled`. Handlers inside the node are asked
  /// before the node itself.
  void setModal(Node* node, bool modal);

  /// Sets a handler that gets any unclaimed finger that moves over it, also one that landed before the handler was
  /// registered.
  void setCatcher(TouchHandler* handler) { catcher_ = handler; }

  /// False: no new touches, and current ones are cancelled.
  void setEnabled(bool enabled);
  bool isEnabled() const { return enabled_; }
  /// False: only the first finger is used.
  void setMultiTouch(bool on) { multiTouch_ = on; }
  bool isMultiTouch() const { return multiTouch_; }

  // The host reports the fingers with these functions.
  bool began(int finger, Point place);  ///< returns whether a handler has claimed it
  void moved(int finger, Point place);
  void ended(int finger, Point place);
  void cancelled(int finger);
  void cancelAll();

 private:
  struct Entry {
    Weak<TouchHandler> handler;
    int priority;
    bool swallows;
  };
  struct Held;
  using Call = void (TouchHandler::*)(Touch*);

  bool isCovered(const TouchHandler& handler) const;
  void enqueue(const Entry& entry, std::vector<Entry>& queue) const;
  bool offer(int finger, Point place, const std::vector<Entry>& entries);
  Ref<Held> find(int finger) const;
  static void tell(const Held& held, Call call);
  void cancelForCovered(Held& held) const;
  void finish(int finger, Call call);

  std::vector<Entry> entries_;  // in the order of asking
  std::vector<Weak<Node>> modal_;
  Weak<TouchHandler> catcher_;
  std::vector<Ref<Held>> held_;
  bool enabled_ = true;
  bool multiTouch_ = true;
};

}  // namespace engine
