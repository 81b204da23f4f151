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

/// A round button from which others fly out, in rows, and back again. A tap beside them brings them back, too.
class QZPopMenuLayer : public Layer {
 public:
  /// To be added up. Rows are filled in this order.
  enum POP_DIRECTION : unsigned { POP_LEFT = 1, POP_RIGHT = 2, POP_UP = 4, POP_DOWN = 8 };
  static constexpr const char* END_OF_BTN_FILES_NAME = "END_OF_BTN_FILES_NAME";

  /// Pictures row by row, each row ended by END_OF_BTN_FILES_NAME. "btn_pop_bag.png" has its caption in
  /// "btn_pop_bag_text.png". The buttons' tags count from 0. Null without a direction.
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
  Rect getButtonTarget(int tag) const;  ///< on the stage, once it has flown out; empty without such a button

  QZ_PROPERTY(Weak<QZPopMenuDelegate>, getDelegate, setDelegate);
  bool touchBegan(Touch* touch) override;

  // --- Public API, unused in this repository
  void setMenuButtonEnable(bool enabled) { menuButton_->setEnabled(enabled); }
  std::vector<QZSingleButton*> getBtnArrayOnDir(POP_DIRECTION direction) const;
  Point getBtnPosInWorld(int tag) const;  ///< (0, 0) without such a button

 private:
  struct Entry {
    Ref<QZSingleButton> button;
    Ref<Node> caption;
    POP_DIRECTION direction;
    Point target;
    float flight;  ///< in seconds: who goes furthest sets off first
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
