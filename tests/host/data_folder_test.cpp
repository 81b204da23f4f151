/*
 * Checks that a folder locked through one DataFolder refuses a second until the first is
 * destroyed, while a different folder stays free.
 */
#include "host/data_folder.h"

#include <gtest/gtest.h>

#include "tests/folder.h"

namespace host {
namespace {

TEST(DataFolderTest, OnlyOneGameAtATimeCanUseAFolder) {
  const Folder folder;
  DataFolder second(folder.folder);
  {
    DataFolder first(folder.folder), other(folder.folder + "other");
    EXPECT_TRUE(first.lock());
    EXPECT_FALSE(second.lock());
    EXPECT_TRUE(other.lock());
  }
  EXPECT_TRUE(second.lock()) << "the first game has ended";
}

}  // namespace
}  // namespace host
