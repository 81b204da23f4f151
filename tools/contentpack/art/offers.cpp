/*
 * Two painters draw offers in layers: a gilded frame, a coloured face inside it, then the motif
 * and the words. Both take their colour from the number in the picture's name, so that numbered
 * offers differ without a table. The areas for the game's own buttons, prices and text are filled
 * after the motif, to cover what reaches into them.
 */
#include "tools/contentpack/art/brushes/symbols.h"
#include "tools/contentpack/art/hero_look.h"
#include "tools/contentpack/art/paint.h"

// Pictures of offers: lotteries and advertisements.

namespace art {
namespace {

constexpr const char* kDyes[] = {"red", "green", "blue", "purple", "orange"};

// The number wraps round the five dyes: 7 gives index 2, blue. A name without digits counts as 0
// and gives red.
const Dye& dyeOf(const PictureEntry& wanted) { return dyeFor(kDyes[wanted.number() % 5]); }

}  // namespace

/// A cup with sticks, one of which stands out. The lower part is dark, for buttons and prices.
void paintLotteryCard(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  const Dye& dye = dyeOf(wanted);
  const Shape card = box({1, 1, width - 2, height - 2}, 8), face = grown(card, -3);
  gilded(d, card);
  d.solid(face, {.top = dye.light, .bottom = dye.dark, .bevel = 2, .light = .25f, .outlineWidth = .6f});
  const Point cup{width / 2, height * .55f};
  d.glow(disc(cup + Point{0, 30}, 18), Color(0xfff3b0, .85f), 26);
  // The upright stick comes last, in front of the leaning ones. It is also longer, 62 against 48,
  // and has a red tip.
  for (const float lean : {-26.f, -13.f, 13.f, 26.f, 0.f}) {
    const float length = lean == 0 ? 62.f : 48.f;
    const Shape stick = turned(box({cup.x - 4, cup.y, 8, length}, 2), cup, lean);
    d.solid(stick, {.top = 0xffe9ae, .bottom = 0xc98a3c, .bevel = 1.4f, .light = .4f, .outlineWidth = .7f});
    // The tip is turned about the same point as its stick, so that it stays on it. It ends 2 short
    // of the stick's end.
    d.fill(turned(box({cup.x - 4, cup.y + length - 10, 8, 8}, 1), cup, lean), lean == 0 ? 0xd8261c : 0x9a5a22);
  }
  // The cup has to follow the sticks: they start at cup.y, and its wall up to cup.y + 20 hides
  // their lower ends.
  d.solid(
      polygon({{cup.x - 25, cup.y + 20}, {cup.x + 25, cup.y + 20}, {cup.x + 20, cup.y - 18}, {cup.x - 20, cup.y - 18}},
              4),
      {.top = kWoodLight, .bottom = kWoodDark, .bevel = 4, .light = .5f, .gloss = .3f, .outlineWidth = 1});
  d.solid(symbol("star", cup, 11), kGoldLeaf);
  d.fill(box({6, 6, width - 12, 86}, 6), Color(kShadow).withAlpha(.62f));
  write(d, wanted.caption, {width / 2, height - 17}, 22, kTitleWords);
}

/// A hero's face beside a text in two lines. The game writes another text on the strip below.
void paintAdvert(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  const Dye& dye = dyeOf(wanted);
  const Shape frame = box({0, 0, width, height}, 5), face = grown(frame, -2.5f);
  gilded(d, frame);
  d.fill(face, dye.light, dye.full);
  const Point middle{width * .77f, height * .56f};
  // Twelve rays, one every 30 degrees and 13 wide. They are longer than needed and cut off at the
  // face.
  for (int ray = 0; ray < 12; ++ray) {
    const float turn = static_cast<float>(ray) * 30;
    d.fill(polygon({middle, onCircle(middle, 330, turn), onCircle(middle, 330, turn + 13)}) & face,
           Color(0xffffff, .16f));
  }
  const Shape medal = disc(middle, 58);
  d.glow(medal & face, Color(0xfff6c8, .8f), 14);
  raised(d, medal & face, dye, 3);
  drawHead({d, middle - Point{0, 4}, 4.4f, grown(medal, -4)}, lookOf(wanted), -1.5f);
  // The caption needs a '|': the part before it becomes the large upper line, the rest the smaller
  // one below.
  const size_t end = wanted.caption.find('|');
  write(d, wanted.caption.substr(0, end), {width * .3f, height * .74f}, 42, kTitleWords);
  write(d, wanted.caption.substr(end + 1), {width * .3f, height * .42f}, 30, kButtonWords);
  d.fill(box({2.5f, 2.5f, width - 5, 18}), kPaperLight.withAlpha(.82f));
}

}  // namespace art
