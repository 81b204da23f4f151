#include "Classes/ui/texts/underline_label.h"

#include "Classes/ui/layout/layout.h"
#include "engine/controls/menu.h"
#include "engine/stage/layer.h"

using namespace ui;

bool QZUnderlineLabel::init(const QZUnderlineLabelConfig& config) {
  Label* label = Label::create(config.text, config.fontName, static_cast<float>(config.fontSize));
  line_ = ColorLayer::create(config.lineColour, {0, 1});
  lay(*label, {{line_, at(0, -2)}});
  link_ = LabelItem::create(label);
  auto* menu = Menu::create({link_});
  menu->setEnabled(config.touchable);
  lay(*this, {{menu, at(0, 2)}});
  setColor(config.textColour);
  layOut();
  return true;
}

const std::string& QZUnderlineLabel::getString() const { return link_->getLabel()->getString(); }

void QZUnderlineLabel::setString(std::string_view text) {
  link_->setString(text);
  layOut();
}

void QZUnderlineLabel::setColor(Color color) {
  Node::setColor(color);
  link_->getLabel()->setColor(color);
}

void QZUnderlineLabel::layOut() {
  const Size size = link_->getContentSize();
  setContentSize(size);
  line_->setContentSize({size.width, 1});
  link_->setPosition(size.width / 2, size.height / 2);
}

QZUnderlineLabel* ui::createLink(const std::string& text, MenuItem::Handler onTap, int size) {
  auto* link = QZUnderlineLabel::create({.text = text,
                                         .fontName = std::string(kFont),
                                         .fontSize = size,
                                         .textColour = {255, 0, 0},
                                         .lineColour = {255, 0, 0, 255},
                                         .touchable = true});
  link->setTouchCallBack(std::move(onTap));
  return link;
}
