#pragma once

// Places and levels that several rooms treat in a way of their own. All others are only rows in the tables.

constexpr int kArena = 100902;        // the ground of duels and team fights
constexpr int kIslandArena = 700117;  // where one fights for an island
constexpr int kEndlessTower = 700097;
constexpr int kRunningLevel = 700133;  // where nobody rides
constexpr int kGhostTown = 100041, kGhostTownLevel = 700114;
