#pragma once
#include "Classes/items/item.h"
#include "Classes/ui/layout/layout.h"

/// A function that returns attributes, from an item or anything else:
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

// --- Single values

/// Returns whether a value is large enough to be shown: rates from 0.1 %, others from 1.
bool isWorthReading(std::string_view key, float value);

enum class Change { none, better, worse };
Change changeOf(std::string_view key, float from, float to);
Color colorOf(Change change, bool onDark);
Node* arrowFor(Change change);  ///< null for Change::none

struct ValueRow {
  std::string_view key;
  std::string_view caption = {};    ///< empty: the attribute's usual name
  std::string_view note = {};       ///< after the last value, for example " ( 最大 )"
  std::string words = {};           ///< text in place of a value: {.caption = "名称", .words = name}
  std::optional<Color> color = {};  ///< colour of `words`
};
struct ValueLook {
  Size row;
  int columns = 1;  ///< number of attributes side by side
  float size = 13;
  bool isOnDark = false;
  const char* ground = nullptr;  ///< background of each row
};

/// A table of attributes, with a row for each one that is large enough:
///   ValueRows::compare(before, after, {{STR, "攻击"}, {DEF, "防御"}})
/// shows "攻击 50.0 升级后 64.0 ↑". Without `rows` it contains all attributes that players know. Its content size is
/// that of the table.
class ValueRows : public Node {
 public:
  static ValueRows* create(const ValuesOf& values, const std::vector<ValueRow>& rows = {},
                           const ValueLook& look = {{130, 20}});
  /// Creates rows that show `own` beside `other`. Better values are green.
  static ValueRows* beside(const ValuesOf& own, const ValuesOf& other, const std::vector<ValueRow>& rows = {},
                           const ValueLook& look = {{220, 20}});
  /// Creates rows that show the values before and after a change.
  static ValueRows* compare(const ValuesOf& before, const ValuesOf& after, const std::vector<ValueRow>& rows = {},
                            const ValueLook& look = {.row = {230, 25}, .ground = "lab_upgrade_prop_bg.png"});

  int getRowCount() const { return static_cast<int>(getChildren().size()); }

 private:
  struct Cell {
    float room;  // share of the width beside the caption
    std::string words;
    Change change = Change::none;
  };
  static ValueRows* build(const std::vector<ValueRow>& rows, const ValueLook& look,
                          const std::vector<const ValuesOf*>& whose,
                          const std::function<std::vector<Cell>(const ValueRow& row)>& cells);
  static Node* draw(const ValueRow& row, const ValueLook& look, const std::vector<Cell>& cells);
};
