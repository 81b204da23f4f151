/*
 * Lays out the fixed parts of a list window and works out the room that remains for the list.
 * initWithTitle must come first: it sets the foot height that sizes and places the list, and
 * creates the strip that holds the captions.
 */
#include "Classes/ui/windows/list_window.h"

using namespace ui;

namespace {

constexpr float kSide = 15, kHead = 50;  // margins of the list
constexpr float kBar = 15;               // the width of the scroll bar
constexpr float kCaptions = 24;

}  // namespace

bool ListFrame::initWithTitle(Size frame, std::string_view title, int footLines) {
  constexpr float kLine = 16, kRim = 12;
  if (!initWithFrameSize(frame)) return false;
  // One line gives 12 + 16 = 28, two lines give 44.
  foot_ = kRim + kLine * static_cast<float>(footLines);
  captions_ = patch("frm_board_substrate.png", {frame.width - 2 * kSide, kCaptions});
  lay(getWindowNode(), {{picture(title), at(kTop)},
                        {captions_, at(kTop, 0, -kHead + kCaptions / 2 + 2)},
                        {footer_ = text("", {12}), at(kBottom, 0, (foot_ + kRim) / 2 - 4)}});
  return true;
}

Size ListFrame::getListSize() const {
  const auto [width, height] = getFrameSize();
  // A frame of 420 x 260 with one foot line leaves 420 - 30 - 15 = 375 by 260 - 50 - 28 = 182.
  return {width - 2 * kSide - kBar, height - kHead - foot_};
}

void ListFrame::addCaption(std::string_view caption, float x) {
  lay(*captions_, {{text(caption, {12, {50, 7, 0}}), at(kLeft, x)}});
}

void ListFrame::place(RecordTable& list) { lay(getWindowNode(), {{&list, at(kSide, foot_)}}); }
