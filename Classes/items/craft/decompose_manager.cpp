#include "Classes/items/craft/decompose_manager.h"

#include "Classes/data/items/item_data.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/craft/exchange.h"
#include "Classes/items/craft/refusal.h"
#include "Classes/items/gear/decomposing.h"

namespace {

bool isTooPlain(QZItem* piece) { return !getAuraAfterDecompose(piece); }
bool hasGrade(QZItem* piece, unsigned grade) { return isTooPlain(piece) && piece->getItemData()->grade == grade; }

const Refusal<QZItem*> kRefusals[] = {
    {[](QZItem* piece) { return !dynamic_cast<QZEquipItem*>(piece); }, "请选择装备 "},
    {[](QZItem* piece) { return QZBagManager::sharedManager()->getSpirit() < getDecomposeDemandSpirit(piece); },
     "灵魂不足"},
    {[](QZItem* piece) { return hasGrade(piece, 1); }, "普通 装备不可分解"},
    {[](QZItem* piece) { return hasGrade(piece, 2); }, "优秀 装备不可分解"},
    {isTooPlain, "该 装备不可分解"},
};

}  // namespace

std::string QZDecomposeManager::decompose(QZItem* piece) {
  if (const char* why = refusalOf(kRefusals, piece)) return why;
  Exchange deed;
  deed.gives(piece)
      .pays(ID_REWARD_SPIRIT_, getDecomposeDemandSpirit(piece))
      .brings(ID_REWARD_AURA_, getAuraAfterDecompose(piece));
  return deed.take() ? "" : "装备不存在";  // the next save tells the server
}
