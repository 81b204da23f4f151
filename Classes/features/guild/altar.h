#pragma once
#include "Classes/features/guild/guild_feature.h"

class QZEquipItem;

/// The guild's altar: stronger skills, and prayers that change the attributes of gear. Both results are random, and
/// only count once the player has confirmed them. The functions return whether a request was sent; otherwise the player
/// is told why.
class GuildAltar final : public GuildFeature<GuildAltar> {
 public:
  static const std::vector<RequestType> kRequests;

  // --- Skills
  enum UpgradeFor : int { CONTRIBUTION = 1, POINTS = 2 };
  bool requestToUpgradeSkill(int skill, UpgradeFor currency);
  bool requestToConfirmUpgradeSkill(int skill);
  /// For the tutorial: costs nothing, and sends no request.
  void simulateToUpgradeSkill(int skill, int damage);

  // --- Prayers
  enum PrayFor : int { PRAY_FOR_AURA = 1, PRAY_FOR_CONTRIBUTION = 2 };
  /// Pays the price, or all that the player has if that is at least the minimum.
  bool requestToPrayEquip(const QZEquipItem* piece, PrayFor currency);
  bool requestToConfirmPrayEquip(const QZEquipItem* piece);

 private:
  void skillUpgraded(const Json::Value& reply, const Json::Value& asked, Box<int>* simulated);
  Outcome skillSaved(const Json::Value& reply);
  bool prayed(const Json::Value& reply);
  bool prayerSaved(const Json::Value& reply);
};

inline GuildAltar& guildAltar() { return *GuildAltar::sharedManager(); }
