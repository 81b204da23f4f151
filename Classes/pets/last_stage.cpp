/*
 * Trades items from the bag for changes to a pet. Each method returns a text for the player if it
 * refuses, and an empty one if it went through. Where a `done` is passed, the exchange is
 * committed with it, and its outcome comes later through that callback.
 */
#include "Classes/app/game_states.h"
#include "Classes/data/data_manager.h"
#include "Classes/items/bag/exchange.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/ui/layout/ask.h"

// The evolution to the last stage, and what only such a pet can have: nirvana pills and skills from books.

std::string QZPetManager::superEvolve(Node& board, Pet* pet, const std::vector<int>& pills, Callback<bool> done) {
  if (!owns(pet)) return "请选择一只宠物 ";
  Exchange step;
  // 0 is an empty place for a pill and costs nothing.
  for (const int pill : pills) step.gives(pill, pill ? 1 : 0);
  // Must be taken before superEvolution, which changes the pet at once; afterwards the old state
  // would be lost.
  const auto back = pet->wayBack();
  switch (pet->superEvolution(pills)) {
    case Pet::LEVEL_TOO_LOW:
      return "宠物等级不够60级，无法超进化 ";
    case Pet::NO_PILLS:
      return "请至少选择一颗涅槃丹";
    case Pet::STAGE_TOO_LOW:
      return "宠物达到三阶才能超进化 ";
    case Pet::NEVER:
      return "该宠物已无法进阶";
    case Pet::EVOLVED:
      break;
  }
  // The pet has already evolved here. If the pills can't be taken, `back` undoes that before the
  // reason is returned.
  if (!step.changes(back).take()) return back(), step.lack();
  step.commit(board, std::move(done));
  return "";
}

std::string QZPetManager::eatPill(Pet* pet, int pill, int slot) {
  std::string why;
  if (!owns(pet)) return "请选择宠物";
  if (!getAmountInBag(pill)) return "当前还没有涅槃丹";
  // The pill is taken only after the pet has accepted it, so a refusal costs nothing.
  if (!pet->feedPillToPet(pill, slot, &why)) return why;
  Exchange meal;
  meal.gives(pill, 1).take();
  return "";
}

std::string QZPetManager::learnFrom(Node& board, Pet* pet, int book, Callback<bool> done) {
  if (gameStates().getState() == GameStates::STATE_BATTLE) return "关卡中不能学习技能";
  if (!book) return "请先选择技能书！";
  if (!owns(pet)) return "还没有宠物，无法学习技能噢！";
  if (pet->getStage() < Pet::LAST_STAGE) return "超进化宠物才能够学习技能噢！";
  const auto* record = gameData().getData<QZItemData>(static_cast<unsigned>(book));
  if (!record) return "技能书数据错误，请联系客服";
  const auto skill = static_cast<int>(record->gainable_amount);
  std::string text;
  if (!pet->canLearnPassiveSkill(skill, &text)) return text;
  Exchange lesson;
  if (!lesson.gives(book, 1).changes(pet->wayBack()).take()) return lesson.lack();
  pet->learnPassiveSkill(skill, &text);
  // `text` is captured after learnPassiveSkill had the chance to write to it, and the player sees
  // it only if the exchange holds.
  lesson.commit(board, [text, done](bool holds) {
    if (holds) ui::showRefusal(text);
    done(holds);
  });
  return "";
}
