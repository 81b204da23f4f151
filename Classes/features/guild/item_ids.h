#pragma once

// Items that only guilds know.

inline constexpr int ID_GUILD_PROSPERITY_ = 503064;        ///< what a deed brings the guild
inline constexpr int ID_GUILD_DECLARE_ = 503065;           ///< 神木令: declares a war
inline constexpr int ID_GUILD_DECLARE_MATERIAL_ = 503066;  ///< 神木: is made into it
inline constexpr int ID_GUILD_RENAME_ITEM_ = 503116;       // gives the guild another name
