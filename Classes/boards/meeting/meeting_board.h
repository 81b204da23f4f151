#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/lib/event.h"
#include "Classes/ui/boards/full_board.h"

/// The base of lobbies and rooms, in which players meet for a fight. It fills a scene.
class MeetingBoard : public FullBoard {
 public:
  /// An event handler of the board.
  struct EventHandler {
    template <class Payload = Object>
    EventHandler(Event<Payload> event, std::type_identity_t<void (*)(MeetingBoard& board, Payload* told)> act)
        : event(event), act([act](MeetingBoard& board, Object* told) { act(board, static_cast<Payload*>(told)); }) {}
    template <class Payload = Object>
    EventHandler(Event<Payload> event, void (MeetingBoard::*act)())
        : event(event), act([act](MeetingBoard& board, Object*) { (board.*act)(); }) {}
    Event<> event;
    std::function<void(MeetingBoard& board, Object* told)> act;
  };
  /// Settings that lobbies and rooms share.
  struct CommonSettings {
    const char* title;                 ///< name of the title's picture
    void (*leave)();                   ///< returns to the previous scene
    void (*checkLatency)() = nullptr;  ///< measures the latency, every ten seconds
    std::vector<EventHandler> handlers = {};
  };

  /// Shows the current data of the manager.
  virtual void update() {}
  virtual void updateLatency() { update(); }
  /// Shows the reason, blocks input, then leaves the scene.
  void leaveAfter(const std::string& why);
  /// Sends a request and shows the waiting indicator until the manager posts `GO_ON`. `request` returns false if
  /// nothing was sent.
  void ask(const std::function<bool()>& request);

  void closeClicked(Object* = nullptr) override;

 protected:
  static constexpr Size kFrame{424, 266};
  bool init(const CommonSettings& common);

 private:
  bool isShown() const;
  void checkLatency(float);

  CommonSettings common_{};
  bool isLeaving_ = false;
};
