#pragma once
#include <string>

#include "Classes/ui/texts/scroll_bulletin_view.h"

class QZScrollBulletinWrapper;

class QZScrollBulletinWrapperDelegate : public virtual Watchable {
 public:
  virtual void messageHasBeenDismissed(QZScrollBulletinWrapper*) {}
};

/// The strip at the top of the screen in which announcements run.
class QZScrollBulletinWrapper : public Node, public QZScrollBulletinViewDelegate {
 public:
  /// Returns null if it would be narrower or lower than 20 points. Without a frame, it is a dark strip.
  static QZScrollBulletinWrapper* create(Size size, std::string_view frame, float fontSize) {
    return make<QZScrollBulletinWrapper>(size, frame, fontSize);
  }
  using Node::init;
  virtual bool init(Size size, std::string_view frame, float fontSize);

  QZ_PROPERTY(Weak<QZScrollBulletinWrapperDelegate>, getWrapperDelegate, setWrapperDelegate);
  QZScrollBulletinView* getBulletinView() const { return view_; }
  const std::string& getMessage() const { return view_->getMessage(); }

  // Calls of these functions are ignored while the strip slides in or out.
  void showMessage(std::string_view text);
  void showUpWithMessage(std::string_view text);
  void hide();  ///< slides the strip out, and then removes it

  using QZScrollBulletinViewDelegate::messageHasBeenDismissed;
  void messageHasBeenDismissed(QZScrollBulletinView* view) override;

 private:
  bool isSliding() const;
  void slide(bool in, Action* then);

  Ref<Node> background_;
  Ref<QZScrollBulletinView> view_;
};
