// Saves and loads the player's hero with the game's real tables.
#include "Classes/account/player.h"
#include "Classes/heroes/hero.h"
#include "Classes/heroes/power.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/artifact/artifact_obj.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/lib/item_ids.h"
#include "tests/account/role_at_play.h"
#include "tests/damage.h"

namespace {

using Skills = QZSkillManager;

// The helpers look their object up at every call, so a test may go on using them after leave() and
// comeBack() without holding a reference from before.
struct PlayerHeroTest : RoleAtPlay {
  static Skills& skills() { return *Skills::sharedManager(); }
  static Hero& hero() { return *player().getHero(); }
  /// Returns the skills in the slots: "1100 1110 - - -".
  static std::string slots() {
    std::string all;
    // Slots count from 1. An empty one gives null and is shown as a dash, so the position of each
    // ID in the text is its slot.
    for (int slot = 1; slot <= Skills::kSlots; ++slot) {
      const QZSkillObj* skill = skills().getInitiativeSkillObjByIndex(slot);
      all += (slot > 1 ? " " : "") + (skill ? std::to_string(skill->getSkillID()) : "-");
    }
    return all;
  }
};

TEST_F(PlayerHeroTest, LearnedSkillsAreSaved) {
  EXPECT_EQ(slots(), "1100 1110 1200 1210 -") << "a new hero can do something";
  EXPECT_GT(hero().getSumMPRecover(), 0);
  // Goes 7 points beyond what the level needs, so that after the return both the new level 2 and
  // the remainder of 7 can be checked.
  hero().increaseEXP(static_cast<int>(hero().getEXPBase()) + 7);
  const float strength = hero().getSumStr();
  // The three purchases below cost 6500 together, which leaves exactly 3.
  bag().setSpirit(5000 + 500 + 1000 + 3);
  EXPECT_TRUE(skills().learnSkill(1120));
  EXPECT_TRUE(skills().learnSkill(202));
  // Learning a known skill again raises its grade, which is why grade 2 is expected after loading.
  EXPECT_TRUE(skills().learnSkill(202));
  EXPECT_EQ(bag().getSpirit(), 3) << "the player has paid for them";
  EXPECT_FALSE(skills().learnSkill(203));
  // Skill 1120 went into the free fifth slot. The exchange brings it to the first and 1100 to the
  // fifth, so the saved order differs from the order of learning.
  skills().swapCurSkill(1, 5);
  const float stronger = hero().getSumStr(), critical = hero().getSumCritical();
  EXPECT_GT(stronger, strength);
  EXPECT_NEAR(critical, .05f, 1e-6);
  // Adding the attributes has to replace what the skills gave before. If it added to it, each
  // further call would make the hero stronger.
  for (int again = 0; again < 3; ++again) skills().addAttributesToRole(&hero());
  EXPECT_EQ(hero().getSumStr(), stronger) << "a skill counts once";
  EXPECT_EQ(hero().getSumCritical(), critical);
  EXPECT_TRUE(saves().sendUserDataToServer("saved"));
  runFrames(2);

  // From here on the values come from the save. The expected ones were noted before leaving.
  leave(), comeBack();
  EXPECT_EQ(slots(), "1120 1110 1200 1210 1100");
  EXPECT_EQ(skills().getLearnedSkillObjByID(202)->getGrade(), 2);
  EXPECT_EQ(hero().getLevel(), 2);
  EXPECT_EQ(hero().getEXP(), 7u);
  EXPECT_EQ(hero().getSumStr(), stronger);
  EXPECT_EQ(hero().getSumCritical(), critical);
  // Loading goes through the same objects as playing, but must not mark anything as changed, or
  // each start would ask for another save.
  EXPECT_EQ(saves().getSaveFlag(), 0) << "nothing has changed by reading";
}

TEST_F(PlayerHeroTest, EquippedWeaponIsSaved) {
  constexpr int kOld = 511001, kNew = 511005, kDrink = 503101;
  EXPECT_EQ(bag().equipedItemDataID(QZEquipItem::WEAPON), unsigned{kOld}) << "a new hero has something to fight with";
  const float strength = hero().getSumStr();
  // The new weapon takes the slot of the old one, which returns to the bag and can therefore be
  // found and sold below.
  EXPECT_TRUE(bag().equipItem(bag().anyItemByDataID(kNew), true));
  EXPECT_EQ(hero().getSumStr(), strength + 2);
  EXPECT_TRUE(bag().useItemInBag(bag().anyItemByDataID(kDrink), nullptr));
  EXPECT_TRUE(bag().sellItemFromBag(bag().anyItemByDataID(kOld)));
  // Spirit and strength are noted after the drink and the sale, so they include the price and
  // whatever the drink has changed.
  const long long spirit = bag().getSpirit();
  const float stronger = hero().getSumStr();
  EXPECT_TRUE(saves().sendUserDataToServer("saved"));
  runFrames(2);

  leave(), comeBack();
  EXPECT_EQ(bag().equipedItemDataID(QZEquipItem::WEAPON), unsigned{kNew});
  EXPECT_EQ(hero().getSumStr(), stronger);
  EXPECT_FALSE(bag().containsItem(kDrink));
  EXPECT_FALSE(bag().containsItem(kOld));
  EXPECT_EQ(bag().getSpirit(), spirit);
}

TEST_F(PlayerHeroTest, ArtifactIsSaved) {
  constexpr int kCore = 500601;
  // Fetches the artifact anew each time, as the hero is loaded again in the middle of the test.
  const auto artifact = []() -> QZArtifactObj& { return hero().getRoleInfoDesc().getArtifact(); };
  // The level matters: at 40 the artifact adds to the power, while at 39 the power is more than
  // 200 lower, as the end of the test shows.
  hero().setLevel(40);
  artifact().setArtifactLevel(3);
  artifact().setExp(HP, 120);
  EXPECT_TRUE(bag().addItemToBag(kCore, 1) && bag().equipItem(bag().anyItemByDataID(kCore), false));
  EXPECT_TRUE(hero().setUseArtifact(true));
  // HP and power are noted last, when level, experience, core and use of the artifact are all set.
  // They agree after loading only if each of these parts has been restored.
  const float hp = hero().getSumHPBase();
  const int power = GET_CURRENT_ROLE_POWER();
  EXPECT_TRUE(saves().sendUserDataToServer("saved"));
  runFrames(2);

  leave(), comeBack();
  EXPECT_EQ(artifact().getLevelName(), "化神三式");
  EXPECT_EQ(artifact().getAttribute(HP, QZArtifactObj::ARTIFACT_ATTR_EXP), 120);
  EXPECT_EQ(hero().getRoleInfoDesc().getRideID(), kCore);
  EXPECT_EQ(hero().getSumHPBase(), hp);
  EXPECT_EQ(GET_CURRENT_ROLE_POWER(), power);
  hero().setLevel(39);
  EXPECT_LT(GET_CURRENT_ROLE_POWER(), power - 200) << "it counts for something";
}

TEST_F(PlayerHeroTest, UnknownHeroHasNoSkills) {
  // No hero has this ID. The manager must end up without skills instead of keeping those of the
  // hero before.
  skills().init(INT_MAX);
  EXPECT_TRUE(skills().getInitiativeSkills().empty());
}

TEST_F(PlayerHeroTest, ReportsWhyASkillCantBeLearned) {
  // With this much in the bag, learning isn't stopped by the price, and the other reasons for a
  // refusal can show.
  bag().setSpirit(UINT_MAX), bag().setExploits(UINT_MAX);
  EXPECT_EQ(skills().checkSkillCanLearn(1130, 1 << 20), Skills::CanLearn);
  // The check compares the price with the amount it is given, not with the bag: 1 is too little
  // here although the bag is full.
  EXPECT_EQ(skills().checkSkillCanLearn(1130, 1), Skills::SpiritTooShort);
  EXPECT_EQ(skills().checkSkillCanLearn(1100, 1 << 20), Skills::AlreadyLearned);
  EXPECT_EQ(skills().checkSkillCanLearn(2100, 1 << 20), Skills::NoSuchSkill);
  EXPECT_EQ(skills().checkSkillCanLearn(205, 1 << 20), Skills::LevelTooLow);
  EXPECT_EQ(skills().checkSkillCanLearn(200, 1 << 20), Skills::CanLearn);
  // A new hero has four of five slots filled. This skill takes the last one, so 1140 finds none.
  EXPECT_TRUE(skills().learnSkill(1130));
  EXPECT_EQ(skills().checkSkillCanLearn(1140, 1 << 20), Skills::SlotsFull);
  EXPECT_FALSE(skills().learnSkill(1140));
  // The soup makes the hero forget the skills. The slots are empty again and even 1100, refused
  // above as already learned, can be learned once more.
  EXPECT_TRUE(bag().addItemToBag(ID_FOGETTING_SOUP_, 1));
  EXPECT_TRUE(bag().useItemInBag(bag().anyItemByDataID(ID_FOGETTING_SOUP_), nullptr));
  EXPECT_EQ(slots(), "- - - - -");
  EXPECT_EQ(skills().checkSkillCanLearn(1100, 1 << 20), Skills::CanLearn);
  // At the highest level the hero's level no longer holds the skill back. The loop ends at the
  // first refusal, which must come at grade 80 and not earlier.
  hero().setLevel(Hero::MAX_ROLE_LEVEL);
  while (skills().learnSkill(200)) continue;
  EXPECT_EQ(skills().getLearnedSkillObjByID(200)->getGrade(), 80);
  EXPECT_EQ(skills().checkSkillCanLearn(200, 1 << 20), Skills::TopGrade);
}

TEST_F(PlayerHeroTest, DamagedDataChangesNothing) {
  hero().setLevel(5);
  const Json::Value good = hero().serializedJsonValue();
  // The cases are: no object at all, a missing value, text instead of a number, skills without
  // their lists, an artifact that isn't accepted, a list entry that is no object, and a skill
  // without its grade.
  for (const char* damage : {R"("")", R"({"rolelv": 9})", R"({"rolelv": "?", "roleexp": 0})",
                             R"({"rolelv": 9, "roleexp": 0, "roleskill": {}})",
                             R"({"rolelv": 9, "roleexp": 0, "artifactinfo": {"dataid": 500600}})",
                             R"({"rolelv": 9, "roleexp": 0, "roleskill": {"passive_skill": [7]}})",
                             R"({"rolelv": 9, "roleexp": 0,
                                 "roleskill": {"passive_skill": [], "initiative_skill": [{"skillid": 200}]}})"}) {
    EXPECT_FALSE(hero().deserializeFromJsonValue(json(damage))) << damage;
    // A refused load must leave no trace. Most cases carry the valid level 9, so a reader that
    // applied it before finding the fault would show here, as the hero has level 5.
    EXPECT_EQ(jsonText(hero().serializedJsonValue()), jsonText(good)) << damage;
  }

