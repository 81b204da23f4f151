#pragma once

// Ids of items that several modules use. An id that only one file uses is defined there.

inline constexpr int ID_REWARD_SPIRIT_ = 503031;
inline constexpr int ID_REWARD_EXP_ = 503032;
inline constexpr int ID_REWARD_AURA_ = 503035;
inline constexpr int ID_POINT_ = 503037;
inline constexpr int ID_EXPLOITS_ = 503038;
inline constexpr int ID_IMPERIAL_EDICT_ = 503039;
inline constexpr int ID_GUILD_CONTRIBUTION_ = 503063;
inline constexpr int ID_GHOST_COIN_ = 503073;

inline constexpr int ID_FOGETTING_SOUP_ = 503002;
inline constexpr int ID_HP_INCREASE_ITEM_ = 503129;
inline constexpr int ID_MP_INCREASE_ITEM_ = 503130;
inline constexpr int ID_ROLE_RENAME_ITEM_ = 503115;
inline constexpr int ID_FORGE_STONE_DODGE_ = 502120;
inline constexpr int ID_DEFAULT_ARTIFACT_CORE_ = 500600;
inline constexpr int ID_PET_LIFE_PILL_ = 504000;
inline constexpr int ID_PET_REVIVAL_PILL_ = 504001;
inline constexpr int ID_PET_ATTRIBUTES_PILL_ = 504002;  // resets a pet's attributes to new random values
inline constexpr int ID_PET_SKILLS_PILL_ = 504003;      // resets a pet's skills to new random ones
inline constexpr int ID_PET_YOUTH_PILL_ = 504004;
inline constexpr int ID_PET_SMALL_FOOD_ = 504005, ID_PET_FOOD_ = 504006, ID_PET_FEAST_ = 504007;
inline constexpr int ID_PET_SECOND_YOUTH_PILL_ = 504008;  // for pets in their last stage
inline constexpr int ID_GIFT_PACK_ = 502400;              // all gift packs: each record has its own name

// Only used in guilds
inline constexpr int ID_GUILD_DECLARE_ = 503065;           // 神木令: the price of a declaration of war
inline constexpr int ID_GUILD_DECLARE_MATERIAL_ = 503066;  // 神木: the material for it
inline constexpr int ID_GUILD_RENAME_ITEM_ = 503116;       // the price of a new name for the guild

constexpr bool isGiftPackItem(int id) { return id == ID_GIFT_PACK_; }
constexpr bool isEnhanceStone(int id) { return 502122 <= id && id <= 502129; }
constexpr bool isColoredGlaze(int id) { return 502130 <= id && id <= 502137; }
constexpr bool isPetPillItem(int id) { return 504000 <= id && id <= 504099; }
constexpr bool isPetPassiveSkillBook(int id) { return 505500 <= id && id < 507500; }
constexpr bool isArtifactSplit(int id) { return 508500 < id && id < 509000; }
