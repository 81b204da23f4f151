#pragma once
#include <vector>

#include "Classes/lib/game.h"
#include "engine/stage/layer.h"

class QZScrollView;

/// A thing in a list view that is more than a menu, and is switched on and off with it.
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
  /// Forgets those that somebody else has taken away.
  void removeDeadListItems();

  int getListItemCount() const { return static_cast<int>(items_.size()); }
  Node* getListItemByIndex(int index) const;
  Node* getListItemByTag(int tag) const { return row_->getChildByTag(tag); }

  void setListViewDirection(LIST_VIEW_DIR direction);
  void setScrollable(bool scrollable);
  void setClippingToBounds(bool clipping);
  /// Shows the first ones.
  void turnToHeader();
  void setEnabled(bool enabled) override;

 private:
  void layOut();
  Point getHeader() const;

  LIST_VIEW_DIR direction_ = LIST_VIEW_DIR_TOP_TO_BOTTOM;
  Ref<QZScrollView> scrollView_;
  Ref<Node> row_;  // holds the items; its origin is where the first one begins
  std::vector<Ref<Node>> items_;
};
