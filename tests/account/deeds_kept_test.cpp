// What a player makes of his things is there again, just as it was.
#include "Classes/account/player.h"
#include "Classes/heroes/hero.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/artifact/artifact_manager.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/craft/aura_boost_manager.h"
#include "Classes/items/craft/compose_manager.h"
#include "Classes/items/craft/decompose_manager.h"
#include "Classes/items/craft/enhance_manager.h"
#include "Classes/items/craft/karma_manager.h"
#include "Classes/items/craft/magic_upgrade.h"
#include "Classes/items/craft/raise_degree_manager.h"
#include "tests/account/role_at_play.h"
#include "tests/soak.h"

namespace {

constexpr unsigned kCoat = 511104, kBall = 514001, kWeapon = 500002, kKarma = 512101, kStone = 502123;

// Puts the thing into the bag and returns one with that id, which may be another that was there
// before. The result is null if it isn't of the wanted kind.
template <class Kind = QZItem>
Kind* get(unsigned id, unsigned amount = 1) {
  bag().addItemToBag(id, amount, false, true);
  return dynamic_cast<Kind*>(bag().anyItemByDataID(id));
}
AuraHole hole() { return {get<QZEquipItem>(kCoat), 0}; }

// Each deed brings along the things that it needs and returns an empty string if it succeeded,
// else some text. They run in this order on the same role, so later ones find what earlier ones
// have left.
const struct {
  const char* what;
  std::string (*act)(Node& board);
} kDeeds[] = {
    {"a skill", [](Node&) { return std::string(QZSkillManager::sharedManager()->learnSkill(200) ? "" : "no"); }},
    {"poured spirit", [](Node&) { return QZKarmaManager::poulSpirit(); }},
    {"extracted karma",
     [](Node&) {
       QZItem* piece = get(kKarma);
       // The piece to be fed is fetched first; the two that it swallows have the next ids, so they
       // can't be the same thing.
       return QZKarmaManager::extractItem(piece, {get(kKarma + 1), get(kKarma + 2)});
     }},
    {"a magic weapon's level", [](Node&) { return _UPGRADE_MAGIC_ITEM_(get<QZEquipItem>(kWeapon)); }},
    {"a degree",
     [](Node&) {
       // The trial's result is what the real step takes, so both work on the same pieces.
       return QZRaiseDegreeManager::swallow(QZRaiseDegreeManager::testSwallow(get<Gear>(kCoat + 2), {get(kCoat)}));
     }},
    {"a ball in its hole", [](Node&) { return QZAuraBoostManager::inlayAuraBall(hole(), get(kBall)); }},
    {"a ball's level",
     [](Node&) {
       const AuraHole in = hole();
       // There must be a ball in the hole before its level can rise.
       QZAuraBoostManager::inlayAuraBall(in, get(kBall));
       return QZAuraBoostManager::upgradeAuraBall(in);
     }},
    {"aura of a coat", [](Node&) { return QZDecomposeManager::decompose(get(kCoat)); }},
    {"an enhanced coat",
     [](Node& board) {
       Enhancing what{.piece = get<Gear>(kCoat)};
       what.stones[0] = get(kStone);
       return QZEnhanceManager::sharedManager()->enhance(board, what, Callback<Enhanced>());
     }},
    {"a fed artifact",
     [](Node&) {
       get(static_cast<unsigned>(QZBagManager::getArtifactChipID(HP, 1)));
       return QZArtifactManager::swallowSplit(QZPlayer::player()->getHero()->getRoleInfoDesc().getArtifact());
     }},
};

struct DeedsKeptTest : RoleAtPlay {
  // Bag and hero as one text, so that a single comparison finds a change in either of them.
  static std::string all() {
    return jsonText(QZBagManager::sharedManager()->serializedJsonValue()) +
           jsonText(QZPlayer::player()->getHero()->serializedJsonValue());
  }
};

TEST_F(DeedsKeptTest, WhateverEndsTheGame) {
  // The level and the currencies are set high so that no deed is refused for want of them.
  QZPlayer::player()->getHero()->setLevel(60);
  bag().setSpirit(3'000'000), bag().setAura(100'000), bag().addExploits(100'000);
  saves().setSaveFlag(SavedGame::SAVE_FLAG(-1));
  // Uploads this state first, so that the server knows it before the first deed.
  saves().sendUserDataToServer({});
  runFrames(3);
  // The first round has a working server, in the second one each deed must survive without it.
  for (const bool lost : {false, true})
    for (const auto& deed : kDeeds) {
      SCOPED_TRACE(std::string(deed.what) + (lost ? ", without a net" : ""));
      stage.go(QZGlobalManager::STATE_TO_TOWN);
      const std::string before = all();
      // Every request after the deed fails, up to a hundred of them, so the deed can't be uploaded
      // at first.
      if (lost) server.twist("", {.status = 500, .times = 100});
      EXPECT_EQ(deed.act(*director().getRunningScene()), "");
      runFrames(5);
      const std::string after = all();
      // A deed that changes nothing would pass the last comparison without proving anything.
      EXPECT_NE(after, before);
      // The pause comes while the server still refuses, so in the second round the progress has to
      // be kept on the device. Only then does the server work again for the next sign-in.
      stage.game().pause();
      server.behave();
      leave();
      comeBack();
      EXPECT_EQ(all(), after);
    }
}

/// What he does with things that a damaged save has left him.
TEST_F(DeedsKeptTest, NoDamagedThingEndsTheGame) {
  stage.go(QZGlobalManager::STATE_TO_TOWN);
  const auto rich = [] { bag().setSpirit(3'000'000), bag().setAura(100'000), bag().addExploits(100'000); };
  const auto doAll = [&] {
    // The results are ignored: with damaged things a deed may well be refused, it just must not
    // crash.
    for (const auto& deed : kDeeds) deed.act(*director().getRunningScene());
    runFrames(3);
  };
  QZPlayer::player()->getHero()->setLevel(60);
  rich();
  // Does everything once with whole data, so that the save taken below also contains what the
  // deeds leave behind.
  doAll();
  saves().setSaveFlag(SavedGame::SAVE_FLAG(-1));
  const int rid = saves().getCurrentNumRid();
  const Json::Value good = saves().getUserDataJson();
  for (Soak soak("deeds.json", 30); soak.goesOn();) {
    Json::Value bad = good;
    // Two of three rounds damage the bag, the others the role.
    Json::Value& part = bad["savedata"][soak.dice() % 3 ? "bag" : "role"];
    // One to four faults pile up, each in the result of the one before.
    for (unsigned faults = 1 + soak.dice() % 4; faults > 0; --faults) part = damaged(part, soak.dice);
    // Kept before it is applied, so that the input is still there if the game crashes on it.
    soak.keep(jsonText(bad));
    // Refusing a damaged save is fine, too. The next round starts from the good one again.
    if (!saves().analyzeAndApplyDataToGame(rid, bad)) continue;
    rich();
    doAll();
  }
}

}  // namespace
