// The meaning of columns in each table, where the names don't say it.
#include <cfloat>
#include <climits>

#include "Classes/data/feature_data.h"
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/data/fighters/pet_data.h"
#include "Classes/data/guide_data.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/data/items/suit_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/data/levels/map_data.h"
#include "Classes/data/levels/section_data.h"
#include "Classes/lib/attributes.h"
#include "Classes/lib/fields.h"
#include "tests/tables/tables.h"

namespace {

/// Reads a row of this table. Missing texts are empty.
template <class T>
Ref<const T> record(const char* table, const std::string& row) {
  Json::Value value = *parseJson(row);
  for (const char* text : {"name", "introduction", "type_info", "items_info", "ai_file", "text", "img_path",
                           "skill_name", "skill_introduction"})
    if (!value.isMember(text)) value[text] = "";
  // Calls the table's own loader directly, so nothing but this row is read and the data manager
  // stays out of it.
  for (const DataTable& one : dataTables()) {
    if (one.name != std::string_view(table)) continue;
    DataTable::Records records;
    Problems problems;
    // Levels stand in an array under the id of their place, other rows under a name. The row is
    // wrapped to suit, as 100001[0] or as "a".
    Json::Value rows;
    (one.type == SUBLEVEL_DATA ? rows["100001"][0] : rows["a"]) = value;
    one.loadRows(rows, records, problems);
    // The message is only evaluated if the check fails, so problems[0] isn't touched while the
    // list is empty.
    EXPECT_TRUE(problems.empty()) << problems[0];
    // The Ref is made before `records` goes away and keeps the record alive. If the record has
    // another class than T, the result is null.
    return dynamic_cast<const T*>(records[0].get());
  }
  // Reached only if no table has this name.
  return nullptr;
}

// Writes each group as its marker and its items with whole percentages, such as "700001: 3001*50;
// ", so that one comparison covers all groups.
std::string text(const std::vector<DropInfo>& drops) {
  std::string words;
  for (const DropInfo& group : drops) {
    words += std::to_string(group.marker) + ":";
    for (size_t i = 0; i < group.items.size(); ++i)
      words +=
          " " + std::to_string(group.items[i]) + "*" + std::to_string(static_cast<int>(group.probabilities[i] * 100));
    words += "; ";
  }
  return words;
}

TEST(Records, ReadsHeroesAndEnemies) {
  // base_exp is read in threes: a level, the value there and the increase per level. The 7 at the
  // end is no full group and is ignored.
  const auto role = record<QZRoleData>("role", R"({"game_obj_type": 5, "base_exp": [1, 60, 40, 10, 500, 90, 7]})");
  EXPECT_EQ(role->base_str, 0) << "only a record without a row keeps 1";
  EXPECT_EQ(role->game_obj_type, 0) << "without the endless values it doesn't count";
  EXPECT_EQ(role->baseExpByLevel(3), 60u + 2 * 40);
  // A group counts only above its level, so level 10 still belongs to the group of level 1: 60 + 9
  // * 40 = 420. Level 12 is two above 10: 500 + 2 * 90 = 680.
  EXPECT_EQ(role->baseExpByLevel(10), 60u + 9 * 40);
  EXPECT_EQ(role->baseExpByLevel(12), 500u + 2 * 90);
  // Without any group the result is the largest int, a level that can't be passed by accident.
  EXPECT_EQ(record<QZRoleData>("role", "{}")->baseExpByLevel(3), 2147483647u);

  const auto enemy = record<QZEnemyData>("enemy", R"({"skills": [301, 302, 0], "dead_info": [1, 2],
      "drop_info": [700001, 1001, 0.5, 1002, 0.5, 0, 2001, 1, 3001], "contributed_exp": [0, 5, 0, 6, 1],
      "drop_spirit_counts": [0, 5, 0, 6], "common_skill": [5000001, 3, 5000002, 5000003, 0, 5000004],
      "base_hp_in_endless_level": 9, "skill_coeff_in_endless_level": 0.1, "skill_coeff_max_in_endless_level": 2})");
  EXPECT_EQ(enemy->skills, (std::vector{301, 302}));
  // The numbers of the list are merged into one: 1 and 2 make 3.
  EXPECT_EQ(enemy->dead_info, 3u);
  // The item without a probability empties its whole group, so 2001 is gone as well, while the
  // group itself stays.
  EXPECT_EQ(text(enemy->drop_info), "700001: 1001*50 1002*50; 0:; ") << "3001 has no probability";
  // Both lists are pairs with the key 0 twice, but they differ: here the first value stays, and in
  // drop_spirit_counts the last one wins.
  EXPECT_EQ(enemy->contributed_exp.at(0), 5u);
  EXPECT_EQ(enemy->drop_spirit_counts.at(0), 6u);
  EXPECT_EQ(enemy->common_skill.size(), 2u);
  // A small number is a key for the skills after it. 5000001 comes before any key and stands under
  // 0; 3 gets the two that follow it.
  EXPECT_EQ(enemy->common_skill.at(0).at(0), 5000001u);
  EXPECT_EQ(enemy->common_skill.at(3).size(), 2u);
  EXPECT_EQ(enemy->base_hp_in_endless_level, 0);
  EXPECT_EQ(enemy->damageCoeffByLevelInEndless(10, 5), 1);
  // The factor stops at the row's maximum of 2; at level 10 it is still 1.
  EXPECT_EQ(enemy->damageCoeffByLevelInEndless(90, 5), 2);
  // A list with a single skill gives none.
  EXPECT_TRUE(record<QZEnemyData>("enemy", R"({"skills": [301], "drop_info": [0]})")->skills.empty());

