/*
 * Turns fragments from the bag into higher fragments, feeds them to an artifact's balls, and
 * raises the artifact's level once the balls are full. Each of these actions first checks its
 * conditions and returns a text if one fails. Composing and feeding collect what they take in an
 * Exchange and go on only if it succeeds. Feeding and breaking out then change the artifact and
 * mark the role for saving.
 */
#include "Classes/items/artifact/artifact_manager.h"

#include <algorithm>
#include <cmath>

#include "Classes/app/game_states.h"
#include "Classes/data/data_manager.h"
#include "Classes/items/bag/exchange.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/items/craft/refusal.h"
#include "Classes/lib/account_interfaces.h"

namespace {

using Artifact = QZArtifactObj;
using Manager = QZArtifactManager;

bool isInLevel() { return gameStates().getState() == GameStates::STATE_BATTLE; }

int amountOf(std::string_view key, int level) {
  // The limit keeps a later multiplication by SPLITS_FOR_ONE within the range of int.
  const unsigned amount = getAmountInBag(bag().getArtifactChipID(key, level));
  return static_cast<int>(std::min<unsigned>(amount, INT_MAX / Manager::SPLITS_FOR_ONE));
}

/// Returns the fragments from which `count` fragments of this level can be made. Fragments of lower levels only replace
/// missing ones.
Manager::Splits materialsFor(std::string_view key, int level, int count) {
  // Walks down from the next lower level and passes on what is missing. For 2 fragments of level
  // 3, 6 of level 2 are needed; with only 4 there, the missing 2 are made from 6 of level 1.
  Manager::Splits materials;
  while (--level > 0 && count > 0) {
    const int needed = count * Manager::SPLITS_FOR_ONE, some = std::min(needed, amountOf(key, level));
    if (some) materials[bag().getArtifactChipID(key, level)] = static_cast<unsigned>(some);
    count = needed - some;
  }
  return materials;
}

float roomIn(const Artifact& artifact, const char* ball) {
  return artifact.getAttribute(ball, Artifact::ARTIFACT_ATTR_LIMIT) -
         artifact.getAttribute(ball, Artifact::ARTIFACT_ATTR_EXP);
}

}  // namespace

// --- Composing fragments

int Manager::preCalCompoundNum(std::string_view key, int level) {
  int made = 0;
  // Carries whole results upwards. With 7 fragments of level 1 and 4 of level 2, level 3 gets 7 /
  // 3 = 2 and then (4 + 2) / 3 = 2.
  for (int lower = 1; lower < level; ++lower) made = (amountOf(key, lower) + made) / SPLITS_FOR_ONE;
  return made;
}

std::string Manager::compoundSplitEx(std::string_view key, int level, int count, Splits* used) {
  if (isInLevel()) return "关卡中不能合成碎片";
  QZItem* made = createItemByID(bag().getArtifactChipID(key, level));
  // A count within this limit can be covered completely, so materialsFor needs no check for a
  // remainder.
  const int most = preCalCompoundNum(key, level);
  if (!made || most <= 0 || count > most) return "合成材料不足~";
  if (count <= 0) return "请选择合成数量~";
  made->setAmount(static_cast<unsigned>(count));
  const Splits materials = materialsFor(key, level, count);
  Exchange exchange;
  for (const auto& [id, amount] : materials) exchange.gives(id, amount);
  exchange.brings(made);
  if (bag().isBagOverflow() || !exchange.take()) return "背包已满，无法进行合成";
  if (used) *used = materials;
  return "";
}

// --- Feeding the artifact

std::string Manager::swallowSplit(Artifact& artifact) {
  if (isInLevel()) return "关卡中不能吞噬";
  const int level = artifact.getArtifactLevel();
  const auto& balls = Artifact::BALLS;
  if (std::none_of(balls.begin(), balls.end(), [=](auto* ball) { return amountOf(ball, level) > 0; }))
    return "碎片数量不足，请补充";
  if (canBreakOut(artifact)) return "能量球已满~";

  Exchange exchange;
  // The gains wait here until the exchange has succeeded, so a failed one leaves the balls as they
  // were.
  std::map<const char*, float> gains;
  for (const char* ball : balls) {
    const int id = bag().getArtifactChipID(ball, level);
    const auto* record = gameData().findData<QZItemData>(static_cast<unsigned>(id));
    const float worth = record ? record->effect_for_split.raw() : 0, room = roomIn(artifact, ball);
    if (worth <= 0 || room <= 0) continue;
    // Rounds up, so that the last fragment can fill the ball: a room of 25 with fragments worth 10
    // takes 3 of them. setExp cuts off the surplus of 5.
    const float some = std::min(std::ceil(room / worth), static_cast<float>(amountOf(ball, level)));
    if (some <= 0) continue;
    exchange.gives(id, static_cast<unsigned>(some));
    gains[ball] = some * worth;
  }
  if (gains.empty() || !exchange.take()) return "没有可吞噬的能量球噢~";
  for (const auto& [ball, gain] : gains)
    artifact.setExp(ball, artifact.getAttribute(ball, Artifact::ARTIFACT_ATTR_EXP) + gain);
  savedGame().setSaveFlag(SavedGame::SAVE_ROLE);
  return "";
}

// --- The next level

bool Manager::canBreakOut(const Artifact& artifact) {
  return std::all_of(Artifact::BALLS.begin(), Artifact::BALLS.end(),
                     [&](const char* ball) { return roomIn(artifact, ball) <= 0; });
}

std::string Manager::breakOut(Artifact& artifact) {
  constexpr Refusal<const Artifact&> kRefusals[] = {
      {[](const Artifact& one) { return !canBreakOut(one); }, "需要五个能量球填充到满才能突破~"},
      {[](const Artifact& one) { return one.getArtifactLevel() >= Artifact::MAX_LEVEL; }, "您的灵物已强大到无法突破"},
      {[](const Artifact&) { return isInLevel(); }, "关卡中不能突破"}};
  if (const char* why = refusalOf(kRefusals, artifact)) return why;
  // Emptying the balls costs the hero nothing, because the new level counts the old capacity among
  // the past limits.
  artifact.setArtifactLevel(artifact.getArtifactLevel() + 1);
  for (const char* ball : Artifact::BALLS) artifact.setExp(ball, 0);
  savedGame().setSaveFlag(SavedGame::SAVE_ROLE);
  return "";
}
