#pragma once
#include "Classes/net/waits.h"
#include "engine/core/callback.h"

/// The one answer that a manager waits for over a socket, while the indicator turns. Boards hear `GO_ON` when it has
/// come, or when nothing has for too long.
///   const Ref<SocketWait> wait_ = make<SocketWait>(Callback<>(this, &Lobby::heardNothing));
class SocketWait final : public Object {
 public:
  bool init(Callback<> late);
  /// `answer`: the type of its message, not 0.
  void begin(int answer, float seconds = 10);
  void end();
  int getAnswer() const { return answer_; }  ///< 0: nothing is awaited

 private:
  void timeOut(float);

  Callback<> late_;
  int answer_ = 0;
  Ref<Waiting> waiting_;
};
