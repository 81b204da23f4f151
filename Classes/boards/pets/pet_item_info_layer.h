#pragma once
#include "Classes/boards/item_window/item_info_layer.h"

/// Tells all about a pet, also about somebody else's: what it is worth, what it wears, eats and casts.
///   auto* window = QZPetItemInfoLayer::create(place, QZPetItem::create(pet));
///   for (const auto block : {QZPetItemInfoLayer::NAME, QZPetItemInfoLayer::ATTRIBUTES}) window->addBlock(block);
///   window->renderBlocks();
class QZPetItemInfoLayer : public QZItemInfoLayer {
 public:
  /// They stand in this order.
  enum PET_ITEM_BLOCK_TYPE : int { TALENT = 0, NAME = 1, ATTRIBUTES = 2, QUALIFICATIONS = 3, SKILLS = 4 };

  /// Null without a pet.
  static QZPetItemInfoLayer* create(Point origin, QZItem* pet) { return make<QZPetItemInfoLayer>(origin, pet); }
  bool init(Point origin, QZItem* item, QZItem* compareItem = nullptr) override;
  bool addBlock(PET_ITEM_BLOCK_TYPE type);  ///< false when it is there already
};

/// All about it, in the middle of the screen; all but its talent. False when that is no pet.
bool describePet(Node& board, QZItem* pet);
