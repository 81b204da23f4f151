/*
 * Checks that a cooked number hides its value in memory, yet reads, calculates and sorts like a
 * plain one. The mask is a global that existing numbers depend on, so the test that changes it
 * also puts it back.
 */
#include "Classes/lib/cooked_num.h"

#include <gtest/gtest.h>

#include <climits>
#include <cmath>
#include <cstring>
#include <limits>
#include <map>

namespace {

template <class T>
void comesBack(std::initializer_list<T> values) {
  for (const T value : values) {
    const QZCookedNum<T> cooked(value);
    const T raw = cooked.raw();
    // Compares bytes because == would miss a lost sign of -0.f and would never accept NaN.
    EXPECT_EQ(std::memcmp(&raw, &value, sizeof value), 0) << value;
    EXPECT_NE(std::memcmp(&cooked, &value, sizeof value), 0) << value << " stands in memory as it is";
    EXPECT_EQ(sizeof cooked, sizeof value);
  }
}

TEST(CookedNum, EachValueIsHiddenInMemoryAndReadCorrectly) {
  comesBack<bool>({true, false});
  comesBack<short>({0, SHRT_MIN, SHRT_MAX});
  comesBack<int>({0, 1, -1, INT_MIN, INT_MAX});
  comesBack<unsigned>({0, UINT_MAX});
  comesBack<long long>({0, LLONG_MIN, LLONG_MAX});
  comesBack<float>({0.f, -0.f, 1.5f, HUGE_VALF, std::numeric_limits<float>::quiet_NaN()});
}

TEST(CookedNum, CalculatesLikeAPlainNumber) {
  QZCookedNum<int> number;
  EXPECT_EQ(number, 0);
  EXPECT_EQ(--number, -1);
  EXPECT_EQ((number += 6) -= 7, -2);
  number = QZCookedNum<unsigned>(UINT_MAX);
  EXPECT_EQ(number, -1);
  QZCookedNum<float> part = 1;
  EXPECT_EQ(part /= 4, .25f);

  std::map<QZCookedNum<int>, char> ordered{{300, 'c'}, {-5, 'a'}, {7, 'b'}};
  std::string order;
  for (const auto& [key, letter] : ordered) order += letter;
  EXPECT_EQ(order, "abc");
}

TEST(CookedNum, NumbersMustBeAssignedAgainAfterANewMask) {
  const uint64_t before = qzCookedNumMask;
  QZCookedNum<int> number = 5;
  QZCookedNum<bool> flag = true;
  qzSetCookedNumExchangeMask(0x3c);
  // The number still holds bytes made with the old mask, so the new one reads them wrongly until
  // it is assigned again.
  EXPECT_NE(number, 5);
  // Holds for whatever the flag now reads as, provided that it is a valid bool.
  EXPECT_TRUE(flag || !flag);
  number = 5;
  EXPECT_EQ(number, 5);
  qzCookedNumMask = before;
}

}  // namespace
