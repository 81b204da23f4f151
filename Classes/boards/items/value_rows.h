#pragma once
#include "Classes/items/item.h"
#include "Classes/ui/layout/layout.h"

/// Whose values are read: an item's, or anybody's who has such attributes.
///   [pet](std::string_view key) { return pet->getSumAttribute(key); }
class ValuesOf {
 public:
  ValuesOf(const QZItem* item)
      : of_([item = Ref<const QZItem>(item)](std::string_view key) { return item ? item->getAttribute(key) : 0; }) {}
  template <class F>
  requires std::is_invocable_r_v<float, F&, std::string_view> ValuesOf(F of) : of_(std::move(of)) {}
  float operator()(std::string_view key) const { return valueOr(of_(key)); }

 private:
  std::function<float(std::string_view key)> of_;
};

// --- What there is to say about one value

/// Rates count from a tenth of a percent on, others from 1.
bool isWorthReading(std::string_view key, float value);

enum class Change { none, better, worse };
Change changeOf(std::string_view key, float from, float to);
Color colorOf(Change change, bool onDark);
Node* arrowFor(Change change);  ///< null for none

struct ValueRow {
  std::string_view key;
  std::string_view caption = {};    ///< its usual name, unless it has another here
  std::string_view note = {};       ///< behind the last value, such as " ( 最大 )"
  std::string words = {};           ///< in place of values, for what has none: {.caption = "名称", .words = name}
  std::optional<Color> color = {};  ///< of the words
};
struct ValueLook {
  Size row;
  int columns = 1;  ///< so many attributes beside each other
  float size = 13;
  bool isOnDark = false;
  const char* ground = nullptr;  ///< of each row
};

/// A table of values, a row for each attribute that has something to say:
///   ValueRows::compare(before, after, {{STR, "攻击"}, {DEF, "防御"}})
/// reads "攻击 50.0 升级后 64.0 ↑". Without rows it has all that players read of. It is as large as what it shows.
class ValueRows : public Node {
 public:
  static ValueRows* create(const ValuesOf& values, const std::vector<ValueRow>& rows = {},
                           const ValueLook& look = {{130, 20}});
  /// Somebody's beside another's: green where they are better.
  static ValueRows* beside(const ValuesOf& own, const ValuesOf& other, const std::vector<ValueRow>& rows = {},
                           const ValueLook& look = {{220, 20}});
  /// What they are, and what they will be.
  static ValueRows* compare(const ValuesOf& before, const ValuesOf& after, const std::vector<ValueRow>& rows = {},
                            const ValueLook& look = {.row = {230, 25}, .ground = "lab_upgrade_prop_bg.png"});

  int getRowCount() const { return static_cast<int>(getChildren().size()); }

 private:
  struct Cell {
    float room;  // of what the caption leaves
    std::string words;
    Change change = Change::none;
  };
  static ValueRows* build(const std::vector<ValueRow>& rows, const ValueLook& look,
                          const std::vector<const ValuesOf*>& whose,
                          const std::function<std::vector<Cell>(const ValueRow& row)>& cells);
  static Node* draw(const ValueRow& row, const ValueLook& look, const std::vector<Cell>& cells);
};
