/*
 * Builds one opaque layer with the address and a hint on it, and returns it without adding it to a
 * scene. Closing it on a touch is left to the caller.
 */
#include "host/web_page.h"

#include "engine/stage/director.h"
#include "engine/stage/layer.h"
#include "engine/text/label.h"

namespace host {

using engine::Label;

engine::Node* createWebPage(const std::string& address) {
  const engine::ColorA kPaper{250, 250, 250, 255};
  constexpr engine::Color kInk{40, 60, 120}, kHint{120, 120, 120};
  constexpr int kAboveAll = 100000;
  const engine::Size window = engine::director().getWinSize();
  auto* page = engine::ColorLayer::create(kPaper);
  // Keeps the sheet in front of siblings with a lower order, whenever they were added.
  page->setZOrder(kAboveAll);
  // The height is a fraction of the window: in one 320 points high, .6 means 192.
  const auto write = [&](const std::string& text, float size, engine::Color colour, float height) {
    auto* label = Label::create(text, "Helvetica", size, {window.width - 40, 0});
    label->setColor(colour);
    label->setPosition({window.width / 2, window.height * height});
    page->addChild(label);
  };
  write(address, 16, kInk, .6f);
  write("On a phone this web page opens here. Touch it to go back.", 12, kHint, .3f);
  return page;
}

}  // namespace host
