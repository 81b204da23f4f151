#pragma once
#include <string>

#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "engine/lists/scroll_view.h"

namespace engine {
class Label;
}
class QZScrollBulletinView;

class QZScrollBulletinViewDelegate : public virtual Watchable {
 public:
  virtual void messageHasBeenDismissed(QZScrollBulletinView*) {}
};

/// A marquee: a line of news. It comes up from below, then runs through from right to left.
///
/// Above the line lies another with the same text twice, one behind the other: that is the one that runs.
class QZScrollBulletinView : public ScrollView {
 public:
  static QZScrollBulletinView* create(Size viewSize, float fontSize) {
    return make<QZScrollBulletinView>(viewSize, fontSize);
  }
  using ScrollView::init;
  bool init(Size viewSize, float fontSize);

  QZ_PROPERTY(Weak<QZScrollBulletinViewDelegate>, getBulletinDelegate, setBulletinDelegate);
  const std::string& getMessage() const;
  /// Takes the place of one that is running.
  void showMessage(std::string_view text);

 private:
  void copyMessage();
  void dismissed();

  Ref<Label> message_, first_, second_;
};
