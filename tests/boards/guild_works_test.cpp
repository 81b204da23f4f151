/*
 * Checks the upgrade window of a guild building with too little and with enough of one material.
 * The constructor prepares the shared info with a second material that suffices, open() fills in
 * the varying amount and builds a new window from it, and the label helpers inspect the result.
 * Each call of open() empties the scene first, so a window from an earlier call mustn't be used
 * afterwards.
 */
#include "Classes/boards/guild/buildings/works/upgrade_window.h"
#include "Classes/features/guild/buildings/building.h"
#include "tests/boards/stage.h"

namespace {

struct UpgradeWindowTest : BoardsTest {
  static constexpr int kOre = 502000, kSilver = 502001, kNeeded = 20;

  UpgradeWindowTest() {
    qz_preload_plist_img_res("interface/scenes/scene_guild_town/guild_building_show.plist", true);
    info->materials[kSilver] = {.num = 35, .requirenum = kNeeded};
    info->limitDescription = "仓库材料不足";
  }
  QZGuildBuildingUpgradeAlertLayer* open(int ore) {
    info->materials[kOre] = {.num = ore, .requirenum = kNeeded};
    // The fixture sets this flag itself to match the amounts: 19 of 20 gives false, 21 gives true.
    info->upgradeable = ore >= kNeeded;
    scene->removeAllChildren();
    auto* window = make<QZGuildBuildingUpgradeAlertLayer>(info, [this](bool now) { atOnce = now; });
    scene->addChild(window);
    play(1);
    return window;
  }
  static bool isRed(const Node& window, std::string_view words) {
    // The text must match a label exactly and must exist, as the result is dereferenced unchecked.
    const Color color = labelWith(window, words)->getColor();
    return color.r > 200 && color.g < 60;
  }
  // Searches depth first, and returns null if no label has exactly this text.
  static const Label* labelWith(const Node& node, std::string_view words) {
    for (const auto& child : node.getChildren()) {
      const auto* label = dynamic_cast<const Label*>(child.get());
      if (label && label->getString() == words) return label;
      if ((label = labelWith(*child, words))) return label;
    }
    return nullptr;
  }

  const Ref<QZGuildBuildingUpgradeInfo> info{fresh<QZGuildBuildingUpgradeInfo>(GUILD_STORE)};
  // Stays empty until the window calls back, so a missing call differs from an answer of false.
  std::optional<bool> atOnce;
};

TEST_F(UpgradeWindowTest, MissingMaterialsAreRedAndPreventTheUpgrade) {
  const Node* window = open(19);
  EXPECT_TRUE(isRed(*window, "19"));
  EXPECT_FALSE(isRed(*window, "35"));
  EXPECT_TRUE(labelWith(*window, "仓库材料不足"));
  EXPECT_FALSE(buttonIn(window, true));

  window = open(21);
  EXPECT_FALSE(isRed(*window, "21"));
  EXPECT_FALSE(labelWith(*window, "仓库材料不足"));
  tap(buttonIn(window, true));
  EXPECT_EQ(atOnce, true);
}

}  // namespace
