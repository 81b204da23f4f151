/*
 * Reads the pieces of levels, drawn with characters, from text files and checks that they can be
 * played. Pieces::read collects lines until the ground ends a piece, and finish brings its rows to
 * a common size, turns digits into marks and looks for terraces that nobody reaches. A piece with
 * a problem is reported and left out, while the others are still read. Pieces::find returns
 * copies, mirrored on request.
 */
#include "tools/contentpack/world/pieces.h"

#include <algorithm>
#include <sstream>

#include "tools/contentpack/files/parts.h"

namespace contentpack {
namespace {

constexpr float kStep = Piece::kPoints;

struct Terrace {
  int row, first, last;  // height above the ground in characters, and its columns
};

// Finds the unbroken runs of '='. "  ===  " gives the columns 2 to 4. Rows are counted from the
// bottom, so the piece must already be padded to kRows.
std::vector<Terrace> terracesOf(const Piece& piece) {
  std::vector<Terrace> all;
  for (int row = 0; row < Piece::kRows; ++row) {
    const std::string& text = piece.rows[static_cast<size_t>(Piece::kRows - 1 - row)];
    for (size_t first = text.find('='); first != text.npos; first = text.find('=', first)) {
      const size_t end = std::min(text.find_first_not_of('=', first), text.size());
      all.push_back({row, static_cast<int>(first), static_cast<int>(end) - 1});
      first = end;
    }
  }
  return all;
}

/// Returns whether a hero can jump from one platform to the other. The limits are lower than those of a double jump,
/// which is up to 138 points high and 230 points far.
bool leads(const Terrace& from, const Terrace& to) {
  // From a terrace that ends at column 4, one that begins at column 10 is 5 free columns away and
  // can be reached, one at column 11 can't. Falling has no limit, as the difference in rows is
  // then negative.
  constexpr int kHighest = 7, kFarthest = 5;
  return to.row - from.row <= kHighest && std::max(to.first - from.last, from.first - to.last) - 1 <= kFarthest;
}

/// Returns the platforms that can't be reached.
std::vector<Terrace> outOfReach(std::vector<Terrace> left) {
  // The search starts on the ground, which is taken to be as wide as the widest piece, so its
  // distance to the side never matters.
  std::vector<Terrace> reached{{0, 0, Piece::kColumns - 1}};
  for (size_t i = 0; i < reached.size(); ++i) {
    // A copy, since the insertion below can move the elements of `reached`.
    const Terrace from = reached[i];
    // Terraces that can be reached from here go to the end of `left` and then to `reached`, where
    // they become starting points themselves. Each moves only once, so the search ends.
    const auto rest = std::partition(left.begin(), left.end(), [&](const Terrace& to) { return !leads(from, to); });
    reached.insert(reached.end(), rest, left.end());
    left.erase(rest, left.end());
  }
  return left;
}

/// Moves the digits from the piece's rows to its marks. Returns the problem, or an empty text.
std::string findMarks(Piece& piece) {
  for (size_t row = 0; row < piece.rows.size(); ++row)
    for (size_t column = 0; column < piece.rows[row].size(); ++column) {
      char& sign = piece.rows[row][column];
      // A '#' in the first column never gets here, because read takes such a line for the ground.
      if (sign == '#' && row + 1 < piece.rows.size()) return "solid ground above the lowest row stops foes";
      if (sign < '0' || sign > '9') continue;
      const char below = row + 1 < piece.rows.size() ? piece.rows[row + 1][column] : ' ';
      if (below != '=' && below != '#') return std::string("the mark ") + sign + " hangs in the air";
      // The ground contains no digits, so `row` is at most the last but one and the difference
      // can't fall below 0. A mark in column 3 directly above the ground is at 3.5 and .5 steps:
      // the feet are in the middle of the row that carries them.
      const auto above = static_cast<float>(piece.rows.size() - 2 - row);
      const engine::Point feet{(static_cast<float>(column) + .5f) * kStep, (above + .5f) * kStep};
      if (!piece.marks.emplace(sign, feet).second) return std::string("there are two marks ") + sign;
      // The rows become the map, where the digit must not appear.
      sign = ' ';
    }
  return "";
}

std::string finish(Piece& piece) {
  // Must come first: with too many rows, the number of rows to insert below would wrap around.
  if (piece.rows.size() > Piece::kRows) return "is higher than " + std::to_string(Piece::kRows) + " rows";
  const size_t columns = piece.rows.back().size();
  // The ground sets the width of the piece. It must consist of '#' alone, so even a space at its
  // end is a problem.
  if (columns < Piece::kFewest || columns > Piece::kColumns || piece.rows.back() != std::string(columns, '#'))
    return "its ground must be " + std::to_string(Piece::kFewest) + " to " + std::to_string(Piece::kColumns) +
           " signs wide";
  for (std::string& row : piece.rows) {
    if (row.size() > columns) return "is wider than its ground: " + row;
    row.resize(columns, ' ');
  }
  // Missing rows are added at the top, so that the ground stays the last row.
  piece.rows.insert(piece.rows.begin(), Piece::kRows - piece.rows.size(), std::string(columns, ' '));
  if (const std::string wrong = findMarks(piece); !wrong.empty()) return wrong;
  for (const Terrace& one : outOfReach(terracesOf(piece)))
    return "nobody reaches the terrace " + std::to_string(one.row) + " rows up, at column " + std::to_string(one.first);
  return "";
}

}  // namespace

Piece Piece::mirrored() const {
  Piece other = *this;
  for (std::string& row : other.rows) std::reverse(row.begin(), row.end());
  // Marks are in the middle of a column, so they stay in the column of their reversed sign: in 20
  // columns, 3.5 steps become 16.5.
  for (auto& [mark, place] : other.marks) place.x = width() - place.x;
  return other;
}

Pieces::Pieces(const std::string& folder, Problems& problems) {
  for (const auto& file : filesIn(folder, ".txt")) read(file, problems);
}

void Pieces::read(const std::string& file, Problems& problems) {
  std::istringstream text(readFile(file));
  std::string name;
  Piece piece;
  int number = 0;
  for (std::string line; std::getline(text, line);) {
    ++number;
    if (line.starts_with("//")) continue;
    // Empty lines before a name leave it empty and are skipped. Within a piece, an empty line is a
    // row of air.
    if (name.empty()) {
      name = line;
      continue;
    }
    piece.rows.push_back(line);
    if (!line.starts_with('#')) continue;
    const std::string at = file + ":" + std::to_string(number) + ": " + name + ": ";
    if (const std::string wrong = finish(piece); !wrong.empty())
      problems.push_back(at + wrong);
    else if (!pieces_.emplace(name, piece).second)
      problems.push_back(at + "another piece has that name");
    // Also after a problem, so that the next piece starts afresh.
    name.clear(), piece = {};
  }
  if (!name.empty()) problems.push_back(file + ": " + name + ": has no ground");
}

std::optional<Piece> Pieces::find(const std::string& name) const {
  constexpr std::string_view kMirrored = " mirrored";
  const bool mirrored = name.ends_with(kMirrored);
  // "hall mirrored" looks for "hall". A piece whose own name ends with this suffix would not be
  // found.
  const auto piece = pieces_.find(name.substr(0, name.size() - (mirrored ? kMirrored.size() : 0)));
  if (piece == pieces_.end()) return {};
  return mirrored ? piece->second.mirrored() : piece->second;
}

}  // namespace contentpack
