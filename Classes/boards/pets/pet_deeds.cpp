/*
 * Chooses what a pet's main button does in each state of the pet, and carries out feeding and
 * release. petDeed picks a row from a table; its actions to revive a pet and prolong its life are
 * calls of feedOrBuy with a fixed item, so they share its checks and its offer to buy. Where the
 * player is asked first, the work runs later in a callback, which holds the pet by a Ref.
 */
#include "Classes/boards/pets/pet_deeds.h"

#include <algorithm>

#include "Classes/app/game_states.h"
#include "Classes/boards/stores/buy_window.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/lib/item_ids.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/windows/answer.h"
#include "Classes/world/field/game_scene_protocol.h"

using namespace ui;

namespace {

void fight(Node&, Pet* pet) {
  // Without a current scene there is nothing to forbid the fight, so the pet is chosen.
  const QZGameSceneProtocol* scene = gameStates().currentGameScene();
  if (scene && !scene->isPetAllowed()) return showTip("轮回长廊中不允许出战宠物噢！");
  pets().setOnFightPet(pet);
}

void rest(Node&, Pet*) { pets().restOnFightPet(); }

void revive(Node& board, Pet* pet) { feedOrBuy(board, pet, ID_PET_REVIVAL_PILL_); }
void prolongLife(Node& board, Pet* pet) { feedOrBuy(board, pet, ID_PET_LIFE_PILL_); }

constexpr struct {
  Pet::TameState state;
  PetDeed deed;
} kDeeds[] = {{Pet::FIGHTING, {"btn_text_rest_ver2.png", rest}},
              {Pet::BADLY_HURT, {"btn_text_revive_ver2.png", revive}},
              {Pet::DEAD, {"btn_text_life_extension_ver2.png", prolongLife}},
              {Pet::RESTING, {"btn_text_fight_ver2.png", fight}}};

/// Returns the level of a pet after it has eaten. Youth pills lower it.
int levelAfter(const Pet& pet, int food) {
  // Other food leaves the level as it is, so feedOrBuy sees no loss and doesn't ask.
  if (food != ID_PET_YOUTH_PILL_ && food != ID_PET_SECOND_YOUTH_PILL_) return pet.getLevel();
  return pet.getStage() < Pet::LAST_STAGE ? 1 : Pet::LEVEL_OF_LAST_STAGE;
}

}  // namespace

const PetDeed& petDeed(const Pet& pet) {
  // The search stops before the last row, so a state that the first rows don't name gets the last
  // one, to fight, and `row` can always be read.
  const auto row = std::find_if(std::begin(kDeeds), std::prev(std::end(kDeeds)),
                                [&](auto& one) { return one.state == pet.getTameState(); });
  return row->deed;
}

void feedOrBuy(Node& board, Pet* pet, int food) {
  std::string why;
  // This comes before the look into the bag, so that the player isn't offered food that the pet
  // can't eat.
  if (!pets().isItemCanBeFeedToPet(pet, food, &why)) return showTip(why);
  if (!getAmountInBag(food)) return quickBuy(board, food);
  const auto feed = [&board, held = Ref<Pet>(pet), food] { pets().feed(board, held, food, {}); };
  const int now = pet->getLevel(), then = levelAfter(*pet, food);
  // Asks only if levels would be lost: from level 30 to 1 it does, while a pet at level 1 eats a
  // youth pill at once.
  if (then >= now) return feed();
  confirm(board, pet->getName() + "会从" + std::to_string(now) + "级回到" + std::to_string(then) + "级，确定要还童吗？",
          feed);
}

void askToSetFree(Pet* pet) {
  confirm("确定要放生你的宠物么？", [held = Ref<Pet>(pet)] { pets().freePet(held); });
}
