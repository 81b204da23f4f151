#pragma once

class QZIntelligentRoleProtocol;
class QZRoleInfoDesc;

// Copies 31 to 35: likenesses of the five heroes, whom nobody has played.

constexpr bool isLikeness(int roleId) { return roleId >= 31 && roleId <= 39; }
/// He is dressed and has learnt what his kind has. His mind makes him as strong as the player.
QZIntelligentRoleProtocol* createLikenessMind(QZRoleInfoDesc& desc);
