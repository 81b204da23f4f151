#pragma once
#include <optional>

#include "Classes/lib/property.h"
#include "Classes/pictures/sprite.h"
#include "engine/text/label.h"

class QZScale9Sprite;

/// A plate with two parts, usually a caption and its value. Each part lies behind a label that the caller provides.
class QZCapsuleSpr : public QZSprite {
 public:
  static QZCapsuleSpr* createWithDefaultImage(Size size, Label* first, Label* second) {
    return make<QZCapsuleSpr>(size, first, second);
  }
  using QZSprite::init;
  bool init(Size size, Label* first, Label* second);

  /// The minimum sizes of the labels. Only the widths count.
  QZ_PROPERTY(std::optional<Size>, getFirstSizeMin, setFirstSizeMin);
  QZ_PROPERTY(std::optional<Size>, getSecondSizeMin, setSecondSizeMin);
  QZ_PROPERTY(bool, getIgnoreTotalSize, setIgnoreTotalSize);  ///< the width follows the labels, not the initial size
  QZ_PROPERTY(HorizontalAlignment, getSecondLabelAlignment, setSecondLabelAlignment, HorizontalAlignment::left);
  QZ_PROPERTY(Point, getRightLabelOffset, setRightLabelOffset);

  Label* getLabelByIndex(int index) const;
  /// Call this after a change of the texts or of the properties above.
  void adjustCapsuleSize();
  void relocateCapsulePosition();
  void setIsActive(bool active);  ///< an active plate is darker

  // --- Public API, unused in this repository
  QZ_PROPERTY(std::optional<Size>, getFirstSizeMax, setFirstSizeMax);  ///< stored, but without effect
  QZ_PROPERTY(std::optional<Size>, getSecondSizeMax, setSecondSizeMax);
  Label* getLabelByTag(int tag) const;

 private:
  Size capsuleSize_;
  Ref<QZScale9Sprite> leftPart_, rightPart_;
  Ref<Label> firstLabel_, secondLabel_;
};
