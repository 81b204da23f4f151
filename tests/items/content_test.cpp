// Checks the items in the game's tables: what they do, how they improve, and whether they are found in time.
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/data/items/item_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/bag/bag_events.h"
#include "Classes/items/craft/cross_disaster_manager.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/enhancing.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/outfit_ids.h"
#include "engine/files/files.h"
#include "tests/folder.h"
#include "tests/game_tables.h"
#include "tests/items/things.h"
#include "tests/net/play.h"

namespace {

// Runs with the game's own tables and a hero of level 50 who has skills. The tables are a member,
// so they are loaded before the constructor's body creates the hero from them.
struct ContentTest : ServerTest {
  const GameTables tables;

  ContentTest() {
    player().setHero(Hero::create(1));
    hero().setLevel(50);
    skills().init(1);
    skills().setRole(&hero());
  }
  // The managers and the player are shared, so without this the hero would still be there in the
  // next test.
  ~ContentTest() override {
    QZGlobalManager::purgeSharedManager();
    QZPlayer::purgePlayer();
  }

  static Hero& hero() { return *player().getHero(); }
  static QZSkillManager& skills() { return *QZSkillManager::sharedManager(); }
  // Adds two, so that one remains after a use and its text and amount can still be read.
  static QZItem* get(int id) {
    EXPECT_TRUE(bag().addItemToBag(static_cast<unsigned>(id), 2u)) << id;
    return bag().anyItemByDataID(static_cast<unsigned>(id));
  }
  /// Returns the first number in a text, or 0.
  static int numberIn(const std::string& text) {
    const size_t at = text.find_first_of("0123456789");
    return at == text.npos ? 0 : std::atoi(text.c_str() + at);
  }

