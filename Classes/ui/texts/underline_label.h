#pragma once
#include <string>

#include "Classes/lib/game.h"
#include "engine/controls/menu_item.h"

struct QZUnderlineLabelConfig {
  std::string text, fontName;
  int fontSize = 12;
  Color textColour;
  ColorA lineColour;
  bool touchable = false;
};

/// An underlined text, usually a link.
class QZUnderlineLabel : public Node {
 public:
  static QZUnderlineLabel* create(const QZUnderlineLabelConfig& config) { return make<QZUnderlineLabel>(config); }
  using Node::init;
  bool init(const QZUnderlineLabelConfig& config);

  const std::string& getString() const;
  void setString(std::string_view text);
  void setColor(Color color) override;  ///< applies to the text
  Color getUnderLineColor() const { return line_->getColor(); }
  void setUnderLineColor(Color color) { line_->setColor(color); }
  /// Called at a tap, if the label is touchable.
  void setTouchCallBack(MenuItem::Handler onTap) { link_->onTap(std::move(onTap)); }

 private:
  void layOut();

  Ref<LabelItem> link_;
  Ref<Node> line_;
};

namespace ui {
/// Creates a red link.
QZUnderlineLabel* createLink(const std::string& text, MenuItem::Handler onTap, int size = 12);
}  // namespace ui