  EXPECT_EQ(record<QZGameObjCommonSkillData>("gameobj_common_skill", "{}")->skill_cd, FLT_MAX);
}

TEST(Records, ReadsPets) {
  const auto pet = record<QZPetData>("pet", R"({"type": 5, "drop_info": [700001, 3001, 0.5, -1, 0, 3002, 1]})");
  EXPECT_EQ(pet->type, PET_DATA);
  // The -1 between the groups leaves no trace, neither as an item nor as a marker.
  EXPECT_EQ(text(pet->drop_info), "700001: 3001*50; 0: 3002*100; ");
  EXPECT_EQ(pet->gravity_effect, -.5f);
  EXPECT_FALSE(pet->can_be_catched);
  const auto equip = record<QZPetEquipData>("pet_equip", R"({"dodge_enhance_plus_limit": 0})");
  // A limit of 0 in the row is read as 1.
  EXPECT_EQ(equip->dodge_enhance_plus_limit, 1);
  EXPECT_TRUE(equip->degree_raisable);
  const auto skill = record<QZPetSkillData>("pet_passive_skill", R"({"effect": [4, 0.5, 4, 0.25, 9]})");
  // The second value for 4 replaces the first, and 9 has no value and is left out.
  EXPECT_EQ(skill->effect, (std::map<unsigned, float>{{4, .25f}}));
}

TEST(Records, ReadsBulletsAndBuffs) {
  const auto bullet = record<QZBulletData>("bullet", R"({"bulletType": [1, 40], "movingDuration": 65535,
      "specialFactors": [2, 5, 0.3, 0, 7, 1.5], "buffCount": 1, "buffIDList": [5, 6], "impulse_type": [256, 3],
      "boudingCount": 9, "boudings": [1, 2, 3, 4, 5, 6, 7, 8, 9], "aniSubPartsInfo": [1, 2, 3, 4]})");
  // The numbers are positions of bits: 1 gives 2, and 40 lies beyond the 32 bits and adds nothing.
  EXPECT_EQ(bullet->bulletType, 2u);
  // 65535 means without end here; in the buffs below 100000 does.
  EXPECT_EQ(bullet->movingDuration, FLT_MAX);
  // Read in threes, where the first two numbers make the key: 2 * 100 + 5 = 205 and 0 * 100 + 7 =
  // 7.
  EXPECT_EQ(bullet->specialFactors, (std::map<unsigned, float>{{7, 1.5f}, {205, .3f}}));
  // buffCount cuts the list, so the 6 is dropped.
  EXPECT_EQ(bullet->buffIDList, (std::vector{5u}));
  EXPECT_EQ(bullet->impulse_type, 259);
  // Nine numbers hold two whole rectangles of four, whatever count the row gives.
  EXPECT_EQ(bullet->boudingCount, 2u) << "no more than there are";
  EXPECT_EQ(bullet->boudings[1], Rect(5, 6, 7, 8));
  EXPECT_EQ(bullet->aniSubPartsInfo.size(), 1u);
  EXPECT_EQ(bullet->particle_pos_type, 2);

  const auto buff = record<QZBuffData>("buff", R"({"type": 3, "duration": 100000, "launch_times": 100000})");
  EXPECT_EQ(buff->type, BUFF_DATA);
  EXPECT_EQ(buff->duration, FLT_MAX);
  EXPECT_EQ(buff->launch_times, INT_MAX);
  EXPECT_FALSE(buff->visible);

  const auto suit = record<QZRoleSuitData>("role_suit", R"({"weapon_ids": [9, 3], "suit_effect_ids": [3, 4, 0]})");
  EXPECT_TRUE(suit->weapon_ids.contains(3));
  EXPECT_EQ(suit->suit_effect_ids.size(), 1u);
  const auto skill = record<QZSuitSkillData>("suit_skill", R"({"skill_coeffs": [1, 0.5, 1, 0.25]})");
  EXPECT_EQ(skill->getCoeffValue(1), .25f);
  // An unknown key gives the largest float, so callers can't take 0 for "not there".
  EXPECT_EQ(skill->getCoeffValue(2), FLT_MAX);
}

