#pragma once
#include <string_view>
#include <utility>

// The keys of attributes in items, replies and saved data.
inline constexpr char HP[] = "A7";
inline constexpr char MP[] = "A8";
inline constexpr char STR[] = "A9";
inline constexpr char DEF[] = "AA";
inline constexpr char GROWTH[] = "AB";  // the growth rate of magic weapons
inline constexpr char MAG_DEF[] = "AC";
inline constexpr char LUCK[] = "AD";
inline constexpr char DODGE[] = "AE";
inline constexpr char CRITICAL[] = "AF";
inline constexpr char HP_RECOVER[] = "AG";
inline constexpr char MP_RECOVER[] = "AH";
inline constexpr char IMMUNITY[] = "BK";
inline constexpr char GODPOWER[] = "BL";
inline constexpr char CRITICAL_EXTRA_DAMAGE[] = "BU";
inline constexpr char THOUGHT[] = "BV";  // an attribute of artifacts only

// Added by each level of a magic weapon, times its growth rate. Dodge and critical hits don't grow with the level.
inline constexpr char HP_IMPROVE[] = "AI";
inline constexpr char MP_IMPROVE[] = "AJ";
inline constexpr char STR_IMPROVE[] = "AK";
inline constexpr char DEF_IMPROVE[] = "AL";
inline constexpr char DODGE_IMPROVE[] = "AM";
inline constexpr char CRITICAL_IMPROVE[] = "AR";

// Added by degrees to each enhancement
inline constexpr char EXTRA_HP_IMPROVE[] = "AX";
inline constexpr char EXTRA_MP_IMPROVE[] = "AY";
inline constexpr char EXTRA_STR_IMPROVE[] = "AZ";
inline constexpr char EXTRA_DEF_IMPROVE[] = "B1";
inline constexpr char EXTRA_MAG_DEF_IMPROVE[] = "B2";
inline constexpr char EXTRA_DODGE_IMPROVE[] = "B3";
inline constexpr char EXTRA_CRITICAL_IMPROVE[] = "B4";
inline constexpr char EXTRA_HP_RECOVER_IMPROVE[] = "B5";
inline constexpr char EXTRA_MP_RECOVER_IMPROVE[] = "B6";
inline constexpr char EXTRA_IMMUNITY_IMPROVE[] = "BM";
inline constexpr char EXTRA_GODPOWER_IMPROVE[] = "BN";
inline constexpr char EXTRA_GROWTH_RATE_MAX[] = "B9";  // added to the maximum growth rate of a magic weapon

// Added by each grade
inline constexpr char HP_RAISE_GRADE_IMPROVE[] = "BP";
inline constexpr char MP_RAISE_GRADE_IMPROVE[] = "BQ";
inline constexpr char STR_RAISE_GRADE_IMPROVE[] = "BR";
inline constexpr char DEF_RAISE_GRADE_IMPROVE[] = "BS";

// The improvements of an item
inline constexpr char ENHANCEMENT[] = "AP";
inline constexpr char DEGREE[] = "AV";
inline constexpr char DEGREE_EXP[] = "AW";
inline constexpr char GRADE_EXP[] = "BT";
inline constexpr char AURA_BALL_LIMIT_BREAK_LEVEL[] = "BJ";
inline constexpr char FIVE_ELEMENT_1[] = "AN";  // 0 none, 1 metal, 2 wood, 3 water, 4 fire, 5 earth
inline constexpr char FIVE_ELEMENT_2[] = "AO";
inline constexpr char FIVE_ELEMENT_3[] = "B8";

inline constexpr char TIME_LIMITE_ITEM_REST_TIME_PREVIEW[] = "BA";  // days until it expires

// Other keys in an item's JSON
inline constexpr char DATA_ID[] = "A2";
inline constexpr char ITEM_AMOUNT[] = "A4";
inline constexpr char ITEM_ID[] = "A5";
inline constexpr char ITEM_STATE[] = "A6";
inline constexpr char ENHANCE_ATTR_PLUS[] = "AQ";
inline constexpr char AURA_SLOTS[] = "AS";
inline constexpr char RP[] = "AT";
inline constexpr char EXPIRE_TIME[] = "AU";
inline constexpr char IS_EXPIRED[] = "B7";
inline constexpr char ITEM_GIFT_PACK_ID[] = "BB";
inline constexpr char ITEM_NAME[] = "BC";
inline constexpr char ITEM_INTRODUCTION[] = "BD";
inline constexpr char ITEM_GRADE[] = "BE";
inline constexpr char ITEM_RESOURCE_ID[] = "BF";
inline constexpr char AURA_SLOTS_VER2[] = "BG";
inline constexpr char SLOT_STATE[] = "BH";
inline constexpr char AURA_BALL_LEVEL[] = "BI";
inline constexpr char EQUIP_PRAY_PLUS[] = "BO";

/// The attributes of an artifact, with their names in its table.
inline constexpr std::pair<const char*, const char*> kArtifactAttributes[] = {
    {HP, "HP"},
    {MP, "MP"},
    {STR, "STR"},
    {DEF, "DEF"},
    {THOUGHT, "THOUGHT"},
    {HP_RECOVER, "HP_RECOVER"},
    {MP_RECOVER, "MP_RECOVER"},
    {CRITICAL, "CRITICAL"},
    {MAG_DEF, "MAG_DEF"},
    {IMMUNITY, "IMMUNITY"},
    {GODPOWER, "GODPOWER"},
};

/// Returns the name of an artifact's attribute, or an empty text for any other key.
constexpr std::string_view getStringKeyForAttribute(std::string_view code) {
  for (const auto& [known, name] : kArtifactAttributes)
    if (code == known) return name;
  return {};
}
