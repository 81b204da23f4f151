/*
 * Turns a row's words into a creature. `readWords` splits the text, `build` checks the words and
 * hands the row to the plan of that name, and the plan composes its pieces with the helpers below.
 * `headOn`, `addFace` and `addTool` keep references to heads and tools inside drawing functions,
 * so those must outlive the pieces; colours are copied.
 */
#include "tools/contentpack/art/creatures/plans/plans.h"

#include <sstream>
#include <stdexcept>

namespace art {
namespace {

constexpr struct {
  std::string_view name;
  Pieces (*build)(const Kind& kind);
  float middle = 30;  // height of the frames' centre above the ground
} kPlans[] = {{"fighter", fighter}, {"robe", robe},         {"beast", beast}, {"flier", flier, 44},
              {"worm", worm},       {"hopper", hopper, 22}, {"thing", thing}, {"shot", shot, 0}};

// `build` rejects words that aren't listed here, so a plan that reads a new word needs it added.
constexpr std::string_view kWords[] = {"arms",     "back", "cloth", "dark",  "form", "glow", "hair",
                                       "hand",     "head", "high",  "off",   "pale", "size", "skin",
                                       "portrait", "tail", "trim",  "wings", "young"};

/// Returns a pen for a head of this size, whose joint is at the origin of `pen`.
Pen placed(const Pen& pen, Point joint, float size) {
  // With joint (4, 10) and size 2 the head's origin goes to (-8, -20), which puts the joint itself
  // at 0. The overload for rooms must do the same sum, or drawing and room drift apart.
  return {pen.drawing, pen.at(-joint.x * size, -joint.y * size), pen.unit * size, pen.clip};
}
Rect placed(const Rect& room, Point joint, float size) {
  return {(room.minX() - joint.x) * size, (room.minY() - joint.y) * size, room.size.width * size,
          room.size.height * size};
}

}  // namespace

// Splits at the first colon, so a value may contain more of them. A repeated word keeps its last
// value, "hand:" stores an empty one, and empty text gives an empty map.
std::map<std::string, std::string> readWords(const std::string& text) {
  std::map<std::string, std::string> words;
  std::istringstream all(text);
  for (std::string word; all >> word;) {
    const size_t colon = word.find(':');
    if (colon == word.npos) throw std::runtime_error(word + " says nothing");
    words[word.substr(0, colon)] = word.substr(colon + 1);
  }
  return words;
}

std::string Kind::word(const std::string& name, const std::string& usual) const {
  const auto at = words.find(name);
  return at == words.end() ? usual : at->second;
}

Dress Kind::dress(Dress usual) const {
  const auto take = [&](const char* name, Coat& coat) {
    if (words.contains(name)) coat = coatCalled(word(name));
  };
  // Skin comes first because it also sets the dark and pale shades; the calls below can then
  // override these with the row's own.
  if (words.contains("skin")) {
    usual.skin = coatCalled(word("skin"));
    usual.dark = darker(usual.skin), usual.pale = paler(usual.skin);
  }
  take("dark", usual.dark), take("pale", usual.pale), take("cloth", usual.cloth), take("trim", usual.trim);
  take("hair", usual.hair);
  constexpr unsigned kFirstEnemy = 300;  // pets have smaller ids
  usual.gentle = number < kFirstEnemy;
  if (words.contains("glow")) usual.glow = mix(coatCalled(word("glow")).light, coatCalled(word("glow")).dark, .35f);
  return usual;
}

Creature build(const Kind& kind) {
  // Checked before the plan runs, since a plan looks words up by name and would silently ignore a
  // misspelt one.
  for (const auto& [word, value] : kind.words)
    if (std::find(std::begin(kWords), std::end(kWords), word) == std::end(kWords))
      throw std::runtime_error("no plan knows the word " + word);
  for (const auto& [name, plan, middle] : kPlans)
    if (name == kind.plan)
      return {.number = kind.number,
              .middle = middle * kind.size(),
              .pieces = plan(kind),
              .size = kind.size(),
              .portrait = kind.word("portrait"),
              .plan = kind.plan};
  throw std::runtime_error("there is no plan " + kind.plan);
}

Piece headOn(const char* body, Point joint, const Head& head, const Dress& dress, float size, bool onAllFours) {
  const Point at = onAllFours ? head.nape : head.neck;
  return {"head", body, joint, placed(head.room, at, size),
          [&head, dress, at, size](const Pen& pen) { head.draw(placed(pen, at, size), dress); }};
}

void addFace(Pieces& pieces, const char* body, Point joint, const Kind& kind, const Head& head, const Dress& dress,
             float size, bool onAllFours) {
  constexpr float kYoung = 1.3f;
  // The factors multiply: a young flier gets .9 times the head's own size times 1.3. This stands
  // before the hinge and the rooms, which need the final size.
  size *= head.size * (kind.words.contains("young") ? kYoung : 1);
  const Point at = onAllFours ? head.nape : head.neck;
  // The jaw turns about (4, -1.6) on the head; subtracting the joint gives its place from the head
  // piece's origin. The jaw's own drawing starts at that hinge, so below it is scaled but not
  // shifted.
  const Point hinge = (Point{4, -1.6f} - at) * size;
  if (head.jaw)
    pieces.push_back({"jaw", "head", hinge, Rect{-9 * size, -7 * size, 32 * size, 12 * size},
                      [&head, dress, size](const Pen& pen) { head.jaw(placed(pen, {}, size), dress); }});
  pieces.push_back(headOn(body, joint, head, dress, size, onAllFours));
  const Coat skin = kind.word("head") == "hood" ? dress.cloth : dress.skin;
  pieces.push_back({"wince",
                    "head",
                    {},
                    placed(Rect{-15, -7, 32, 28}, at, size),
                    [&head, skin, at, size](const Pen& pen) { wince(placed(pen, at, size), head.eyes, skin); },
                    0,
                    true});
  pieces.push_back(glintOn("head", (Point{2, head.room.maxY() - 4} - at) * size));
}

void addTool(Pieces& pieces, const Kind& kind, const char* word, const char* arm, Point hand, float armTurn,
             const Dress& dress) {
  const std::string name = kind.word(word);
  if (name.empty()) return;
  const Tool& tool = toolCalled(name);
  constexpr float kReady = -50;  // angle of the raised weapon
  const bool isNear = word == std::string("hand");
  // The arm's turn is taken off because a held object turns with its arm: at an arm turn of 20 a
  // weapon gets -70 and ends at -50, an upright object gets -20 and ends at 0.
  pieces.push_back({isNear ? "held" : "off", arm, hand, tool.room,
                    [&tool, dress](const Pen& pen) { tool.draw(pen, dress); }, (tool.upright ? 0 : kReady) - armTurn});
}

void addBlows(Pieces& pieces, float ahead, float high, Color glow) {
  const auto add = [&](const char* name, Point place, const Rect& room, auto draw) {
    pieces.push_back({name, "", place, room, draw, 0, true});
  };
  // The slash sits at the given position; the thrust goes 6 further ahead, the burst starts on the
  // ground, and ring and aura are centred on the creature itself.
  add("slash", {ahead, high}, {-28, -30, 56, 60}, [=](const Pen& pen) { slash(pen, 54, glow); });
  add("thrust", {ahead + 6, high}, {-27, -8, 54, 16}, [=](const Pen& pen) { thrust(pen, 46, glow); });
  add("burst", {ahead, 0}, {-42, -2, 84, 44}, [=](const Pen& pen) { burst(pen, 78, glow); });
  add("ring", {0, high}, {-34, -34, 68, 68}, [=](const Pen& pen) { slash(pen, 62, glow); });
  add("aura", {0, high}, {-32, -32, 64, 64}, [=](const Pen& pen) {
    const Shape ring = border(disc(pen.at(0, 0), 24 * pen.unit), 1.6f * pen.unit);
    pen.drawing.glow(ring, glow, 6 * pen.unit);
    pen.flat(ring, mix(glow, 0xffffff, .7f));
    for (int i = 0; i < 8; ++i) {
      const Point p = onCircle({}, 24, 45 * static_cast<float>(i));
      pen.flat(pen.ellipse(p.x, p.y, 2.2f, 2.2f), 0xfffbe6);
    }
  });
}

}  // namespace art
