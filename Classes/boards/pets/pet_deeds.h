#pragma once
namespace engine {
class Node;
}
class Pet;

/// The action of a pet's main button. It depends on the pet's state: to fight, to rest, or to be healed.
struct PetDeed {
  const char* title;                            ///< picture on the button
  void (*work)(engine::Node& board, Pet* pet);  ///< shows a tip if the action isn't possible
};
const PetDeed& petDeed(const Pet& pet);

/// Feeds the pet, or offers to buy the food if the player has none.
void feedOrBuy(engine::Node& board, Pet* pet, int food);

/// Asks for confirmation, then releases the pet.
void askToSetFree(Pet* pet);
