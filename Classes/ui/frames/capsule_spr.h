#pragma once
#include <optional>

#include "Classes/lib/property.h"
#include "Classes/pictures/sprite.h"
#include "engine/text/label.h"

class QZScale9Sprite;

/// A plate in two parts, mostly a caption and its value, each behind a label of the caller's.
class QZCapsuleSpr : public QZSprite {
 public:
  static QZCapsuleSpr* createWithDefaultImage(Size size, Label* first, Label* second) {
    return make<QZCapsuleSpr>(size, first, second);
  }
  using QZSprite::init;
  bool init(Size size, Label* first, Label* second);

  QZ_PROPERTY(std::optional<Size>, getFirstSizeMin, setFirstSizeMin);  ///< its part is never narrower
  QZ_PROPERTY(std::optional<Size>, getSecondSizeMin, setSecondSizeMin);
  QZ_PROPERTY(bool, getIgnoreTotalSize, setIgnoreTotalSize);  ///< as wide as its labels, not as it was made
  QZ_PROPERTY(HorizontalAlignment, getSecondLabelAlignment, setSecondLabelAlignment, HorizontalAlignment::left);
  QZ_PROPERTY(Point, getRightLabelOffset, setRightLabelOffset);

  Label* getLabelByIndex(int index) const;
  /// After a change of its texts or of what stands above.
  void adjustCapsuleSize();
  void relocateCapsulePosition();
  void setIsActive(bool active);  ///< darker

  // --- Public API, unused in this repository
  QZ_PROPERTY(std::optional<Size>, getFirstSizeMax, setFirstSizeMax);  ///< kept for those who ask
  QZ_PROPERTY(std::optional<Size>, getSecondSizeMax, setSecondSizeMax);
  Label* getLabelByTag(int tag) const;

 private:
  Size capsuleSize_;
  Ref<QZScale9Sprite> leftPart_, rightPart_;
  Ref<Label> firstLabel_, secondLabel_;
};
