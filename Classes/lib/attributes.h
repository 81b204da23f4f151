#pragma once
#include <string_view>
#include <utility>

// The codes under which attributes stand in items, replies and saved data.
inline constexpr char HP[] = "A7";
inline constexpr char MP[] = "A8";
inline constexpr char STR[] = "A9";
inline constexpr char DEF[] = "AA";
inline constexpr char MAG_DEF[] = "AC";
inline constexpr char LUCK[] = "AD";
inline constexpr char DODGE[] = "AE";
inline constexpr char CRITICAL[] = "AF";
inline constexpr char HP_RECOVER[] = "AG";
inline constexpr char MP_RECOVER[] = "AH";
inline constexpr char IMMUNITY[] = "BK";
inline constexpr char GODPOWER[] = "BL";
inline constexpr char THOUGHT[] = "BV";

/// Those that an artifact has, and what its table calls them.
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

/// The name of such an attribute; empty for any other code.
constexpr std::string_view getStringKeyForAttribute(std::string_view code) {
  for (const auto& [known, name] : kArtifactAttributes)
    if (code == known) return name;
  return {};
}
