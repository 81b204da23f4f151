/*
 * Checks how long counted objects live and how lists of them are searched.
 */
#include <gtest/gtest.h>

#include "engine/core/box.h"
#include "engine/core/lists.h"

namespace engine {
namespace {

struct Egg : Object {
  bool init(bool sound) { return sound; }
};

TEST(ObjectsTest, ObjectsAreReleasedAtTheEndOfTheFrameUnlessHeld) {
  Weak<Egg> loose = make<Egg>(true), held = make<Egg>(true);
  // If `init` fails, `make` returns null.
  EXPECT_FALSE(make<Egg>(false));
  Ref<Egg> holder = held.get();
  EXPECT_TRUE(loose);
  endFrame();
  EXPECT_FALSE(loose);
  // The hold from `make` has ended with the frame, and weak references don't count.
  EXPECT_EQ(held->holders(), 1u);
  const Weak<Egg> copy = held;
  holder = nullptr;
  EXPECT_FALSE(copy);
}

TEST(ObjectsTest, SearchUsesEqualityAndRemovalIdentity) {
  const Ref<Object> first = box(7), twin = box(7);
  std::vector<Ref<Object>> list{box("7"), first, twin, first};
  // `twin` is found at index 1, where `first` is, since both hold 7.
  EXPECT_EQ(indexOf(list, twin), 1u);
  EXPECT_FALSE(contains(list, box(8)));
  // An equal box isn't enough here: the very same object must be in the list.
  EXPECT_FALSE(removeFrom(list, box(7)));
  EXPECT_TRUE(removeFrom(list, twin));
  // Takes out only one of the two entries of `first`.
  EXPECT_TRUE(removeFrom(list, first));
  ASSERT_EQ(list.size(), 2u);
  EXPECT_EQ(list[1], first);
  EXPECT_FALSE(unbox<int>(list[0])) << "a text is no number";
  endFrame();
}

}  // namespace
}  // namespace engine
