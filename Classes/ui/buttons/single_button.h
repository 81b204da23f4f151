#pragma once
#include "Classes/lib/game.h"
#include "engine/controls/menu.h"

/// The scale of a picture.
struct QZSpriteParam {
  float scaleX = 1, scaleY = 1;
  bool operator==(const QZSpriteParam&) const = default;
};

/// The button of the game: a background, which can be any node with a size, and a title. Most screens create it with
/// `ui::button` (layout.h).
///
/// Like any menu, it is a layer as large as the window. So scaling or mirroring moves it away from its position, since
/// it happens around the centre of that layer. Some positions rely on that. With `.by(kCentre)`, the button stays in
/// place.
class QZSingleButton : public Menu {
 public:
  using Handler = MenuItem::Handler;  ///< called with the button's item, which has the button's tag
  static constexpr Color kPressed{128, 128, 128};

  static QZSingleButton* create(int tag, Node* normal, Node* selected, Node* title, Handler onTap = {},
                                QZSpriteParam titleScale = {}) {
    return make<QZSingleButton>(tag, normal, selected, title, std::move(onTap), titleScale);
  }
  /// While it is pressed, the whole button is darker, or has another size.
  static QZSingleButton* createWithDarkenSelectedEffect(int tag, Node* normal, Node* title, Handler onTap = {},
                                                        QZSpriteParam scale = {}, QZSpriteParam titleScale = {});
  static QZSingleButton* createWithScalingSelectedEffect(int tag, Node* normal, Node* title, Handler onTap,
                                                         float scale);
  using Menu::init;
  virtual bool init(int tag, Node* normal, Node* selected, Node* title, Handler onTap, QZSpriteParam titleScale);
  virtual bool initWithDarkenSelectedEffect(int tag, Node* normal, Node* title, Handler onTap, QZSpriteParam scale,
                                            QZSpriteParam titleScale);
  virtual bool initWithScalingSelectedEffect(int tag, Node* normal, Node* title, Handler onTap, float scale);

  Node* getTitle() const;  ///< null without one
  void setLabel(Node* title, QZSpriteParam scale = {});
  virtual void setLabelOffset(Point offset);  ///< moves the title by this offset

  void setEnabled(bool enabled) override;
  /// `on`: the button is grey while it is disabled.
  void useDesaturationDisableEffect(bool on);
  void setGray(bool gray);  ///< the button still reacts to touches
  void disableForSeconds(float seconds);
  void swallowTouches(bool swallows) { setSwallowsTouches(swallows); }

  /// Returns the area that reacts to touches, in the parent's coordinates.
  Rect buttonBox() const;
  Size getBtnContentSize() const { return core_->getContentSize(); }
  virtual void setBtnContentSize(Size size, bool resizeImages);

  MenuItem* getCore() const { return core_; }
  Node* getNormalImage() const { return core_->getNormalImage(); }
  /// null if the pressed state has no picture of its own
  Node* getSelectedImage() const { return core_->getSelectedImage(); }
  Node* getDisabledImage() const { return core_->getDisabledImage(); }

 protected:
  void tapped(Node& part) override;

 private:
  void enableAgain(float) { setEnabled(true); }

  Ref<MenuItem> core_;
  bool greysWhenDisabled_ = false;
};
