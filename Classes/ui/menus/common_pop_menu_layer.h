#pragma once
#include "Classes/ui/menus/info_blocks.h"

/// A context menu for another player in a list. It reports the tags of its buttons, and stays open.
///   menu->addBlock(QZCommonPopMenuLayer::BLOCK_PRIVATE_CHAT), menu->addBlock(QZCommonPopMenuLayer::BLOCK_DELETE);
///   menu->renderBlocks();
class QZCommonPopMenuLayer : public InfoBlocks {
 public:
  /// The tag of each button is this value plus one.
  enum BLOCK_TYPE : int {
    BLOCK_LEAVE,
    BLOCK_PROMOTE,
    BLOCK_DEMOTE,
    BLOCK_KICK_OUT,
    BLOCK_PRIVATE_CHAT,
    BLOCK_POPULARITY,
    BLOCK_SPAR,
    BLOCK_DELETE,
    BLOCK_FRIEND,  ///< adds the other player to the friends
    BLOCK_JOIN     ///< applies to the other player's guild
  };

  /// `origin` is the position on the screen beside which the menu opens.
  static QZCommonPopMenuLayer* create(Point origin) { return make<QZCommonPopMenuLayer>(origin); }

  using InfoBlocks::addBlock;
  /// Returns false if the key is taken, or if there is no such type.
  bool addBlock(BLOCK_TYPE type) { return addBlock(type, type); }
  bool addBlock(int key, BLOCK_TYPE type);

 private:
  void buttonTouched(Object* item);
};
