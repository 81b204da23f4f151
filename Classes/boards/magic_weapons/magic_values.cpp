/*
 * Shows a magic weapon's attributes as a grid of capsules, and draws its icon. init() creates one
 * capsule for each row of kValues, and show() relies on the same order to find the key of each
 * capsule. createMagicIcon() works without the grid.
 */
#include "Classes/boards/magic_weapons/magic_values.h"

#include "Classes/items/item.h"
#include "Classes/ui/frames/capsule_spr.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

constexpr int kColumns = 3;
constexpr float kGap = 4;

constexpr struct {
  const char *caption, *key;
} kValues[] = {{"五行", FIVE_ELEMENT_1}, {"生命", HP}, {"攻击", STR}, {"成长率 ", GROWTH}, {"魔法", MP}, {"防御", DEF}};

// Joins the texts of the elements above zero. If there are none, a fixed text is returned instead
// of an empty string.
std::string elementsOf(const QZItem& weapon) {
  std::string all;
  for (const char* key : {FIVE_ELEMENT_1, FIVE_ELEMENT_2, FIVE_ELEMENT_3})
    if (const float element = valueOr(weapon.getAttribute(key)); element > 0)
      all += getAttributeValueInStr(key, element);
  return all.empty() ? "无 " : all;
}

}  // namespace

bool MagicValues::init(Size capsule) {
  // The last column and row have no gap after them: capsules of 72 x 18 give steps of 76 x 22 and
  // a grid of 224 x 40. The two rows fit the six entries of kValues.
  const Size step{capsule.width + kGap, capsule.height + kGap};
  setContentSize({kColumns * step.width - kGap, 2 * step.height - kGap});
  for (const auto& [caption, key] : kValues) {
    auto* one = QZCapsuleSpr::createWithDefaultImage(capsule, text(caption, {12}), text("0", {12}));
    one->setRightLabelOffset({-4, 0});
    // The index runs along the rows: the fifth capsule has nth = 4, which is column 1 and row 1.
    const auto nth = static_cast<int>(capsules_.size());
    lay(*this, {{one, at(kTopLeft, step.width * static_cast<float>(nth % kColumns),
                         -step.height * static_cast<float>(nth / kColumns))
                          .by(kTopLeft)}});
    capsules_.emplace_back(one);
  }
  return true;
}

void MagicValues::show(const QZItem& weapon) {
  for (size_t i = 0; i < capsules_.size(); ++i) {
    const std::string_view key = kValues[i].key;
    const float value = valueOr(weapon.getAttribute(key));
    // The first element's key stands for all three elements. Plain numbers lose their fraction, so
    // 12.9 is shown as 12.
    capsules_[i]->getLabelByIndex(1)->setString(key == FIVE_ELEMENT_1 ? elementsOf(weapon)
                                                : key == GROWTH       ? getAttributeValueInStr(key, value)
                                                                      : std::to_string(static_cast<int>(value)));
    capsules_[i]->relocateCapsulePosition();
  }
}

Node* createMagicIcon(const QZItem& weapon) {
  Node* frame = picture("frm_common_obj_bg.png");
  lay(*frame,
      {{QZSprite::create("interface/magic_weapons/magic_" + std::to_string(weapon.getItemImgID()) + "_icon.png"),
        at(kCentre)}});
  // The degree is cut to a whole number first, so 0.9 counts as 0 and gets no mark.
  const int degree = static_cast<int>(valueOr(weapon.getAttribute(DEGREE)));
  if (degree < 1) return frame;
  Node* mark = patch("frm_center_mark.png", {28, 15});
  lay(*mark, {{text(std::to_string(degree) + "阶 ", {12, {250, 250, 0}}), at(kCentre)}});
  lay(*frame, {{mark, at(kTop, 0, -8)}});
  return frame;
}
