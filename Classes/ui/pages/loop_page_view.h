#pragma once
#include "Classes/ui/pages/page_view.h"

class QZSingleButton;

/// A carousel: pages in a ring, which turn by themselves every five seconds and by an arrow on either side.
///
/// The ring is an illusion: before the first page lies a copy of the last one, and behind the last a copy of the
/// first. Whoever comes to rest on a copy, or catches it, is put on the page itself.
class QZLoopPageView : public QZPageView {
 public:
  static QZLoopPageView* createWithScrollView(ScrollView* view) { return createWith<QZLoopPageView>(view); }
  bool initWithScrollView(ScrollView* view) override;

  void startAutoPlay() { startAutoPlayWithIndex(1); }
  void startAutoPlayWithIndex(int index);  ///< from this actual page on
  void stopAutoplay();
  void setEnabled(bool enabled);

  void setCurrentPageIndex(int index, float seconds) override;
  void pageUp(float seconds) override;
  void pageDown(float seconds) override;

  bool touchBegan(Touch* touch) override;
  void onEnter() override;
  void onExit() override;

 protected:
  int countForShow(int actual) const override { return actual >= 3 ? actual - 2 : actual; }
  int indexForShow(int actual) const override;
  void leaveCopy() override;
  void cameToRest() override;

 private:
  int realPage(int actual) const;
  void _buttonTouched(Object* sender);
  void _autoPlay(float) { pageDown(.4f); }

  Ref<QZSingleButton> up_, down_;
};
