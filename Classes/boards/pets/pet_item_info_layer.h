#pragma once
#include "Classes/boards/item_window/item_info_layer.h"

/// A window with all details of a pet, which may belong to another player: its values, gear, pills and skills.
///   auto* window = QZPetItemInfoLayer::create(place, QZPetItem::create(pet));
///   for (const auto block : {QZPetItemInfoLayer::NAME, QZPetItemInfoLayer::ATTRIBUTES}) window->addBlock(block);
///   window->renderBlocks();
class QZPetItemInfoLayer : public QZItemInfoLayer {
 public:
  /// The window's blocks, from the top.
  enum PET_ITEM_BLOCK_TYPE : int { TALENT = 0, NAME = 1, ATTRIBUTES = 2, QUALIFICATIONS = 3, SKILLS = 4 };

  /// Returns null without a pet.
  static QZPetItemInfoLayer* create(Point origin, QZItem* pet) { return make<QZPetItemInfoLayer>(origin, pet); }
  bool init(Point origin, QZItem* item, QZItem* compareItem = nullptr) override;
  bool addBlock(PET_ITEM_BLOCK_TYPE type);  ///< returns false if the window has the block already
};

/// Opens the window in the middle of the screen, with all blocks but TALENT. Returns false if `pet` isn't a pet.
bool describePet(Node& board, QZItem* pet);
