/*
 * Checks the helpers for UTF-8 texts: which names are accepted, replacing, shortening and
 * measuring.
 */
#include "Classes/lib/texts.h"

#include <gtest/gtest.h>

namespace {

TEST(Texts, NamesMustBeChinese) {
  EXPECT_TRUE(qzIsUTF8StringInZhHan("悟空"));
  // Among these are a four-byte character, kana, punctuation and a character cut off after two
  // bytes.
  for (const char* refused : {"", "悟a", "悟空a", "悟𠀀空空空", "あ", "。", "悟\xe7\xa9", "abc"})
    EXPECT_FALSE(qzIsUTF8StringInZhHan(refused)) << refused;
}

TEST(Texts, InsertedTextIsNotSearchedAgain) {
  std::string path = " a b";
  // The new text contains the space searched for, so searching it again would never end.
  qzStringReplace(path, " ", "\\ ");
  EXPECT_EQ(path, "\\ a\\ b");
  qzStringReplace(path, "", "x");
  EXPECT_EQ(path, "\\ a\\ b");
}

TEST(Texts, LongTextsAreCutBetweenCharacters) {
  EXPECT_EQ(qzShortenText("悟空abc", 5), "悟空abc");
  EXPECT_EQ(qzShortenText("悟空abc", 2), "悟空…");
  EXPECT_EQ(qzShortenText("悟空abc", 1), "悟…");
  EXPECT_EQ(qzShortenText("\xe7\xa9", 1), "\xe7\xa9") << "damaged";
}

TEST(Texts, TextsWrapAtAFixedWidth) {
  const auto line = qzCaculateLabelSize("悟空悟空", "Helvetica", 12);
  // Just over half the line's width leaves room for two of the four characters, hence two lines.
  const auto wrapped = qzCaculateLabelSize("悟空悟空", "Helvetica", 12, {line.width / 2 + 1, 0});
  EXPECT_GT(line.width, 0);
  EXPECT_GT(wrapped.height, 1.5f * line.height);
}

}  // namespace
