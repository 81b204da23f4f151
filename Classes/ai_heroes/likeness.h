#pragma once

class QZIntelligentRoleProtocol;
class QZRoleInfoDesc;

// Copies 31 to 35 of the five heroes, which don't belong to another player.

constexpr bool isLikeness(int roleId) { return roleId >= 31 && roleId <= 39; }
/// Gives the hero equipment and skills. Its AI makes it as strong as the player.
QZIntelligentRoleProtocol* createLikenessMind(QZRoleInfoDesc& desc);
