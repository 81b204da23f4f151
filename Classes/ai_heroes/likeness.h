#pragma once

class QZIntelligentRoleProtocol;
class QZRoleInfoDesc;

// Copies 31 to 35 of the five heroes, which don't belong to another player.

constexpr bool isLikeness(int roleId) { return roleId >= 31 && roleId <= 39; }
/// Gives the hero its looks and skills. Its AI adjusts its strength to the player's.
QZIntelligentRoleProtocol* createLikenessMind(QZRoleInfoDesc& desc);
