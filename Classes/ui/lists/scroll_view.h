#pragma once
#include <map>

#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "engine/lists/scroll_view.h"

class QZPullDownTip;
class QZScrollView;

/// A listener for "pull to refresh": the player has pulled a view past its end and let go. The listener then brings
/// the content back, by `relocateContainer`.
class QZPullDownDelegate : public virtual Watchable {
 public:
  virtual void viewPulledDown(QZScrollView* view, int direction) = 0;
};

/// The game's scroll view, which can say beyond its ends what pulling it there does.
class QZScrollView : public ScrollView {
 public:
  /// Sides of the content, to be added up.
  enum BOUNCEABLE_DIRECTION : int {
    BOUNCEABLE_DIRECTION_BOTTOM = 1,
    BOUNCEABLE_DIRECTION_TOP = 2,
    BOUNCEABLE_DIRECTION_LEFT = 16,
    BOUNCEABLE_DIRECTION_RIGHT = 32
  };

  static QZScrollView* create(Size viewSize, Node* container = nullptr) {
    return make<QZScrollView>(viewSize, container);
  }
  /// Onto a text or the like, from its top on.
  static QZScrollView* createForReading(Size viewSize, Node* content);
  QZScrollView() { setSwallowsTouches(true); }
  void swallowTouches(bool swallows) { setSwallowsTouches(swallows); }

  /// It bounces when there is more than fits; answers whether.
  bool setBounceableIfNecessary();

  QZ_PROPERTY(Weak<QZPullDownDelegate>, getPullDownDelegate, setPullDownDelegate);
  void enablePullDown(BOUNCEABLE_DIRECTION side, std::string_view defaultText, std::string_view pullDownText,
                      Point labelOffset = {});
  void setPullDownTipStyle(BOUNCEABLE_DIRECTION side, Color color, float fontSize, bool stroke, Color strokeColor);
  void setPullDownTipsVisible(bool visible);
  void disablePullDown() { setManualBounceableDirection(0); }
  /// It bounces only there, and says so. Only a view that bounces has such sides, and only where it scrolls.
  void setManualBounceableDirection(int sides);

  void didScroll() override;

 protected:
  Point getMinDragOffset() const override;
  Point getMaxDragOffset() const override;
  void letGo() override;

 private:
  QZPullDownTip& tipFor(int side);
  void follow(int side, QZPullDownTip& tip) const;

  int sides_ = 0;
  std::map<int, Ref<QZPullDownTip>> tips_;
};
