/*
 * Reads suits, their effects and the skills behind them, and decides which effect a set of worn
 * gear triggers. A suit lists its member gear by kind, followed by rules that lead to effect ids;
 * finish() trims these rules after the row is read, and getSuitEffectId() relies on that when it
 * matches them against the gear. Effects and skill coefficients are plain lookups.
 */
#include "Classes/data/items/suit_data.h"

#include <algorithm>
#include <cfloat>

#include "Classes/data/data_table.h"

namespace {

const TableOf<QZRoleSuitData> roleSuitTable(25, "role_suit", "roleSuitDataLoader");
const TableOf<QZSuitEffectData> suitEffectTable(26, "suit_effect", "suitEffectDataLoader");
const TableOf<QZSuitSkillData> suitSkillTable(27, "suit_skill", "suitSkillDataLoader");

}  // namespace

const Fields<QZRoleSuitData>& QZRoleSuitData::fields() {
  using S = QZRoleSuitData;
  static const Fields<S> rows{{"name", &S::name},
                              {"introduction", &S::introduction},
                              {"grade", &S::grade},
                              {"weapon_ids", &S::weapon_ids},
                              {"armor_ids", &S::armor_ids},
                              {"magic_weapon_ids", &S::magic_weapon_ids},
                              {"accessories_ids", &S::accessories_ids},
                              {"fashion_ids", &S::fashion_ids},
                              {"wing_ids", &S::wing_ids},
                              {"suit_effect_ids", &S::suit_effect_ids}};
  return rows;
}

// Cuts the rules off at the first one with 0 pieces, even if others follow: {2, 501}, {0, 0}, {4,
// 502} keeps only the first. Without the cut, a rule for 0 pieces would match a player who wears
// nothing of the suit.
void QZRoleSuitData::finish(const Json::Value&, Problems&) {
  const auto end = std::find_if(suit_effect_ids.begin(), suit_effect_ids.end(), [](auto& e) { return e.pieces == 0; });
  suit_effect_ids.erase(end, suit_effect_ids.end());
}

bool QZRoleSuitData::has(const SuitPiece& piece) const {
  // The pairs hold references, so no set is copied. Kinds are compared for equality, so a piece
  // must carry exactly one bit, and an id counts only under its own kind.
  const std::pair<int, const std::set<QZCookedNum<int>>&> kinds[] = {
      {SuitPiece::WEAPON, weapon_ids},         {SuitPiece::ARMOR, armor_ids},
      {SuitPiece::ACCESSORY, accessories_ids}, {SuitPiece::MAGIC_WEAPON, magic_weapon_ids},
      {SuitPiece::FASHION, fashion_ids},       {SuitPiece::WING, wing_ids}};
  return std::any_of(std::begin(kinds), std::end(kinds),
                     [&](const auto& kind) { return kind.first == piece.kind && kind.second.contains(piece.id); });
}

int QZRoleSuitData::getSuitEffectId(const std::vector<SuitPiece>& worn) const {
  // Two accessories of the suit raise count to 2 but set the bit 4 only once.
  int count = 0, kinds = 0;
  for (const SuitPiece& piece : worn)
    if (has(piece)) ++count, kinds |= piece.kind;
  // The first matching rule wins, and both forms match exactly. A rule of 13 needs 13 - 10 = 3,
  // weapon (1) plus armor (2); with an accessory as well, kinds is 7 and the rule fails. Likewise,
  // a rule for 2 pieces does not apply to 3.
  for (const auto& [pieces, effect] : suit_effect_ids)
    if (pieces > SuitEffect::kKinds ? pieces - SuitEffect::kKinds == kinds : pieces == count) return effect;
  return 0;
}

const Fields<QZSuitEffectData>& QZSuitEffectData::fields() {
  using S = QZSuitEffectData;
  static const Fields<S> rows{
      {"introduction", &S::introduction}, {"skill_id", &S::skill_id}, {"is_integrated", &S::is_integrated}};
  return rows;
}

const Fields<QZSuitSkillData>& QZSuitSkillData::fields() {
  using S = QZSuitSkillData;
  static const Fields<S> rows{
      {"class_id", &S::class_id}, {"introduction", &S::introduction}, {"skill_coeffs", &S::skill_coeffs, lastOfEach}};
  return rows;
}

float QZSuitSkillData::getCoeffValue(unsigned index) const {
  // Uses find() because operator[] would insert a missing index and is not available on a const
  // map. Callers have to compare with FLT_MAX before they calculate, as 0 can be a real
  // coefficient.
  const auto at = skill_coeffs.find(index);
  return at == skill_coeffs.end() ? FLT_MAX : at->second.raw();
}
