#pragma once
#include <limits>
#include <optional>
#include <string_view>
#include <vector>

#include "Classes/lib/game.h"
#include "Classes/pictures/scale9_sprite.h"
#include "Classes/pictures/sprite.h"
#include "Classes/ui/buttons/single_button.h"
#include "engine/text/label.h"

/// What a screen is made of, said in rows: a thing, its place, and the tag by which others find it.
///   lay(*background, {{picture("title_callboard.png"), at(kTop, 0, -20)},
///                     {patch("frm_board_substrate.png", {350, 205}), at(kCentre, 0, -14)},
///                     {count_ = text("0/20", {12}), at(40, 20).by(kLeft), 3},
///                     {button(0, "btn_common_green_s.png", "btn_text_confirm.png", {this, &X::ok}), at(kBottom)}});
/// Names of pictures and texts stand in one piece, so that a search finds them.
namespace ui {

// --- Places

/// Spots of an area: of a thing's parent, or of the thing itself.
inline constexpr Point kTopLeft{0, 1}, kTop{.5f, 1}, kTopRight{1, 1};
inline constexpr Point kLeft{0, .5f}, kCentre{.5f, .5f}, kRight{1, .5f};
inline constexpr Point kBottomLeft{0, 0}, kBottom{.5f, 0}, kBottomRight{1, 0};

struct Place {
  Point spot, offset;
  Node* of = nullptr;  ///< an earlier thing; none = the parent
  std::optional<Point> anchor;

  /// Which point of the thing lies there; its anchor otherwise.
  Place by(Point ownSpot) const { return {spot, offset, of, ownSpot}; }
  Point in(const Node& parent) const;
};

/// So far from the parent's lower left corner, or from another spot of it.
inline Place at(float x, float y) { return {kBottomLeft, {x, y}}; }
inline Place at(Point spot, float x = 0, float y = 0) { return {spot, {x, y}}; }
/// On the 480 × 320 points that screens are drawn for; they lie in the window's middle.
inline Place atDesign(float x, float y) { return {kCentre, {x - 240, y - 160}}; }
/// What the player sees of it, in its parent.
Rect boxOf(const Node& node);
inline constexpr float kAnyHeight = std::numeric_limits<float>::infinity();
/// Scaled down where it would be larger than that.
void shrinkTo(Node& thing, float width, float height = kAnyHeight);
inline Place rightOf(Node* earlier, float gap) { return {kRight, {gap, 0}, earlier, kLeft}; }
/// Scales a picture so that it fills the window. It keeps its proportions.
void cover(Node& picture);

struct Row {
  Ref<Node> node;
  Place place;
  int tag = Node::kNoTag;  ///< none = what it has
  int z = 0;
};
/// Adds what isn't there yet. What is only moves to its place: after a change of size, lay the rows again.
void lay(Node& parent, const std::vector<Row>& rows);
/// Lays a new node where `child`, a member that may still be null, has shown the old one:
///   replaceChild(*this, icon_, QZSprite::create(file), at(kCentre));
template <class Held, class Next>
void replaceChild(Node& parent, Held& child, Next* next, const Place& place, int tag = Node::kNoTag, int z = 0) {
  if (child) child->removeFromParent();
  child = next;
  lay(parent, {{next, place, tag, z}});
}

// --- Things

inline constexpr std::string_view kFont = "plugin_fonts/text.ttc";
/// Most texts; hints and what matters less; what he lacks, or should know before he goes on.
inline constexpr Color kBrown{80, 37, 5}, kLightBrown{155, 95, 50}, kRed{230, 0, 0};

struct TextLook {
  float size = 14;
  Color color = kBrown;
  float width = 0;  ///< breaks its lines there
  HorizontalAlignment align = HorizontalAlignment::center;
  std::string_view font = kFont;
};
Label* text(std::string_view words, const TextLook& look);

QZSprite* picture(std::string_view frame);
/// A frame that stretches, but for so many points along its sides; {} = its outer thirds. Without a size it has the
/// picture's.
QZScale9Sprite* patch(std::string_view frame, Size size = {}, Size border = {});

struct ButtonLook {
  Point titleOffset;
  bool grey = false;    ///< while it is disabled
  bool asWide = false;  ///< as its title, with some room around it
};
/// The usual button: it darkens under the finger. The title is a picture, "" for none, or any other thing.
QZSingleButton* button(int tag, std::string_view frame, std::string_view title, QZSingleButton::Handler onTap,
                       ButtonLook look = {});
QZSingleButton* button(int tag, std::string_view frame, Node* title, QZSingleButton::Handler onTap,
                       ButtonLook look = {});
/// Both at the lower rim of a window, which Cancel closes:  lay(getWindowNode(), okCancel(*this,
/// &RenameWindow::rename));
std::vector<Row> okCancel(QZSingleButton::Handler ok, QZSingleButton::Handler cancel);
template <class Window>
std::vector<Row> okCancel(Window& window, void (Window::*ok)(Object*)) {
  return okCancel({&window, ok}, {&window, &Window::closeClicked});
}
/// The round one in a window's corner, easier to hit than it looks.
QZSingleButton* closeButton(int tag, QZSingleButton::Handler onTap);

/// One ornament, turned for each corner, so far inside of it: top left, bottom left, top right, bottom right. Their
/// tags count down from the first.
std::vector<Row> corners(std::string_view frame, float x, float y, int firstTag = Node::kNoTag);

// --- Motion

void springOpen(Node& window, float from = .9f, float seconds = .8f);
void shrinkAway(Node& window);
/// It comes and goes, for ever; so many seconds it stays away.
void blink(Node& light, float away = .4f);
/// The same picture in yellow light that blinks, to lie on it: nobody overlooks it then.
QZSprite* glowOf(std::string_view frame, float away = .4f);

}  // namespace ui
