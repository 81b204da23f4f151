/*
 * Decides which materials a piece may swallow, what they are worth and what it costs. Ordinary
 * items have a fixed worth, while gear is judged by its degree and grade relative to the target.
 */
#include "Classes/items/gear/swallowing.h"

#include <algorithm>

#include "Classes/data/items/item_data.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/enhancing.h"
#include "Classes/items/gear/gear.h"
#include "Classes/lib/item_ids.h"

namespace {

constexpr int kFirstDust = 503077, kLastDust = 503079;  // immortal dust, only for legends

bool isPlain(const QZItem& item) { return item.getData()->type == ITEM_DATA; }

}  // namespace

int getContributeExpAsMatrial(const QZItem* material, const Gear* target) {
  const int own = degreeOf(*material), above = degreeOf(*target) - own;
  if (isPlain(*material)) return getBaseContributeExp(material);
  // For gear without a degree: 80 if the target has one, otherwise 8.
  int exp = above ? 80 : 8;
  if (own) {  // the share falls with the difference in degree
    const int percent = above < 0 ? 0 : 20 - std::max(above - 1, 0);
    // For a base of 1000, material of degree 3 and target of degree 5: 19 percent is 190, and 8
    // tenths of it 152. Equal degrees give the full 20 percent.
    exp = getBaseContributeExp(material) * percent / 100 * (own < 5 ? 8 : 5) / 10;
  }
  // Material one grade below a legend gives it a fifth, so 152 becomes 30.
  return gradeOf(*material) == kLegendGrade - 1 && gradeOf(*target) == kLegendGrade ? exp / 5 : exp;
}

bool isAbleSwallowed(const QZItem* material, const Gear* target) {
  const int id = material->getDataID();
  const bool isDust = kFirstDust <= id && id <= kLastDust;
  if (isPlain(*material)) return material->getItemData()->able_swallowed && (!isDust || isLegend(target));
  return material->getData()->type == target->getData()->type && gradeOf(*material) <= gradeOf(*target) &&
         degreeOf(*material) <= degreeOf(*target);
}

SwallowPrice getDemandOfCurrencyToSwallowItem(const Gear* target) {
  const int degree = degreeOf(*target);
  // At degree 3, a legend pays 400 aura, other gear 800 spirit.
  if (isLegend(target)) return {ID_REWARD_AURA_, 100 * (degree + 1)};
  return {ID_REWARD_SPIRIT_, 500 + 100 * degree};
}
