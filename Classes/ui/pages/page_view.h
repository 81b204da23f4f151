#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "engine/lists/scroll_view.h"

class QZPageIndicator;
class QZPageView;
class QZSingleButton;

/// A listener: it hears which page is in view. `page` is what the view's `getPageByIndex` gives.
class QZPageViewDelegate : public virtual Watchable {
 public:
  virtual void pageWillBeOutOfSight(QZPageView*, int /*index*/, Node* /*page*/) {}
  virtual void pageDidPresented(QZPageView*, int index, Node* page) = 0;
};

/// A scroll view in pages, each as wide as the view, with a dot for each below it. A quick swipe turns to the next
/// one. A finger that takes longer drags the pages freely, and they come to rest on one when it leaves; if it has been
/// there for a moment only, on the next one.
///
/// Until that is decided, the page view keeps the finger to itself; then it passes it on to the scroll view, which has
/// no touches of its own.
///
/// Some views show other pages than they count ("actual" ones): see QZLoopPageView.
class QZPageView : public Layer {
 public:
  static QZPageView* createWithScrollView(ScrollView* view) { return createWith<QZPageView>(view); }
  virtual bool initWithScrollView(ScrollView* view);

  QZ_PROPERTY(Weak<QZPageViewDelegate>, getPageViewDelegate, setPageViewDelegate);
  QZ_PROPERTY(int, getScrollMaxPageCount, setScrollMaxPageCount, 1);  ///< that one fling may pass
  QZ_PROPERTY(bool, getIsDragToScrollEnabled, setIsDragToScrollEnabled, true);
  QZ_PROPERTY(long, getTurnPageTime, setTurnPageTime, 200);  ///< milliseconds in which a swipe is a quick one

  ScrollView* getScrollView() const { return view_; }
  int getTotalPageCountsActually() const;
  int getCurrentPageIndexActually() const;
  int getTotalPageCountsForShow() const { return countForShow(getTotalPageCountsActually()); }
  int getCurrentPageIndexForShow() const { return indexForShow(getCurrentPageIndexActually()); }
  virtual Node* getPageByIndex(int /*index*/) { return nullptr; }

  /// To an actual page, at most the last one. Without a duration at once.
  virtual void setCurrentPageIndex(int index, float seconds);
  virtual void pageUp(float seconds);
  virtual void pageDown(float seconds);
  bool getIsTurningPage() const { return turning_; }
  bool isStill() const;  ///< one page fills the view

  virtual void reloadData();
  /// After a change of the pages.
  void refreshPageIndicator();
  void setPageIndicatorVisible(bool visible);
  /// One on either side, so far from the pages, that turns them. It is there as long as it leads somewhere.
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

  // For views with copies of their pages:
  virtual int countForShow(int actual) const { return actual; }
  virtual int indexForShow(int actual) const { return actual; }
  /// Where a copy is in view, shows the page itself in the same place.
  virtual void leaveCopy() {}
  /// The finger has left, or the turn has ended, and it stands still.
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
    int from = 0;        // the page that was there
    int swipeTimes = 0;  // how long it has been there: a quick swipe takes less than one
    bool free = false;   // the scroll view follows the finger
  } drag_;

  Ref<ScrollView> view_;
  Ref<QZPageIndicator> dots_;
  bool dotsVisible_ = true;
  Ref<QZSingleButton> back_, forth_;  // the arrows, if there are any
  float checkedAt_ = 0;               // the offset at the last look
  int releasedAt_ = 0;                // the page when the finger left
  int target_ = 0;
  bool turning_ = false;
};
