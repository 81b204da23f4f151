#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/lib/event.h"
#include "Classes/ui/boards/full_board.h"

/// What lobbies and rooms have in common, where players meet for a fight. Such a board fills a scene.
class MeetingBoard : public FullBoard {
 public:
  /// What it does when the manager tells something.
  struct Hears {
    template <class Payload = Object>
    Hears(Event<Payload> event, std::type_identity_t<void (*)(MeetingBoard& board, Payload* told)> act)
        : event(event), act([act](MeetingBoard& board, Object* told) { act(board, static_cast<Payload*>(told)); }) {}
    template <class Payload = Object>
    Hears(Event<Payload> event, void (MeetingBoard::*act)())
        : event(event), act([act](MeetingBoard& board, Object*) { (board.*act)(); }) {}
    Event<> event;
    std::function<void(MeetingBoard& board, Object* told)> act;
  };
  /// What kinds say about either.
  struct Ways {
    const char* title;                 ///< a picture
    void (*leave)();                   ///< to where he has come from
    void (*checkLatency)() = nullptr;  ///< now and then
    std::vector<Hears> hears = {};
  };

  /// Shows anew what the manager knows.
  virtual void update() {}
  virtual void updateLatency() { update(); }
  /// He reads why, and meanwhile can do nothing else here.
  void leaveAfter(const std::string& why);
  /// Sends a question, which answers false if it couldn't, and waits until the manager posts `GO_ON`.
  void ask(const std::function<bool()>& request);

  void closeClicked(Object* = nullptr) override;

 protected:
  static constexpr Size kFrame{424, 266};
  bool init(const Ways& ways);

 private:
  bool isShown() const;
  void checkLatency(float);

  Ways ways_{};
  bool leaves_ = false;
};
