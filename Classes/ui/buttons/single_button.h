#pragma once
#include "Classes/lib/game.h"
#include "engine/controls/menu.h"

/// How much a picture is stretched.
struct QZSpriteParam {
  float scaleX = 1, scaleY = 1;
  bool operator==(const QZSpriteParam&) const = default;
};

/// The game's button: a background, any node that has a size, and on it a title. Screens mostly make one with
/// `ui::button` (layout.h).
///
/// Like any menu it is a layer as large as the window: scaled or mirrored, it turns about that layer's middle and so
/// moves away from where it was put. Places that were drawn for such buttons count on that; placed `.by(kCentre)`, it
/// stays where it is.
class QZSingleButton : public Menu {
 public:
  using Handler = MenuItem::Handler;  ///< gets the button's item, which has the button's tag
  static constexpr Color kPressed{128, 128, 128};

  static QZSingleButton* create(int tag, Node* normal, Node* selected, Node* title, Handler onTap = {},
                                QZSpriteParam titleScale = {}) {
    return make<QZSingleButton>(tag, normal, selected, title, std::move(onTap), titleScale);
  }
  /// Under the finger all that lies on it is darker, or of another size.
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
  virtual void setLabelOffset(Point offset);  ///< from where it is

  void setEnabled(bool enabled) override;
  /// Disabled, it is grey.
  void useDesaturationDisableEffect(bool on);
  void setGray(bool gray);  ///< still reacts
  void disableForSeconds(float seconds);
  void swallowTouches(bool swallows) { setSwallowsTouches(swallows); }

  /// What a finger can hit, in the parent's space.
  Rect buttonBox() const;
  Size getBtnContentSize() const { return core_->getContentSize(); }
  virtual void setBtnContentSize(Size size, bool resizeImages);

  MenuItem* getCore() const { return core_; }
  Node* getNormalImage() const { return core_->getNormalImage(); }
  Node* getSelectedImage() const { return core_->getSelectedImage(); }  ///< null when it is only another look
  Node* getDisabledImage() const { return core_->getDisabledImage(); }

 protected:
  void tapped(Node& part) override;

 private:
  void enableAgain(float) { setEnabled(true); }

  Ref<MenuItem> core_;
  bool greysWhenDisabled_ = false;
};
