#pragma once
#include <map>

#include "Classes/ui/menus/info_layer.h"

/// A panel of blocks, one below the other, beside the place that the player has tapped: what explains an item or a
/// currency, or says what can be done with a person. A tap elsewhere closes it, which reports 0.
class InfoBlocks : public Layer, public QZWndLayerDelegate {
 public:
  using Layer::init;
  virtual bool init(Point origin);

  /// They stand in the order of their keys, as high as their content. False when there is one with that key. A split
  /// line lies above the block, unless that is the first.
  bool addBlock(int key, Node* block, bool splitLine = false);
  void setOrignPosition(Point place) { origin_ = place; }
  virtual Size viewSize() const;
  /// How much of that stays in sight at its lower end, where buttons are.
  virtual float footHeight() const { return 0; }
  /// Shows them, anew if it has already.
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
