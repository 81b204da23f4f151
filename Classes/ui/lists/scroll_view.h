#pragma once
#include <map>

#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "engine/lists/scroll_view.h"

class QZPullDownTip;
class QZScrollView;

/// Handles "pull to refresh": the player has pulled the content beyond its end and let go. The delegate then calls
/// `relocateContainer` to move the content back.
class QZPullDownDelegate : public virtual Watchable {
 public:
  virtual void viewPulledDown(QZScrollView* view, int direction) = 0;
};

/// The scroll view of the game, with optional hints beyond its ends that tell what pulling does.
class QZScrollView : public ScrollView {
 public:
  /// Sides of the content, as bits.
  enum BOUNCEABLE_DIRECTION : int {
    BOUNCEABLE_DIRECTION_BOTTOM = 1,
    BOUNCEABLE_DIRECTION_TOP = 2,
    BOUNCEABLE_DIRECTION_LEFT = 16,
    BOUNCEABLE_DIRECTION_RIGHT = 32
  };

  static QZScrollView* create(Size viewSize, Node* container = nullptr) {
    return make<QZScrollView>(viewSize, container);
  }
  /// Creates a view for a text, which begins at the top.
  static QZScrollView* createForReading(Size viewSize, Node* content);
  QZScrollView() { setSwallowsTouches(true); }
  void swallowTouches(bool swallows) { setSwallowsTouches(swallows); }

  /// Lets the view bounce if the content doesn't fit, and returns whether it bounces.
  bool setBounceableIfNecessary();

  QZ_PROPERTY(Weak<QZPullDownDelegate>, getPullDownDelegate, setPullDownDelegate);
  void enablePullDown(BOUNCEABLE_DIRECTION side, std::string_view defaultText, std::string_view pullDownText,
                      Point labelOffset = {});
  void setPullDownTipStyle(BOUNCEABLE_DIRECTION side, Color color, float fontSize, bool stroke, Color strokeColor);
  void setPullDownTipsVisible(bool visible);
  void disablePullDown() { setManualBounceableDirection(0); }
  /// Sets the sides that can be pulled, which show a hint. Only works in the directions in which the view scrolls and
  /// bounces.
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
