#pragma once
#include <span>

#include "Classes/boards/item_window/item_info_layer.h"

/// A kind of block in the item window. Its height depends on its content; a block without content is left out.
struct ItemBlock {
  using Suits = bool (*)(QZItem& item, QZItem* compared);

  QZItemInfoLayer::BLOCK_TYPE type;
  int key;  ///< sort key in the default window; 0: not shown by default
  bool hasSplitLine;
  Node* (*draw)(const QZBlockParam&);
  Suits suits = nullptr;  ///< whether there is anything to show; null: for all items
  Suits usual = nullptr;  ///< whether the default window contains it; null: always
};
std::span<const ItemBlock> itemBlocks();

// attribute_blocks.cpp
Node* magicAttributeBlockCreator(const QZBlockParam& param);
Node* attributeBlockCreator(const QZBlockParam& param);
Node* attributeRangeBlockCreator(const QZBlockParam& param);

// pet_blocks.cpp
bool isPetItem(QZItem& item, QZItem* compared);
Node* petNameBlockCreator(const QZBlockParam& param);
Node* petAttributeBlockCreator(const QZBlockParam& param);
Node* petSkillBlockCreator(const QZBlockParam& param);
