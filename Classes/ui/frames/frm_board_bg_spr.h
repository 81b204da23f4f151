#pragma once
#include "Classes/pictures/sprite.h"

/// The stone frame around a board's content. Its corners keep their size, edges and centre are stretched.
class QZFrmBoardBgSpr : public QZSprite {
 public:
  static QZFrmBoardBgSpr* create(Size size) { return make<QZFrmBoardBgSpr>(size); }
  using QZSprite::init;
  bool init(Size size);

  /// A size that is too small for the corners is increased.
  virtual void setPreferredSize(Size size);
  virtual void drawFrmBoardBg(Size size);

 protected:
  /// Removes the old pieces, and returns an empty node of this size behind all children.
  Node& clearPieces(Size size);

 private:
  Ref<Node> frameNode_;
};

/// The wooden frame. It has one picture for corners and one for edges, which are rotated.
class QZWoodFrmBoardBgSpr : public QZFrmBoardBgSpr {
 public:
  static QZWoodFrmBoardBgSpr* create(Size size) { return make<QZWoodFrmBoardBgSpr>(size); }
  void drawFrmBoardBg(Size size) override;
};

class QZSimpleWoodFrmBoardBgSpr : public QZFrmBoardBgSpr {
 public:
  static QZSimpleWoodFrmBoardBgSpr* create(Size size) { return make<QZSimpleWoodFrmBoardBgSpr>(size); }
  void drawFrmBoardBg(Size size) override;
};
