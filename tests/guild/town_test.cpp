// The buildings in a guild's town: what they show, and which requests the town sends for them.
#include <map>
#include <set>

#include "Classes/data/data_manager.h"
#include "Classes/lib/server_time.h"
#include "Classes/lib/sheets.h"
#include "Classes/town/guild/guild_town_scene.h"
#include "tests/guild/guild.h"

namespace {

using S = QZGuildBuildingSprite;
using Groups = std::set<unsigned>;

struct GuildTownTest : GuildAtPlay {
  GuildTownTest() {
    for (const char* sheet : {"interface/components/components.plist", "interface/window_com/window_com.plist",
                              "interface/ui_texts/ui_texts.plist"})
      qz_preload_plist_img_res(sheet, true);
    Folder::said.clear();  // warnings from before the sheets were loaded
  }
  ~GuildTownTest() override { EXPECT_EQ(Folder::said.find("missing picture"), std::string::npos) << Folder::said; }

  static Ref<QZGuildTownScene> enterTown() {
    EXPECT_TRUE(guilds().requestToEnterMyGuildTown());
    runFrames(3);
    const Ref<QZGuildTownScene> town = QZGuildTownScene::create();
    town->startLoading();
    runFrames(60);
    director().replaceScene(town);
    runFrames(3);
    return town;
  }

  static Json::Value building(int state, int extra) {
    Json::Value told;
    told["state"] = state, told["extrastate"] = extra, told["level"] = 2;
    told["duration"] = 20, told["completetime"] = Json::Int64(qzGetServerNow() + 10);
    told["is_next_invasion"] = 0;  // otherwise it would depend on the time of day
    return told;
  }

