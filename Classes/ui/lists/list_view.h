#pragma once
#include <vector>

#include "Classes/lib/game.h"
#include "engine/stage/layer.h"

class QZScrollView;

/// An item of a list view that contains more than a menu, and is enabled together with the list.
class QZListViewItemProtocal : public virtual Watchable {
 public:
  virtual void setEnabled(bool enabled) = 0;
};

/// Public API, unused in this repository. The game uses QZListTable and RecordList.
/// A short list of nodes of any size, one after another. It scrolls if they don't fit, and keeps all of them.
class QZListView : public Layer, public QZListViewItemProtocal {
 public:
  enum LIST_VIEW_DIR : int {
    LIST_VIEW_DIR_TOP_TO_BOTTOM,
    LIST_VIEW_DIR_BOTTOM_TO_TOP,
    LIST_VIEW_DIR_LEFT_TO_RIGHT,
    LIST_VIEW_DIR_RIGHT_TO_LEFT
  };

  static QZListView* create(Size viewSize, LIST_VIEW_DIR direction) { return make<QZListView>(viewSize, direction); }
  using Layer::init;
  virtual bool init(Size viewSize, LIST_VIEW_DIR direction);
  bool hasColor() const override { return true; }

  void pushBackListViewItem(Node* item) { insertListViewItemAtIndex(getListItemCount(), item); }
  void insertListViewItemAtIndex(int index, Node* item);
  void removeListViewItem(Node* item);
  void removeListViewItem(int index) { removeListViewItem(getListItemByIndex(index)); }
  void removeListViewItemByTag(int tag) { removeListViewItem(getListItemByTag(tag)); }
  void removeAllListViewItem();
  /// Forgets items that other code has removed.
  void removeDeadListItems();

  int getListItemCount() const { return static_cast<int>(items_.size()); }
  Node* getListItemByIndex(int index) const;
  Node* getListItemByTag(int tag) const { return row_->getChildByTag(tag); }

  void setListViewDirection(LIST_VIEW_DIR direction);
  void setScrollable(bool scrollable);
  void setClippingToBounds(bool clipping);
  /// Scrolls to the first items.
  void turnToHeader();
  void setEnabled(bool enabled) override;

 private:
  void layOut();
  Point getHeader() const;

  LIST_VIEW_DIR direction_ = LIST_VIEW_DIR_TOP_TO_BOTTOM;
  Ref<QZScrollView> scrollView_;
  Ref<Node> row_;  // contains the items; the first one begins at its origin
  std::vector<Ref<Node>> items_;
};
