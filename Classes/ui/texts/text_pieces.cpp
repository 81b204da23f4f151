#include "Classes/ui/texts/text_pieces.h"

#include <algorithm>
#include <numeric>

using namespace ui;

namespace {

Node* nodeOf(const QZRichTextContent& piece, const std::string& words) {
  if (words.empty()) {
    QZSprite* sprite = picture(piece.picture);
    sprite->setScale(piece.scale);
    return sprite;
  }
  Label* label = ui::text(words, {.size = piece.look.size, .color = piece.look.color, .font = piece.look.font});
  if (piece.outline) label->setOutline(TextOutline{*piece.outline});
  return label;
}

}  // namespace

bool TextPieces::init(const Pieces& pieces, float width, size_t mostLines) {
  width_ = width;
  mostLines_ = mostLines;
  setSwallowsTouches(false);  // otherwise a list of such texts couldn't scroll
  setAnchorIgnoredForPosition(false);
  setAnchorPoint(kBottomLeft);
  setCascadeOpacityEnabled(true);
  setPieces(pieces);
  return true;
}

void TextPieces::setPieces(const Pieces& pieces) {
  constexpr float kEmptyLine = 6;
  removeAllChildren();
  pieces_.clear();
  std::vector<TextRun> runs;
  for (const auto& piece : pieces) {
    const float room = piece.picture.empty() ? 0 : boxOf(*nodeOf(piece, {})).size.width;
    runs.push_back({piece.text, piece.look.font, piece.look.size, room});
    pieces_.push_back({room ? kWhite : piece.look.color, piece.onTap});
  }
  setTouchEnabled(std::any_of(pieces_.begin(), pieces_.end(), [](const Piece& one) { return bool(one.onTap); }));

  const std::vector<RunPart> parts = layOutRuns(runs, width_, mostLines_);
  std::vector<float> heights(parts.empty() ? 0 : parts.back().line + 1, kEmptyLine);
  float widest = 0;
  for (const RunPart& part : parts) {
    Node* node = nodeOf(pieces[part.run], part.text);
    node->setAnchorPoint(kLeft);
    node->setPosition(part.x, 0);
    addChild(node, 0, static_cast<int>(part.run));
    const auto [width, height] = boxOf(*node).size;
    heights[part.line] = std::max(heights[part.line], height);
    widest = std::max(widest, part.x + width);
  }
  float top = std::accumulate(heights.begin(), heights.end(), 0.f);
  setContentSize({width_ > 0 ? width_ : widest, top});
  for (size_t i = 0, line = 0; i < parts.size(); ++i) {
    while (line < parts[i].line) top -= heights[line++];
    getChildren()[i]->setPositionY(top - heights[line] / 2);
  }
}

// --- Touches

Node* TextPieces::partUnder(const Touch& touch) {
  for (const auto& label : getChildren())
    if (pieces_[static_cast<size_t>(label->getTag())].onTap && touch.isOn(*label)) return label;
  return nullptr;
}

/// Changes all labels of a piece, which may stand in several lines.
void TextPieces::showPressed(Node& label, bool pressed) {
  const int piece = label.getTag();
  for (const auto& one : getChildren())
    if (one->getTag() == piece)
      one->setColor(pressed ? QZSingleButton::kPressed : pieces_[static_cast<size_t>(piece)].color);
}

void TextPieces::tapped(Node& label) {
  // a copy, since the callback may change the text
  const auto onTap = pieces_[static_cast<size_t>(label.getTag())].onTap;
  onTap(&label);
}
