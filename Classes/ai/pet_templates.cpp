/*
 * Turns templates in JSON into plain trees for given skills. Both functions go down through arrays
 * and objects recursively, work on their own copy of each node and return it filled in; other
 * values come back unchanged. The template members stay in the result, next to the members made
 * from them.
 */
#include "Classes/ai/pet_templates.h"

#include <cmath>
#include <string>

#include "Classes/data/fighters/pet_data.h"

namespace {

double root(int square) { return std::sqrt(square); }

/// The values of a skill that templates can use, by column. The record contains squared distances, nodes need plain
/// ones.
const struct {
  const char* column;
  // Plain function pointers are enough, as the functions below capture nothing.
  Json::Value (*of)(const QZPetSkillData&);
} kValues[] = {
    {"SkillID", [](const auto& skill) { return Json::Value(skill.id); }},
    {"min_dist", [](const auto& skill) { return Json::Value(root(skill.min_dist)); }},
    {"max_dist", [](const auto& skill) { return Json::Value(root(skill.max_dist)); }},
    {"min_vertical_dist", [](const auto& skill) { return Json::Value(root(skill.min_vertical_dist)); }},
    {"max_vertical_dist", [](const auto& skill) { return Json::Value(root(skill.max_vertical_dist)); }},
    {"need_to_fire_on_tera", [](const auto& skill) { return Json::Value(skill.need_to_fire_on_tera.raw()); }},
    {"hp_percent_to_cast", [](const auto& skill) { return Json::Value(skill.hp_percent_to_cast.raw()); }},
    {"clone_castable", [](const auto& skill) { return Json::Value(skill.clone_castable.raw()); }}};

}  // namespace

Json::Value petSkillTree(Json::Value node, const QZPetSkillData& skill) {
  if (node.isArray())
    for (Json::Value& inner : node) inner = petSkillTree(inner, skill);
  if (!node.isObject()) return node;
  // getMemberNames returns a separate list, so the loop can add members to the node.
  for (const std::string& name : node.getMemberNames()) {
    const Json::Value value = node[name];
    if (!value.isString()) {
      node[name] = petSkillTree(value, skill);
    } else if (const size_t slot = name.find("_slotPetSkillData"); slot != name.npos) {
      // With max_dist 8100 in the record, "Distance_slotPetSkillData": "max_dist" adds "Distance":
      // 90. It replaces a "Distance" that the node already has. An unknown column adds nothing.
      for (const auto& [column, of] : kValues)
        if (value == column) node[name.substr(0, slot)] = of(skill);
    }
  }
  return node;
}

Json::Value petAttackTree(Json::Value node, const std::vector<unsigned>& skills, unsigned current) {
  if (node.isArray())
    for (Json::Value& inner : node) inner = petAttackTree(inner, skills, current);
  if (!node.isObject()) return node;
  for (const std::string& name : node.getMemberNames()) {
    const Json::Value value = node[name];
    if (name == "children_slotPetSkillList" && value.isArray() && !value.empty()) {
      node["children"] = Json::arrayValue;
      // Only the first element serves as the pattern. Skills 11 and 12 give two children with
      // these ids, in this order; without skills, "children" is an empty array. A list inside a
      // copy is expanded for all skills again.
      for (const unsigned skill : skills) node["children"].append(petAttackTree(value[0], skills, skill));
    } else if (name == "SkillID_slotPetSkillList" && current) {
      node["SkillID"] = current;
    } else {
      node[name] = petAttackTree(value, skills, current);
    }
  }
  return node;
}
