#pragma once
#include <string_view>

#include "Classes/paying/store_manager.h"
#include "engine/stage/node.h"
#include "engine/text/label.h"

class Pet;

/// An offer to replace a pet's comprehension, bone level and spirit power with random values, or its skills with random
/// ones. It takes a pill, or points if the player has none.
class ResetOffer : public Node {
 public:
  struct Kind {
    int pill;
    QZStoreManager::PURCHASE_DIRECTLY_TYPE service;
    std::string_view title;              ///< picture on the button
    std::string_view byPill, forPoints;  ///< questions to the player, the second with %s for the price
    std::string_view left;               ///< text before the number of pills
  };
  static const Kind kAttributes, kSkills;
  static constexpr int kButton = 7;

  static ResetOffer* create(const Kind& kind) { return make<ResetOffer>(kind); }
  using Node::init;
  bool init(const Kind& kind);
  void show(Pet* pet);

 private:
  void ask(Object*);

  const Kind* kind_ = nullptr;
  Weak<Pet> pet_;
  Ref<Label> left_;
};
