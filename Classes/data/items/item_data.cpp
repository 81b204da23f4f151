/*
 * Describes how rows of the item tables become typed records: for each record type, a list of
 * fields pairs a JSON key with the member that receives its value. The table objects at the top
 * tie each type to a table number, a name and a loader name. Items, stones, forging manuals and
 * aura balls extend one shared list, while recipes, taoism records and handbook entries spell out
 * theirs in full. Each list is built on first request and stays unchanged afterwards, so a member
 * that has no row in its type's list keeps the initial value from the class.
 */
#include "Classes/data/items/item_data.h"

#include "Classes/data/data_table.h"

namespace {

// No function here names these objects, so they take effect through their construction during
// static initialization. A list that is asked for that early is still complete, because the static
// local in fields() is built by the first call.
const TableOf<QZItemData> itemTable(6, "item", "itemDataLoader");
const TableOf<QZForgeManualData> forgeTable(11, "forge", "forgeManualDataLoader");
const TableOf<QZComposeRuleData> composeTable(12, "compose", "composeRuleDataLoader");
const TableOf<QZStoneData> stoneTable(19, "stone", "stoneDataLoader");
const TableOf<QZAuraBallData> auraBallTable(24, "aura_ball", "auraBallDataLoader");
const TableOf<QZTaoismData> taoismTable(37, "taoism", "taoismDataLoader");
const TableOf<QZItemIllustratedData> itemIllustratedTable(38, "item_illustrated", "itemIllustratedDataLoader");

// Reads how much one ingredient passes on to the result. The rule may be left empty in a recipe;
// the record then keeps its initial kind of -1, which stands for the whole values.
void readSourceAttr(const Json::Value& from, QZComposeRuleData::SourceAttr& into, Problems& problems) {
  // In JsonCpp, empty() holds for null and for an array or object without elements. Numbers and
  // strings, even "", are not empty and still go through readValue.
  if (!from.empty()) readValue(from, into, problems);
}

}  // namespace

// A row added here reaches items, stones, forging manuals and aura balls at once, so it must suit
// all four tables. Recipes and taoism records also derive from this class but do not use the list.
const Fields<QZItemData>& QZItemData::commonFields() {
  using I = QZItemData;
  // The list has to be static because callers receive a reference to it, and derived lists copy
  // their first rows from it.
  static const Fields<I> rows{{"name", &I::name},
                              {"type_info", &I::type_info},
                              {"introduction", &I::introduction},
                              {"grade", &I::grade},
                              {"resource_id", &I::resource_id},
                              {"spirit_cost", &I::spirit_cost},
                              {"spirit_sale", &I::spirit_sale},
                              {"coupon_cost", &I::coupon_cost}};
  return rows;
}

const Fields<QZItemData>& QZItemData::fields() {
  using I = QZItemData;
  // The rows for stackable and useable stand here and not in commonFields(), since the forging
  // manuals share that list and have no such rows. Members marked IfPresent depend on their
  // initial values: allow_show starts as true, level_prefix as an empty string.
  static const Fields<I> rows =
      commonFields() + Fields<I>{{"level_prefix", &I::level_prefix, IfPresent},
                                 {"allow_show", &I::allow_show, IfPresent},
                                 {"stackable", &I::stackable},
                                 {"useable", &I::useable},
                                 {"use_type", &I::use_type},
                                 {"gainable_amount", &I::gainable_amount},
                                 {"able_swallowed", &I::able_swallowed},
                                 {"base_contribute_degree_exp", &I::base_contribute_degree_exp},
                                 {"effect_duration", &I::effect_duration},
                                 {"effective_level", &I::effective_level},
                                 {"enter_level_id", &I::enter_level_id},
                                 {"drop_limit_type", &I::drop_limit_type},
                                 {"effect_for_split", &I::effect_for_split}};
  return rows;
}

