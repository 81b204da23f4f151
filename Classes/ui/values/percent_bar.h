#pragma once
#include "Classes/pictures/sprite.h"

class QZScale9Sprite;

/// A progress bar: the front picture is stretched over the background.
class QZPercentBar : public QZSprite {
 public:
  static constexpr std::string_view kBackground = "lab_percent_bg_ver2.png", kFront = "lab_exp_top_ver2.png";

  static QZPercentBar* createWithSpriteBg(Size size, std::string_view background = kBackground,
                                          std::string_view front = kFront);
  /// Return null if there is no background.
  static QZPercentBar* createWithNodeBg(Size size, Node* background, std::string_view front = kFront);
  static QZPercentBar* createWithNode(Size size, Node* background, QZScale9Sprite* front);

  void setPercent(float percent);  ///< from 0 to 1
  Size getBgContentSize() const { return background_->getContentSize(); }
  void setTopImgOffset(Point offset);  ///< moves the front picture by this offset
  void setFgPreferedSize(Size size);

 private:
  bool initWithNode(Size size, Node* background, QZScale9Sprite* front);

  Size barSize_;
  Ref<Node> background_;
  Ref<QZScale9Sprite> front_;
};
