/*
 * Builds windows for reading, with a title at the top edge and a scrolling text over a board.
 * Plain rules and marked-up text get different labels, but both are wrapped in a scroll view and
 * placed by the setContent that takes a node.
 */
#include "Classes/ui/windows/easy_info_alert_layer.h"

#include "Classes/ui/lists/scroll_view.h"
#include "Classes/ui/texts/rich_text_format_label.h"

using namespace ui;

QZEasyInfoAlertLayer* QZEasyInfoAlertLayer::createForRules(std::string_view title, std::string_view rules,
                                                           float fontSize) {
  // This is the window size less 50 each way, 320 - 50 = 270 and 260 - 50 = 210, which leaves a
  // margin of 25 around content placed at (25, 25).
  constexpr Size kRoom{270, 210};
  QZEasyInfoAlertLayer* window = create({320, 260});
  window->setTitle(title);
  Label* words = text(rules, {.size = fontSize, .width = kRoom.width, .align = HorizontalAlignment::left});
  window->setContent(QZScrollView::createForReading(kRoom, words));
  return window;
}

void QZEasyInfoAlertLayer::doLayout() {
  QZAlertFrameLayer::doLayout();
  const auto [width, height] = getFrameSize();
  // Removes the board of an earlier layout by its tag, so that a repeated layout doesn't stack a
  // second one.
  removeChildFromWindow(getUselessComponentTag());
  lay(getWindowNode(),
      {{patch("frm_board_substrate.png", {width - 40, height - 40}), at(kCentre), getUselessComponentTag(), -1}});
}

// Passes the old title along, so a new title takes its place.
void QZEasyInfoAlertLayer::setTitle(Node* title) { replaceChild(getWindowNode(), title_, title, at(kTop)); }

void QZEasyInfoAlertLayer::setContent(Node* content) { lay(getWindowNode(), {{content, at(25, 25)}}); }

void QZEasyInfoAlertLayer::setContent(std::string_view text) {
  const auto [width, height] = getFrameSize();
  auto* label = QZRichTextFormatLabel::create(text, kFont, 14, kBrown, width - 50);
  setContent(QZScrollView::createForReading({width - 50, height - 50}, label));
}

bool QZHelpAlertLayer::init(Size size) {
  if (!QZEasyInfoAlertLayer::init(size)) return false;
  setTitle("title_help.png");
  return true;
}