const Fields<QZStoneData>& QZStoneData::fields() {
  using S = QZStoneData;
  // The inherited stackable and useable fit into a list for stones because C++ converts a pointer
  // to a base class member into one for the derived class. Each attribute has a lower and an upper
  // bound as two separate rows; a new attribute needs both, or the bound without a row stays at
  // its initial value in every stone.
  static const Fields<S> rows = commonFields() + Fields<S>{{"stackable", &S::stackable},
                                                           {"useable", &S::useable},
                                                           {"hp_min", &S::hp_min},
                                                           {"hp_max", &S::hp_max},
                                                           {"mp_min", &S::mp_min},
                                                           {"mp_max", &S::mp_max},
                                                           {"str_min", &S::str_min},
                                                           {"str_max", &S::str_max},
                                                           {"def_min", &S::def_min},
                                                           {"def_max", &S::def_max},
                                                           {"magDef_min", &S::magDef_min},
                                                           {"magDef_max", &S::magDef_max},
                                                           {"luck_min", &S::luck_min},
                                                           {"luck_max", &S::luck_max},
                                                           {"dodge_min", &S::dodge_min},
                                                           {"dodge_max", &S::dodge_max},
                                                           {"critical_min", &S::critical_min},
                                                           {"critical_max", &S::critical_max},
                                                           {"hp_recover_min", &S::hp_recover_min},
                                                           {"hp_recover_max", &S::hp_recover_max},
                                                           {"mp_recover_min", &S::mp_recover_min},
                                                           {"mp_recover_max", &S::mp_recover_max},
                                                           {"immunity_min", &S::immunity_min},
                                                           {"immunity_max", &S::immunity_max},
                                                           {"god_power_min", &S::god_power_min},
                                                           {"god_power_max", &S::god_power_max}};
  return rows;
}

const Fields<QZForgeManualData>& QZForgeManualData::fields() {
  using F = QZForgeManualData;
  // There is no row for stackable: the constructor of the class sets it to true, so manuals stack
  // whatever their table says. useable has no row either and stays false. enable_dodge_material
  // starts as true, which is what a manual has unless its row gives another value.
  static const Fields<F> rows =
      commonFields() +
      Fields<F>{{"source_id_1", &F::source_id_1},     {"source_id_2", &F::source_id_2},
                {"source_need_1", &F::source_need_1}, {"source_need_2", &F::source_need_2},
                {"output_id", &F::output_id},         {"enable_dodge_material", &F::enable_dodge_material, IfPresent}};
  return rows;
}

const Fields<QZComposeRuleData>& QZComposeRuleData::fields() {
  using C = QZComposeRuleData;
  // Does not start from commonFields(): of the shared members, only name and spirit_cost are read,
  // so a recipe's grade, resource_id and texts stay at their initial values. The three ingredients
  // each take an id list, a tag and an attribute rule, and these have to keep the same number. The
  // rules need readSourceAttr because they may be empty.
  static const Fields<C> rows{{"name", &C::name},
                              {"spirit_cost", &C::spirit_cost},
                              {"source_id_1", &C::source_id_1},
                              {"source_id_2", &C::source_id_2},
                              {"source_id_3", &C::source_id_3},
                              {"source_id_1_tag", &C::source_id_1_tag},
                              {"source_id_2_tag", &C::source_id_2_tag},
                              {"source_id_3_tag", &C::source_id_3_tag},
                              {"source_1_attr", &C::source_1_attr, readSourceAttr},
                              {"source_2_attr", &C::source_2_attr, readSourceAttr},
                              {"source_3_attr", &C::source_3_attr, readSourceAttr},
                              {"output_id", &C::output_id}};
  return rows;
}

const Fields<QZAuraBallData>& QZAuraBallData::fields() {
  using A = QZAuraBallData;
  // Of the members that ordinary items add to the shared ones, only stackable and useable are
  // read; others, such as use_type, keep their initial values.
  static const Fields<A> rows = commonFields() + Fields<A>{{"stackable", &A::stackable},
                                                           {"useable", &A::useable},
                                                           {"ball_type", &A::ball_type},
                                                           {"limitbreak_id", &A::limitbreak_id},
                                                           {"active_attrs", &A::active_attrs}};
  return rows;
}

const Fields<QZTaoismData>& QZTaoismData::fields() {
  using T = QZTaoismData;
  // Repeats four of the shared rows instead of calling commonFields(), so a taoism record has no
  // prices from its table and its resource_id stays 0. source and taoism_info are empty strings
  // unless the row provides them.
  static const Fields<T> rows{{"grade", &T::grade},
                              {"name", &T::name},
                              {"type_info", &T::type_info},
                              {"introduction", &T::introduction},
                              {"source", &T::source, IfPresent},
                              {"taoism_info", &T::taoism_info, IfPresent}};
  return rows;
}

const Fields<QZItemIllustratedData>& QZItemIllustratedData::fields() {
  using I = QZItemIllustratedData;
  // A handbook entry is not an item itself; it refers to one by item_id, apart from the entry's
  // own id.
  static const Fields<I> rows{{"item_id", &I::item_id}, {"origins", &I::origins}};
  return rows;
}
