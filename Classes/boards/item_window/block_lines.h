#pragma once
#include <functional>
#include <string_view>
#include <vector>

#include "Classes/boards/item_window/item_info_layer.h"
#include "engine/text/label.h"

// --- What lines are made of
Label* infoText(std::string_view words, Color color = kWhite, float width = 0);
/// The name of something of that grade.
Label* infoName(std::string_view name, int grade, float width = 0);
/// Beside each other; leaves out what is null.
Node* inARow(const std::vector<Node*>& parts, float gap = 0);

/// The lines of one block, from the top down:
///   BlockLines lines(param);
///   lines.add("类型", [](const QZItem& item) { return infoText(item.getItemData()->type_info); });
///   return lines.block();
/// says "类型：石猴专用"; where two items are compared, "类型" and below the title of each what it has.
class BlockLines {
 public:
  explicit BlockLines(const QZBlockParam& param) : param_(param) {}

  /// What an item has to say. `behind` begins where the longest text of its column ends.
  struct Said {
    Said(Node* text, Node* behind = nullptr) : text(text), behind(behind) {}
    Ref<Node> text, behind;
  };
  void add(std::string_view caption, const std::function<Said(QZItem&)>& say);
  /// One that is not about any of the two in particular.
  void add(Node* line);
  void add(std::string_view line) { add(infoText(line)); }

  /// None when nothing was said.
  Node* block() const;

  /// Wrapped within the window.
  Label* paragraph(std::string_view words, Color color = kWhite) const { return infoText(words, color, getWidth()); }
  float getWidth() const;  ///< of such a line

 private:
  struct Cell {
    Said said;
    float x;
    float middle;  // from the top
  };
  void finishLine(size_t firstCell);

  const QZBlockParam& param_;
  std::vector<Cell> cells_;
  float height_ = 0;
};
