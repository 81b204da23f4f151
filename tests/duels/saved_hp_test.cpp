// The HP of a hero, as calculated by the server and the rival's game. Neither may be less than the hero has.
#include "server/fights/saved_hp.h"

#include "Classes/data/items/equip_data.h"
#include "Classes/features/duels/online/peer_hero.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/artifact/artifact_obj.h"
#include "Classes/items/craft/best_piece.h"
#include "Classes/items/gear/aura_balls.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/enhancing.h"
#include "Classes/lib/json.h"
#include "Classes/lib/prayer_limits.h"
#include "tests/duels/ring.h"

namespace {

// Builds the strongest saved role for a hero and level, and compares the HP the server derives
// from it with that of a hero created from the same data. Improved pieces are made once from the
// equipment tables; the best role picks among them and writes them as a save, which is then turned
// into a hero the way the game reads a profile. The server's figure serves as an upper limit for
// claims, so it may be somewhat too high but not too low.
struct SavedHPTest : testing::Test {
  SavedHPTest() { srand48(1); }  // for the elements and the growth of magic weapons

  /// Returns a piece with all improvements that raise its HP.
  static Ref<QZEquipItem> improved(const QZEquipData& record) {
    constexpr int kBallOfLife = 514001, kHighestGrade = 9;
    Ref<QZEquipItem> piece = createBestPiece(record);
    // There is one piece for each record, so the record's ID is unique and can later link a piece
    // to its prayer.
    piece->setItemID(record.id);
    piece->setState(QZItem::IsWorn);
    raiseDegreeWithoutAnyConditionAndConsume(piece, Gear::DEGREE_MAX_LIMIT);
    _enhance_impl(piece, piece->isMagicWeapon() ? kMagicWeaponLevels : kMaxEnhanced);
    if (piece->isKarma()) {
      // Attribute and grade are set first, because the effect is applied to the piece as it then
      // is.
      piece->setAttribute(HP_RAISE_GRADE_IMPROVE, record.hp_raise_grade_improve_max);
      piece->setGrade(kHighestGrade);
      applyRaiseGradeEffect(piece);
    }
    const int most = getAuraBallMaxLevel(kBallOfLife), broken = getAuraBallLimitBreakMaxLevel(kBallOfLife);
    // The level includes the extra levels from limit breaks: with a maximum of 10 and 5 breaks, a
    // slot holds level 15 and 5 breaks.
    if (piece->hasAnyAvailableAuraSlot())
      for (auto& slot : piece->getAuraSlots()) slot = {kBallOfLife, most + broken, broken};
    // Comes after the slots are filled, so that their boost is counted in the HP by which pieces
    // are compared.
    refreshAuraBoostValueToEquip(piece);
    return piece;
  }

