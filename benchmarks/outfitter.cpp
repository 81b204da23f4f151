#include "benchmarks/outfitter.h"

#include <algorithm>
#include <map>

#include "Classes/account/player.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/heroes/hero.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/artifact/artifact_manager.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/craft/compose_manager.h"
#include "Classes/items/craft/enhance_manager.h"
#include "Classes/items/craft/forge_manager.h"
#include "Classes/items/craft/karma_manager.h"
#include "Classes/items/craft/raise_degree_manager.h"
#include "Classes/items/gear/enhancing.h"
#include "Classes/items/gear/equip_wrapper.h"
#include "Classes/items/gear/pet_equip_item.h"
#include "Classes/levels/level_manager.h"
#include "Classes/lib/attributes.h"
#include "Classes/lib/item_ids.h"
#include "Classes/pets/pet_manager.h"
#include "engine/stage/director.h"
#include "tests/battle/level_run.h"

namespace {

constexpr int kLuckyRune = 503001, kGraceRune = 503000, kFirstStone = 502122, kStoneGrades = 8;

Node& board() { return *engine::director().getRunningScene(); }

float worth(const QZItem& piece) {
  const auto value = [&](const char* key) { return valueOr(piece.getAttribute(key)); };
  return value(STR) + 2 * value(DEF) + .2f * value(HP) + .1f * value(MP) + value(HP_RECOVER);
}

QZItem* stoneOf(int grade) { return bag().anyItemByDataID(static_cast<unsigned>(kFirstStone + grade - 1)); }

}  // namespace

Hero& Outfitter::hero() const { return *player().getHero(); }

void Outfitter::wait(const bool& done) {
  constexpr float kTimeout = 10;
  for (float waited = 0; !done && waited < kTimeout; waited += LevelRun::kFrame) run_.wait();
}

void Outfitter::drawCard(int level) {
  constexpr float kTimeout = 10;
  for (float waited = 0; !levels().getCountOfCurrentLevelPassedGiftItem(); waited += LevelRun::kFrame) {
    if (waited > kTimeout) return;
    run_.wait();
  }
  levels().requestToLotteryLevelPassedCard(level);
  run_.wait(1);
}

void Outfitter::makeTheMost() {
  feedPet();
  forge();
  for (int type = 0; type < kTypes; ++type) enhance(type);
  raiseDegree();
  sellTheRest();
  followPath();
  feedArtifact();
  learn();
}

/// Feeds the pet with food from levels. If no pet is in the fights, sends out one that can fight.
void Outfitter::feedPet() {
  for (const auto& pet : pets().getPets())
    if (pets().getOnFightPet() || pets().setOnFightPet(pet)) break;
  const Ref<Node> board(Node::create());
  for (const int food : {504005, 504006, 504007})
    for (Pet* pet = pets().getOnFightPet();
         pet && bag().anyItemByDataID(static_cast<unsigned>(food)) && pets().isItemCanBeFeedToPet(pet, food, nullptr);)
      pets().feed(*board, pet, food, {});
}

// --- The value of gear

bool Outfitter::mayWear(const QZItem& piece, bool nowOnly) const {
  const auto* record = dynamic_cast<const QZEquipData*>(piece.getData());
  const auto own = static_cast<int>(hero().getData().id);
  return record && record->equip_type < kTypes && record->isFor(own) &&
         (!nowOnly || record->equip_require_level <= hero().getLevel());
}

/// Returns what a piece will be worth after it has been enhanced.
float Outfitter::promise(const Gear& piece) {
  const Ref<Gear> enhanced = enhanceToNew(&piece, std::max(0, kEnhanced - getItemEnhanceLevel(&piece)));
  return worth(*enhanced);
}

Gear* Outfitter::mostPromising(int type, bool nowOnly) const {
  Gear* best = nullptr;
  for (const auto& item : bag().getOwnedItems())
    if (auto* piece = dynamic_cast<QZEquipItem*>(item.get()); piece && piece->getEquipType() == type &&
                                                              mayWear(*piece, nowOnly) &&
                                                              (!best || promise(*piece) > promise(*best)))
      best = piece;
  return best;
}

// --- Forging and enhancing

/// Forges each piece that is better than all that the hero owns, even if its level is still too low to wear it.
void Outfitter::forge() {
  for (const Recipe& recipe : QZForgeManager::getRecipes()) {
    const Crafting what = Crafting::getAutoFilledItems(recipe);
    if (!what.materials[QZForgeManager::kManual].item || what.isAnyShort()) continue;
    const Ref<QZItem> output = createItemByID(recipe.output);
    const auto* piece = dynamic_cast<QZEquipItem*>(output.get());
    if (!piece || !mayWear(*piece, false)) continue;
    const Gear* own = mostPromising(piece->getEquipType(), false);
    if (own && promise(*own) >= promise(*piece)) continue;
    bool done = false;
    if (QZForgeManager::forge(board(), what, [&](QZItem*) { done = true; }).empty()) wait(done);
  }
}

