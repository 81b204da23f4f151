#pragma once

// Places and levels with special code in several modules.

constexpr int kArena = 100902;        // the map of duels and team fights
constexpr int kIslandArena = 700117;  // the map of duels for players' islands
constexpr int kEndlessTower = 700097;
constexpr int kRunningLevel = 700133;  // riding isn't allowed there
constexpr int kGhostTown = 100041, kGhostTownLevel = 700114;