  /// Returns the saved role of a hero that wears the gear with the most HP for its level.
  Json::Value bestRole(int hero, int level) const {
    std::map<int, const QZEquipItem*> worn;
    for (const auto& piece : pieces) {
      const QZEquipData& record = *piece->getEquipData();
      const int owner = record.role_id_restricted;
      // An owner of 0 means that any hero may wear the piece.
      if (record.equip_require_level > level || (owner && owner != hero)) continue;
      // A reference into the map, so assigning to it stores the piece. A new type starts as null,
      // and on equal HP the earlier piece stays.
      const QZEquipItem*& best = worn[record.equip_type];
      if (!best || best->getAttribute(HP) < piece->getAttribute(HP)) best = piece;
    }
    Json::Value role =
        *parseJson(R"({"savedata": {"role": {"spiritpourgrade": 70, "roleskill": {"initiative_skill": []},
                                                           "artifactinfo": {"dataid": 509100, "level": 10}}}})");
    role["roleid"] = hero, role["savedata"]["role"]["rolelv"] = level;
    for (int skill = 200; skill < 206; ++skill) {
      Json::Value& learnt = role["savedata"]["role"]["roleskill"]["passive_skill"].append({});
      // The grade follows the level up to 80: 30 at level 30, and still 80 above that.
      learnt["skillid"] = skill, learnt["skillgrade"] = std::min(level, 80);
    }
    for (const auto& [place, piece] : worn) {
      role["savedata"]["bag"]["item"].append(piece->serializedJsonValue());
      Json::Value& prayer = role["altar"]["prayers"][std::to_string(piece->getItemID())]["saved"];
      // Only legends get a prayer, as high as their degree allows; the others get an explicit 0.
      prayer[HP] = isLegend(piece) ? mostPrayedFor(HP, degreeOf(*piece)) : 0;
    }
    return role;
  }

  /// Returns the hero as the player's own game has it.
  static Ref<Hero> play(const Json::Value& role) {
    Json::Value told = server::profileValue(role, "rival");
    // Added to the profile by hand from the save, so that the hero has the same artifact and
    // spirit grade that the server counts.
    for (const char* part : {"artifactinfo", "spiritpourgrade"}) told[part] = role["savedata"]["role"][part];
    for (const std::string& piece : role["altar"]["prayers"].getMemberNames()) {
      // The save keeps prayers by item ID, the profile as a list: key "123" becomes an entry with
      // globalitemid 123.
      Json::Value& prayer = told["prayequips"].append(role["altar"]["prayers"][piece]);
      prayer["globalitemid"] = std::stoi(piece);
    }
    const Ref<QZRoleInfoDesc> desc = Rival::read(told).desc;
    // Must come before the hero is created, which takes the skill bonuses from the description.
    QZSkillManager::computeSkillPropPlusFromRoleInfoDesc(*desc);
    return Hero::create(desc);
  }

  // Declared before the pieces, so its game tables are destroyed after them.
  Ring ring;
  std::vector<Ref<QZEquipItem>> pieces;
};

TEST_F(SavedHPTest, IsNeverBelowTheHerosHP) {
  // For a hero with 10000 HP, the server may say 9990 to 11500.
  constexpr float kRounding = .999f, kClose = 1.15f;
  for (const auto& record : gameData().queryDataListByType(EQUIP_DATA))
    pieces.push_back(improved(static_cast<const QZEquipData&>(*record)));
  for (int level = 1; level <= Hero::MAX_ROLE_LEVEL; ++level) {
    // Goes through heroes 1 to 5 in turn: level 4 tests hero 5, level 5 hero 1.
    const int hero = 1 + level % 5;
    SCOPED_TRACE(testing::Message() << "hero " << hero << ", level " << level);
    const Json::Value role = bestRole(hero, level);
    const Ref<Hero> own = play(role);
    const float hp = own->getSumHPBase();
    EXPECT_GE(server::savedHP(role), hp * kRounding);
    EXPECT_LE(server::savedHP(role), hp * kClose) << "or it would hardly limit a claim";
    // Describes the hero and reads it back as the rival's game does; HP and strength may differ by
    // a thousandth.
    const Ref<Hero> copy = Hero::create(readPeerHero(hero, describeHero(*own)).desc);
    EXPECT_NEAR(copy->getSumHPBase(), hp, hp / 1000);
    EXPECT_NEAR(copy->getSumStr(), own->getSumStr(), own->getSumStr() / 1000);
    endFrame();
  }
}

/// A newer game may have more pieces than this server.
TEST_F(SavedHPTest, AnUnknownPieceMeansNoLimit) {
  // No pieces were made in this test, so the role wears nothing and its limit comes from the rest
  // of the save.
  Json::Value role = bestRole(1, 50);
  EXPECT_GT(server::savedHP(role), 0);
  role["savedata"]["bag"]["item"].append(*parseJson(R"({"A2": 599999, "A5": 1, "A6": 1, "A7": 5000})"));
  // Here 0 stands for no limit, not for a hero without HP.
  EXPECT_EQ(server::savedHP(role), 0);
}

}  // namespace
