#pragma once
#include "Classes/ui/menus/info_blocks.h"

/// The context menu beside a person in a list: what one can do with him. It reports the tags of its buttons and stays
/// open.
///   menu->addBlock(QZCommonPopMenuLayer::BLOCK_PRIVATE_CHAT), menu->addBlock(QZCommonPopMenuLayer::BLOCK_DELETE);
///   menu->renderBlocks();
class QZCommonPopMenuLayer : public InfoBlocks {
 public:
  /// Each button's tag is one more.
  enum BLOCK_TYPE : int {
    BLOCK_LEAVE,
    BLOCK_PROMOTE,
    BLOCK_DEMOTE,
    BLOCK_KICK_OUT,
    BLOCK_PRIVATE_CHAT,
    BLOCK_POPULARITY,
    BLOCK_SPAR,
    BLOCK_DELETE,
    BLOCK_FRIEND,  ///< he becomes one
    BLOCK_JOIN     ///< his guild
  };

  /// The place on the screen beside which it opens.
  static QZCommonPopMenuLayer* create(Point origin) { return make<QZCommonPopMenuLayer>(origin); }

  using InfoBlocks::addBlock;
  /// False also when there is no such type.
  bool addBlock(BLOCK_TYPE type) { return addBlock(type, type); }
  bool addBlock(int key, BLOCK_TYPE type);

 private:
  void buttonTouched(Object* item);
};
