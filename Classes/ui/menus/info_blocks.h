#pragma once
#include <map>

#include "Classes/ui/menus/info_layer.h"

/// A panel with blocks below each other, beside the position that the player has tapped. It explains an item or a
/// currency, or shows what can be done with another player. A tap elsewhere closes it, and its delegate gets tag 0.
class InfoBlocks : public Layer, public QZWndLayerDelegate {
 public:
  using Layer::init;
  virtual bool init(Point origin);

  /// Adds a block. Blocks are sorted by key and as high as their content. Returns false if the key is taken.
  /// `splitLine`: a line is drawn above the block, unless it is the first.
  bool addBlock(int key, Node* block, bool splitLine = false);
  void setOrignPosition(Point place) { origin_ = place; }
  virtual Size viewSize() const;
  /// Returns the height of the part at the bottom that never scrolls, since it contains buttons.
  virtual float footHeight() const { return 0; }
  /// Shows the blocks, also again after a change.
  virtual void renderBlocks();

  QZInfoLayer* getInfoContainer() const { return infoLayer_; }  ///< null before `renderBlocks`
  QZ_PROPERTY(Weak<QZWndLayerDelegate>, getWndDelegate, setWndDelegate);
  void wndWillBeRemoved(Layer* info) override;

 protected:
  void report(int tag);
  void clearBlocks();
  static void drawLine(Node& panel, float y);

 private:
  struct Block {
    Ref<Node> node;
    bool splitLine;
  };

  Point origin_;
  std::map<int, Block> blocks_;
  Ref<QZInfoLayer> infoLayer_;
};
