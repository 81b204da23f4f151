/*
 * Keeps one plate per tag on a cell: the first text creates it, later ones reuse and resize it,
 * and empty words only hide it.
 */
#include "Classes/boards/items/word_plate.h"

using namespace ui;

void WordPlate::write(Node& cell, const std::string& words) const {
  constexpr int kWords = 0;
  Node* there = cell.getChildByTag(tag);
  if (there) there->setVisible(!words.empty());
  if (words.empty()) return;
  if (!there) {
    there = frame ? patch(frame) : Node::create();
    lay(*there, {{text(words, {size, color}), at(kCentre), kWords}});
  }
  auto* label = static_cast<Label*>(there->getChildByTag(kWords));
  label->setString(words);
  // Measured after setString(), as the plate's width follows the new text.
  const Size own = label->getContentSize();
  if (auto* plate = dynamic_cast<QZScale9Sprite*>(there))
    plate->setPreferredSize({own.width + room, plate->getContentSize().height});
  else
    there->setContentSize({own.width + room, own.height});
  lay(*there, {{label, at(kCentre)}});
  lay(cell, {{there, place, tag, tag}});
}