void Outfitter::enhance(int type) {
  Gear* piece = mostPromising(type, true);
  while (piece && getItemEnhanceLevel(piece) < kEnhanced && enhanceOnce(*piece)) {
  }
  const QZItem* worn = bag().equipedItem(type);
  if (piece && piece != worn && (!worn || worth(*piece) > worth(*worn))) bag().equipItem(piece, false);
}

bool Outfitter::enhanceOnce(Gear& piece) {
  Enhancing what{.piece = &piece};
  if (!findStones(what)) return false;
  bool done = false;
  const std::string refusal =
      QZEnhanceManager::sharedManager()->enhance(board(), what, [&](const Enhanced&) { done = true; });
  if (refusal.empty()) wait(done);
  return done;
}

/// Chooses up to three stones of the lowest grade that makes success likely. If there are none, composes better stones
/// from lower ones.
bool Outfitter::findStones(Enhancing& what) {
  constexpr float kLikely = 70, kCertain = 100;
  const int level = getItemEnhanceLevel(what.piece);
  do {
    for (int grade = 1; grade <= kStoneGrades; ++grade) {
      what.stones = {};
      QZItem* stone = stoneOf(grade);
      for (size_t i = 0; stone && i < std::min<size_t>(stone->getAmount(), what.stones.size()); ++i)
        if (what.calculateEnhancePercent() < kCertain) what.stones[i] = stone;
      if (what.calculateEnhancePercent() < kLikely) continue;
      if (what.calculateEnhancePercent() >= kCertain) return true;
      what.luckyRune = bag().anyItemByDataID(kLuckyRune);
      what.graceRune = bag().anyItemByDataID(kGraceRune);
      return true;
    }
  } while (composeStones(level + 1));
  return false;
}

/// Composes three stones of one grade into one of the next. Returns false if there are too few.
bool Outfitter::composeStones(int highestGrade) {
  for (const Recipe& recipe : QZComposeManager::getRecipes()) {
    const int grade = recipe.output - kFirstStone + 1;
    if (grade < 2 || grade > highestGrade + 1 || !isEnhanceStone(recipe.output)) continue;
    const Crafting what = Crafting::getAutoFilledItems(recipe);
    bool done = false;
    if (what.isAnyShort() || !QZComposeManager::compose(board(), what, [&](QZItem*) { done = true; }).empty()) continue;
    wait(done);
    return done;
  }
  return false;
}

/// Raises the degree of the last weapon in the game, until it can become a legend. To have room for what that takes,
/// sells the materials of earlier weapons.
void Outfitter::raiseDegree() {
  constexpr int kSoul = 503125, kLastOutfit = 80, kHair = 503105, kTwig = 503122;
  auto* weapon = dynamic_cast<QZEquipItem*>(bag().equipedItem(QZEquipItem::WEAPON));
  if (!weapon || weapon->getEquipData()->equip_require_level < kLastOutfit) return;
  for (const auto& item : Bag::Items(bag().getItems()))
    if (const auto id = static_cast<int>(item->getData()->id); kHair <= id && id <= kTwig) bag().sellItemFromBag(item);
  while (degreeOf(*weapon) < weapon->getEquipData()->cross_disaster_degree)
    if (QZItem* soul = bag().anyItemByDataID(kSoul);
        !soul || !QZRaiseDegreeManager::swallow(QZRaiseDegreeManager::testSwallow(weapon, {soul})).empty())
      return;
}

// --- Selling, skills, karma and the artifact

/// Sells gear that will never be the hero's best, and manuals for such gear. Also sells what only a pet in its last
/// stage can use: no pet reaches that stage here.
void Outfitter::sellTheRest() {
  for (const auto& item : Bag::Items(bag().getItems())) {
    const auto id = static_cast<int>(item->getData()->id);
    if (isPetPassiveSkillBook(id) || item->getData()->type == PET_PILL_DATA ||
        dynamic_cast<QZPetEquipItem*>(item.get())) {
      bag().sellItemFromBag(item);
      continue;
    }
    const auto* manual = dynamic_cast<const QZForgeManualData*>(item->getData());
    const Ref<QZItem> made = manual ? createItemByID(static_cast<int>(manual->output_id.raw())) : item.get();
    auto* piece = dynamic_cast<QZEquipItem*>(made.get());
    if (piece && piece->isMagicWeapon()) bag().sellItemFromBag(piece);  // the hero keeps the one that it wears
    if (!piece || piece->getEquipType() >= kTypes) continue;
    const int type = piece->getEquipType();
    const Gear *now = mostPromising(type, true), *later = mostPromising(type, false);
    if (piece == now || piece == later) continue;
    if (!manual || !mayWear(*piece, false) || (later && promise(*later) >= promise(*piece)))
      bag().sellItemFromBag(item);
  }
}