  const Ref<Object> ear = box(0);
};

TEST_F(ContentTest, UsingAnItemDoesWhatItsTextSays) {
  int names = 0;
  guilds().readOwnGuild(json(R"({"ginfo": {"gid": 1, "position": 1, "permission": {"1": {"5": 262144}}}})"));
  observe(ear, QZ_EVENT_CHANGENAME_CALLBACK, [&](Object*) { ++names; });
  const auto exp = [] { return static_cast<long long>(hero().getEXP()); };
  const auto spirit = [] { return bag().getSpirit(); };
  const auto aura = [] { return bag().getAura(); };
  const auto times = [] { return static_cast<long long>(hero().getExpMultiple()); };
  // A row names an item and a value that it changes. The loop reads the value, uses the item, and
  // reads it again; the difference must be the row's change. For the soup the value is 1 while
  // skill 1100 is unknown, so forgetting it counts as a change from 0 to 1.
  const struct {
    int id;
    std::function<long long()> counts;  ///< the value that the item changes
    long long change;                   ///< 0: the number in the text
    // False for the two rename items: using one raises the event but leaves both in the bag.
    bool spent = true;
  } uses[] = {
      {ID_GIFT_PACK_, [this] { return static_cast<long long>(server.receivedRequests("receivereward").size()); }, 1},
      {ID_FOGETTING_SOUP_, [] { return skills().getLearnedSkillObjByID(1100) ? 0 : 1; }, 1},
      {503003, times, 2 - 1},
      {503004, times, 3 - 1},
      {503091, [&] { return static_cast<long long>(hero().getSpecialEffectItemID()); }, 503091},
      {503101, exp, 0},
      {503102, exp, 0},
      {503103, spirit, 0},
      {503104, aura, 0},
      {503020, spirit, 0},
      {503021, spirit, 0},
      {503022, spirit, 0},
      {503027, spirit, 0},
      {ID_ROLE_RENAME_ITEM_, [&] { return static_cast<long long>(names); }, 1, false},
      {ID_GUILD_RENAME_ITEM_, [&] { return static_cast<long long>(names); }, 1, false},
  };
  // Collects the items that have a test, here or elsewhere, for the comparison with the table at
  // the end.
  std::set<int> known{503126, 503033};                                 // tested by charm.play and lessons_store.play
  for (int book = 505524; book <= 505541; ++book) known.insert(book);  // tested by pet_lesson.play
  for (int pill = 504000; pill <= 504008; ++pill) known.insert(pill);  // mostly tested by feeding_test.cpp, pets.play
  for (const int gift : {503140, 503141, 503142}) known.insert(gift);  // tested by friends.play
  for (const auto& use : uses) {
    SCOPED_TRACE(use.id);
    known.insert(use.id);
    QZItem* item = get(use.id);
    bag().setSpirit(100000);
    // The soup needs a skill to forget. This has to come before the first reading, which must find
    // the skill learned.
    skills().learnSkill(1100);
    const long long before = use.counts();
    EXPECT_TRUE(bag().useItemInBag(item, nullptr));
    endFrame();
    // Some effects arrive through events or requests, so a few frames pass before the value is
    // read again.
    runFrames(2);
    EXPECT_EQ(use.counts() - before, use.change ? use.change : numberIn(item->getIntroduction()));
    EXPECT_EQ(item->getAmount(), use.spent ? 1u : 2u);
    // Ends the multiplier that 503003 and 503004 set, so that the next row starts from 1 again.
    // Otherwise 503004 would add 3 - 2 and not the expected 3 - 1.
    hero().setExpMultipleTime(0);
  }
  for (const auto& record : gameData().queryDataListByType(ITEM_DATA)) {
    const auto& data = static_cast<const QZItemData&>(*record);
    const int id = static_cast<int>(data.id);
    // Works in both directions: a useable item without a test fails, and so does a tested item
    // that the table doesn't mark as useable.
    EXPECT_EQ(data.useable, known.contains(id)) << id << " " << data.name << ": is there a test for what it does?";
  }
}

TEST_F(ContentTest, GearIsTheSameAfterSavingAndLoading) {
  for (const DATA_TYPE type : {EQUIP_DATA, PET_EQUIP_DATA})
    for (const auto& record : gameData().queryDataListByType(type)) {
      const auto* item = static_cast<const Gear*>(createItemByData(record.get()));
      // Goes through text and not just through a Json::Value, so that digits lost in writing a
      // float would be noticed too.
      const auto* back = static_cast<const Gear*>(createItemByJson(parse(jsonText(item->serializedJsonValue()))));
      ASSERT_TRUE(back) << record->id;
      for (const auto& [key, value] : item->getOwnAttributes().getAttributes())
        EXPECT_EQ(back->getAttribute(key), item->getAttribute(key)) << record->id << " " << key;
    }
}

TEST_F(ContentTest, EachEnhancementImprovesAPiece) {
  for (const DATA_TYPE type : {EQUIP_DATA, PET_EQUIP_DATA})
    for (const auto& record : gameData().queryDataListByType(type)) {
      const Ref<Gear> piece = static_cast<Gear*>(createItemByData(record.get()));
      // Null for pet gear, which therefore skips the exclusions below and is tested without
      // exception.
      const auto* equip = dynamic_cast<const QZEquipItem*>(piece.get());
      const bool isCore = equip && equip->getEquipType() == QZEquipItem::ARTIFACT_CORE;
      if (isCore || (equip && (equip->isKarma() || equip->isMagicWeapon()))) continue;  // these have other rules
      // Gives a new piece and leaves the old one as it was for the comparison. It is enough if one
      // attribute grows.
      const Ref<Gear> better = enhanceToNew(piece, 1);
      EXPECT_TRUE(std::ranges::any_of(
          ITEM_ATTR, [&](const char* key) { return better->getAttribute(key) > piece->getAttribute(key); }))
          << record->id << " " << piece->getName();
    }
}

// Compares a piece just before and after it becomes a legend. The original is enhanced and raised
// to the degree in its record, the legend is generated from it and then enhanced by the same
// number of levels. Where the original has 100, the legend needs at least 120, less a small
// tolerance for rounding.
TEST_F(ContentTest, ALegendIsAFifthBetterThanItsOriginal) {
  constexpr int kEnhanced = 5;
  int seen = 0;
  for (const auto& record : gameData().queryDataListByType(EQUIP_DATA)) {
    const auto& data = static_cast<const QZEquipData&>(*record);
    // Pieces without a legend have 0 here.
    if (!data.legend_id) continue;
    ++seen;
    auto* piece = static_cast<QZEquipItem*>(createItemByData(record.get()));
    _enhance_impl(piece, kEnhanced);
    raiseDegreeWithoutAnyConditionAndConsume(piece, data.cross_disaster_degree);
    QZEquipItem* legend = QZCrossDisasterManager::sharedManager()->generatePreviewLegendEquip(piece);
    ASSERT_TRUE(legend) << data.name;
    _enhance_impl(legend, kEnhanced);
    constexpr float kFifth = 1.2f, kRounded = .001f;
    for (const char* key : ITEM_ATTR)
      EXPECT_GE(valueOr(legend->getAttribute(key)), kFifth * valueOr(piece->getAttribute(key)) - kRounded)
          << data.name << " " << getReadableAttributeNameInStr(key);
  }
  // Without this the test would pass even if no record had a legend and nothing had been compared.
  EXPECT_GE(seen, 3 * OutfitIds::kPieces);
}

/// Returns the hero's level for the first place where enemies drop the item, or 1000.
unsigned foundFrom(unsigned thing) {
  static std::map<unsigned, unsigned> lowest;
  const auto& data = gameData();
  // The map is filled at the first call and kept for later ones, since going through the drops of
  // all enemies for each question would be slow. Drops whose marker leads to no level are left
  // out.
  if (lowest.empty())
    for (const auto& record : data.queryDataListByType(ENEMY_DATA))
      for (const DropInfo& drops : static_cast<const QZEnemyData&>(*record).drop_info)
        for (const unsigned id : drops.items)
          for (const int each : OutfitIds::ofEachHero(static_cast<int>(id)))
            if (const auto* level = data.getData<QZSubLevelData>(drops.marker)) {
              // emplace() leaves an existing entry alone, so 1000 is just the start: places for
              // levels 30 and 12 turn it into 30 and then 12.
              unsigned& from = lowest.emplace(each, 1000).first->second;
              from = std::min(from, level->required_role_level.raw());
            }
  // The check comes first because operator[] would insert 0 for an unknown item, which would then
  // count as found from the very beginning. With 1000 the comparisons in the test below fail
  // instead.
  return lowest.contains(thing) ? lowest[thing] : 1000;
}

TEST_F(ContentTest, MaterialsForTheNextOutfitAreFoundInTime) {
  // tolerance in levels, since materials for armour and charms are found in another place than those for weapons
  constexpr unsigned kSoon = 5;
  for (int outfit = 1; outfit < OutfitIds::kOutfits; ++outfit)
    for (int piece = 0; piece < OutfitIds::kPieces; ++piece) {
      const auto& data = gameData();
      const auto* manual = data.getData<QZForgeManualData>(static_cast<unsigned>(OutfitIds::manual(outfit, piece)));
      ASSERT_TRUE(manual);
      // The level for wearing the forged piece is the measure for all that is needed to make it.
      // If it is 20, the manual must drop at 19 or earlier and the second material by 20. The
      // first material has until 20 for the pieces below kHeroes and until 25 for the others.
      const unsigned worn = data.getData<QZEquipData>(manual->output_id)->equip_require_level;
      EXPECT_LT(foundFrom(manual->id), worn) << manual->name;
      EXPECT_LE(foundFrom(manual->source_id_1), worn + (piece < OutfitIds::kHeroes ? 0 : kSoon)) << manual->name;
      EXPECT_LE(foundFrom(manual->source_id_2), worn) << manual->name;
      // The material's text must contain the words "comes from", so that the player can read where
      // to look.
      EXPECT_NE(data.findData<QZItemData>(manual->source_id_1)->introduction.find("产自"), std::string::npos);
    }
}

}  // namespace
