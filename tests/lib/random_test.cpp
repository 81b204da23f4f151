/*
 * Checks the range of random numbers and their replacement by a recorded list. List and switch are
 * global, so the test turns the switch off again.
 */
#include "Classes/lib/random.h"

#include <gtest/gtest.h>

namespace {

TEST(Random, NumbersStayInTheirRange) {
  for (int i = 0; i < 1000; ++i) {
    const double number = qzRandomInRangef(-2, 3);
    EXPECT_GE(number, -2);
    EXPECT_LT(number, 3);
  }
  EXPECT_EQ(qzRandomInRangef(4, 4), 4);
}

TEST(Random, ARecordedFightUsesItsRecordedNumbers) {
  // Recorded numbers are held between the two limits: 5 becomes 10, 500 becomes 99 and 0 becomes
  // 10.
  qzSetExternalRandList({5, 500, 0}, 10, 99);
  qzSetExternalRandListEnabled(true);
  const auto draw = [] { return qzRandomInRangef(0, 100); };
  EXPECT_DOUBLE_EQ(draw(), 10);
  EXPECT_EQ(qzRandomInRangef(7, 2), 7) << "this takes no number from the list";
  EXPECT_DOUBLE_EQ(draw(), 99);
  EXPECT_DOUBLE_EQ(draw(), 10);
  EXPECT_DOUBLE_EQ(draw(), 10);
  qzSetExternalRandList({50}, 0, 99);
  EXPECT_DOUBLE_EQ(draw(), 50) << "still enabled";
  qzSetExternalRandList({}, 0, 99);
  EXPECT_EQ(qzRandomInRangef(3, 8), 3);
  qzSetExternalRandListEnabled(false);
}

}  // namespace
