/*
 * Writes the texts that explain a hero's karma: addPath() covers the path, the attributes of its
 * pieces and its traits, addPour() the pour level and what it yields. Both gather lines and hand
 * them to add(), which stacks them into a block. Helpers return null for a line not worth showing,
 * and add() drops it, so callers need no tests. Blocks appear in the order of the calls, and
 * renderBlocks() follows the last one.
 */
#include "Classes/boards/role/taoism_info_layer.h"

#include <cstdio>

#include "Classes/boards/item_window/block_lines.h"
#include "Classes/boards/items/value_rows.h"
#include "Classes/heroes/role_info_desc.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/craft/karma_manager.h"

using namespace ui;

namespace {

using K = QZKarmaManager;

// Takes a rate as a fraction: .15 with "%.2f%%" gives "15.00%". The result, pattern text included,
// has to fit 31 bytes, or snprintf cuts it.
std::string percent(const char* pattern, float rate) {
  char text[32];
  std::snprintf(text, sizeof text, pattern, rate * 100);
  return text;
}

Node* valueLine(std::string_view key, float value) {
  if (!isWorthReading(key, value)) return nullptr;
  return infoText("-" + std::string(getReadableAttributeNameInStr(key)) + ":" + getAttributeValueInStr(key, value));
}

/// Returns null for locked paths.
Node* damageLine(const char* from, int path, const char* pattern, float rate) {
  return K::isTaoismUnlocked(path) ? infoText(from + std::string(K::getTaoismName(path)) + percent(pattern, rate))
                                   : nullptr;
}
Node* harmLine(int path, float rate) { return damageLine("-对", path, "伤害提高%.2f%%", rate); }
Node* shelterLine(int path, float rate) { return damageLine("-受到", path, "伤害减少%.2f%%", rate); }

// Without a path the texts are fixed. GODS has a line for each path of the circle, ETHEREAL is set
// against GODS alone, and a path of the circle deals more to the one it beats and takes less from
// the one harmless to it.
std::vector<Node*> traitsOf(int path, int grade) {
  if (path == K::NONE) return {infoText("业力特性:"), infoText("-受到各道伤害增加15%"), infoText("-对各道伤害减少15%")};
  const float plus = K::calculateTaoismExtraPlus(grade, path), minus = K::calculateTaoismExtraMinus(grade, path);
  std::vector<Node*> lines{infoText("业力特性已激活:")};
  if (path == K::GODS) {
    for (int other = K::FIRST; other <= K::LAST_OF_CIRCLE; ++other) lines.push_back(harmLine(other, plus));
  } else if (path == K::ETHEREAL) {
    lines.insert(lines.end(), {harmLine(K::GODS, plus), shelterLine(K::GODS, minus)});
  } else {
    lines.insert(lines.end(), {harmLine(K::weakerThan(path), plus), shelterLine(K::harmlessTo(path), minus)});
  }
  return lines;
}

}  // namespace

/// Adds lines at the end; null ones are left out.
void QZTaoismInfoLayer::add(const Lines& lines) {
  // Lines go down from y = 0. Each takes its own height but at least 15.5, so a wrapped line
  // pushes the next ones down: heights 12 and 31 make a block of 15.5 + 31 = 46.5.
  constexpr float kLine = 15.5f, kSide = 18, kWidth = 220;
  std::vector<Row> rows;
  float y = 0;
  for (Node* line : lines) {
    // Skipped before y grows, so a missing line leaves no gap.
    if (!line) continue;
    rows.push_back({line, at(kTopLeft, kSide, -y).by(kTopLeft)});
    y += std::max(kLine, line->getContentSize().height);
  }
  Node* block = Node::create();
  block->setContentSize({kWidth, y});
  lay(*block, rows);
  addBlock(blocks_++, block, true);
}

void QZTaoismInfoLayer::addPath(const QZRoleInfoDesc& hero) {
  const auto karma = hero.getEquipedKarmaArr();
  const int path = K::calculateTaoismType(karma);
  // Path 0 means that the pieces form no path, and its name is shown in red.
  Lines lines{inARow({infoText("业力:"), infoText(K::getTaoismName(path), path ? kWhite : kRed)}),
              infoText("综合品质:" + std::string(K::getGradeName(K::calculateTaoismEquipsMinGrade(karma))))};
  for (const char* key : {HP, MP, STR, DEF, MAG_DEF, CRITICAL, DODGE, HP_RECOVER, MP_RECOVER, LUCK, IMMUNITY, GODPOWER})
    lines.push_back(valueLine(key, Bag::attributeSumFromEquips(karma, key)));
  add(lines);
  add(traitsOf(path, K::calculateTaoismGrade(karma, path)));
}

void QZTaoismInfoLayer::addPour(const QZRoleInfoDesc& hero) {
  constexpr float kNote = 195;
  const auto karma = hero.getEquipedKarmaArr();
  const int level = hero.getSpiritPourGrade(), path = K::calculateTaoismType(karma);
  const auto levelLine = [](const char* caption, int which, float rate) {
    return infoText(caption + std::string(K::getGradeName(K::stageOf(which))) + std::to_string(K::stepOf(which)) +
                    percent("级(+%.02f%%)", rate));
  };
  Lines lines{levelLine("灵魂灌注等级:", level, K::getKarmaSuitRate(level))};
  // A pour has effect only with both a level and a path; without one of them a single line says
  // what is lacking.
  if (!level) {
    lines.push_back(infoText("灵魂灌注属性:无"));
  } else if (!path) {
    lines.push_back(infoText("暂无业力类型，灌注属性无法生效"));
  } else {
    // The level that counts can differ from the poured one, as it also depends on the grade of the
    // pieces, so both are shown with their rates.
    const int counting = K::getKarmaSuitEffectGrade(level, K::calculateTaoismGrade(karma, path));
    lines.push_back(levelLine("生效灌注等级:", counting, K::getKarmaSuitRate(counting)));
    for (const char* key : {HP, MP, STR, DEF})
      lines.push_back(valueLine(key, K::getKarmaSuitEffect(karma, level, key)));
  }
  add(lines);
  // A block of its own, wrapped at 195: with the side margin of 18 it ends at 213, inside the
  // width of 220.
  add({infoText("只有业力装备获得的属性会增加灵魂灌注的效果", kWhite, kNote)});
}
