#pragma once
#include "Classes/items/item.h"
#include "Classes/lib/property.h"
#include "engine/controls/control.h"

/// An item that the player gets, could get, or must give: its picture with the amount. A tap opens the window that
/// describes it. It stands anywhere, also in lists: a finger that moves on scrolls them.
///   lay(page, {{QZGiftCell::create(item), at(60, 40)}});
class QZGiftCell : public Control {
 public:
  struct Look {
    const char* ground = "gift_cell_bg.png";
    bool hasPlate = false;  ///< the amount stands white on a plate, which busy grounds need
    Point amountInset{5, 2};
  };
  static QZGiftCell* create(QZItem* item) { return create(item, {}); }
  static QZGiftCell* create(QZItem* item, const Look& look) { return make<QZGiftCell>(item, look); }
  /// What could be there, without an amount. Null without such a record.
  static QZGiftCell* createByID(int dataId);
  using Control::init;
  bool init(QZItem* item, const Look& look);

  QZItem* getItem() const { return item_; }
  void setGiftItem(QZItem* item);  ///< null empties it

  // --- What stands on the picture
  void setGiftNum(int amount) { setGiftNumRange(amount, amount); }  ///< none below 1
  void setGiftNumRange(int low, int high);
  void setGiftDegree(int degree);       ///< 0 = "?", less = none
  void setGiftEnhanceGrade(int level);  ///< the same
  void showImprovements();              ///< how far this very piece has been improved
  void setGiftSpriteScaleRate(float scale);

  /// Whether its window tells what such an item can have, or what this one has.
  QZ_PROPERTY(bool, getIsPreview, setIsPreview, true);
  /// What a tap does in place of opening that window.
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
