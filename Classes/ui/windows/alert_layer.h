#pragma once
#include <span>
#include <string_view>
#include <vector>

#include "Classes/ui/layout/layout.h"
#include "Classes/ui/windows/self_control_resources_layer.h"
#include "Classes/ui/windows/wnd_layer_delegate.h"
#include "engine/core/callback.h"

class QZFocusedMaskLayer;

/// A modal dialog: a framed window with a round close button over a darkened screen. What lies below gets no touches.
/// It can have a text, one or two buttons, and rows of other nodes below the text.
///   alert = QZAlertLayer::createWithTextAndOKCancelBtn("确定要退出吗？", this, true);
class QZAlertLayer : public QZSelfControlResourcesLayer {
 public:
  /// Tags of the alert's parts. The delegate gets the tags of buttons.
  enum TAG : int {
    TAG_BACKGROUND = 0,  // a child of the alert itself, as is the mask
    TAG_MASK = 1,
    TAG_CLOSE = 2,  ///< reported when the alert has closed in any way
    TAG_OK = 3,
    TAG_CANCEL = 4,
    TAG_COUNT_DOWN_NOTE = 8,
    TAG_COUNT_DOWN_OK = 9,
    TAG_COUNT_DOWN_CANCEL = 10,
    TAG_COUNT_DOWN_GREY = 11,
    TAG_FIRST_CORNER = -2,
    TAG_TEXT = 457457,
    TAG_LINEAR_CONTAINER = 457458,
  };

  /// `bgFrameName` is the name of a picture. Without it, the alert is made of paper, as a `PaperWindow`.
  static QZAlertLayer* create(Size size, std::string_view bgFrameName = {}) {
    return make<QZAlertLayer>(size, bgFrameName);
  }
  static QZAlertLayer* createWithTextAndConfirmBtn(std::string_view text, QZWndLayerDelegate* delegate,
                                                   bool hideCloseButton);
  static QZAlertLayer* createWithTextAndOKCancelBtn(std::string_view text, QZWndLayerDelegate* delegate,
                                                    bool hideCloseButton);
  static QZAlertLayer* createWithTextAndWhetherNeedBtn(std::string_view text, QZWndLayerDelegate* delegate,
                                                       bool hideCloseButton);

  using QZSelfControlResourcesLayer::init;
  virtual bool init(Size size, std::string_view bgFrameName);

  QZWndLayerDelegate* getDelegate() const { return delegate_; }
  void setDelegate(QZWndLayerDelegate* delegate) { delegate_ = delegate; }

  /// Applies to its buttons and rows.
  virtual void setEnabled(bool enabled);
  /// The delegate is called at the end, with or without an animation.
  virtual void close(bool withEffect);

  QZSingleButton* getCloseButton() const { return closeButton_; }
  void setCloseButtonVisible(bool visible) { closeButton_->setVisible(visible); }
  void setMaskOpacity(uint8_t opacity);
  void setTextFontSize(float size);
  void setConfirmButtonPositionOffset(Point offset);

  void addChildToBg(Node* node) { background_->addChild(node); }
  void resize(Size size);

  /// Adds a row below the text. The window grows with the rows. `enable` is called by `setEnabled`.
  void addLinearSubview(Node* row, Callback<bool> enable = {});
  Node* getLinearSubviewByTag(int tag) const;

  void onEnter() override;
  void onExit() override;  ///< removes an alert that is closing, even if its board is kept
  bool touchBegan(Touch*) override { return true; }

  // --- Public API, unused in this repository
  static QZAlertLayer* createWithTextAndBindBtn(std::string_view text, QZWndLayerDelegate* delegate,
                                                bool hideCloseButton);
  /// OK is grey at first, with tag 11. The caller counts down, and then shows the button with tag 9 in its place.
  static QZAlertLayer* createWithTextAndCountDownAndOkCancelBtn(std::string_view text, QZWndLayerDelegate* delegate,
                                                                bool hideCloseButton);
  void setCloseButtonEnabled(bool enabled) { closeButton_->setEnabled(enabled); }
  void setBgFocusMaskEnable(bool enabled);
  void removeLinearSubviewByTag(int tag);

 protected:
  /// A button below the text. Its offset is measured from the centre.
  struct Choice {
    int tag;
    const char *frame, *title;
    float x;
  };
  static const Choice kOKCancel[2], kWhetherNeed[2];
  bool initWithText(std::string_view text, Point textOffset, std::span<const Choice> choices,
                    QZWndLayerDelegate* delegate, bool hideCloseButton);

  /// The sender is null if `close` was called.
  virtual void onCloseButtonTouched(Object* sender);
  virtual void onFunctionalBtnTouched(Object* sender);
  virtual void doLayout();

  /// Show the opening or closing animation on the layers inside a node, for windows that contain some.
  void setEffectShowForLayerChildren(Node& node);
  void setEffectDisappearForLayerChildren(Node& node);

  QZScale9Sprite* getBackground() const { return background_; }

 private:
  static QZAlertLayer* createWithText(std::string_view text, Point textOffset, std::span<const Choice> choices,
                                      QZWndLayerDelegate* delegate, bool hideCloseButton);
  void placeText(Point offset);
  void _alertClosed();
  Label* findText() const;

  Weak<QZWndLayerDelegate> delegate_;
  Ref<QZFocusedMaskLayer> mask_;
  Ref<QZScale9Sprite> background_;
  Ref<QZSingleButton> closeButton_;
  std::vector<ui::Row> rim_;  // the corners and the close button
  Ref<Node> linearContainer_;
  std::vector<std::pair<Ref<Node>, Callback<bool>>> linearCallbacks_;
  bool closeImmediately_ = false, closing_ = false;
};
