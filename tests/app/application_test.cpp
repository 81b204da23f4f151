#include "Classes/app/application.h"

#include <gtest/gtest.h>

namespace {

TEST(GameApplicationTest, TheDesignFillsWideFramesByHeight) {
  using Keep = engine::Director::Keep;
  const std::pair<engine::Size, Keep> cases[] = {
      {{800, 480}, Keep::height}, {{1280, 720}, Keep::height}, {{960, 640}, Keep::height}, {{1024, 768}, Keep::width}};
  for (auto& [frame, kept] : cases) EXPECT_EQ(GameApplication::keptSide(frame), kept) << frame.width;
}

TEST(GameApplicationTest, TheShellsFolderComesFirst) {
  using Paths = std::vector<std::string>;
  EXPECT_EQ(GameApplication::searchPaths(""), Paths{"images/hd"});
  EXPECT_EQ(GameApplication::searchPaths("/sd/"), (Paths{"/sd/images/hd", "/sd/", "images/hd"}));
}

}  // namespace
