#pragma once

/// The boards that open over a town, a fight or the world map. Each has a `Board` row.
enum BOARD_ENUM : int {
  BOARD_ROLE = 0,
  BOARD_BAG = 1,
  BOARD_ALCHEMY = 2,
  BOARD_SKILLS = 3,
  BOARD_MAGIC_WEAPONS = 4,
  BOARD_PETS = 5,
  BOARD_OPTIONS = 6,
  BOARD_STORE = 7,
  BOARD_RECHARGE = 8,
  BOARD_FIRST_RECHARGE = 9,
  BOARD_CAMPAIGN = 10,
  BOARD_RANKS = 11,
  BOARD_SIGN_IN = 12,
  BOARD_MISSIONS = 13,
  BOARD_MYSTERIOUS_STORE = 16,
  BOARD_CHAT = 17,
  BOARD_PK = 18,
  BOARD_RECHARGE_CAMPAIGN = 19,
  BOARD_TIME_LIMITED_STORE = 20,
  BOARD_ACTIVITIES = 21,
  BOARD_GUILD = 22,
  BOARD_MAIL = 23,
  BOARD_GUILD_ENTRANCE = 24,
  // Buildings in the guild's town
  BOARD_GUILD_HALL = 25,
  BOARD_GUILD_WAREHOUSE = 26,
  BOARD_GUILD_STORE = 27,
  BOARD_GUILD_DUNGEON = 28,
  BOARD_GUILD_BLESS = 29,
  BOARD_GUILD_MISSIONS = 30,
  BOARD_GUILD_ALTAR = 31,
  BOARD_WELFARE = 32,
  BOARD_FRIENDS = 33,
  BOARD_POPULARITY = 34,
  BOARD_LOTTERY = 35,
  BOARD_ARTIFACT = 36,
  BOARD_HIRE = 100,          ///< opens over the world map
  BOARD_DUELS = 102,         ///< opens over BOARD_PK, and automatically after a duel
  BOARD_TEAM_DUNGEON = 101,  ///< enters the lobby instead of opening a board
};