  // Wrong values are corrected where possible.
  EXPECT_TRUE(hero().deserializeFromJsonValue(json(
      R"({"rolelv": 900, "roleexp": -1, "roleluck": 1.5, "expmultiple": null, "roleskill": {"passive_skill": [],
          "initiative_skill": [{"skillid": 1100, "skillgrade": 1, "skillindex": 4}, {"skillid": 1100, "skillgrade": 1},
                               {"skillid": 1110, "skillgrade": 1, "skillindex": 4}]}})")));
  EXPECT_EQ(hero().getLevel(), Hero::MAX_ROLE_LEVEL);
  // Experience is unsigned. A plain conversion of -1 would give a huge number, so it has to become
  // 0.
  EXPECT_EQ(hero().getEXP(), 0u);
  EXPECT_EQ(hero().getLuck(), 1.5f);
  EXPECT_EQ(hero().getExpMultiple(), 1);
  // The first entry puts 1100 into slot 4, and its repetition takes no second slot. Then 1110 also
  // asks for 4, finds it taken and gets the first free one, slot 1.
  EXPECT_EQ(slots(), "1110 - - 1100 -") << "one slot for each";

  // A skill that this version doesn't know is kept.
  const Json::Value newer = json(R"({"passive_skill": [{"skillid": 9}], "initiative_skill": [{"skillid": 1900}]})");
  EXPECT_TRUE(skills().deserializeFromJsonValue(newer));
  EXPECT_EQ(slots(), "- - - - -");
  // The text has to be identical, so no grade or slot may be added to the unknown entries when
  // they are written.
  EXPECT_EQ(jsonText(skills().serializedJsonValue()), jsonText(newer));
}

