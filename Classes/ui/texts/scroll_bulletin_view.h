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

/// A marquee: a text rises into view, then runs from right to left.
///
/// The content has two lines. The upper one has the text twice, and is the one that runs.
class QZScrollBulletinView : public ScrollView {
 public:
  static QZScrollBulletinView* create(Size viewSize, float fontSize) {
    return make<QZScrollBulletinView>(viewSize, fontSize);
  }
  using ScrollView::init;
  bool init(Size viewSize, float fontSize);

  QZ_PROPERTY(Weak<QZScrollBulletinViewDelegate>, getBulletinDelegate, setBulletinDelegate);
  const std::string& getMessage() const;
  /// Replaces the current text.
  void showMessage(std::string_view text);

 private:
  void copyMessage();
  void dismissed();

  Ref<Label> message_, first_, second_;
};
