#include "Classes/ui/texts/count_down.h"

#include <algorithm>

#include "engine/text/label.h"

namespace {

constexpr int kTag = 94608;

/// Updates the label's text. It is a child of the label, so that both end together.
class CountDown : public Node {
 public:
  using Node::init;
  bool init(time_t until, std::function<std::string(time_t)> format, Callback<> over) {
    until_ = until;
    format_ = std::move(format);
    over_ = std::move(over);
    return true;
  }
  void begin() {
    schedule(&CountDown::tick, 1);
    tick(0);
  }

 private:
  void tick(float) {
    const time_t now = qzGetServerNow(), left = std::max(until_, now) - now;
    static_cast<Label*>(getParent())->setString(format_(left));
    if (left > 0) return;
    const auto over = over_;
    removeFromParent();
    over();
  }

  time_t until_ = 0;
  std::function<std::string(time_t)> format_;
  Callback<> over_;
};

}  // namespace

void ui::countDown(Label& label, time_t until, std::function<std::string(time_t)> format, Callback<> over) {
  label.removeChildByTag(kTag);
  const Ref<CountDown> counter = make<CountDown>(until, std::move(format), std::move(over));
  label.addChild(counter, 0, kTag);
  counter->begin();
}
