#pragma once
#include <map>

#include "Classes/lib/property.h"
#include "Classes/ui/windows/wnd_layer_delegate.h"
#include "engine/stage/layer.h"

class QZInfoLayer;

/// The small menu beside a person in a list: what one can do with him. It reports the tags of its buttons and stays
/// open; a tap elsewhere closes it, which reports 0.
///   menu->addBlock(QZCommonPopMenuLayer::BLOCK_PRIVATE_CHAT), menu->addBlock(QZCommonPopMenuLayer::BLOCK_DELETE);
///   menu->renderBlocks();
class QZCommonPopMenuLayer : public Layer, public QZWndLayerDelegate {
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
    BLOCK_DELETE
  };

  /// The place on the screen beside which it opens.
  static QZCommonPopMenuLayer* create(Point origin) { return make<QZCommonPopMenuLayer>(origin); }
  using Layer::init;
  bool init(Point origin);

  /// They stand in the order of their keys. False when there is one with that key, or no such type.
  bool addBlock(BLOCK_TYPE type) { return addBlock(type, type); }
  bool addBlock(int key, BLOCK_TYPE type);
  bool addBlock(int key, Node* block);  ///< any node, as high as its content
  Size viewSize() const;
  void renderBlocks();

  QZ_PROPERTY(Weak<QZWndLayerDelegate>, getWndDelegate, setWndDelegate);
  void wndWillBeRemoved(Layer* info) override;

 private:
  void buttonTouched(Object* item);
  void report(int tag);

  Point origin_;
  std::map<int, Ref<Node>> blocks_;
  Ref<QZInfoLayer> infoLayer_;
};
