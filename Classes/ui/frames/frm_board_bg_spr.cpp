/*
 * Assembles board frames of any size from a filling, four edges and four corners. init and
 * setPreferredSize lead to drawFrmBoardBg, and the wooden styles have their own versions of it.
 * Each version raises the wanted size to at least two corners each way, has clearPieces replace
 * the old pieces and lays out new ones. The pieces share one parent node, so a redraw removes them
 * together and leaves other children of the frame alone.
 */
#include "Classes/ui/frames/frm_board_bg_spr.h"

#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

constexpr Size kBorder{2, 2};
constexpr float kSeam = .2f;  // the overlap of neighbouring pieces, which prevents gaps

/// Creates a stretched piece, or returns null if the frame is too small to need it. `turn` rotates it for another side.
Node* stretched(std::string_view frame, Size size, float turn = 0) {
  // If the frame is just two corners long, the computed length is kSeam alone. The corners already
  // meet then, and no piece is needed.
  if (size.width <= kSeam || size.height <= kSeam) return nullptr;
  Node* piece = patch(frame, size, kBorder);
  piece->setRotation(turn);
  return piece;
}

}  // namespace

bool QZFrmBoardBgSpr::init(Size size) {
  setCascadeColorEnabled(true);
  setCascadeOpacityEnabled(true);
  drawFrmBoardBg(size);
  return true;
}

void QZFrmBoardBgSpr::setPreferredSize(Size size) {
  // The content size is the one after the minimum was applied. If it is requested again, the
  // pieces are kept.
  if (size != getContentSize()) drawFrmBoardBg(size);
}

Node& QZFrmBoardBgSpr::clearPieces(Size size) {
  if (frameNode_) frameNode_->removeFromParent();
  frameNode_ = Node::create();
  frameNode_->setCascadeColorEnabled(true);
  frameNode_->setCascadeOpacityEnabled(true);
  frameNode_->setContentSize(size);
  // The order -1 keeps the pieces behind the frame's other children, even when they are created
  // anew after them.
  addChild(frameNode_, -1);
  setContentSize(size);
  return *frameNode_;
}

void QZFrmBoardBgSpr::drawFrmBoardBg(Size wanted) {
  // This sprite only serves to measure the corner and is never added.
  const Size corner = picture("frm_board_bg_corner_lb.png")->getContentSize();
  // With corners of 20 x 20, a wanted size of 100 x 30 becomes 100 x 40. The middle is then 60.2 x
  // .2, so the top and bottom edges are drawn, but not the filling and the side edges.
  const Size size{std::max(wanted.width, 2 * corner.width), std::max(wanted.height, 2 * corner.height)};
  const Size middle{size.width - 2 * corner.width + kSeam, size.height - 2 * corner.height + kSeam};
  lay(clearPieces(size),
      {{stretched("frm_board_bg_center.png", middle), at(kCentre)},
       {stretched("frm_board_bg_edge_top.png", {middle.width, corner.height}), at(kTop).by(kTop)},
       {stretched("frm_board_bg_edge_bottom.png", {middle.width, corner.height}), at(kBottom).by(kBottom)},
       {stretched("frm_board_bg_edge_left.png", {corner.width, middle.height}), at(kLeft).by(kLeft)},
       {stretched("frm_board_bg_edge_right.png", {corner.width, middle.height}), at(kRight).by(kRight)},
       {picture("frm_board_bg_corner_lt.png"), at(kTopLeft).by(kTopLeft)},
       {picture("frm_board_bg_corner_rt.png"), at(kTopRight).by(kTopRight)},
       {picture("frm_board_bg_corner_lb.png"), at(kBottomLeft).by(kBottomLeft)},
       {picture("frm_board_bg_corner_rb.png"), at(kBottomRight).by(kBottomRight)}});
}

void QZWoodFrmBoardBgSpr::drawFrmBoardBg(Size wanted) {
  // The filling starts 13.8 from the outside and the edges are 15.8 thick, so it reaches 2 under
  // them and leaves no gap.
  constexpr float kThick = 15.8f, kInset = 13.8f;
  constexpr const char* kEdge = "frm_wood_edge_horizontal.png";
  const Size corner = picture("frm_wood_corner.png")->getContentSize();
  const Size size{std::max(wanted.width, 2 * corner.width), std::max(wanted.height, 2 * corner.height)};
  const float across = size.width - 2 * corner.width + kSeam, up = size.height - 2 * corner.height + kSeam;
  Node& pieces = clearPieces(size);
  // One horizontal picture serves all four sides. The side pieces get their length as width and
  // are then turned by a quarter, so their size is given as it is before the turn. An offset of
  // half the thickness puts the outer side of each edge on the border of the frame.
  lay(pieces, {{stretched("frm_wood_bg.png", {size.width - 2 * kInset, size.height - 2 * kInset}), at(kCentre)},
               {stretched(kEdge, {across, kThick}), at(kTop, 0, -kThick / 2)},
               {stretched(kEdge, {across, kThick}, 180), at(kBottom, 0, kThick / 2)},
               {stretched(kEdge, {up, kThick}, -90), at(kLeft, kThick / 2, 0)},
               {stretched(kEdge, {up, kThick}, 90), at(kRight, -kThick / 2, 0)}});
  // The corners come last, so they lie over the ends of the edges, which reach .1 into them.
  lay(pieces, corners("frm_wood_corner.png", corner.width / 2, corner.height / 2));
}

void QZSimpleWoodFrmBoardBgSpr::drawFrmBoardBg(Size wanted) {
  // The filling is smaller by one thickness in total, so it ends 8 from the outside, under the
  // middle of each edge.
  constexpr float kThick = 16;
  const Size corner = picture("frm_wood_corner_2.png")->getContentSize();
  const Size size{std::max(wanted.width, 2 * corner.width), std::max(wanted.height, 2 * corner.height)};
  const float across = size.width - 2 * corner.width + kSeam, up = size.height - 2 * corner.height + kSeam;
  Node& pieces = clearPieces(size);
  // Here the side edges have an upright picture of their own, so width and height aren't
  // exchanged. The bottom and right pieces are turned by 180 degrees, so that their outer sides
  // face outwards.
  lay(pieces, {{stretched("frm_wood_bg.png", {size.width - kThick, size.height - kThick}), at(kCentre)},
               {stretched("frm_wood_edge_horizontal.png", {across, kThick}), at(kTop, 0, -kThick / 2)},
               {stretched("frm_wood_edge_horizontal.png", {across, kThick}, 180), at(kBottom, 0, kThick / 2)},
               {stretched("frm_wood_edge_vertical.png", {kThick, up}), at(kLeft, kThick / 2, 0)},
               {stretched("frm_wood_edge_vertical.png", {kThick, up}, 180), at(kRight, -kThick / 2, 0)}});
  lay(pieces, corners("frm_wood_corner_2.png", corner.width / 2, corner.height / 2));
}
