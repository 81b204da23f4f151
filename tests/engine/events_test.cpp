/*
 * Checks who is called by an event post, in which order, and what stays alive meanwhile. Each
 * `Hearer` appends its letter to one shared log, and `post` clears that log and returns it, so a
 * result such as "ab" gives the calls in order. Several tests call `endFrame` first, to drop
 * temporary references and make the Refs in the test the last ones.
 */
#include "engine/core/events.h"

#include <gtest/gtest.h>

#include <string>

#include "engine/core/box.h"

namespace engine {
namespace {

/// Records its letter when called, and can run code in the call.
struct Hearer : Object {
  bool init(std::string* calls, char letter) {
    log = calls;
    name = letter;
    return true;
  }
  // Without this the event lists would still point to a destroyed observer.
  ~Hearer() override { events().forget(this); }
  void hear(Object*) {
    *log += name;
    if (then) then();
    ++calls;  // the observer must still exist after `then`
  }
  // Logs the capital letter, "A" for "a", to tell the two handlers apart.
  void other(Object*) { *log += static_cast<char>(name - 'a' + 'A'); }

  std::string* log = nullptr;
  char name = 0;
  int calls = 0;
  std::function<void()> then;
};

struct EventsTest : testing::Test {
  ~EventsTest() override { endFrame(); }
  std::string post(Object* payload = nullptr) {
    log.clear();
    events().post("X", payload);
    return log;
  }
  void observe(Hearer* who, Object* from = nullptr) { events().observe(who, "X", &Hearer::hear, from); }

  std::string log;
  Ref<Hearer> a{make<Hearer>(&log, 'a')}, b{make<Hearer>(&log, 'b')}, c{make<Hearer>(&log, 'c')};
};

TEST_F(EventsTest, ObserverHasOneHandlerForEachEvent) {
  // Observing again with the same handler keeps the place in the order; a different handler, as
  // below, moves the observer to the end.
  observe(a), observe(b), observe(a);
  EXPECT_EQ(post(), "ab");
  events().observe(a.get(), "X", &Hearer::other);
  EXPECT_EQ(post(), "bA");
  events().forget(b.get(), "X");
  events().observe(b.get(), "XY", &Hearer::hear);
  EXPECT_EQ(post(), "A");
  EXPECT_TRUE(events().isObserving(b, "XY"));
  events().forget(b);
  EXPECT_FALSE(events().isObserving(b, "XY"));
}

TEST_F(EventsTest, ObserverCanLimitItselfToOneSender) {
  Ref<Object> one = box(1), two = box(2);
  observe(a, one);
  // The payload is compared with the sender, so only the last of the three posts is heard.
  EXPECT_EQ(post(two) + post() + post(one), "a");
  observe(a, two);  // replaces the sender
  EXPECT_EQ(post(one) + post(two), "a");
  two = nullptr;
  endFrame();
  EXPECT_EQ(post(), "") << "nobody's post is not a dead object's";
  observe(a);
  EXPECT_EQ(post(), "a");
}

TEST_F(EventsTest, ObserversMayBeAddedRemovedAndReleasedDuringAPost) {
  observe(a), observe(b), observe(c);
  endFrame();
  a->then = [&] {
    events().forget(b.get(), "X");
    observe(b);  // called from the next post on
    a = nullptr;
    if (c) c = nullptr;
  };
  // `b` was added again during the post, so it has to wait, and `c` is already destroyed.
  EXPECT_EQ(post(), "a");
  EXPECT_EQ(post(), "b");
}

TEST_F(EventsTest, HandlersMayPost) {
  observe(a), observe(b);
  a->then = [&] {
    // The inner post logs "ab" after the outer "a". `b` is then forgotten before the outer post
    // gets to it.
    if (a->calls++ == 0) events().post("X"), events().forget(b);
  };
  EXPECT_EQ(post(), "aab");
}

TEST_F(EventsTest, ReleasingAHandlerMayChangeTheObservers) {
  // Each lambda holds the last reference to the next observer, whose destructor changes the lists again.
  Ref<Hearer> last = std::exchange(c, nullptr);
  observe(last);
  events().observe(b, "X", [last = std::exchange(last, nullptr)](Object*) {});
  events().observe(a, "X", [b = std::exchange(b, nullptr)](Object*) {});
  endFrame();
  // Dropping `a`'s handler destroys `b`, whose handler holds the last Hearer, so `forget` is
  // entered again twice.
  events().forget(a);
  EXPECT_EQ(post(), "");
}

TEST_F(EventsTest, PayloadLivesUntilAllObserversWereCalled) {
  Ref<Object> payload = box("text");
  endFrame();
  events().observe(a, "X", [&](Object*) { payload = nullptr; });
  events().observe(b, "X", [&](Object* object) { log += *unbox<std::string>(object); });
  EXPECT_EQ(post(payload), "text");
}

}  // namespace
}  // namespace engine