  /// Returns the groups with a visible part. The sprite's first children are the parts of its record, in order.
  static Groups shown(const S& sprite, const QZGuildBuildingData& record) {
    Groups groups;
    for (size_t part = 0; part < record.component_list.size(); ++part)
      if (sprite.getChildren()[part]->isVisible()) groups.insert(record.component_list[part].group_tag);
    return groups;
  }
};

/// Tries each building in each state: at peace, attacked, and under a shield.
TEST_F(GuildTownTest, BuildingsShowTheirState) {
  using B = QZGuildBuildingInfo;
  static const std::map<int, Groups> kByState = {{B::FOUNDATION, {S::ON_GROUND, S::SIGN}},
                                                 {B::CONSTRUCTING, {S::ON_GROUND, S::WORKS}},
                                                 {B::NORMAL, {S::BUILT, S::SIGN}},
                                                 {B::UPGRADABLE, {S::BUILT, S::SIGN}},
                                                 {B::UPGRADING, {S::BUILT, S::WORKS}}};
  static const std::map<int, Groups> kByAttack = {{0, {}}, {1, {S::ATTACK}}, {3, {S::SHIELD}}};
  const auto look = [&](QZGuildInfo& guild) {
    for (const GuildBuildingKind& kind : guildBuildingKinds()) {
      const auto* record = gameData().getData<QZGuildBuildingData>(static_cast<unsigned>(kind.id));
      const Ref<S> sprite = S::create(record, guild.getBuildingInfo(kind.id, true));
      ASSERT_TRUE(sprite) << kind.name;
      for (const auto& [state, byState] : kByState)
        for (const auto& [extra, byAttack] : kByAttack) {
          Groups wanted = byState;
          wanted.insert(byAttack.begin(), byAttack.end());
          if (kind.id == GUILD_MISSIONS && byState == kByState.at(B::NORMAL)) wanted.insert(S::MISSION_OPEN);
          guild.refreshBuildingInfo(building(state, extra), kind.id, true);
          sprite->update(0);
          EXPECT_EQ(shown(*sprite, *record), wanted) << kind.name << ", state " << state << ", attack " << extra;
        }
    }
  };
  look(*guilds().getGuild());
  const Ref<QZGuildInfo> other = QZGuildInfo::create(json(R"({"gid": 3, "gname": "别家"})"));
  look(*other);
  guilds().setGuild(nullptr);
  look(*other);
  // A new building may have replaced the building site.
  if (const auto* site = gameData().getData<QZGuildBuildingData>(GUILD_MYSTERY))
    EXPECT_EQ(shown(*S::create(site, nullptr), *site), (Groups{S::ON_GROUND, S::SIGN}));
}

/// Signs above the buildings must not be covered by names or by the town's buttons.
TEST_F(GuildTownTest, SignsAboveBuildingsStayVisible) {
  constexpr float kNamesEnd = 165, kButtonsBegin = 220;
  const Ref<QZGuildTownScene> town = enterTown();
  for (const GuildBuildingKind& kind : guildBuildingKinds()) {
    const auto* record = gameData().getData<QZGuildBuildingData>(static_cast<unsigned>(kind.id));
    const Ref<S> sprite = S::create(record, guilds().getGuild()->getBuildingInfo(kind.id, true));
    for (size_t part = 0; part < record->component_list.size(); ++part) {
      const auto& own = record->component_list[part];
      const bool hangs = own.tag == S::PROGRESS || own.group_tag >= S::MISSION_DONE;
      if (!hangs) continue;
      const Rect box = sprite->getChildren()[part]->getBoundingBox();
      EXPECT_GE(sprite->getPosition().y + box.minY(), kNamesEnd) << kind.name << ", part " << part;
      EXPECT_LE(sprite->getPosition().y + box.maxY(), kButtonsBegin) << kind.name << ", part " << part;
    }
  }
}

TEST_F(GuildTownTest, TownOfANewGuildHasGuests) {
  enterTown();
  EXPECT_GE(guilds().getTownsfolk().size(), 6u);
}

/// Works that have ended, shields without time left and invaders: for each, the town sends one request, and then none
/// for a while.
TEST_F(GuildTownTest, AsksTheServerOnceForEachChange) {
  const Ref<QZGuildTownScene> town = enterTown();
  QZGuildInfo& guild = *guilds().getGuild();
  ASSERT_EQ(guilds().getGuildVisiting(), &guild);
  server.injectFault("gblist", {.reply = json(R"({"code": 1000})")});
  Json::Value done = building(QZGuildBuildingInfo::UPGRADING, 3);
  done["completetime"] = done["duration"] = 1;
  for (const GuildBuildingKind& kind : guildBuildingKinds()) guild.refreshBuildingInfo(done, kind.id, true);
  guild.deserializeAndUpdateFromJsonValue(json(R"({"monsterinvasion": {"invasionbegin": 1, "invasionend": 2}})"));
  const size_t before = server.receivedRequests("gblist").size();
  runFrames(10 * 30);
  std::map<int, int> asked;
  const auto heard = server.receivedRequests("gblist");
  for (size_t at = before; at < heard.size(); ++at) ++asked[getIntValueFromJson(heard[at]["bid"], -1)];
  EXPECT_EQ(asked.size(), guildBuildingKinds().size() + 1);
  for (const auto& [id, times] : asked) EXPECT_EQ(times, 1) << id;
}

/// The player is removed from the guild while any of these boards is open.
struct KickedOutTest : GuildTownTest, testing::WithParamInterface<BOARD_ENUM> {};
constexpr BOARD_ENUM kNone{-1};

TEST_P(KickedOutTest, KickedMemberReturnsToHomeTown) {
  const Ref<QZGuildTownScene> town = enterTown();
  if (GetParam() != kNone) EXPECT_TRUE(town->switchToBoard(GetParam(), {}));
  runFrames(5);
  server.injectFault("ginfo", {.reply = json(R"({"code": 1000, "list": []})")});
  guilds().requestGuildInfo();
  runFrames(90);
  EXPECT_FALSE(guilds().getGuild());
  EXPECT_FALSE(guilds().isAllowed(guild_rights::CONSTRUCT));
  EXPECT_EQ(game().getState(), QZGlobalManager::STATE_TO_TOWN) << Folder::said;
}
INSTANTIATE_TEST_SUITE_P(AndHas, KickedOutTest,
                         testing::Values(kNone, BOARD_GUILD, BOARD_GUILD_HALL, BOARD_GUILD_STORE, BOARD_GUILD_BLESS,
                                         BOARD_GUILD_MISSIONS, BOARD_BAG));

}  // namespace
