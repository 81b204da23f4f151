/*
 * Checks that a posted event hands its payload to member functions and lambdas that observe it,
 * and that the payload's type is enforced when compiling.
 */
#include "Classes/lib/event.h"

#include <gtest/gtest.h>

#include <string>

#include "engine/core/make.h"

namespace {

struct Letter : Object {
  explicit Letter(std::string text) : text(std::move(text)) {}
  std::string text;
};
struct Parcel : Object {};
constexpr Event<Letter> kPosted{"POSTED"};

struct Reader : Object {
  void read(Letter* letter) { heard += letter->text; }
  void unpack(Parcel*) {}
  std::string heard;
};

// These concepts turn a call that must not compile into a false value, which static_assert can
// check.
template <class Payload>
concept CanBePosted = requires(Payload* one) {
  post(kPosted, one);
};
template <class Handler>
concept CanHear = requires(Reader* reader, Handler handler) {
  observe(reader, kPosted, handler);
};
static_assert(CanBePosted<Letter> && !CanBePosted<Parcel>);
static_assert(CanHear<decltype(&Reader::read)> && !CanHear<decltype(&Reader::unpack)>);

TEST(EventTest, ObserversReceiveThePayload) {
  const Ref<Reader> reader(fresh<Reader>()), other(fresh<Reader>());
  const Ref<Letter> one(fresh<Letter>("a")), two(fresh<Letter>("b"));
  observe(reader.get(), kPosted, &Reader::read);
  // The last argument limits this observer to posts of that payload, so it hears "a!" while the
  // reader hears "ab".
  observe(
      other.get(), kPosted, [&](Letter* letter) { other->heard += letter->text + '!'; }, one);
  post(kPosted, one);
  post(kPosted, two);
  EXPECT_EQ(reader->heard, "ab");
  EXPECT_EQ(other->heard, "a!");
  endFrame();
}

}  // namespace
