#pragma once
#include <json/value.h>

#include <vector>

class QZPetSkillData;

// What a template becomes.

/// Where it says "Distance_slotPetSkillData": "max_dist", "Distance" is what that skill's record has there.
Json::Value petSkillTree(Json::Value node, const QZPetSkillData& skill);
/// Where it says "children_slotPetSkillList": [one], "children" has one for each skill. In it, a node with a
/// "SkillID_slotPetSkillList" gets the skill's number as "SkillID". `current`: whose it is.
Json::Value petAttackTree(Json::Value node, const std::vector<unsigned>& skills, unsigned current = 0);
