/*
 * Draws small pictograms by joining and cutting simple shapes, and finds them by name. A lookup
 * takes the first table entry whose word occurs in the name, builds that shape once, and wraps it
 * so that points are converted to the small coordinates of the symbols and distances are converted
 * back. Some symbols are made from others by turning, moving or scaling them. The cloud is placed
 * by its foot and width instead, and also carries the house of the island.
 */
#include "tools/contentpack/art/brushes/symbols.h"

namespace art {
namespace {

// Each symbol is drawn around (0, 0), and is about as large as a disc of radius 1.

Shape rod(Point from, Point to, float width) { return line({from, to}, width); }

// Points to the right; the other straight arrows are turned copies, so a change here affects them
// all. The corners are given without the rounding, which adds .04 on each side.
Shape arrow() {
  return polygon({{-.85f, .28f}, {0, .28f}, {0, .75f}, {.9f, 0}, {0, -.75f}, {0, -.28f}, {-.85f, -.28f}}, .04f);
}
Shape upArrow() { return turned(arrow(), {}, -90); }
Shape downArrow() { return turned(arrow(), {}, 90); }
Shape leftArrow() { return turned(arrow(), {}, 180); }
// The arc starts at the upper left, runs clockwise over the top and the right, and ends at the
// bottom. The triangle covers its start and points to the left.
Shape backArrow() {
  return line(arc({.1f, -.1f}, .6f, -60, 180), .3f) | polygon({{-.95f, .3f}, {-.2f, .85f}, {-.15f, -.05f}}, .04f);
}
// The centre is slightly low because a star with five points reaches higher than it goes down: the
// tip is at .9, the feet are at about -.82.
Shape star() { return polygon(around({0, -.05f}, .95f, 5, .42f), .04f); }
Shape lock() {
  const Shape body = box({-.65f, -.85f, 1.3f, 1.05f}, .15f), shackle = line(arc({0, .2f}, .42f, -90, 90), .2f);
  const Shape keyhole = disc({0, -.25f}, .15f) | box({-.06f, -.6f, .12f, .3f});
  // The keyhole is cut from the body alone, before the shackle is added. The rods lead the ends of
  // the shackle down into the body.
  return (body - keyhole) | shackle | rod({-.42f, .2f}, {-.42f, 0}, .2f) | rod({.42f, .2f}, {.42f, 0}, .2f);
}
Shape tick() { return line({{-.7f, .05f}, {-.2f, -.5f}, {.75f, .6f}}, .34f); }
Shape plus() { return box({-.22f, -.8f, .44f, 1.6f}, .08f) | box({-.8f, -.22f, 1.6f, .44f}, .08f); }
Shape cross() { return turned(plus(), {}, 45); }
// The ring covers radii .46 to .66. The handle starts about .74 from the centre of the ring, but
// its round end reaches back by .15 and so joins it.
Shape magnifier() { return border(disc({-.2f, .2f}, .66f), .2f) | rod({.32f, -.32f}, {.78f, -.78f}, .3f); }
Shape pencil() {
  // The body ends at -.35 and the tip starts at -.42, or -.4 with its rounding. The gap of .05
  // separates wood and point.
  const Shape body = box({-.2f, -.35f, .4f, 1.2f}, .06f), tip = polygon({{-.2f, -.42f}, {.2f, -.42f}, {0, -.9f}}, .02f);
  return turned(body | tip, {}, 40);
}
Shape trumpet() {
  const Shape horn = polygon({{-.35f, .25f}, {.35f, .7f}, {.35f, -.7f}, {-.35f, -.25f}}, .05f);
  return horn | box({-.85f, -.28f, .45f, .56f}, .08f) | line(arc({.35f, 0}, .42f, 40, 140), .14f);
}
Shape gear() {
  Shape teeth = disc({}, .66f);
  // Each bar passes through the centre and makes two opposite teeth, so four bars, 45 degrees
  // apart, make eight. The hole must be cut after the loop, since the bars would fill it.
  for (float i = 0; i < 4; ++i) teeth = teeth | turned(box({-.17f, -.92f, .34f, 1.84f}, .06f), {}, 45 * i);
  return teeth - disc({}, .28f);
}
// The flap is a line cut out of the box, so whatever is behind the symbol shows through it.
Shape letter() { return box({-.85f, -.6f, 1.7f, 1.2f}, .1f) - line({{-.8f, .5f}, {0, -.1f}, {.8f, .5f}}, .12f); }
Shape bulb() { return disc({0, .25f}, .6f) | box({-.28f, -.62f, .56f, .4f}, .06f) | box({-.2f, -.9f, .4f, .2f}, .06f); }
Shape hand() {  // points down to the left
  Shape fingers = box({-.5f, -.2f, .26f, 1.1f}, .13f);
  for (float i = 0; i < 3; ++i) fingers = fingers | box({-.22f + .27f * i, -.3f, .26f, .65f}, .13f);
  const Shape palm = box({-.5f, -.85f, 1.08f, .85f}, .25f), thumb = rod({-.5f, -.5f}, {-.75f, -.05f}, .26f);
  return turned(fingers | palm | thumb, {}, -130);
}
Shape sword() {
  const Shape blade = polygon({{-.13f, -.3f}, {-.13f, .7f}, {0, .95f}, {.13f, .7f}, {.13f, -.3f}});
  return blade | box({-.4f, -.42f, .8f, .16f}, .06f) | box({-.08f, -.9f, .16f, .5f}, .06f);
}
Shape swords() { return turned(sword(), {}, 45) | turned(sword(), {}, -45); }
Shape house() {
  const Shape walls = box({-.55f, -.8f, 1.1f, .9f}) - box({-.17f, -.8f, .34f, .5f});
  return polygon({{-.95f, 0}, {-.6f, .2f}, {0, .8f}, {.6f, .2f}, {.95f, 0}}, .04f) | walls;
}
// The box keeps only the upper half of the ellipse, from -.85 to -.05, as shoulders with a flat
// lower edge. The head ends at .04, so a gap of .09 remains.
Shape person() { return disc({0, .42f}, .38f) | (ellipse({0, -.85f}, .75f, .8f) & box({-1, -.85f, 2, 1})); }
Shape people() {
  // The front person, grown by .1, is cut out of the one behind. Without this gap the union would
  // melt both into one blot.
  const Shape behind = moved(person(), {.45f, .1f}) - grown(moved(person(), {-.25f, -.05f}), .1f);
  return behind | moved(person(), {-.25f, -.05f});
}
Shape bag() {
  return ellipse({0, -.25f}, .78f, .62f) |
         polygon({{-.3f, .3f}, {-.45f, .8f}, {0, .62f}, {.45f, .8f}, {.3f, .3f}}, .04f);
}
Shape chest() {
  // The lid is the part of the ellipse above .12, and the body ends at .03, which leaves a visible
  // slit. The notch for the lock reaches beyond the top of the body, so it is open towards the
  // slit.
  const Shape lid = ellipse({0, .1f}, .85f, .6f) & box({-1, .12f, 2, 1});
  return lid | (box({-.85f, -.65f, 1.7f, .68f}, .05f) - box({-.14f, -.2f, .28f, .3f}));
}
Shape gift() {
  const Shape paper = box({-.72f, -.8f, 1.44f, .9f}, .05f) | box({-.85f, .05f, 1.7f, .35f}, .05f);
  // One loop of the bow; its ellipse ends at x = .02, just past the axis, so the mirrored loops
  // touch in the middle.
  const Shape bow = border(ellipse({-.3f, .6f}, .32f, .22f), .14f);
  return (paper - box({-.09f, -.9f, .18f, 1.3f})) | mirrored(bow, 0);
}
Shape scroll() {
  const Shape sheet = box({-.5f, -.65f, 1, 1.3f}),
              rolls = box({-.75f, .5f, 1.5f, .32f}, .16f) | box({-.75f, -.82f, 1.5f, .32f}, .16f);
  const Shape writing = box({-.3f, .18f, .6f, .1f}) | box({-.3f, -.06f, .6f, .1f}) | box({-.3f, -.3f, .4f, .1f});
  // The writing is cut last, through the sheet and the rolls together.
  return (sheet | rolls) - writing;
}
Shape cup() {
  // Keeps the lower half of a tall ellipse: the box cuts it at its widest height, .75, for a flat
  // rim, and at -.3 for the foot.
  const Shape bowl = (ellipse({0, .75f}, .55f, 1) & box({-1, -.3f, 2, 1.05f})),
              ear = border(disc({-.6f, .35f}, .3f), .12f);
  return bowl | mirrored(ear, 0) | box({-.09f, -.6f, .18f, .5f}) | box({-.42f, -.82f, .84f, .24f}, .06f);
}
Shape calendar() {
  const Shape page = box({-.75f, -.75f, 1.5f, 1.4f}, .1f) - box({-.6f, .2f, 1.2f, .1f});
  // Doubling the point halves the tick, and halving the result makes it a true distance again.
  // Moved down by .25, the tick stays below the slot at .2.
  return (page - moved([](Point p) { return tick()(p * 2) / 2; }, {0, -.25f})) | rod({-.4f, .6f}, {-.4f, .85f}, .14f) |
         rod({.4f, .6f}, {.4f, .85f}, .14f);
}
Shape paw() {
  Shape paw = ellipse({0, -.35f}, .5f, .42f);
  for (const Point toe : {Point{-.65f, .05f}, Point{-.25f, .48f}, Point{.25f, .48f}, Point{.65f, .05f}})
    paw = paw | ellipse(toe, .2f, .26f);
  return paw;
}
Shape banner() {
  const Shape cloth = polygon({{-.5f, .7f}, {.7f, .7f}, {.45f, .25f}, {.7f, -.2f}, {-.5f, -.2f}}, .03f);
  return cloth | rod({-.6f, .85f}, {-.6f, -.85f}, .16f);
}
Shape gourd() { return disc({0, -.35f}, .52f) | disc({0, .3f}, .34f) | rod({0, .6f}, {.15f, .85f}, .14f); }
Shape flame() {
  const Shape fire = polygon({{0, .95f},
                              {.35f, .45f},
                              {.6f, -.1f},
                              {.5f, -.6f},
                              {0, -.9f},
                              {-.5f, -.6f},
                              {-.6f, -.05f},
                              {-.35f, .2f},
                              {-.2f, .5f}},
                             .05f);
  return fire - ellipse({.02f, -.5f}, .2f, .28f);
}
Shape talisman() {  // yin and yang
  // One half of the sign: the right half of the large disc without the lower small disc, plus the
  // upper small disc. Each small disc then gets an eye of the opposite kind, and the ring closes
  // the outline on the empty side.
  const Shape half = disc({0, .45f}, .45f) | ((box({0, -1, 1, 2}) & disc({}, .95f)) - disc({0, -.45f}, .45f));
  return (half - disc({0, .45f}, .14f)) | disc({0, -.45f}, .14f) | border(disc({}, .95f), .1f);
}
Shape crown() {
  return polygon({{-.85f, .5f}, {-.4f, 0}, {0, .75f}, {.4f, 0}, {.85f, .5f}, {.65f, -.6f}, {-.65f, -.6f}}, .05f);
}
Shape clock() { return border(disc({}, .9f), .18f) | line({{0, .5f}, {0, 0}, {.35f, -.15f}}, .16f); }
Shape ingot() {
  const Shape boat =
      polygon({{-.95f, .25f}, {-.5f, -.5f}, {.5f, -.5f}, {.95f, .25f}, {.45f, .05f}, {-.45f, .05f}}, .05f);
  return boat | ellipse({0, .1f}, .42f, .36f);
}
Shape coin() { return disc({}, .9f) - box({-.25f, -.25f, .5f, .5f}); }
Shape play() { return polygon({{-.5f, .7f}, {.75f, 0}, {-.5f, -.7f}}, .06f); }
Shape pause() { return box({-.55f, -.65f, .4f, 1.3f}, .08f) | box({.15f, -.65f, .4f, 1.3f}, .08f); }
Shape leap() {  // two arrowheads, one above the other
  const Shape head = line({{-.6f, -.2f}, {0, .35f}, {.6f, -.2f}}, .34f);
  return moved(head, {0, .3f}) | moved(head, {0, -.35f});
}
Shape menu() {
  return box({-.75f, .35f, 1.5f, .26f}, .1f) | box({-.75f, -.13f, 1.5f, .26f}, .1f) |
         box({-.75f, -.61f, 1.5f, .26f}, .1f);
}
Shape island() {
  // The house is scaled like the tick of the calendar. Its walls end at about -.12 and the cloud
  // reaches up to about .16, so the house stands in the cloud and not above it.
  return cloud({0, -.7f}, 1.8f) | moved([](Point p) { return house()(p * 1.7f) / 1.7f; }, {0, .35f});
}
Shape forbidden() { return border(disc({}, .92f), .24f) | rod({-.55f, .55f}, {.55f, -.55f}, .24f); }
Shape jewels() {
  const auto jewel = [](Point at) {
    return polygon({at + Point{-.25f, .3f}, at + Point{.25f, .3f}, at + Point{.45f, .05f}, at + Point{0, -.45f},
                    at + Point{-.45f, .05f}},
                   .03f);
  };
  return jewel({-.48f, -.4f}) | jewel({.48f, -.4f}) | jewel({0, .42f});
}
Shape blossom() {
  Shape petals = ellipse({0, .52f}, .36f, .44f);
  for (float i = 1; i < 5; ++i) petals = petals | turned(ellipse({0, .52f}, .36f, .44f), {}, 72 * i);
  // The petals begin .08 from the centre; the hole of .16 trims their inner ends to a clean round
  // middle.
  return petals - disc({}, .16f);
}
Shape minus() { return box({-.75f, -.2f, 1.5f, .4f}, .08f); }
Shape question() {
  return line({{-.4f, .4f}, {-.3f, .7f}, {0, .82f}, {.32f, .7f}, {.4f, .4f}, {.25f, .1f}, {0, -.1f}, {0, -.32f}},
              .27f) |
         disc({0, -.75f}, .18f);
}
Shape exclamation() {
  return polygon({{-.2f, .85f}, {.2f, .85f}, {.1f, -.3f}, {-.1f, -.3f}}, .06f) | disc({0, -.75f}, .19f);
}

// The order matters, because the first word found in a name wins. Longer words must stand before
// words that they contain: "slot_closed" before "close", "btn_artifact_arrow" before "arrow" and
// "artifact", "time_limited_store" before "store" and "time_limit", "recharge_campaign" before
// "recharge" and "campaign". A new entry needs the same check in both directions.
constexpr struct {
  const char* word;
  Shape (*draw)();
} kSymbols[] = {{"up_arrow", upArrow},
                {"green_arrow", upArrow},
                {"red_arrow", downArrow},
                {"upgrade_tip", upArrow},
                {"town_arrows", downArrow},
                {"btn_arrow", leftArrow},
                {"btn_artifact_arrow", leftArrow},
                {"arrow", arrow},
                {"bag", bag},
                {"treasure", chest},
                {"jwel", jewels},
                {"flower", blossom},
                {"lock", lock},
                {"slot_closed", lock},
                {"tick", tick},
                {"accepted", tick},
                {"tip_confirm", tick},
                {"plus", plus},
                {"remove", minus},
                {"close", cross},
                {"forbidden", forbidden},
                {"star", star},
                {"magnifier", magnifier},
                {"search", magnifier},
                {"pencil", pencil},
                {"trumpet", trumpet},
                {"gear", gear},
                {"option", gear},
                {"mail", letter},
                {"bulb", bulb},
                {"guide_target", hand},
                {"attack", swords},
                {"pk_lobby", swords},
                {"war_news", swords},
                {"skill", sword},
                {"exploit", sword},
                {"return", backArrow},
                {"gift", gift},
                {"time_limited_store", clock},
                {"first_recharge", chest},
                {"store", gift},
                {"welfare", blossom},
                {"mission", scroll},
                {"log", scroll},
                {"strategy", scroll},
                {"rank", cup},
                {"signin", calendar},
                {"pet", paw},
                {"exclamation", exclamation},
                {"question", question},
                {"guild", banner},
                {"friends", people},
                {"team", people},
                {"member", people},
                {"hire", person},
                {"role_info", person},
                {"magic_weapon", gourd},
                {"artifact", talisman},
                {"eight_diagrams", talisman},
                {"lottery", star},
                {"room_master", crown},
                {"time_limit", clock},
                {"ingot", ingot},
                {"recharge_campaign", gift},
                {"recharge", ingot},
                {"point", coin},
                {"spirit", flame},
                {"record", play},
                {"menu", menu},
                {"pause", pause},
                {"jump", leap},
                {"hyper", flame},
                {"island", island},
                {"help", question},
                {"unknown", question},
                {"activity", flame},
                {"campaign", trumpet}};

}  // namespace

// Works in eighths of the width. The puffs reach below the foot, for example the left one to .9 -
// 1.3 = -.4 units, so the first box cuts them off there. The second box, 7.8 units wide, joins
// them; its radius of .74 stays just under half its height of 1.5.
Shape cloud(Point foot, float width) {
  const float unit = width / 8;
  const Shape puffs = disc(foot + Point{-2.4f, .9f} * unit, 1.3f * unit) |
                      disc(foot + Point{-.4f, 1.9f} * unit, 1.9f * unit) |
                      disc(foot + Point{2.2f, 1.1f} * unit, 1.5f * unit);
  return (puffs & box({foot.x - width, foot.y, 2 * width, width})) |
         box({foot.x - 3.9f * unit, foot.y, 7.8f * unit, 1.5f * unit}, .74f * unit);
}

Shape symbol(std::string_view name, Point centre, float radius) {
  for (const auto& [word, draw] : kSymbols)
    if (name.find(word) != name.npos) {
      const Shape shape = draw();
      // Multiplying by the radius turns the result back into a distance in the drawing, so borders
      // and shadows keep their width at each size. The radius must not be 0.
      return [=](Point p) { return shape((p - centre) / radius) * radius; };
    }
  // An empty function: callers must test the result first, since calling it throws
  // std::bad_function_call.
  return nullptr;
}

}  // namespace art
