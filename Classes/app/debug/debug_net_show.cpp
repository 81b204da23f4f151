/*
 * Shows one text at a time as a column of labels in a vertical scroll view. Prev and Next change
 * the index, and the text for it comes from QZDebugManager. showString then replaces the old
 * labels: it cuts the text, measures a label for each piece, and only then places them from the
 * top down, because the top is known only from the total height.
 */
#include "Classes/app/debug/debug_net_show.h"

#include <algorithm>

#include "Classes/app/debug/debug_manager.h"
#include "engine/controls/menu.h"
#include "engine/lists/scroll_view.h"
#include "engine/stage/director.h"
#include "engine/text/label.h"

namespace {

constexpr int kPriority = -30001, kPrev = 0, kNext = 1;
constexpr float kBottom = 70, kFontSize = 11;  // kBottom: room for the console's own buttons
constexpr char kFont[] = "Helvetica";
constexpr size_t kPiece = 10240;  // a label's text is divided at the next brace after this many bytes

/// Divides a long text into pieces for the labels. A new piece begins at a closing brace.
std::vector<std::string> cut(const std::string& text) {
  std::vector<std::string> pieces;
  size_t from = 0;
  // With braces at 10300 and 20600, a text of 25000 bytes gives three pieces, which start at 0,
  // 10300 and 20600.
  while (text.size() - from > kPiece) {
    // Without a further brace, find() gives npos; min() makes that the end of the text, so the
    // rest becomes one piece and the loop ends.
    const size_t end = std::min(text.find('}', from + kPiece), text.size());
    pieces.push_back(text.substr(from, end - from));
    from = end;
  }
  // An empty text still gives one empty piece, but a text used up by the loop gets no empty tail.
  if (from < text.size() || pieces.empty()) pieces.push_back(text.substr(from));
  return pieces;
}

LabelItem* button(const char* text, int tag, Point place, Point anchor, LabelItem::Handler handler) {
  LabelItem* item = LabelItem::create(Label::create(text, kFont, kFontSize), std::move(handler));
  item->setColor({255, 0, 0});
  item->setTag(tag);
  item->setAnchorPoint(anchor);
  item->setPosition(place);
  return item;
}

}  // namespace

bool QZDebugNetShow::init() {
  const Size window = director().getWinSize(), size{window.width, window.height - kBottom};
  if (!ColorLayer::init({0, 0, 128, 128}, size)) return false;
  setPosition(0, kBottom);
  setTouchEnabled(true);
  setTouchPriority(kPriority);

  view_ = ScrollView::create(size, Node::create());
  view_->setDirection(ScrollView::Direction::vertical);
  view_->setTouchPriority(kPriority);
  addChild(view_);

  const LabelItem::Handler handler{this, &QZDebugNetShow::_buttonTouched};
  auto* menu = Menu::create(
      {button("Prev", kPrev, {0, 0}, {0, 0}, handler), button("Next", kNext, {size.width, 0}, {1, 0}, handler)});
  menu->setTouchPriority(kPriority);
  addChild(menu);
  return true;
}

void QZDebugNetShow::_buttonTouched(Object* sender) {
  // No limits are applied here. index_ is passed on by reference, so getNetworkLog can change the
  // value from which the next touch counts.
  index_ += static_cast<Node*>(sender)->getTag() == kNext ? 1 : -1;
  showNetByIndex(index_);
}

void QZDebugNetShow::showNetByIndex(int& index) { showString(QZDebugManager::sharedManager()->getNetworkLog(index)); }

void QZDebugNetShow::showString(const std::string& text) {
  const Size view = view_->getViewSize();
  Node* container = view_->getContainer();
  for (const auto& label : labels_) label->removeFromParent();
  labels_.clear();

  float height = 0;
  for (const std::string& piece : cut(text)) {
    labels_.push_back(Label::create(piece, kFont, kFontSize, {view.width, 0}, HorizontalAlignment::left));
    height += labels_.back()->getContentSize().height;
  }
  // A short text must still start at the top: with 100 of text in a view of 250, the first label
  // hangs from 250, not from 100.
  height = std::max(height, view.height);
  float top = height;
  for (const auto& label : labels_) {
    label->setAnchorPoint({0, 1});
    label->setPosition(0, top);
    top -= label->getContentSize().height;
    container->addChild(label);
  }
  view_->setContentSize({view.width, height});
  // Scrolls to the beginning of the text: a column of 1000 in a view of 250 is moved by -750, so
  // that its top meets the view's top.
  view_->setContentOffset({0, view.height - height});
}
