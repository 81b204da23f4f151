#pragma once
#include <string_view>

#include "Classes/lib/game.h"
#include "engine/controls/control.h"

class QZScale9Sprite;

/// What a scroll bar scrolls. Positions go from 0, the top, to 1, the bottom.
class QZScrollBarDelegate : public virtual Watchable {
 public:
  virtual void scrollingByScrollBar(float percent) = 0;
  virtual void scrollDoneByScrollBar() = 0;
  /// The part of the content that lies out of view.
  virtual float scrollablePercentage() = 0;
  /// The bar hides while there is nothing to scroll.
  virtual void scrollBarVisibleChanged(bool /*visible*/) {}
};

/// The bar beside a list: its block shows how much of the list is in view, and where, and drags it along. It lies
/// around its own position.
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
  /// A horizontal bar only shows how much is in view.
  virtual void setDirection(kDirection direction) { direction_ = direction; }

  /// When the list has scrolled.
  void setScrollBarBlockPosInPercent(float percent);
  /// When the list has another length.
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
