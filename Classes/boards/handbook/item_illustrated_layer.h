#pragma once
#include "Classes/boards/item_window/item_info_layer.h"

class QZItemIllustrated;

/// The handbook's page about a piece of equipment: what it can have, where it comes from, with the way there, and how
/// the player's hero would look in it.
class QZItemIllustratedLayer : public QZItemInfoLayer {
 public:
  static QZItemIllustratedLayer* create(Point origin, QZItem* entry) {
    return make<QZItemIllustratedLayer>(origin, entry);
  }
  using QZItemInfoLayer::init;
  bool init(Point origin, QZItem* entry);
  Size viewSize() const override;
  void renderBlocks() override;

 private:
  Node* nameBlock(const QZBlockParam& param) const;
  Node* originBlock(const QZBlockParam& param);
  Node* heroWearingIt(float height) const;

  Ref<QZItem> piece_;  // one of those that it is about
  bool suitsHero_ = false;
};