TEST(Records, ReadsItemsAndEquipment) {
  const auto equip = record<QZEquipData>("karma", R"({"hp_raise_degree_improve": 5, "init_degree_max": 3,
      "effect_play_condition": [1, 0.5, 1, 0.7, 2], "grade_generate_rate": [0.2, 0.8, 0.8, 0.2], "dodge_max": 0.3})");
  EXPECT_EQ(equip->hp_raise_degree_improve, 0) << "its degree can't be raised";
  EXPECT_EQ(equip->init_degree_max, 0);
  EXPECT_EQ(equip->cross_disaster_degree, -1);
  EXPECT_EQ(equip->effect_play_condition.size(), 1u);
  // The first value for 1 stays, unlike in skill_coeffs, where the last one wins.
  EXPECT_EQ(equip->effect_play_condition.at(1), .5f);
  EXPECT_EQ(equip->grade_generate_rate[1].probability, .2f);
  EXPECT_EQ(equip->getMaxByAttr(DODGE), .3f);
  // An attribute without a maximum in the row gives 0.
  EXPECT_EQ(equip->getMaxByAttr(HP), 0);
  EXPECT_TRUE(equip->allow_show);
  const auto raisable = record<QZEquipData>("equip", R"({"degree_raisable": true, "hp_raise_degree_improve": 5})");
  // The same column as above counts once the row says that the degree can be raised.
  EXPECT_EQ(raisable->hp_raise_degree_improve, 5);

  const auto rule = record<QZComposeRuleData>("compose", R"({"source_id_2": [501, 502],
      "source_1_attr": [2, 0.5, 10, 0.1], "source_2_attr": []})");
  EXPECT_EQ(rule->source_id_2.size(), 2u);
  EXPECT_EQ(rule->source_1_attr.levelThreshold, 10);
  // An empty list gives the kind -1, which keeps it apart from a kind 0.
  EXPECT_EQ(rule->source_2_attr.kind, -1);
  EXPECT_TRUE(record<QZForgeManualData>("forge", "{}")->stackable);

  const auto artifact = record<QZArtifactData>("artifactinfo", R"({"limit_attr": {"HP": [100, 50], "LUCK": [1, 1]}})");
  // "LUCK" is not a known attribute and is skipped without a problem being reported.
  EXPECT_EQ(artifact->limit_attr.size(), 1u);
  EXPECT_EQ(artifact->limit_attr.at(HP).second, 50);
  EXPECT_EQ(record<QZItemIllustratedData>("item_illustrated", R"({"origins": [1, 2, 3, 4, 5]})")->origins.size(), 2u);
}

