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
  const QZGameSceneProtocol* scene = gameStates().currentGameScene();
  if (scene && !scene->isPetAllowed()) return tell("轮回长廊中不允许出战宠物噢！");
  pets().setOnFightPet(pet);
}

void rest(Node&, Pet*) { pets().restOnFightPet(); }

void heal(Node& board, Pet* pet, int pill, std::string_view whyNot) {
  getAmountInBag(pill) > 0 ? pets().feed(board, pet, pill, {}) : tell(whyNot);
}
void revive(Node& board, Pet* pet) { heal(board, pet, ID_PET_REVIVAL_PILL_, "您还没有还魂丹哦，亲."); }
void prolongLife(Node& board, Pet* pet) { heal(board, pet, ID_PET_LIFE_PILL_, "您还没有延寿丹哦，亲."); }

constexpr struct {
  Pet::TameState state;
  PetDeed deed;
} kDeeds[] = {{Pet::FIGHTING, {"btn_text_rest_ver2.png", rest}},
              {Pet::BADLY_HURT, {"btn_text_revive_ver2.png", revive}},
              {Pet::DEAD, {"btn_text_life_extension_ver2.png", prolongLife}},
              {Pet::RESTING, {"btn_text_fight_ver2.png", fight}}};

}  // namespace

const PetDeed& petDeed(const Pet& pet) {
  const auto row = std::find_if(std::begin(kDeeds), std::prev(std::end(kDeeds)),
                                [&](auto& one) { return one.state == pet.getTameState(); });
  return row->deed;
}

void feedOrBuy(Node& board, Pet* pet, int food) {
  std::string why;
  if (!pets().isItemCanBeFeedToPet(pet, food, &why)) return tell(why);
  getAmountInBag(food) > 0 ? pets().feed(board, pet, food, {}) : quickBuy(board, food);
}

void askToSetFree(Pet* pet) {
  confirm("确定要放生你的宠物么？", [held = Ref<Pet>(pet)] { pets().freePet(held); });
}
