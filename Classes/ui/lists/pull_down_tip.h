#pragma once
#include <string>

#include "Classes/pictures/stroked_label_ttf.h"

/// The hint beyond the end of a list: how to pull, and, with the arrow turned round, what happens after letting go.
class QZPullDownTip : public Node {
 public:
  static QZPullDownTip* create() { return make<QZPullDownTip>(); }
  bool init() override;
  bool hasColor() const override { return true; }

  /// The direction of the arrow at first, in degrees from "down".
  void setBaseRotation(float degrees);
  void setTexts(std::string_view defaultText, std::string_view pullDownText);
  void setLabelOffset(Point offset);
  void setStyle(Color color, float fontSize, bool stroke, Color strokeColor);

  void setArmed(bool armed);
  /// Returns whether letting go will trigger the action. The text says so then.
  bool isArmed() const { return armed_; }

 private:
  void showText();
  void layOut();

  Ref<QZStrokedLabelTTF> label_, arrow_;
  std::string texts_[2]{"下拉刷新", "释放更新"};
  Point labelOffset_;
  float baseRotation_ = 0;
  bool armed_ = false, arming_ = false;
};
