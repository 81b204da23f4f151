#pragma once
#include <json/value.h>

#include <vector>

class QZPetSkillData;

// These functions fill in the templates of pets' behaviour trees.

/// "Distance_slotPetSkillData": "max_dist" becomes "Distance" with the value of that column in the skill's record.
/// Distances are squared in the record, but not in the node.
Json::Value petSkillTree(Json::Value node, const QZPetSkillData& skill);
/// "children_slotPetSkillList": [one] becomes "children" with one copy for each skill. In each copy,
/// "SkillID_slotPetSkillList" becomes "SkillID" with the skill's id. `current`: id of the copy that is being filled in.
Json::Value petAttackTree(Json::Value node, const std::vector<unsigned>& skills, unsigned current = 0);
