/*
 * Runs actions inside other actions: in order, in parallel or repeatedly. `advance` receives the
 * seconds of a tick and returns those it didn't need, or a negative number while it is still
 * running. A container hands this rest on, so no time is lost between steps, and it starts and
 * stops its parts itself.
 */
#include <functional>
#include <limits>

#include "engine/motion/actions.h"
#include "engine/stage/node.h"

/// Actions that contain other actions, and instant ones.
namespace engine::act {
namespace {

// Serves as a count that `Repeat` never decreases.
constexpr unsigned kForever = std::numeric_limits<unsigned>::max();

class Wait final : public TimedAction {
 public:
  using TimedAction::TimedAction;
  void progress(float) override {}
  Ref<Action> copy() const override { return new Wait(*this); }
};

class Instant final : public Action {
 public:
  // An instant action uses no time: `advance` returns all seconds, so the next step of a sequence
  // runs in the same tick.
  explicit Instant(std::function<void(Node&)> call) : call_(std::move(call)) {}
  float advance(float seconds) override {
    call_(*getNode());
    return seconds;
  }
  Ref<Action> copy() const override { return new Instant(*this); }

 private:
  std::function<void(Node&)> call_;
};

/// An action inside another one. Copying the outer action copies it, too.
struct Part : Ref<Action> {
  explicit Part(Action* action) : Ref(action) {}
  // Makes the default copy constructors of the containers deep. Otherwise two copies would share
  // parts and disturb each other's progress.
  Part(const Part& other) : Ref(other->copy()) {}
  // Has to be declared, because the copy constructor suppresses the implicit one and moving a part
  // would then clone its action.
  Part(Part&&) noexcept = default;
};

std::vector<Part> partsOf(const std::vector<Action*>& actions) {
  std::vector<Part> parts;
  parts.reserve(actions.size());
  for (Action* action : actions)
    if (action) parts.emplace_back(action);
  return parts;
}

class Sequence final : public Action {
 public:
  explicit Sequence(const std::vector<Action*>& steps) : steps_(partsOf(steps)) {}
  void start(Node& node) override {
    Action::start(node);
    at_ = 0;
    if (!steps_.empty()) steps_[0]->start(node);
  }
  float advance(float seconds) override {
    // A callback inside a step may stop or restart this action. The run then differs, and `at_`
    // must be left alone.
    const auto run = getRun();
    while (at_ < steps_.size()) {
      // If a step needs only .1 s of a tick of .25 s, the next one gets .15 s.
      seconds = steps_[at_]->advance(seconds);
      if (seconds < 0 || run != getRun()) return kRunning;
      steps_[at_]->stop();
      if (++at_ < steps_.size()) steps_[at_]->start(*getNode());
    }
    return seconds;
  }
  void stop() override {
    // After the last step `at_` equals the size, so a step that has ended isn't stopped twice.
    if (at_ < steps_.size()) steps_[at_]->stop();
    Action::stop();
  }
  Ref<Action> copy() const override { return new Sequence(*this); }

 private:
  std::vector<Part> steps_;
  size_t at_ = 0;
};

/// Runs actions in parallel, until the last one has ended.
class Together final : public Action {
 public:
  explicit Together(const std::vector<Action*>& parts) : parts_(partsOf(parts)) {}
  void start(Node& node) override {
    Action::start(node);
    for (auto& part : parts_) part->start(node);
  }
  float advance(float seconds) override {
    const auto run = getRun();
    float left = seconds;
    for (auto& part : parts_) {
      // Parts that ended in an earlier tick must not count, or they would affect the rest.
      if (part->isStopped()) continue;
      const float own = part->advance(seconds);
      if (run != getRun()) return kRunning;
      if (own >= 0) part->stop();
      // A negative value from a running part wins. Once all have ended, the smallest rest remains,
      // which is that of the part that ended last.
      left = std::min(left, own);
    }
    return left;
  }
  void stop() override {
    for (auto& part : parts_)
      if (!part->isStopped()) part->stop();
    Action::stop();
  }
  Ref<Action> copy() const override { return new Together(*this); }

 private:
  std::vector<Part> parts_;
};

class Repeat final : public Action {
 public:
  Repeat(unsigned times, Action* action) : part_(action), times_(times) {}
  void start(Node& node) override {
    Action::start(node);
    left_ = times_;
    // With 0 times the part never starts, `advance` returns all its seconds, and `stop` has to
    // check whether there is anything to stop.
    if (left_ > 0) part_->start(node);
  }
  float advance(float seconds) override {
    const auto run = getRun();
    while (left_ > 0) {
      const float rest = part_->advance(seconds);
      if (rest < 0 || run != getRun()) return kRunning;
      part_->stop();
      // Returns before the restart, so the part stays stopped after the last round.
      if (left_ != kForever && --left_ == 0) return rest;
      part_->start(*getNode());
      // A loop of instant actions runs once per tick, or this loop would never end.
      if (left_ == kForever && rest >= seconds) return kRunning;
      seconds = rest;
    }
    return seconds;
  }
  void stop() override {
    if (!part_->isStopped()) part_->stop();
    Action::stop();
  }
  Ref<Action> copy() const override { return new Repeat(*this); }

 private:
  Part part_;
  unsigned times_, left_ = 0;
};

Action* instant(std::function<void(Node&)> call) { return fresh<Instant>(std::move(call)); }

}  // namespace

TimedAction* wait(float seconds) { return fresh<Wait>(seconds); }

Action* place(Point place) {
  return instant([=](Node& node) { node.setPosition(place); });
}
Action* show() {
  return instant([](Node& node) { node.setVisible(true); });
}
Action* hide() {
  return instant([](Node& node) { node.setVisible(false); });
}
Action* call(Callback<> callback) {
  return instant([=](Node&) { callback(); });
}
Action* removeSelf(bool cleanup) {
  return instant([=](Node& node) { node.removeFromParent(cleanup); });
}

Action* sequence(const std::vector<Action*>& steps) { return fresh<Sequence>(steps); }
Action* together(const std::vector<Action*>& parts) { return fresh<Together>(parts); }
// `Repeat` uses its part without a check, so null ends here. `sequence` and `together` leave out
// the null that this returns.
Action* repeat(unsigned times, Action* action) { return action ? fresh<Repeat>(times, action) : nullptr; }
Action* forever(Action* action) { return repeat(kForever, action); }

}  // namespace engine::act
