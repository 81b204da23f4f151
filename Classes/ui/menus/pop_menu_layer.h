#pragma once
#include <string>
#include <vector>

#include "Classes/lib/property.h"
#include "Classes/ui/buttons/single_button.h"

class QZFocusedMaskLayer;
class QZPopMenuLayer;

class QZPopMenuDelegate : public virtual Watchable {
 public:
  virtual void functionButtonTouched(QZPopMenuLayer*, int tag) = 0;
  virtual void menuStartPoping(QZPopMenuLayer*) {}
  virtual void menuPoped(QZPopMenuLayer*) {}
  virtual void menuStartShrinking(QZPopMenuLayer*) {}
  virtual void menuShrinked(QZPopMenuLayer*) {}
};

/// A round button from which rows of other buttons fly out. Another tap on it, or a tap elsewhere, brings them back.
class QZPopMenuLayer : public Layer {
 public:
  /// Directions as bits. Rows are assigned in this order.
  enum POP_DIRECTION : unsigned { POP_LEFT = 1, POP_RIGHT = 2, POP_UP = 4, POP_DOWN = 8 };
  static constexpr const char* END_OF_BTN_FILES_NAME = "END_OF_BTN_FILES_NAME";

  /// `pictures` contains all rows; each ends with END_OF_BTN_FILES_NAME. The caption of "btn_pop_bag.png" is
  /// "btn_pop_bag_text.png". The tags of the buttons count from 0. Returns null without a direction.
  static QZPopMenuLayer* createWithSpreadStyle(unsigned directions, const std::vector<std::string>& pictures,
                                               std::string_view menuBtnImg, QZPopMenuDelegate* delegate) {
    return make<QZPopMenuLayer>(directions, pictures, menuBtnImg, delegate);
  }
  using Layer::init;
  bool init(unsigned directions, const std::vector<std::string>& pictures, std::string_view menuBtnImg,
            QZPopMenuDelegate* delegate);

  void pop();
  void shrink();
  bool getEnabled() const { return enabled_; }
  void setEnabled(bool enabled);
  void enableMaskBack(bool enabled) { maskBack_ = enabled; }  ///< darkens the screen while it is open

  QZSingleButton* getMenuButton() const { return menuButton_; }
  std::vector<QZSingleButton*> getAllButtons() const;
  QZSingleButton* getButtonByTag(int tag) const;
  /// Returns the final area of a button and its caption on the stage; empty if there is no such button.
  Rect getButtonTarget(int tag) const;

  QZ_PROPERTY(Weak<QZPopMenuDelegate>, getDelegate, setDelegate);
  bool touchBegan(Touch* touch) override;

  // --- Public API, unused in this repository
  void setMenuButtonEnable(bool enabled) { menuButton_->setEnabled(enabled); }
  std::vector<QZSingleButton*> getBtnArrayOnDir(POP_DIRECTION direction) const;
  Point getBtnPosInWorld(int tag) const;  ///< returns (0, 0) if there is no such button

 private:
  struct Entry {
    Ref<QZSingleButton> button;
    Ref<Node> caption;
    POP_DIRECTION direction;
    Point target;
    float flight;  ///< duration in seconds; the button that moves furthest starts first
  };
  void addRow(POP_DIRECTION direction, const std::vector<std::string>& pictures);
  void _popBtnTouched(Object*) { popped_ ? shrink() : pop(); }
  void _funBtnTouched(Object* item);
  void _popped();
  void _shrinked();

  std::vector<Entry> entries_;
  Ref<QZSingleButton> menuButton_;
  Ref<QZFocusedMaskLayer> mask_;
  bool popped_ = false, animating_ = false, enabled_ = true, maskBack_ = false;
};
