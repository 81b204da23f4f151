#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "engine/lists/scroll_view.h"

class QZPageIndicator;
class QZPageView;
class QZSingleButton;

/// Observes which page is visible. `page` is the result of the view's `getPageByIndex`.
class QZPageViewDelegate : public virtual Watchable {
 public:
  virtual void pageWillBeOutOfSight(QZPageView*, int /*index*/, Node* /*page*/) {}
  virtual void pageDidPresented(QZPageView*, int index, Node* page) = 0;
};

/// A scroll view whose pages are as wide as the view, with a dot below it for each page. A quick swipe turns to the
/// next page. A longer touch drags the pages freely. Afterwards, the view goes on to the next page if the touch was
/// short, or if a third of that page is visible. Otherwise it returns.
///
/// The page view claims the touch, and forwards it to the scroll view only when it has recognised a drag.
///
/// Some views contain more pages than they show to the player. Their indices are called "actual": see QZLoopPageView.
class QZPageView : public Layer {
 public:
  static QZPageView* createWithScrollView(ScrollView* view) { return createWith<QZPageView>(view); }
  virtual bool initWithScrollView(ScrollView* view);

  QZ_PROPERTY(Weak<QZPageViewDelegate>, getPageViewDelegate, setPageViewDelegate);
  QZ_PROPERTY(int, getScrollMaxPageCount, setScrollMaxPageCount, 1);  ///< the maximum number of pages for one fling
  QZ_PROPERTY(bool, getIsDragToScrollEnabled, setIsDragToScrollEnabled, true);
  QZ_PROPERTY(long, getTurnPageTime, setTurnPageTime, 200);  ///< the maximum duration of a quick swipe, in milliseconds

  ScrollView* getScrollView() const { return view_; }
  int getTotalPageCountsActually() const;
  int getCurrentPageIndexActually() const;
  int getTotalPageCountsForShow() const { return countForShow(getTotalPageCountsActually()); }
  int getCurrentPageIndexForShow() const { return indexForShow(getCurrentPageIndexActually()); }
  virtual Node* getPageByIndex(int /*index*/) { return nullptr; }

  /// Turns to a page with this actual index, limited to the last one. With a duration of 0, without an animation.
  virtual void setCurrentPageIndex(int index, float seconds);
  virtual void pageUp(float seconds);
  virtual void pageDown(float seconds);
  bool getIsTurningPage() const { return turning_; }
  bool isStill() const;  ///< whether exactly one page is visible

  virtual void reloadData();
  /// Call this after the number of pages has changed.
  void refreshPageIndicator();
  void setPageIndicatorVisible(bool visible);
  /// Adds an arrow on each side, at this distance. An arrow is hidden if there is no further page.
  void addArrows(float gap);

  void setTouchEnabled(bool enabled) override;
  bool touchBegan(Touch* touch) override;
  void touchMoved(Touch* touch) override;
  void touchEnded(Touch* touch) override;
  void touchCancelled(Touch* touch) override;
  void onExit() override;

 protected:
  template <class T>
  static T* createWith(ScrollView* view) {
    return makeWith<T>([&](T& pages) { return pages.initWithScrollView(view); });
  }

  // For views with copies of pages:
  virtual int countForShow(int actual) const { return actual; }
  virtual int indexForShow(int actual) const { return actual; }
  /// If a copy is visible, jumps to the real page.
  virtual void leaveCopy() {}
  /// Called when no finger touches the view and it has stopped.
  virtual void cameToRest() {}

  float getPageWidth() const { return view_->getViewSize().width; }

 private:
  void fingerStays(float) { ++drag_.swipeTimes; }
  void letGo();
  void relocatePage(float);
  void scrollTo(float x);
  void turned();
  void present();

  struct Drag {
    Weak<Touch> touch;
    int from = 0;        // the page at the start of the touch
    int swipeTimes = 0;  // the duration of the touch, in multiples of a quick swipe
    bool free = false;   // the scroll view gets the touch
  } drag_;

  Ref<ScrollView> view_;
  Ref<QZPageIndicator> dots_;
  bool dotsVisible_ = true;
  Ref<QZSingleButton> back_, forth_;  // the arrows, or null
  float checkedAt_ = 0;               // the scroll offset at the last check
  int releasedAt_ = 0;                // the page at the end of the touch
  int target_ = 0;
  bool turning_ = false;
};
