/*
 * Turns attribute values into a table of rows. create(), beside() and compare() each hand build()
 * a function that makes the cells of one row, with a share of the width, a text and a change.
 * build() picks the rows worth showing, sizes the table and places one line from draw() for each.
 * The functions for single values decide what is worth reading and how a change looks.
 */
#include "Classes/boards/items/value_rows.h"

#include <algorithm>
#include <cmath>

using namespace ui;

// --- Single values

bool isWorthReading(std::string_view key, float value) {
  // The sign doesn't matter: -5 is worth reading, while .5 is not unless the attribute is a
  // percentage.
  return std::abs(value) >= (isAttributeInPercentage(key) ? .001f : 1);
}

Change changeOf(std::string_view key, float from, float to) {
  // The limit depends on whether the attribute is shown with decimals. Without them, a step from
  // 50 to 50.4 counts as no change.
  const float least = isAttributeInDecimal(key) ? .001f : 1;
  return std::abs(to - from) < least ? Change::none : to > from ? Change::better : Change::worse;
}

Color colorOf(Change change, bool onDark) {
  // The order of the colours must be that of the enum Change, whose value is the index.
  constexpr Color kOnPaper[] = {kBrown, {0, 128, 0}, kRed}, kOnDark[] = {kWhite, {150, 230, 125}, kRed};
  return (onDark ? kOnDark : kOnPaper)[static_cast<int>(change)];
}

Node* arrowFor(Change change) {
  return change == Change::none ? nullptr
                                : picture(change == Change::better ? "tip_green_arrow.png" : "tip_red_arrow.png");
}

// --- Table

ValueRows* ValueRows::create(const ValuesOf& values, const std::vector<ValueRow>& rows, const ValueLook& look) {
  return build(rows, look, {&values}, [&](const ValueRow& row) -> std::vector<Cell> {
    return {{1, getAttributeValueInStr(row.key, values(row.key))}};
  });
}

ValueRows* ValueRows::beside(const ValuesOf& own, const ValuesOf& other, const std::vector<ValueRow>& rows,
                             const ValueLook& look) {
  return build(rows, look, {&own, &other}, [&](const ValueRow& row) -> std::vector<Cell> {
    // The change runs from the other value to the own one: with 64 against 50, the 64 is marked as
    // better. Only the own value is marked.
    const float value = own(row.key), against = other(row.key);
    return {{.55f, getAttributeValueInStr(row.key, value), changeOf(row.key, against, value)},
            {.45f, getAttributeValueInStr(row.key, against)}};
  });
}

ValueRows* ValueRows::compare(const ValuesOf& before, const ValuesOf& after, const std::vector<ValueRow>& rows,
                              const ValueLook& look) {
  return build(rows, look, {&before, &after}, [&](const ValueRow& row) -> std::vector<Cell> {
    // Here the change runs from left to right, so the mark goes to the last cell, the value after
    // the change.
    const float now = before(row.key), then = after(row.key);
    return {{.28f, getAttributeValueInStr(row.key, now)},
            {.26f, "升级后 "},
            {.46f, getAttributeValueInStr(row.key, then), changeOf(row.key, now, then)}};
  });
}

ValueRows* ValueRows::build(const std::vector<ValueRow>& rows, const ValueLook& look,
                            const std::vector<const ValuesOf*>& whose,
                            const std::function<std::vector<Cell>(const ValueRow& row)>& cells) {
  std::vector<ValueRow> shown = rows;
  if (rows.empty())
    for (const std::string_view key : getReadableAttributes()) shown.push_back({key});
  // One readable value is enough to keep a row, so an attribute that rises from 0 to 30 isn't lost
  // in a comparison. Rows with fixed words always stay.
  std::erase_if(shown, [&](const ValueRow& row) {
    const auto isRead = [&](const ValuesOf* values) { return isWorthReading(row.key, (*values)(row.key)); };
    return row.words.empty() && std::none_of(whose.begin(), whose.end(), isRead);
  });

  const auto [width, height] = look.row;
  // Rounds up: 5 attributes in 2 columns need (5 + 2 - 1) / 2 = 3 lines. `columns` must be at
  // least 1.
  const int lines = (static_cast<int>(shown.size()) + look.columns - 1) / look.columns;
  auto* table = fresh<ValueRows>();
  table->setContentSize({width * static_cast<float>(look.columns), height * static_cast<float>(lines)});
  for (int i = 0; i < static_cast<int>(shown.size()); ++i) {
    // Attributes fill a line from left to right before the next line begins.
    const ValueRow& row = shown[static_cast<size_t>(i)];
    const auto column = static_cast<float>(i % look.columns), line = static_cast<float>(i / look.columns);
    lay(*table, {{draw(row, look, row.words.empty() ? cells(row) : std::vector<Cell>{{1, row.words}}),
                  at(kTopLeft, width * column, -height * line).by(kTopLeft)}});
  }
  return table;
}

Node* ValueRows::draw(const ValueRow& row, const ValueLook& look, const std::vector<Cell>& cells) {
  constexpr float kSide = 8, kBehind = 3;
  const auto [width, height] = look.row;
  const auto words = [&](std::string_view said, Change change = Change::none) {
    return text(said, {look.size, colorOf(change, look.isOnDark)});
  };
  Node* line = Node::create();
  line->setContentSize(look.row);
  if (look.ground) lay(*line, {{patch(look.ground, {width, height - 3}), at(kCentre)}});
  Label* caption = words(row.caption.empty() ? getReadableAttributeNameInStr(row.key) : row.caption);
  lay(*line, {{caption, at(kLeft, kSide).by(kLeft)}});

  // Short captions all get this width, so that the values below each other line up. With size 13
  // it is 33.8, and the first value starts at 41.8. A longer caption pushes its values to the
  // right.
  const float usual = 2.6f * look.size;  // width of two characters
  float x = kSide + std::max(usual, caption->getContentSize().width + kBehind);
  const float room = width - x;
  for (const Cell& cell : cells) {
    // Compares addresses, which works because the loop refers to the vector's own elements. Only
    // the last cell gets the note.
    const bool isLast = &cell == &cells.back();
    Label* label = words(isLast ? cell.words + std::string(row.note) : cell.words, cell.change);
    // Replaces the colour that the change would give, in each cell of the row.
    if (row.color) label->setColor(*row.color);
    lay(*line, {{label, at(kLeft, x).by(kLeft)}, {arrowFor(cell.change), rightOf(label, kBehind)}});
    // Moves on by the cell's share and not by the label's width, so a longer number doesn't shift
    // the cells after it.
    x += cell.room * room;
  }
  return line;
}
