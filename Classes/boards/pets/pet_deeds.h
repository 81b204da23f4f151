#pragma once
namespace engine {
class Node;
}
class Pet;

/// What the player can do for a pet as it is: send it into the fight, let it rest, or heal it.
struct PetDeed {
  const char* title;                            ///< of its button
  void (*work)(engine::Node& board, Pet* pet);  ///< he reads why it can't be done
};
const PetDeed& petDeed(const Pet& pet);

/// Feeds it, or lets the player buy what he hasn't got.
void feedOrBuy(engine::Node& board, Pet* pet, int food);

/// Asks whether he means it.
void askToSetFree(Pet* pet);