TEST(Records, ReadsLevels) {
  const auto place = record<QZLevelData>("level", R"({"traps": [1, 10, 20, 2, 30, 40, 5],
      "info_request_level_data": [3, 7, 8]})");
  // Each trap takes three numbers, so the seventh is left over and ignored.
  ASSERT_EQ(place->traps.size(), 2u);
  EXPECT_EQ(place->traps[1].y, 40);
  EXPECT_EQ(place->info_request_level_data.kind, 3);
  // The first number is the kind and the others are ids.
  EXPECT_EQ(place->info_request_level_data.ids.size(), 2u);

  const auto level = record<QZSubLevelData>("sublevel", R"({"id": 700001, "trap": [{"id": 4, "x": 5, "y": 6}],
      "endless": {"id": 301, "emit_info": [{"x": 5}]}, "prob_drop_list": {"5": [1, 2], "6": [0, 2]},
      "sec": [{"x": 200, "max": 800, "wave": [[{"id": 301, "num": 2, "lv": 1, "x": 560}], []]},
              {"x": -1, "max": 900, "wave": [[{"gang_type": 1}]]},
              {"x": 3, "y": 4, "wave": [[{"gang_type": 1, "id": 5}, {"gang_type": 2, "id": 5, "main": 1}]]}]})");
  EXPECT_EQ(level->init_role_pos, (Point{24, 135}));
  EXPECT_EQ(level->trap[0].x, 5);
  // A single number is accepted where a list of ids is expected.
  EXPECT_EQ(level->endless.id[0], 301u);
  EXPECT_EQ(level->endless.max_cnt, 3u);
  EXPECT_EQ(level->endless.emit_info[0].delay, 1);
  EXPECT_EQ(level->prob_drop_list.size(), 1u);
  ASSERT_EQ(level->sections.size(), 3u);
  const QZLevelSectionData& first = *level->sections[0];
  EXPECT_EQ(first.trigger_position, 200);
  EXPECT_EQ(first.w, 800);
  // A section of a level has -1 for a missing y; rows of the "section" table have 0.
  EXPECT_EQ(first.y, -1);
  // Tells whether another section follows, not which one: the last has 0, and the fourth of five
  // in the next test has 1 as well.
  EXPECT_EQ(first.next, 1u);
  // The empty wave keeps its place, so the numbering of the waves doesn't shift.
  ASSERT_EQ(first.emitters.size(), 2u);
  EXPECT_EQ(first.emitters[0][0].num, 2u);
  EXPECT_EQ(first.emitters[0][0].invasion_gap_secs, -1);
  EXPECT_TRUE(level->sections[1]->emitters.empty()) << "nothing triggers them";
  EXPECT_EQ(level->sections[2]->next, 0u);
  const auto& gangs = level->sections[2]->emitters[0];
  // A missing number becomes the largest unsigned value, and an entry with a gang_type loses its
  // id: the 5 in the row is read as 0.
  EXPECT_EQ(gangs[0].num, UINT_MAX);
  EXPECT_EQ(gangs[0].id, 0u);
  EXPECT_EQ(gangs[1].id, 0u);
  EXPECT_TRUE(gangs[1].main);
}

TEST(Records, LevelsWithFloorsRepeatTheirSections) {
  const std::string sections =
      R"("sec": [{"x": 1, "max": 10, "y": 0, "wave": [[{"x": 1, "y": 2}]]}, {"x": 2}, {"x": 3}])";
  const std::string floors = R"({"sublevel_type": 1, "floor_count": 2, "floor_offset": [100, 50], )";
  const auto tower = record<QZSubLevelData>("sublevel", floors + sections + "}");
  // The second floor repeats the three sections but ends after two of them, 3 + 2 = 5. A
  // final_section_idx beyond the last section keeps it whole, which gives 6.
  ASSERT_EQ(tower->sections.size(), 5u);
  const QZLevelSectionData& above = *tower->sections[3];
  // The floor's offset of 100 and 50 is added to the section and to its emitters alike: x 1
  // becomes 101, the width 10 becomes 110, and the emitter's y 2 becomes 52.
  EXPECT_EQ(above.trigger_position, 101);
  EXPECT_EQ(above.w, 110);
  EXPECT_EQ(above.y, 50);
  EXPECT_EQ(above.emitters[0][0].x, 101);
  EXPECT_EQ(above.emitters[0][0].y, 52);
  EXPECT_EQ(above.next, 1u);
  EXPECT_EQ(tower->sections[4]->next, 0u);
  EXPECT_EQ(
      record<QZSubLevelData>("sublevel", floors + R"("final_section_idx": 99, )" + sections + "}")->sections.size(),
      6u);
  // Without a floor_count there are no floors, and so no sections.
  EXPECT_TRUE(record<QZSubLevelData>("sublevel", R"({"sublevel_type": 1, )" + sections + "}")->sections.empty());
}

