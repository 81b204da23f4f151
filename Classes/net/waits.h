#pragma once
#include <functional>

#include "Classes/lib/game.h"
#include "Classes/net/error.h"

// What the waiting indicator waits for.

/// The requests that went out during one call, whichever managers have sent them. It is answered when the last of them
/// is, and with the first error among them. Boards `ui::ask`, which makes one (ask.h).
class Question final : public Object {
 public:
  using Answered = std::function<void(const QZError* error)>;

  bool init(Answered answered = nullptr);
  ~Question() override;

  /// Runs the call: what is sent meanwhile belongs to this question.
  void during(const std::function<void()>& call);
  /// The one whose call is running; null when nobody looks after what is sent now.
  static Question* current() { return current_; }

  /// The player waits for it, and the indicator stays until it is answered.
  void setAwaited(bool awaited) { awaited_ = awaited; }
  /// Whether anything has been sent, and whether some of it has no answer yet.
  bool isAsked() const { return asked_; }
  bool isOpen() const { return open_ > 0; }
  static bool isAnyAwaited();

  // --- Each of its requests tells when it goes out, when it is back, and, after the event `GO_ON`, how it went.
  void sent() { ++open_, asked_ = true; }
  void back() { --open_; }
  void failed(const QZError* error);
  void handled();

 private:
  static inline Question* current_ = nullptr;

  Answered answered_;
  Ref<QZError> error_;
  int open_ = 0;
  bool asked_ = false, awaited_ = false;
};

/// Held by whoever waits for something other than an answer to a request: a payment's screen, a socket. Without one, an
/// indicator that waits while nothing is on its way ends as a network error after half a minute.
class Waiting final : public Object {
 public:
  bool init() { return true; }
  Waiting() { ++count_; }
  ~Waiting() override { --count_; }
  static bool isAny() { return count_ > 0; }

 private:
  static inline int count_ = 0;
};
