#pragma once
#include <string_view>

#include "Classes/lib/game.h"
#include "engine/controls/control.h"

class QZScale9Sprite;

/// The content that a scroll bar controls. Positions go from 0, the top, to 1, the bottom.
class QZScrollBarDelegate : public virtual Watchable {
 public:
  virtual void scrollingByScrollBar(float percent) = 0;
  virtual void scrollDoneByScrollBar() = 0;
  /// Returns the share of the content that is out of view.
  virtual float scrollablePercentage() = 0;
  /// The bar is hidden while there is nothing to scroll.
  virtual void scrollBarVisibleChanged(bool /*visible*/) {}
};

/// A scroll bar. Its block shows which part of a list is visible, and can be dragged. The bar is centred on its
/// position.
class QZScrollBar : public Control {
 public:
  enum kDirection : int { kDirectionVertical = 0, kDirectionHorizontal = 1 };

  static QZScrollBar* create(Size size, std::string_view trackFrame, std::string_view blockFrame,
                             QZScrollBarDelegate* delegate) {
    return make<QZScrollBar>(size, trackFrame, blockFrame, delegate);
  }
  static QZScrollBar* create(Size size, QZScale9Sprite* track, QZScale9Sprite* block, QZScrollBarDelegate* delegate) {
    return make<QZScrollBar>(size, track, block, delegate);
  }
  using Control::init;
  virtual bool init(Size size, std::string_view trackFrame, std::string_view blockFrame, QZScrollBarDelegate* delegate);
  virtual bool init(Size size, QZScale9Sprite* track, QZScale9Sprite* block, QZScrollBarDelegate* delegate);

  QZScrollBarDelegate* getScrollDelegate() const { return scrollDelegate_; }
  virtual void setScrollDelegate(QZScrollBarDelegate* delegate);
  kDirection getDirection() const { return direction_; }
  /// A horizontal bar can't be dragged.
  virtual void setDirection(kDirection direction) { direction_ = direction; }

  /// Call this after the list has scrolled.
  void setScrollBarBlockPosInPercent(float percent);
  /// Call this after the length of the list has changed.
  virtual void setBlockSizeByScrollLength();
  virtual void setScrollBarSize(Size size);

 protected:
  Node* partUnder(const Touch& touch) override;
  void dragged(const Touch& touch) override;
  void released() override;

 private:
  bool isUpright() const { return direction_ == kDirectionVertical; }
  float getWay() const;
  float getPercent() const;

  kDirection direction_ = kDirectionVertical;
  Weak<QZScrollBarDelegate> scrollDelegate_;
  Ref<QZScale9Sprite> track_, block_;
};
