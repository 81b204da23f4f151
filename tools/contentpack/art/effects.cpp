/*
 * Paints pictures of light, balls, water and shadows, one picture for each call. The size comes
 * from the drawing, parts of the entry's name choose a variant, and the entry's number chooses the
 * frame where there is an animation. No state is kept between calls, so the frames fit together
 * through formulas on the number alone. Later calls paint over earlier ones, so the order inside a
 * function is the order of depth: mostly a glow first, then the body, then highlights.
 */
#include <cmath>
#include <numbers>

#include "tools/contentpack/art/brushes/parts.h"
#include "tools/contentpack/art/brushes/symbols.h"
#include "tools/contentpack/art/paint.h"

namespace art {

void paintRays(Drawing& d, const PictureEntry& wanted) {
  float radius = d.radius();
  // Frame 0 has .3 of the radius and frame 7 the whole of it, so the rays grow with the number.
  // This comes before the test for "icon_shine", so that glow is scaled as well.
  if (wanted.has("_ani_")) radius *= .3f + .1f * static_cast<float>(wanted.number());
  if (wanted.has("icon_shine")) return d.glow(disc(d.centre(), radius * .3f), Color(0xffe58a, .8f), radius * .6f);
  // The turns are 0, 12, 24 and 36 degrees, and then the cycle starts again.
  const float turn = 12.f * static_cast<float>(wanted.number() % 4);
  const Shape rays = polygon(around(d.centre(), radius * .95f, 12, radius * .3f, turn));
  d.glow(rays, Color(0xffe58a, .35f), 2);
  d.fill(rays, Color(0xfff2b8, .45f));
  d.glow(disc(d.centre(), radius * .08f), Color(0xffe58a), radius * .8f);
}

void paintEmber(Drawing& d, const PictureEntry&) {
  d.glow(disc(d.centre(), d.radius() * .1f), 0xffffff, d.radius() * .85f);
  d.fill(disc(d.centre(), d.radius() * .3f), 0xffffff);
}

void paintSpark(Drawing& d, const PictureEntry& wanted) {
  // The flash of a hit: brightest at first, then it opens from the centre and fades.
  const float last = wanted.has("pour_ani") ? 7 : wanted.has("blow") ? 5 : 3;
  // Brings animations of different lengths to one scale from 0 to 3, on which the formulas below
  // rest. The last frame is 7, 5 or 3; frame 5 of a "blow" gives 5 * 3 / 5 = 3.
  const float step = static_cast<float>(wanted.number()) * 3 / last, radius = d.size().height / 2;
  const Dye& dye = dyeFor(wanted.has("_1_") ? "orange" : wanted.has("_2_") ? "blue" : "red");
  const Point c = d.centre();
  const auto rays = [&](float reach, float turn) { return polygon(around(c, radius * reach, 4, radius * .2f, turn)); };
  // Two stars with four points: the long one shrinks from .98 to .80 of the radius while the short
  // one grows from .55 to .79, so at step 3 they are almost equal.
  const Shape flash = rays(.98f - .06f * step, 20) | rays(.55f + .08f * step, 65) | disc(c, radius * .3f);
  // The hole starts with radius 0 and reaches .6 of the radius at step 3, which leaves just the
  // points of the stars.
  const Shape shown = flash - disc(c, radius * .2f * step);
  Color heart = mix(0xffffff, dye.light, step / 3);
  heart.a = 1 - .2f * step;
  d.glow(shown, dye.full.withAlpha(.9f - .2f * step), 5);
  d.fill(shown, heart);
}

void paintGroundShadow(Drawing& d, const PictureEntry&) {
  const auto [width, height] = d.size();
  d.glow(ellipse(d.centre(), width * .2f, height * .16f), Color(0x14101e, .75f), height * .34f);
  d.fill(ellipse(d.centre(), width * .42f, height * .36f), Color(0x14101e, .25f));
}

/// A spiral of light around a hero, in the shape of a dragon.
void paintDragon(Drawing& d, const PictureEntry& wanted) {
  constexpr float kFrames = 8, kTurns = 1.8f, kLength = .6f, kPieces = 30;
  const float width = d.size().width, height = d.size().height;
  // The way runs from 0 at the bottom to 1 at the top. The head goes on to 1 + kLength, so that
  // the body can follow it out: it is at .2 in frame 0 and at 1.6 in frame 7, when the tail has
  // come to 1.
  const float head = (static_cast<float>(wanted.number()) + 1) / kFrames * (1 + kLength);
  const auto body = [&](float wider, Color ink) {
    // From the tail to the head, so that the thick front parts cover the thin ones behind them.
    for (float i = kPieces; i >= 0; --i) {
      const float way = head - kLength * i / kPieces, angle = way * kTurns * 2 * std::numbers::pi_v<float>;
      if (way < 0 || way > 1) continue;
      ink.a = .7f + .3f * std::cos(angle);  // half of each turn is behind the hero
      // The first two discs form the head with a thickness of 6. The body starts at about 4.7 and
      // thins to .4 at the tail. The factor ink.a also makes the far half of a turn thinner.
      const float thick = (i < 2 ? 6 : 4.6f * (1 - i / kPieces) + .4f) * ink.a + wider;
      d.fill(disc({width * (.5f + .4f * std::sin(angle)), 8 + (height - 16) * way}, thick), ink);
    }
  };
  // The same body three times, each narrower and brighter than the one before, which gives an
  // orange rim, a golden body and a white core. The order matters, since the widest would hide the
  // others.
  body(1.6f, 0xff7a18);
  body(0, 0xffc83a);
  body(-2, 0xfffbe6);
}

void paintMagicCircle(Drawing& d, const PictureEntry& wanted) {
  const float radius = d.radius() - 2;
  const Point c = d.centre();
  const auto triangle = [&](float degrees) { return border(polygon(around(c, radius * .8f, 3, 0, degrees)), 1.5f); };
  Shape lines = border(disc(c, radius), 2) | border(disc(c, radius * .88f), 1) | border(disc(c, radius * .4f), 1.5f);
  lines = lines | triangle(0) | triangle(180);
  // Eight marks near the rim, 45 degrees apart. Each is built above the centre from a long and a
  // short bar and then turned around the centre.
  for (float i = 0; i < 8; ++i)
    lines = lines | turned(box({c.x - 5, c.y + radius * .9f, 10, 1.4f}) | box({c.x - 5, c.y + radius * .93f, 4, 1.4f}),
                           c, 45 * i);
  const bool isPoint = wanted.has("triangle");  // a single triangle instead of the whole circle
  if (isPoint) lines = triangle(0);
  // White needs "circle_" in the name and neither "hexagram" nor "triangle"; other names get the
  // brown ink.
  const Color ink =
      wanted.has("circle_") && !wanted.has("hexagram") && !isPoint ? Color(0xffffff, .75f) : Color(0xb9762e, .6f);
  d.glow(lines, Color(0xffe9a8, .25f), 3);
  d.fill(lines, ink);
}

/// The trail of something that flies to the right.
void paintStreak(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  const Dye& dye = dyeFor(wanted.colour);
  // The point lies .3 of the height away from the left edge, which leaves space for the glow,
  // while the broad end is cut off by the right edge.
  const Shape tail = polygon({{height * .3f, height * .5f}, {width, height * .38f}, {width, height * .62f}});
  d.glow(tail, dye.light, height * .34f);
  d.fill(tail, mix(dye.light, 0xffffff, .7f));
}

void paintBall(Drawing& d, const PictureEntry& wanted) {
  const float radius = d.radius() - 1;
  const Shape ball = disc(d.centre(), radius);
  if (wanted.has("white_dot"))  // with an outline, since it is also used on paper
    return d.solid(disc(d.centre(), radius - .3f), {.top = 0xffffff, .bottom = 0xffffff, .outlineWidth = .8f});
  // The name "white_dot" contains "white" too, so the test above has to come first. These white
  // balls return before a dye is looked up.
  if (wanted.has("stencil") || wanted.has("white") || wanted.has("globe")) return d.fill(ball, 0xffffff);
  const Dye& dye = dyeFor(wanted.colour);
  if (wanted.has("grow"))  // the glow around a ball
    return d.glow(border(disc(d.centre(), radius * .9f), 1), mix(dye.light, dye.full, .5f), radius * .15f);
  if (wanted.has("pour_ball")) {  // a glass ball, whose content is visible
    gilded(d, border(ball, 5));
    d.shade(grown(ball, -5), Color(0xffffff, .5f), radius * .2f);
    return d.fill(ellipse(d.centre() + Point{-radius * .25f, radius * .5f}, radius * .4f, radius * .18f),
                  Color(0xffffff, .55f), Color(0xffffff, .05f));
  }
  const bool isPale = wanted.has("light_");
  // A pale ball moves one step up the scale: its top is nearly white and its bottom has the light
  // tone, which is the top of a normal ball.
  d.solid(ball, {.top = isPale ? mix(dye.light, 0xffffff, .55f) : dye.light,
                 .bottom = isPale ? dye.light : dye.dark,
                 .bevel = radius * .7f,
                 .light = .45f,
                 .outlineWidth = .6f});
  d.fill(ellipse(d.centre() + Point{-radius * .2f, radius * .45f}, radius * .42f, radius * .25f), Color(0xffffff, .8f),
         Color(0xffffff, .1f));
}

void paintWater(Drawing& d, const PictureEntry& wanted) {
  // Cuts off the last underscore and what follows it. A name without an underscore stays whole,
  // because substr accepts npos as a length.
  const Dye& dye = dyeFor(wanted.name.substr(0, wanted.name.rfind('_')));  // the same colour in all five pictures
  const float width = d.size().width, height = d.size().height;
  // 1.2566 is a fifth of a full circle in radians, so a sixth picture would equal the first and
  // the animation closes.
  const float phase = static_cast<float>(wanted.number()) * 1.2566f;  // five pictures for one wave
  // Builds a shape from a function that is negative below the wave. 12.566 is two full circles, so
  // two whole waves fit in the width and the left and right edges meet when pictures stand side by
  // side. The factor .8 allows for the slope, where the vertical gap is longer than the real
  // distance. The values are captured by copy, since the shape outlives this call.
  const auto surface = [=](float shift, float top) {
    return Shape(
        [=](Point p) { return (p.y - top - height * .2f * std::sin(p.x / width * 12.566f + phase + shift)) * .8f; });
  };
  // The wave behind is higher and paler, and shifted so that its crests don't coincide with those
  // in front. It has to be drawn first.
  d.fill(surface(2, height * .7f), mix(dye.light, 0xffffff, .3f));
  d.fill(surface(0, height * .55f), dye.full, dye.dark);
}

void paintSwirl(Drawing& d, const PictureEntry& wanted) {
  // six pictures for one rotation
  const float radius = d.radius() - 2, turn = 60 * static_cast<float>(wanted.number() % 6);
  std::vector<Point> path;
  // The radius grows evenly from 0 while the angle advances by 60 * 15 = 900 degrees, which makes
  // two and a half turns.
  for (float i = 0; i <= 60; ++i) path.push_back(onCircle(d.centre(), radius * i / 60, 15 * i + turn));
  const Shape spiral = line(path, radius * .1f);
  d.glow(disc(d.centre(), radius * .5f), Color(0x3f6fe0, .7f), radius * .5f);
  d.glow(spiral, Color(0x9ad8ff, .8f), 4);
  d.fill(spiral, 0xffffff, 0xbfe6ff);
}

void paintBeam(Drawing& d, const PictureEntry& wanted) {
  const auto [width, height] = d.size();
  // Four brightness levels, .7, .8, .9 and 1. The upper end of the beam keeps its opacity of .25,
  // so the pulse shows mostly at the foot.
  const float pulse = .7f + .1f * static_cast<float>(wanted.number() % 4);
  const Shape beam =
      polygon({{width * .25f, 8}, {width * .75f, 8}, {width * .62f, height - 4}, {width * .38f, height - 4}}, 1);
  d.glow(beam, Color(0xffa62e, .8f * pulse), width * .22f);  // golden, to be visible in front of sky and trees
  d.fill(beam, Color(0xffe27a, .25f), Color(0xfff4c0, pulse));
  d.glow(ellipse({width / 2, 9}, width * .34f, 5), Color(0xffd24a, pulse), 4);
  d.fill(ellipse({width / 2, 9}, width * .3f, 4), Color(0xfffbe0, pulse));
}

void paintHalo(Drawing& d, const PictureEntry&) {
  const Shape ring = border(ellipse(d.centre(), d.size().width / 2 - 4, d.size().height / 2 - 3), 2);
  d.glow(ring, Color(0xffe27a, .9f), 3);
  d.fill(ring, 0xfffbe0);
}

void paintWaiting(Drawing& d, const PictureEntry&) {
  for (float i = 0; i < 8; ++i) {
    // Along the circle the dots grow from .09 to about .21 of the radius, and their opacity rises
    // from .25 to .95, so the ring seems to have a direction even in a single picture.
    const Shape dot = disc(onCircle(d.centre(), d.radius() * .72f, 45 * i), d.radius() * (.09f + .017f * i));
    d.fill(grown(dot, .9f), Color(0x4a2508, .25f + .1f * i));  // with a dark border, to be visible on parchment
    d.fill(dot, Color(0xfff0ae, .25f + .1f * i));
  }
}

}  // namespace art
