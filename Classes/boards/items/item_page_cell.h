#pragma once
#include "Classes/items/item.h"
#include "Classes/lib/property.h"
#include "engine/controls/control.h"

class QZItemPage;
class QZItemPageCell;

/// Receives the touches on the cells of a page, or on a single cell; then `page` is null.
class QZItemPageDelegate : public virtual Watchable {
 public:
  virtual void pageCellTouched(QZItemPage* page, QZItemPageCell* cell, int tag) = 0;
  virtual void pageCellBecameActive(QZItemPage*, QZItemPageCell*) {}
  virtual void pageCellBecameInactive(QZItemPage*, QZItemPageCell*) {}

  /// Called when a finger rests on a cell, which may be empty. Return true to drag the item out of it. The delegate
  /// then shows the item under the finger.
  virtual bool cellIsReadyToBeDragged(Touch*, QZItemPage*, QZItemPageCell*) { return false; }
  virtual void cellIsDragging(Touch*, QZItemPage*, QZItemPageCell*) {}
  virtual void cellDraggingEnded(Touch*, QZItemPage*, QZItemPageCell*) {}
  virtual void cellDraggingCancelled(QZItemPage*, QZItemPageCell*) {}  ///< the item is in its cell again
};

/// A cell for an item. Rows in the .cpp define the labels on its picture: amount, enhancement, whether it is worn.
///
/// A single cell can be made touchable; cells in a page leave touches to the page.
class QZItemPageCell : public Control {
 public:
  enum State : int {
    NORMAL = 0,
    MASKED = 1,  ///< dimmed: it can't be chosen
    CHOSEN = 2,
    TICKED = 3,
    LOCKED = 4  ///< the player doesn't own this cell yet
  };

  static QZItemPageCell* create() { return make<QZItemPageCell>(); }
  bool init() override;

  /// The parts that `createItemSprite` can show besides the item's picture.
  enum SpriteFlag : int { WITH_WORN_MARK = 1, WITH_TICK = 2, WITH_GROUND = 4 };

  QZItem* getData() const { return item_; }
  void setData(QZItem* item) { setData(item, item ? item->getAmount() : 0); }
  void setData(QZItem* item, unsigned amount);  ///< shows `amount` in place of the item's own amount
  int getState() const { return state_; }
  void setState(int state);
  void setIsActive(bool active);  ///< darkened while it is touched
  QZ_PROPERTY(Weak<QZItemPageDelegate>, getDelegate, setDelegate);

  // --- Single labels
  void hideTokens();                        ///< hides all labels, but not the item's picture
  void showTokensIfNecessary();             ///< shows the labels that the item's state needs
  void setShowBatchSelectMask(bool shown);  ///< shows a checkbox, for choosing several items

  // --- Public API, unused in this repository
  static Node* createItemSprite(QZItem* item, int flags);
  bool getIsActive() const { return active_; }
  void showLevelLabelIfNecessary();      ///< only this label
  void setContentVisible(bool visible);  ///< the item's picture
  void setCellBgVisible(bool visible);
  Size getCellBgSize() const { return getContentSize(); }

 protected:
  void showPressed(Node& part, bool pressed) override;
  void tapped(Node& part) override;

 private:
  void show(int part, bool shown);

  Ref<QZItem> item_;
  unsigned amount_ = 0;
  int state_ = NORMAL;
  bool active_ = false;
};
