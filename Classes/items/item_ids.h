/*
 * Names the item ids that rules refer to and sorts ids into groups by their range. The tests look
 * only at the number and never at a record, so the ranges here have to agree with the ids in the
 * game's data. The bag's default size and page size are defined here as well.
 */
#pragma once

// Items that rules name by their id.

inline constexpr int ID_REWARD_SPIRIT_ = 503031;
inline constexpr int ID_REWARD_EXP_ = 503032;
inline constexpr int ID_REWARD_AURA_ = 503035;
inline constexpr int ID_POINT_ = 503037;
inline constexpr int ID_EXPLOITS_ = 503038;
inline constexpr int ID_IMPERIAL_EDICT_ = 503039;
inline constexpr int ID_GUILD_CONTRIBUTION_ = 503063;
inline constexpr int ID_GHOST_COIN_ = 503073;

inline constexpr int ID_FOGETTING_SOUP_ = 503002;
inline constexpr int ID_DOUBLE_EXP_ = 503003;
inline constexpr int ID_TRIPLE_EXP_ = 503004;
inline constexpr int ID_QUADRUPLE_EXP_ = 503090;
inline constexpr int ID_ATTACK_ESSENCE_FOR_KUNLUN_ = 503091;
inline constexpr int ID_HP_INCREASE_ITEM_ = 503129;
inline constexpr int ID_MP_INCREASE_ITEM_ = 503130;
inline constexpr int ID_TELEPORTATION_STONE_TO_TOWER_FLOOR_2_ = 503007;
inline constexpr int ID_TELEPORTATION_STONE_TO_TOWER_FLOOR_3_ = 503008;
inline constexpr int ID_TELEPORTATION_STONE_TO_TOWER_FLOOR_4_ = 503009;
inline constexpr int ID_ROLE_RENAME_ITEM_ = 503115;
inline constexpr int ID_GUILD_RENAME_ITEM_ = 503116;

inline constexpr int ID_UNIVERSE_GEM_BALL_ = 503042;
inline constexpr int ID_HUN_YUAN_BALL_COMPOSE_ = 500211;
inline constexpr int ID_FORGE_STONE_DODGE_ = 502120;
inline constexpr int ID_IMMORTAL_DUST_GRADE_1_ = 503077;
inline constexpr int ID_IMMORTAL_DUST_GRADE_2_ = 503078;
inline constexpr int ID_IMMORTAL_DUST_GRADE_3_ = 503079;

inline constexpr int ID_DEFAULT_ARTIFACT_ = 509100;
inline constexpr int ID_DEFAULT_ARTIFACT_CORE_ = 500600;
inline constexpr int ID_ARTIFACT_HP_CHIP_ = 508500;
inline constexpr int ID_ARTIFACT_DEF_CHIP_ = 508600;
inline constexpr int ID_ARTIFACT_MP_CHIP_ = 508700;
inline constexpr int ID_ARTIFACT_STR_CHIP_ = 508800;
inline constexpr int ID_ARTIFACT_THOUGH_CHIP_ = 508900;

// QZItem::getIdentify() tells packs apart by their pack number, since this id is the same for
// them.
inline constexpr int ID_GIFT_PACK_ = 502400;  // all of them: each says itself what it is called

/// Smaller ones never stay on a piece of equipment.
inline constexpr unsigned FIRST_GLOBAL_ITEM_ID = 5000;

constexpr bool isGiftPackItem(int id) { return id == ID_GIFT_PACK_; }
// Both ends belong to the range. The coloured glazes follow directly at 502130, so this range
// can't grow upwards without overlapping them.
constexpr bool isEnhanceStone(int id) { return 502122 <= id && id <= 502129; }
constexpr bool isColoredGlaze(int id) { return 502130 <= id && id <= 502137; }
constexpr bool isPetPillItem(int id) { return 504000 <= id && id <= 504099; }
// The upper end is excluded here, unlike in the ranges above: 507499 is a book, 507500 is not.
constexpr bool isPetPassiveSkillBook(int id) { return 505500 <= id && id < 507500; }
constexpr bool isArtifactSplit(int id) { return 508500 < id && id < 509000; }

// With 24 cells per page, this makes three full pages.
inline constexpr int DEF_BAG_SIZE_ = 72;
inline constexpr int BAG_SIZE_PER_PAGE_ = 24;