/// Learns the cheapest skills first: active ones until all buttons are in use, then passive ones.
void Outfitter::learn() {
  auto& skills = *QZSkillManager::sharedManager();
  const auto cheaper = [](const auto& one, const auto& other) {
    return one->getNextGradeRequiredSpirit() < other->getNextGradeRequiredSpirit();
  };
  const auto learnCheapest = [&](const QZSkillManager::Skills& all, QZSkillManager::Check hindrance) {
    QZSkillManager::Skills open;
    for (const auto& skill : all) {
      const auto check = skills.checkSkillCanLearn(skill->getSkillID(), bag().getSpirit());
      if (check == QZSkillManager::CanLearn || check == hindrance) open.push_back(skill);
    }
    return !open.empty() && skills.learnSkill((*std::min_element(open.begin(), open.end(), cheaper))->getSkillID());
  };
  while (learnCheapest(skills.getInitiativeSkills(), QZSkillManager::SpiritTooShort)) {
  }
  const bool saves = skills.getCurInitiativesSkill().size() < QZSkillManager::kSlots;
  if (saves) return;
  using K = QZKarmaManager;
  const auto pourIsCheaper = [&] {
    const auto cost = static_cast<unsigned>(K::calculatePoulSpiritCost(hero().getSpiritPourGrade() + 1));
    return bag().equipedItem(QZEquipItem::KARMA_FIRST) && cost < skills.getLeastSpiritsRequiredToLearnPassiveSkill();
  };
  while (pourIsCheaper() ? K::poulSpirit().empty()
                         : learnCheapest(skills.getPassiveSkills(), QZSkillManager::CanLearn)) {
  }
}

/// Equips six matching pieces of karma: the last path of which the hero has all six, and the best piece of each kind.
/// Sells the other pieces.
void Outfitter::followPath() {
  constexpr int kPieces = QZEquipItem::KARMA_LAST - QZEquipItem::KARMA_FIRST + 1, kOpens = 35;
  constexpr unsigned kFirstPiece = 512101;
  if (hero().getLevel() < kOpens) return;
  if (!bag().equipedItem(QZEquipItem::KARMA_FIRST))
    for (unsigned i = 0; i < kPieces; ++i) bag().addItemToBag(kFirstPiece + i, 1, false, true);

  std::map<int, std::map<int, QZEquipItem*>> best;  // by path and kind
  const auto value = [](const QZEquipItem* piece) { return std::pair(piece->getGrade(), worth(*piece)); };
  const Bag::Items owned = bag().getOwnedItems();
  const auto forEachPiece = [&](const auto& deed) {
    for (const auto& item : owned)
      if (auto* piece = dynamic_cast<QZEquipItem*>(item.get()); piece &&
                                                                piece->getEquipType() >= QZEquipItem::KARMA_FIRST &&
                                                                piece->getEquipType() <= QZEquipItem::KARMA_LAST)
        deed(piece, best[QZEquipWrapper(piece).getEquipTaoismType()][piece->getEquipType()]);
  };
  forEachPiece([&](QZEquipItem* piece, QZEquipItem*& first) {
    if (!first || value(piece) > value(first)) first = piece;
  });
  const auto path = std::find_if(best.rbegin(), best.rend(), [](auto& one) { return one.second.size() == kPieces; });
  if (path == best.rend()) return;
  for (const auto& [kind, piece] : path->second)
    if (piece != bag().equipedItem(kind)) bag().equipItem(piece, false);
  forEachPiece([](QZEquipItem* piece, const QZEquipItem* first) {
    if (piece != first) bag().sellItemFromBag(piece);
  });
}

void Outfitter::feedArtifact() {
  using M = QZArtifactManager;
  constexpr int kHighest = 10;
  auto& artifact = hero().getRoleInfoDesc().getArtifact();
  for (int level = artifact.getArtifactLevel(); level <= kHighest; ++level) {
    for (const char* ball : QZArtifactObj::BALLS)
      if (const int most = M::preCalCompoundNum(ball, level); level > 1 && most) M::compoundSplitEx(ball, level, most);
    M::swallowSplit(artifact);
    if (!M::breakOut(artifact).empty()) return;
  }
}