TEST_F(PlayerHeroTest, WrongValuesThatAreOnlyReceivedAreIgnored) {
  // Minus one sets all bits of the flags, so that the whole save is asked for and not just what
  // has changed.
  saves().setSaveFlagCluster(-1);
  Json::Value reply = saves().getUserDataJson();
  for (const char* empty : {"events", "prayequips", "level_free_info"}) reply[empty] = Json::objectValue;
  EXPECT_TRUE(saves().analyzeAndApplyDataToGame(1001, reply));
  // The same three keys now get an empty array, so each of them has been read once with either
  // type.
  for (const char* empty : {"events", "prayequips", "level_free_info"}) reply[empty] = Json::arrayValue;
  EXPECT_TRUE(saves().analyzeAndApplyDataToGame(1001, reply)) << "as some servers write an empty object";
}

/// Loads the server's data a thousand times, each time with a random fault. Loading may fail, but must not throw. After
/// it has succeeded, the role can be saved again.
TEST_F(PlayerHeroTest, EachValueOfTheServerMayBeDamaged) {
  Json::Value whole =
      json(R"({"saveversion": "0.9.0", "point": 1000, "events": {"lottery": 1}, "level_free_info": {"700001": 1},
      "prayequips": [{"globalitemid": 1, "A7": 5}], "itemlimit": [{"A2": 503101, "A4": 1, "AU": 1}], "savedata": {}})");
  saves().setSaveFlagCluster(-1);
  const Json::Value own = saves().getUserDataJson();
  // The player's own save is laid over the parts above, so that the random faults can hit both.
  for (const auto& part : own.getMemberNames()) whole[part] = own[part];
  // The fixed seed gives the same faults in each run, so a failure can be repeated.
  std::minstd_rand dice{1};
  int played = 0;
  for (int round = 0; round < 1000; ++round) {
    const Json::Value reply = damaged(whole, dice);
    SCOPED_TRACE(jsonText(reply));
    // Each round starts with new managers. Otherwise what one damaged reply left behind could make
    // a later round fail or succeed.
    game().purgeGameManagers();
    game().initGameManagers();
    bool reads = false;
    // The fault may hit the outermost value, and then there is no object left to load.
    if (!reply.isObject()) continue;
    EXPECT_NO_THROW(reads = saves().analyzeAndApplyDataToGame(1001, reply));
    if (!reads) continue;
    ++played;
    // Asks for everything again, so that each part that was read from the damaged data also has to
    // be written.
    saves().setSaveFlagCluster(-1);
    EXPECT_NO_THROW(saves().getUserDataJson());
    EXPECT_GT(hero().getSumHPBase(), 0);
    endFrame();
  }
  // Guards against a loader that refuses everything, for which the loop would pass without
  // checking a single role.
  EXPECT_GT(played, 100);
}

}  // namespace
