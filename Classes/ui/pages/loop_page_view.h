#pragma once
#include "Classes/ui/pages/page_view.h"

class QZSingleButton;

/// A carousel: endless pages that turn automatically every five seconds, with an arrow on each side.
///
/// A copy of the last page lies before the first one, and a copy of the first page behind the last one. When the view
/// stops at a copy, or the player touches one, it jumps to the real page.
class QZLoopPageView : public QZPageView {
 public:
  static QZLoopPageView* createWithScrollView(ScrollView* view) { return createWith<QZLoopPageView>(view); }
  bool initWithScrollView(ScrollView* view) override;

  void startAutoPlay() { startAutoPlayWithIndex(1); }
  void startAutoPlayWithIndex(int index);  ///< an actual index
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
