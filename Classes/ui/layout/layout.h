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

/// Describes a screen as a list of rows: a node, its position, and the tag by which other code finds it.
///   lay(*background, {{picture("title_callboard.png"), at(kTop, 0, -20)},
///                     {patch("frm_board_substrate.png", {350, 205}), at(kCentre, 0, -14)},
///                     {count_ = text("0/20", {12}), at(40, 20).by(kLeft), 3},
///                     {button(0, "btn_common_green_s.png", "btn_text_confirm.png", {this, &X::ok}), at(kBottom)}});
/// Write names of pictures and texts in one piece, so that a search finds them.
namespace ui {

// --- Positions

/// Points of an area, as shares of its size.
inline constexpr Point kTopLeft{0, 1}, kTop{.5f, 1}, kTopRight{1, 1};
inline constexpr Point kLeft{0, .5f}, kCentre{.5f, .5f}, kRight{1, .5f};
inline constexpr Point kBottomLeft{0, 0}, kBottom{.5f, 0}, kBottomRight{1, 0};

struct Place {
  Point spot, offset;
  Node* of = nullptr;  ///< an earlier node to which the position refers; null = the parent
  std::optional<Point> anchor;

  /// Sets which point of the node lies at the position. The default is the node's anchor, a button's centre, or the
  /// lower left corner of a list.
  Place by(Point ownSpot) const { return {spot, offset, of, ownSpot}; }
  Point in(const Node& parent) const;
};

/// An offset from the parent's lower left corner, or from another point of the parent.
inline Place at(float x, float y) { return {kBottomLeft, {x, y}}; }
inline Place at(Point spot, float x = 0, float y = 0) { return {spot, {x, y}}; }
/// A position in the 480 × 320 design of a screen, which is centred in the window.
inline Place atDesign(float x, float y) { return {kCentre, {x - 240, y - 160}}; }
/// Returns the visible area of a node, in its parent's coordinates.
Rect boxOf(const Node& node);
inline constexpr float kAnyHeight = std::numeric_limits<float>::infinity();
/// Scales a node down if it is larger than this.
void shrinkTo(Node& thing, float width, float height = kAnyHeight);
inline Place rightOf(Node* earlier, float gap) { return {kRight, {gap, 0}, earlier, kLeft}; }
/// Scales a picture so that it fills the window. It keeps its proportions.
void cover(Node& picture);

struct Row {
  Ref<Node> node;
  Place place;
  int tag = Node::kNoTag;  ///< kNoTag = the node keeps its tag
  int z = 0;
};
/// Adds the nodes to the parent. Nodes that are already there are only moved: after a change of size, call it with the
/// same rows again.
void lay(Node& parent, const std::vector<Row>& rows);
/// Replaces a child. `child` is the member that holds it, and may still be null:
///   replaceChild(*this, icon_, QZSprite::create(file), at(kCentre));
template <class Held, class Next>
void replaceChild(Node& parent, Held& child, Next* next, const Place& place, int tag = Node::kNoTag, int z = 0) {
  if (child) child->removeFromParent();
  child = next;
  lay(parent, {{next, place, tag, z}});
}

// --- Nodes

inline constexpr std::string_view kFont = "plugin_fonts/text.ttc";
/// Colours for usual texts, for hints and less important texts, and for warnings and what the player lacks.
inline constexpr Color kBrown{80, 37, 5}, kLightBrown{155, 95, 50}, kRed{230, 0, 0};

struct TextLook {
  float size = 14;
  Color color = kBrown;
  float width = 0;  ///< the width of the label, at which lines wrap; 0 = as wide as the text
  HorizontalAlignment align = HorizontalAlignment::center;
  std::string_view font = kFont;
};
Label* text(std::string_view words, const TextLook& look);

QZSprite* picture(std::string_view frame);
/// Creates a frame that stretches, except for a border of this many points. {} = a third of the picture on each side.
/// Without a size, it has the picture's size.
QZScale9Sprite* patch(std::string_view frame, Size size = {}, Size border = {});

struct ButtonLook {
  Point titleOffset;
  bool grey = false;    ///< grey while it is disabled
  bool asWide = false;  ///< as wide as its title, plus a margin
};
/// Creates a button of the usual kind, which is darker while it is pressed. The title is a picture, "" for none, or any
/// other node.
QZSingleButton* button(int tag, std::string_view frame, std::string_view title, QZSingleButton::Handler onTap,
                       ButtonLook look = {});
QZSingleButton* button(int tag, std::string_view frame, Node* title, QZSingleButton::Handler onTap,
                       ButtonLook look = {});
/// Returns OK and Cancel for the bottom of a window:  lay(getWindowNode(), okCancel(*this, &RenameWindow::rename));
std::vector<Row> okCancel(QZSingleButton::Handler ok, QZSingleButton::Handler cancel);
template <class Window>
std::vector<Row> okCancel(Window& window, void (Window::*ok)(Object*)) {
  return okCancel({&window, ok}, {&window, &Window::closeClicked});
}
/// Creates the round button for a window's corner. It reacts to touches in a larger area than it shows.
QZSingleButton* closeButton(int tag, QZSingleButton::Handler onTap);

/// Returns an ornament for each corner, mirrored to fit, at this distance from the corner. Order: top left, bottom
/// left, top right, bottom right. The tags count down from the first one.
std::vector<Row> corners(std::string_view frame, float x, float y, int firstTag = Node::kNoTag);

// --- Animation

void springOpen(Node& window, float from = .9f, float seconds = .8f);
void shrinkAway(Node& window);
/// Lets a node blink for ever. `away`: seconds for which it is hidden.
void blink(Node& light, float away = .4f);
/// Creates a yellow version of a picture that blinks. Lay it over the picture to draw attention to it.
QZSprite* glowOf(std::string_view frame, float away = .4f);

}  // namespace ui
