#include "tools/contentpack/art/paint.h"
#include "tools/contentpack/art/parts.h"

namespace art {

void paintWords(Drawing& d, const Wanted& wanted) {
  write(d, wanted.caption, d.centre() + Point{0, .5f}, d.size().height, kButtonWords);
}

void paintTabWords(Drawing& d, const Wanted& wanted) {
  write(d, wanted.caption, d.centre() + Point{0, .5f}, d.size().height,
        wanted.has("inactive") ? kDullWords : kButtonWords);
}

void paintTitle(Drawing& d, const Wanted& wanted) {
  write(d, wanted.caption, d.centre() + Point{0, .5f}, d.size().height, kTitleWords);
}

void paintStamp(Drawing& d, const Wanted& wanted) {
  const float height = d.size().height, width = std::min(d.size().width - 6, height * 1.9f);
  const Colour ink(0xc8281c, .92f);
  const Shape frame = box({d.centre() - Point{width / 2, height * .32f}, {width, height * .64f}}, 3);
  d.fill(turned(border(frame, 1.6f), d.centre(), -10), ink);
  d.fill(turned(caption(wanted.caption, d.centre(), height * .56f), d.centre(), -10), ink);
}

}  // namespace art
