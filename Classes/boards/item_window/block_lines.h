#pragma once
#include <functional>
#include <string_view>
#include <vector>

#include "Classes/boards/item_window/item_info_layer.h"
#include "engine/text/label.h"

// --- Parts of lines
Label* infoText(std::string_view words, Color color = kWhite, float width = 0);
/// Creates a name in the colour of this grade.
Label* infoName(std::string_view name, int grade, float width = 0);
/// Places the nodes side by side; null ones are left out.
Node* inARow(const std::vector<Node*>& parts, float gap = 0);

/// Creates the lines of a block from top to bottom:
///   BlockLines lines(param);
///   lines.add("类型", [](const QZItem& item) { return infoText(item.getItemData()->type_info); });
///   return lines.block();
/// shows "类型：石猴专用". If two items are compared, "类型" is a heading with one value in each column.
class BlockLines {
 public:
  explicit BlockLines(const QZBlockParam& param) : param_(param) {}

  /// A line of the window: a text, and optionally a second node. `behind` starts where the longest text of its column
  /// ends.
  struct Said {
    Said(Node* text, Node* behind = nullptr) : text(text), behind(behind) {}
    Ref<Node> text, behind;
  };
  void add(std::string_view caption, const std::function<Said(QZItem&)>& say);
  /// Adds a line that concerns neither of the two items in particular.
  void add(Node* line);
  void add(std::string_view line) { add(infoText(line)); }

  /// Returns null if there are no lines.
  Node* block() const;

  /// Creates a text that is wrapped to the width of the window.
  Label* paragraph(std::string_view words, Color color = kWhite) const { return infoText(words, color, getWidth()); }
  float getWidth() const;  ///< width of such a line

 private:
  struct Cell {
    Said said;
    float x;
    float middle;  // distance from the top
  };
  void finishLine(size_t firstCell);

  const QZBlockParam& param_;
  std::vector<Cell> cells_;
  float height_ = 0;
};
