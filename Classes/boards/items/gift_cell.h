#pragma once
#include "Classes/items/item.h"
#include "Classes/lib/property.h"
#include "engine/controls/control.h"

/// The picture of an item with its amount, for rewards, goods and prices. A tap opens the item window. In a list,
/// moving the finger scrolls.
///   lay(page, {{QZGiftCell::create(item), at(60, 40)}});
class QZGiftCell : public Control {
 public:
  struct Look {
    const char* ground = "gift_cell_bg.png";
    bool hasPlate = false;  ///< shows the amount on a dark label, for busy backgrounds
    Point amountInset{5, 2};
  };
  static QZGiftCell* create(QZItem* item) { return create(item, {}); }
  static QZGiftCell* create(QZItem* item, const Look& look) { return make<QZGiftCell>(item, look); }
  /// Creates a cell for a possible item, without an amount. Returns null if there is no such record.
  static QZGiftCell* createByID(int dataId);
  using Control::init;
  bool init(QZItem* item, const Look& look);

  QZItem* getItem() const { return item_; }
  void setGiftItem(QZItem* item);  ///< null empties it

  // --- Labels on the picture
  void setGiftNum(int amount) { setGiftNumRange(amount, amount); }  ///< hidden below 1
  void setGiftNumRange(int low, int high);
  void setGiftDegree(int degree);       ///< shows "?" for 0; hidden below 0
  void setGiftEnhanceGrade(int level);  ///< shows "?" for 0; hidden below 0
  void showImprovements();              ///< shows the piece's enhancement level and degree
  void setGiftSpriteScaleRate(float scale);

  /// True: the item window shows the range of possible values. False: it shows this item's own values.
  QZ_PROPERTY(bool, getIsPreview, setIsPreview, true);
  /// Replaces the default reaction to a tap, which opens the item window.
  QZ_PROPERTY(Callback<QZGiftCell*>, getTapped, setTapped);

 protected:
  void showPressed(Node& part, bool pressed) override;
  void tapped(Node& part) override;

 private:
  void explain();

  Ref<QZItem> item_;
  Look look_;
  float scale_ = 1;
};
