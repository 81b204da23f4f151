/*
 * Raises gear by one level with a chance that is rolled here, not by the server. After the
 * refusals, the result is determined first, because the price depends on it; then the ingredients
 * are taken, the piece is changed, and the exchange is committed with a request. The chance adds
 * up stones and rune, what earlier failures have left on the piece, and a temporary bonus by
 * level.
 */
#include "Classes/items/craft/enhance_manager.h"

#include <algorithm>

#include "Classes/account/hero_stats.h"
#include "Classes/account/role_data.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/bag/exchange.h"
#include "Classes/items/craft/refusal.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/enhancing.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "Classes/lib/random.h"

namespace {

constexpr std::string_view TAG_REQUEST_ENHANCE_ITEM = "REQUEST_ENHANCE_ITEM";

const RoleMember activity({.key = "enhanceactivity",
                           .beside = true,
                           .read =
                               [](const Json::Value& said) {
                                 return QZEnhanceManager::sharedManager()->handleEnhanceActivityRefresh(said);
                               },
                           .renewed = true});

template <class Condition>
bool anyStone(const Enhancing& what, Condition condition) {
  // Empty slots are skipped, so a condition that is always true asks whether there is a stone at
  // all.
  return std::any_of(what.stones.begin(), what.stones.end(),
                     [&](const auto& stone) { return stone && condition(stone->getDataID()); });
}

// The rows for stones and level use the piece, so the row that rejects a missing one has to stay
// on top.
const Refusal<const Enhancing&> kRefusals[] = {
    {[](const Enhancing& what) { return !what.piece; }, "请选择装备 "},
    {[](const Enhancing& what) { return !anyStone(what, [](int) { return true; }); }, "还没有添加强化石,不能强化！ "},
    {[](const Enhancing& what) {
       return !isLegend(what.piece) && anyStone(what, [](int id) { return !isEnhanceStone(id); });
     },
     "该装备使用琉璃石有些浪费噢！"},
    {[](const Enhancing& what) {
       return isLegend(what.piece) && anyStone(what, [](int id) { return !isColoredGlaze(id); });
     },
     "传说装备只能使用琉璃石进行强化！"},
    {[](const Enhancing& what) { return QZEnhanceManager::isEnhanceLevelExcess(getItemEnhanceLevel(what.piece)); },
     "强化等级达到上限！ "},
    {[](const Enhancing& what) { return bag().getSpirit() < getItemEnhanceSpiritCost(what.piece); }, "灵魂不足！ "},
};

}  // namespace

const std::vector<RequestType> QZEnhanceManager::kRequests = {
    {64, "enhanceitem", TAG_REQUEST_ENHANCE_ITEM, UserData | Saves, &QZEnhanceManager::enhanced},
};

// With a hero at level 50, a piece at 60 can still be raised to 61, but no further.
bool QZEnhanceManager::isEnhanceLevelExcess(int level) { return level > playerHero().getLevel() + 10; }

// --- Bonuses from the server

float QZEnhanceManager::getEnhanceActicityAddition(int level) const {
  const auto at = static_cast<size_t>(level);
  // An entry of 250 adds 2.5 percent; levels outside the list add nothing.
  return level < 0 || at >= activity_.size() ? 0 : static_cast<float>(activity_[at]) / 100;
}

bool QZEnhanceManager::handleEnhanceActivityRefresh(const Json::Value& said) {
  activityVersion_ = getIntValueFromJson(said["enhanceversion"], 0);
  // The new list replaces the old one entirely, since the position of an entry is the level it
  // applies to.
  activity_.clear();
  for (const Json::Value& addition : said["probability"]) activity_.emplace_back(getIntValueFromJson(addition, 0));
  return true;
}

// --- Attempts

float Enhancing::calculateEnhancePercent() const {
  float sum = 0;
  for (const auto& stone : stones)
    if (stone) sum += getStoneProbability(stone, getItemEnhanceLevel(piece));
  // The rune multiplies the sum: 40 percent becomes 48, or 50 for a legend.
  return !luckyRune ? sum : sum * (isLegend(piece) ? 1.25f : 1.2f);
}

/// Determines the result, without changing anything yet.
Enhanced QZEnhanceManager::attempt(const Enhancing& what) const {
  constexpr int kSafeLevel = 2;
  const int level = getItemEnhanceLevel(what.piece);
  const float fromStones = what.calculateEnhancePercent();
  const float chance = fromStones + what.piece->getRp() + getEnhanceActicityAddition(level);
  // A chance that doesn't exceed the hopeless percentage fails without a roll.
  if (chance > getHopelessPercent(what.piece) && qzChance() * 100 < chance)
    return {.piece = what.piece, .succeeded = true};

  // Levels up to 2 are never lost; from level 3 on, only the grace rune prevents it.
  Enhanced failed{.piece = what.piece, .demoted = level > kSafeLevel && !what.graceRune};
  if (!isLegend(what.piece)) {
    // Includes the lucky rune's share: 40 percent from the stones and rune leaves 12 for the next
    // attempt.
    failed.rpGained = .3f * fromStones;
  } else {
    for (const auto& stone : what.stones)
      if (stone) failed.rpGained += .1f * getStoneProbability(stone, level - failed.demoted);
  }
  return failed;
}

std::string QZEnhanceManager::enhance(Node& board, const Enhancing& what, Callback<Enhanced> done) {
  if (const char* why = refusalOf(kRefusals, what)) return why;
  Gear* piece = what.piece;
  const Enhanced result = what.isRehearsal ? Enhanced{.piece = what.piece, .succeeded = true} : attempt(what);
  // after the loss of a level, the price is that of the lower level
  const Ref<Gear> paidFor = result.demoted ? enhanceToNew(piece, -1) : piece;

  Exchange exchange;
  // The exchange has to remember the piece before _enhance_impl changes it, or there would be no
  // state to return to.
  exchange.improves(piece).pays(ID_REWARD_SPIRIT_, getItemEnhanceSpiritCost(paidFor));
  for (const auto& thing : {what.stones[0], what.stones[1], what.stones[2], what.luckyRune, what.graceRune})
    if (thing) exchange.gives(thing);
  if (!exchange.take()) return exchange.lack();

  if (result.succeeded || result.demoted) _enhance_impl(piece, result.succeeded ? 1 : -1);
  // A success uses up the gathered bonus; a failure adds to it.
  piece->setRp(result.succeeded ? 0 : piece->getRp() + result.rpGained);
  bag().itemImproved(piece);
  // A rehearsal still takes the ingredients and changes the piece, but reports at once and commits
  // nothing.
  if (what.isRehearsal) return done(result), "";
  const auto answered = [done, result](bool holds) {
    if (holds) done(result);
  };
  exchange.commit(board, answered, [this] {
    savedGame().setSaveFlag(SavedGame::SAVE_FLAG(-1));  // this request uploads all parts
    return sendRequest(TAG_REQUEST_ENHANCE_ITEM, {{"enhanceversion", getEnhanceActivityVersion()}});
  });
  return {};
}
