#include "Classes/ui/layout/ask.h"

#include "Classes/app/global_manager.h"
#include "Classes/net/error.h"
#include "Classes/ui/shields/waiting_layer.h"
#include "engine/stage/node.h"

namespace ui {
namespace {

/// What a board waits for: a part of it, so that it goes along when the board does.
class Answer : public Node {
 public:
  using Node::init;
  bool init(std::function<void(const QZError*)> answered) {
    answered_ = std::move(answered);
    events().observe(this, QZ_EVENT_GO_ON, &Answer::goOn);
    events().observe(this, QZ_EVENT_WAITING_STOPPED, &Answer::come);
    return true;
  }
  void onExit() override {
    Node::onExit();
    end();
  }
  bool isOut() const { return answered_ != nullptr; }
  void end() {
    answered_ = nullptr;
    events().forget(this);
    removeFromParent();
  }

 private:
  /// An indicator tells when it has gone; without one nobody does.
  void goOn(Object* error) {
    if (!QZWaitingLayer::isWaitingFor(QZ_EVENT_GO_ON)) come(error);
  }
  void come(Object* error) {
    const auto answered = std::move(answered_);
    end();
    if (answered && !QZGlobalManager::sharedManager()->isGoingToBeKickedOut())
      answered(dynamic_cast<const QZError*>(error));
  }

  std::function<void(const QZError*)> answered_;
};

}  // namespace

void ask(Node& board, const std::function<Sent()>& request, std::function<void(const QZError*)> answered,
         IfNothingSent otherwise) {
  const Ref<Answer> answer = make<Answer>(answered);
  board.addChild(answer);  // before the request: a manager may know the answer at once
  const Sent sent = request();
  if (!answer->isOut()) return;
  if (!sent.anything) {
    answer->end();
    if (otherwise == IfNothingSent::callNow) answered(nullptr);
  } else if (sent.shown && !QZWaitingLayer::isWaitingFor(QZ_EVENT_GO_ON)) {
    QZGlobalManager::sharedManager()->startWaitingUntilEventCome(QZ_EVENT_GO_ON);
  }
}

bool readOut(const QZError* error) {
  if (error) QZGlobalManager::sharedManager()->showGameTip(error->getDesc());
  return error != nullptr;
}

}  // namespace ui
