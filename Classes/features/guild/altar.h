#pragma once
#include "Classes/features/guild/guild_feature.h"

class QZEquipItem;

/// What a member gets at his guild's altar: skills that hit harder, and prayers that change what a piece gives. Both
/// are drawn, and count only once he has saved them. Each answers whether it was asked for; otherwise the player has
/// read why not.
class GuildAltar final : public GuildFeature<GuildAltar> {
 public:
  static const std::vector<RequestType> kRequests;

  // --- Skills
  enum UpgradeFor : int { CONTRIBUTION = 1, POINTS = 2 };
  bool requestToUpgradeSkill(int skill, UpgradeFor currency);
  bool requestToConfirmUpgradeSkill(int skill);
  /// In a lesson: nobody pays, and nothing is sent.
  void simulateToUpgradeSkill(int skill, int damage);

  // --- Prayers
  enum PrayFor : int { PRAY_FOR_AURA = 1, PRAY_FOR_CONTRIBUTION = 2 };
  /// Who has somewhat less than it costs gives what he has.
  bool requestToPrayEquip(const QZEquipItem* piece, PrayFor currency);
  bool requestToConfirmPrayEquip(const QZEquipItem* piece);

 private:
  void skillUpgraded(const Json::Value& reply, const Json::Value& asked, Box<int>* simulated);
  Outcome skillSaved(const Json::Value& reply);
  bool prayed(const Json::Value& reply);
  bool prayerSaved(const Json::Value& reply);
};

inline GuildAltar& guildAltar() { return *GuildAltar::sharedManager(); }
