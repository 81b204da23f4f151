#pragma once
#include "Classes/pictures/sprite.h"

/// The stone frame around a board's content, of any size: its corners stay as drawn, edges and middle stretch.
class QZFrmBoardBgSpr : public QZSprite {
 public:
  static QZFrmBoardBgSpr* create(Size size) { return make<QZFrmBoardBgSpr>(size); }
  using QZSprite::init;
  bool init(Size size);

  /// One too small for its corners becomes as large as they are.
  virtual void setPreferredSize(Size size);
  virtual void drawFrmBoardBg(Size size);

 protected:
  /// An empty node of that size behind everything, in place of the old pieces.
  Node& clearPieces(Size size);

 private:
  Ref<Node> frameNode_;
};

/// The wooden frame, of one corner and one edge that are turned for the others.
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
