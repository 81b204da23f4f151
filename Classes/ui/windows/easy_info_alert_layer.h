#pragma once
#include <string_view>

#include "Classes/ui/windows/alert_frame_layer.h"

/// A window with a title and a text to read.
///   showOver(*this, QZEasyInfoAlertLayer::explain(kHelp, {335, 225}));
class QZEasyInfoAlertLayer : public QZAlertFrameLayer {
 public:
  static QZEasyInfoAlertLayer* create(Size size = {420, 260}) { return make<QZEasyInfoAlertLayer>(size); }
  static QZEasyInfoAlertLayer* explain(std::string_view text, Size size) {
    QZEasyInfoAlertLayer* window = create(size);
    window->setContent(text);
    return window;
  }
  /// For long plain texts, which scroll. `title` is the name of a picture.
  static QZEasyInfoAlertLayer* createForRules(std::string_view title, std::string_view rules, float fontSize);
  using QZAlertFrameLayer::init;
  virtual bool init(Size size) { return initWithFrameSize(size); }

  using QZAlertFrameLayer::getWindowNode;
  void setTitle(std::string_view frameName) { setTitle(ui::picture(frameName)); }
  void setTitle(Node* title);
  void setContent(Node* content);
  /// Sets a text with markup (rich_text_format_label.h). A long one scrolls.
  void setContent(std::string_view text);

 protected:
  void doLayout() override;

 private:
  Ref<Node> title_;
};

class QZHelpAlertLayer : public QZEasyInfoAlertLayer {
 public:
  static QZHelpAlertLayer* create(Size size = {420, 260}) { return make<QZHelpAlertLayer>(size); }
  bool init(Size size) override;
  void setHelpContent(std::string_view text) { setContent(text); }
};
