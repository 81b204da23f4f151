#pragma once
#include "Classes/pictures/sprite.h"

/// The background of a whole board.
class QZBackgroundSpr : public QZSprite {
 public:
  static QZBackgroundSpr* create() { return make<QZBackgroundSpr>(); }
  bool init() override;
};

/// The background of a window.
class QZWndBgSpr : public QZSprite {
 public:
  static QZWndBgSpr* create(Size size) { return make<QZWndBgSpr>(size); }
  using QZSprite::init;
  bool init(Size size);
};

/// The golden background of boards for rewards and shops.
class QZGoldBackgroundSpr : public QZSprite {
 public:
  static QZGoldBackgroundSpr* create() { return make<QZGoldBackgroundSpr>(); }
  bool init() override;
};

/// The game's name in front of slowly turning rays.
class QZLogoSpr : public QZSprite {
 public:
  static QZLogoSpr* create() { return make<QZLogoSpr>(); }
  bool init() override;
};

namespace ui {
/// Creates the title of a board, between two ribbons.
QZSprite* betweenRibbons(std::string_view title);
}  // namespace ui
