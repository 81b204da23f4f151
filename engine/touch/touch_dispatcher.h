#pragma once
#include <vector>

#include "engine/core/handles.h"
#include "engine/touch/touch.h"

namespace engine {

/// Asks the handlers who wants a touch: the smallest priority first, of equal ones the newest. One
/// that claims and swallows it ends the search. Handlers are watched, not held, but live while called.
class TouchDispatcher {
 public:
  /// Registering again changes priority and swallowing. It keeps the touches that it has claimed, and
  /// its place among its equals unless the priority is another one.
  void add(TouchHandler* handler, int priority, bool swallows);
  /// It hears no more, not even of the touches that it has claimed.
  void remove(TouchHandler* handler);
  bool isRegistered(const TouchHandler* handler) const;
  int getPriority(const TouchHandler* handler) const;  ///< 0 when it isn't registered

  /// While a modal node is on stage and visible, handlers that are drawn under it are not asked,
  /// whatever their priority, and a finger that they hold by then is cancelled rather than ended. If it takes touches
  /// itself, all that is in it is asked before it.
  void setModal(Node* node, bool modal);

  /// A finger that nobody holds is his when it moves on him. It may have lain there before he came.
  void setCatcher(TouchHandler* handler) { catcher_ = handler; }

  /// While off, nothing begins; turning it off cancels the touches that are held.
  void setEnabled(bool enabled);
  bool isEnabled() const { return enabled_; }
  /// Off: only the first finger counts.
  void setMultiTouch(bool on) { multiTouch_ = on; }
  bool isMultiTouch() const { return multiTouch_; }

  // The host tells what the fingers do.
  bool began(int finger, Point place);  ///< answers whether anybody claimed it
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
