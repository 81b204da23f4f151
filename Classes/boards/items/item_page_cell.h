#pragma once
#include "Classes/items/item.h"
#include "Classes/lib/property.h"
#include "engine/controls/control.h"

class QZItemPage;
class QZItemPageCell;

/// Hears what a finger does with the cells of a page, or with one that stands alone: then there is no page.
class QZItemPageDelegate : public virtual Watchable {
 public:
  virtual void pageCellTouched(QZItemPage* page, QZItemPageCell* cell, int tag) = 0;
  virtual void pageCellBecameActive(QZItemPage*, QZItemPageCell*) {}
  virtual void pageCellBecameInactive(QZItemPage*, QZItemPageCell*) {}

  /// A finger rests on an item: true lets it take the item out of the cell. The delegate shows it under the finger.
  virtual bool cellIsReadyToBeDragged(Touch*, QZItemPage*, QZItemPageCell*) { return false; }
  virtual void cellIsDragging(Touch*, QZItemPage*, QZItemPageCell*) {}
  virtual void cellDraggingEnded(Touch*, QZItemPage*, QZItemPageCell*) {}
  virtual void cellDraggingCancelled(QZItemPage*, QZItemPageCell*) {}  ///< the item is back in its cell
};

/// A square with an item in it, or room for one. What lies over the item's picture are rows in the .cpp: how many there
/// are, how far it has been improved, whether it is worn.
///
/// Alone it can be touched when it is told so; in a page, the page looks after fingers.
class QZItemPageCell : public Control {
 public:
  enum State : int {
    NORMAL = 0,
    MASKED = 1,  ///< dim: it can't be chosen
    CHOSEN = 2,
    TICKED = 3,
    LOCKED = 4  ///< the player doesn't have this cell yet
  };

  static QZItemPageCell* create() { return make<QZItemPageCell>(); }
  bool init() override;

  /// A picture of an item with what stands on it.
  enum SpriteFlag : int { WITH_WORN_MARK = 1, WITH_TICK = 2, WITH_GROUND = 4 };

  QZItem* getData() const { return item_; }
  void setData(QZItem* item) { setData(item, item ? item->getAmount() : 0); }
  void setData(QZItem* item, unsigned amount);  ///< not all that there are
  int getState() const { return state_; }
  void setState(int state);
  void setIsActive(bool active);  ///< dark under the finger
  QZ_PROPERTY(Weak<QZItemPageDelegate>, getDelegate, setDelegate);

  // --- Only some of it
  void hideTokens();                        ///< leaves the item alone
  void showTokensIfNecessary();             ///< what the item's state asks for
  void setShowBatchSelectMask(bool shown);  ///< a place for a tick: many can be chosen

  // --- Public API, unused in this repository
  static Node* createItemSprite(QZItem* item, int flags);
  bool getIsActive() const { return active_; }
  void showLevelLabelIfNecessary();      ///< of all tokens this one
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
