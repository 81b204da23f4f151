#include "engine/text/text_layout.h"

#include <cmath>
#include <numeric>
#include <string>

#include "engine/stage/director.h"
#include "engine/text/font.h"
#include "engine/text/utf8.h"

namespace engine {
namespace {

constexpr std::u32string_view kNeverFirst = U"!),.:;?]}%’”…、。〉》」』】〕！），．：；？］｝～％";
constexpr std::u32string_view kNeverLast = U"([{‘“〈《「『【〔（［｛";

struct Line {
  size_t begin, end;
  int width;
};

bool isWide(char32_t c) { return c >= 0x2e80; }

bool mayBreak(char32_t before, char32_t after) {
  if (after == ' ') return false;  // blanks at the end of a line may exceed its width
  if (before == ' ') return true;
  if (kNeverFirst.find(after) != kNeverFirst.npos || kNeverLast.find(before) != kNeverLast.npos) return false;
  return isWide(before) || isWide(after);
}

/// Splits a text into lines of at most `widest` pixels; 0: only at line ends in the text. `advanceOf` returns the width
/// of the character at an index.
template <class AdvanceOf>
std::vector<Line> breakLines(std::u32string_view text, AdvanceOf advanceOf, int widest) {
  std::vector<Line> lines;
  size_t begin = 0, breakAt = 0;     // start of the current line, and the last place where it can be broken
  int width = 0, ink = 0;            // width with blanks at the end, and without
  int breakWidth = 0, breakInk = 0;  // values of `width` and `ink` at `breakAt`
  for (size_t i = 0; i < text.size(); ++i) {
    const char32_t c = text[i];
    if (c == '\n') {
      lines.push_back({begin, i, width});
      begin = breakAt = i + 1;
      width = ink = 0;
      continue;
    }
    if (i > begin && mayBreak(text[i - 1], c)) breakAt = i, breakWidth = width, breakInk = ink;
    const int advance = advanceOf(i);
    while (widest && c != ' ' && width + advance > widest && i > begin) {
      if (breakAt == begin) breakAt = i, breakWidth = width, breakInk = ink;  // a single word is longer than the line
      lines.push_back({begin, breakAt, breakInk});
      begin = breakAt;
      width -= breakWidth;
      ink = width;
    }
    width += advance;
    if (c != ' ') ink = width;
  }
  lines.push_back({begin, text.size(), width});
  return lines;
}

int share(HorizontalAlignment alignment, int free) { return free * static_cast<int>(alignment) / 2; }
int share(VerticalAlignment alignment, int free) { return free * static_cast<int>(alignment) / 2; }

/// Returns how many lines fit. A line fits if at most a quarter of its height is cut off, since that part is mostly
/// empty.
size_t linesThatFit(int height, int lineHeight) {
  return static_cast<size_t>(std::max(1, (height + lineHeight / 4) / lineHeight));
}

/// Removes carriage returns, and converts control characters other than line feeds to blanks. Cuts the text off after
/// `kMax` characters.
std::u32string readable(std::string_view text) {
  constexpr size_t kMax = 5000;
  std::u32string characters = text.size() <= kMax ? toCharacters(text) : toCharacters(shortened(text, kMax));
  std::erase(characters, U'\r');
  for (char32_t& c : characters)
    if (c < ' ' && c != '\n') c = ' ';
  return characters;
}

}  // namespace

TextLayout layOutText(std::string_view text, const Font& font, const TextBox& box) {
  TextLayout layout{box.size, {}};
  if (text.empty()) return layout;
  const float scale = director().getContentScaleFactor();
  const int lineHeight = font.getLineHeight();
  int width = static_cast<int>(box.size.width * scale), height = static_cast<int>(box.size.height * scale);

  const std::u32string characters = readable(text);
  std::vector<Line> lines = breakLines(
      characters, [&](size_t i) { return font.getAdvance(characters[i]); }, width);
  if (height) lines.resize(std::min(lines.size(), linesThatFit(height, lineHeight)));
  if (!width) {
    for (const Line& line : lines) width = std::max(width, line.width);
    layout.size.width = std::ceil(static_cast<float>(width) / scale);
  }
  const int needed = lineHeight * static_cast<int>(lines.size());
  if (!height) {
    layout.size.height = std::ceil(static_cast<float>(needed) / scale);
    height = static_cast<int>(layout.size.height * scale);
  }

  layout.characters.reserve(characters.size());
  int top = height - share(box.vertical, height - needed);
  for (const Line& line : lines) {
    int x = share(box.horizontal, std::max(0, width - line.width));
    for (size_t i = line.begin; i < line.end; ++i) {
      if (characters[i] != ' ') layout.characters.push_back({characters[i], x, top - font.getAscent()});
      x += font.getAdvance(characters[i]);
    }
    top -= lineHeight;
  }
  return layout;
}

std::vector<RunPart> layOutRuns(const std::vector<TextRun>& runs, float width, size_t most) {
  constexpr char32_t kRoom = 0xfffc, kDots = U'…';
  const float scale = director().getContentScaleFactor();
  std::u32string all;
  std::vector<int> advances;  // width of each character
  std::vector<size_t> ends;   // end index of each run
  int dots = 0;               // width of "…" in the largest font
  for (const TextRun& run : runs) {
    const Font* font = run.room ? nullptr : fonts().find(run.fontName, run.fontSize);
    if (run.room) all += kRoom, advances.push_back(static_cast<int>(run.room * scale));
    for (const char32_t c : font ? readable(run.text) : std::u32string()) {
      all += c;
      advances.push_back(font->getAdvance(c));
    }
    if (font) dots = std::max(dots, font->getAdvance(kDots));
    ends.push_back(all.size());
  }
  const int widest = static_cast<int>(width * scale);
  const auto advanceOf = [&](size_t i) { return advances[i]; };
  std::vector<Line> lines = breakLines(all, advanceOf, widest);
  const bool isCut = most && lines.size() > most;
  if (isCut) {
    lines.resize(most);
    Line& last = lines.back();
    const auto at = [&](size_t i) { return advances.begin() + static_cast<std::ptrdiff_t>(i); };
    int ink = std::accumulate(at(last.begin), at(last.end), 0);
    while (widest && last.end > last.begin + 1 && ink + dots > widest) ink -= advances[--last.end];
  }
  std::vector<RunPart> parts;
  size_t run = 0;
  int x = 0;
  for (size_t line = 0; line < lines.size(); ++line) {
    x = 0;
    for (size_t i = lines[line].begin; i < lines[line].end;) {
      while (i >= ends[run]) ++run;
      const size_t end = std::min(ends[run], lines[line].end);
      const std::string text = runs[run].room ? std::string() : toUtf8(std::u32string_view(all).substr(i, end - i));
      parts.push_back({run, line, text, static_cast<float>(x) / scale});
      for (; i < end; ++i) x += advances[i];
    }
  }
  if (isCut) parts.push_back({run, most - 1, toUtf8({&kDots, 1}), static_cast<float>(x) / scale});
  return parts;
}

Size measureText(std::string_view text, std::string_view fontName, float fontSize, Size dimensions) {
  const Font* font = fonts().find(fontName, fontSize);
  return font ? layOutText(text, *font, {dimensions}).size : dimensions;
}

}  // namespace engine