TEST(Records, ReadsSectionsAndMapObjects) {
  const auto section = record<QZLevelSectionData>("section", R"({"trigger_position": 5, "next_section_id": 8,
      "gangs": [1, 100, 50, 2001, 3, 5, 0, -1, 0, 300, 50, 2002, 4, 2, 1]})");
  // Each gang takes seven numbers, with the id in fourth place and the delay in the last. The -1
  // between them starts a new wave.
  ASSERT_EQ(section->emitters.size(), 2u);
  EXPECT_EQ(section->emitters[1][0].id, 2002u);
  EXPECT_EQ(section->emitters[1][0].delay, 1);
  EXPECT_EQ(section->y, 0);

  const auto trap = record<QZTrapData>("trap", R"({"trapType": 5})");
  // Any number but 0 counts as true, here 5 and in l2r_test 2.
  EXPECT_TRUE(trap->trapType);
  EXPECT_EQ(trap->detect_range, 120);
  EXPECT_EQ(record<QZLootData>("loot", "{}")->value, 0);
  const auto element = record<QZMapElementData>("map_element", R"({"bounding": [1, 2, 3], "l2r_test": 2})");
  // Three numbers don't make a rectangle, so it stays empty.
  EXPECT_EQ(element->bounding, Rect());
  EXPECT_TRUE(element->l2r_test);
  const auto conf =
      record<QZMapElementConfData>("map_element_conf", R"({"elements": [{"element_id": 3, "pos": [4, 5]}]})");
  EXPECT_EQ(conf->elements[0].pos, (Point{4, 5}));
}

TEST(Records, ReadsGuidesAndFeatures) {
  const auto step = record<QZGuideStepData>("guide_step", R"({"text": "点击open按钮n继续", "target_type": [1, 4],
      "finger_action_cnt": 1, "finger_actions": [1, 2, 3, 4, 0.5, 6, 1, 2, 3, 4, 0.5, 6]})");
  // An n on its own becomes a line break, while the one in "open" is part of a word and stays.
  EXPECT_EQ(step->text, "点击open按钮\n继续");
  EXPECT_EQ(step->target_type, 5u);
  // Each action takes six numbers, the kind last. The row has two actions, but finger_action_cnt
  // allows one.
  ASSERT_EQ(step->finger_actions.size(), 1u);
  EXPECT_EQ(step->finger_actions[0].kind, 6u);
  // The count is lowered to the two steps that are there.
  EXPECT_EQ(record<QZGuideSeqData>("guide_sequence", R"({"step_cnt": 5, "steps": [1, 2]})")->step_cnt, 2u);

  const auto mission = record<QZMissionData>("mission", R"({"mission_info": [{"link_type": 3, "link_value": "a b"},
      {"link_type": 1, "link_value": 25}]})");
  EXPECT_EQ(mission->mission_info[0].link_value, "a b");
  // A number is turned into text, so link_value can be read the same way for each link_type.
  EXPECT_EQ(mission->mission_info[1].link_value, "25");
  const auto building = record<QZGuildBuildingData>("guildtown_building", R"({"self": {"pos_x": 4},
      "component_list": [{"scale_y": 2}], "help_list": [{"level": 1, "content": "a"}, {"level": 1, "content": "b"}]})");
  // A missing scale is 1, since 0 would make the picture vanish.
  EXPECT_EQ(building->self.scale_x, 1);
  EXPECT_EQ(building->component_list[0].scale_y, 2);
  // Of two entries for the same level the first stays.
  EXPECT_EQ(building->help_list.at(1), "a");
  EXPECT_EQ(building->build_price.price_id, 0);
  const auto advert =
      record<QZWelfareAdvertiseData>("welfare_advertise", R"({"channel_introductions": {"102": "here"}})");
  // JSON keys are texts; "102" is turned into a number for the lookup.
  EXPECT_EQ(advert->channel_introductions.at(102), "here");
  EXPECT_EQ(advert->jump_type, 1);
}

}  // namespace
