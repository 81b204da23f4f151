#pragma once
#include <span>

#include "Classes/boards/item_window/item_info_layer.h"

/// One kind of block of the item window. It is as high as what it draws; one that draws nothing isn't there.
struct ItemBlock {
  using Suits = bool (*)(QZItem& item, QZItem* compared);

  QZItemInfoLayer::BLOCK_TYPE type;
  int key;  ///< its place in the usual window; 0 = only where a board adds it
  bool hasSplitLine;
  Node* (*draw)(const QZBlockParam&);
  Suits suits = nullptr;  ///< whether there is anything to say; null = about all items
  Suits usual = nullptr;  ///< whether the usual window says it; null = always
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
