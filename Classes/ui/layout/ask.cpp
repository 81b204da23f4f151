#include "Classes/ui/layout/ask.h"

#include "Classes/lib/app_core.h"
#include "Classes/lib/game_events.h"
#include "Classes/net/error.h"
#include "Classes/net/waits.h"
#include "Classes/ui/shields/waiting_layer.h"
#include "engine/stage/node.h"

namespace ui {
namespace {

/// Waits for the replies to a board's requests, or for the next `GO_ON` if none was sent. It is a child of the board,
/// so it ends with it.
class Answer : public Node {
 public:
  using Node::init;
  bool init(std::function<void(const QZError*)> answered) {
    answered_ = std::move(answered);
    question_ = make<Question>([self = Weak<Answer>(this)](const QZError* error) {
      if (self) self->come(const_cast<QZError*>(error));
    });
    events().observe(this, QZ_EVENT_GO_ON, &Answer::goOn);
    events().observe(this, QZ_EVENT_WAITING_STOPPED, &Answer::waitingStopped);
    return true;
  }
  void onExit() override {
    Node::onExit();
    end();
  }
  Question& getQuestion() const { return *question_; }
  bool isOut() const { return answered_ != nullptr; }
  void end() {
    answered_ = nullptr;
    events().forget(this);
    removeFromParent();
  }

 private:
  /// Ends the wait if no request was sent. While a waiting indicator is shown, `waitingStopped` does so at its end.
  void goOn(Object* error) {
    if (!QZWaitingLayer::isWaitingFor(QZ_EVENT_GO_ON)) waitingStopped(error);
  }
  void waitingStopped(Object* error) {
    if (!question_->isAsked()) come(error);
  }
  void come(Object* error) {
    const auto answered = std::move(answered_);
    end();
    if (answered && !appCore().isGoingToBeKickedOut()) answered(dynamic_cast<const QZError*>(error));
  }

  std::function<void(const QZError*)> answered_;
  Ref<Question> question_;
};

}  // namespace

void ask(Node& board, const std::function<Sent()>& request, std::function<void(const QZError*)> answered,
         IfNothingSent otherwise) {
  const Ref<Answer> answer = make<Answer>(answered);
  board.addChild(answer);  // before the request, since a manager may reply at once
  Sent sent = false;
  answer->getQuestion().during([&] { sent = request(); });
  if (!answer->isOut()) return;
  if (!sent.anything) {
    answer->end();
    if (otherwise == IfNothingSent::callNow) answered(nullptr);
  } else if (sent.shown) {
    answer->getQuestion().setAwaited(true);
    if (!QZWaitingLayer::isWaitingFor(QZ_EVENT_GO_ON)) appCore().startWaitingUntilEventCome(QZ_EVENT_GO_ON);
  }
}

void askThen(Node& board, const std::function<Sent()>& request, Callback<> done, IfNothingSent otherwise) {
  const auto answered = [done = std::move(done)](const QZError* error) {
    if (!showError(error)) done();
  };
  ask(board, request, answered, otherwise);
}

void showTip(std::string_view words) { appCore().showTip(std::string(words)); }
void showSuccess(std::string_view words) { appCore().showTip(std::string(words), false); }
bool refuse(std::string_view why) { return showTip(why), false; }

bool showError(const QZError* error) {
  if (error) error->showOnce();
  return error != nullptr;
}

bool showRefusal(const std::string& refusal) {
  if (!refusal.empty()) showTip(refusal);
  return !refusal.empty();
}

}  // namespace ui
