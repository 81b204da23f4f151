#pragma once
#include <string>

#include "Classes/app/requests/feature.h"
#include "Classes/items/gear/equip_item.h"
namespace engine {
class Node;
}

/// Crossing a disaster: beyond its seventh degree a piece of equipment may become a legend, or just survive. It costs
/// aura and a material, which makes it more probable, as does each failure. The server decides.
class QZCrossDisasterManager final : public Feature<QZCrossDisasterManager> {
 public:
  static const std::vector<RequestType> kRequests;

  /// What it would become, as far as that can be known; null when it can't become anything.
  static QZEquipItem* generatePreviewLegendEquip(const QZItem* target);

  /// In percent.
  float getSumOfCrossDisasterProbability(const QZItem* material) const;
  long long getAuraCost(const QZItem* target, const QZItem* material) const;

  /// How probable it is now.
  bool requestCrossDisasterInfo();
  /// Empty, or why the server isn't asked. `done` hears of the legend, or null.
  std::string requestCrossDisaster(Node& board, QZItem* target, QZItem* material, Callback<QZEquipItem*> done);

 private:
  struct Attempt;
  int getProbabilityPlusFromMaterial(const QZItem* material) const;
  void infoReceived(const Json::Value& reply);
  void addTo(Json::Value& body) override;
  bool crossed(const Json::Value& reply, Attempt* attempt);

  // In hundredths of a percent
  QZCookedNum<int> probability_, fromEquip_, fromEachDegree_, fromStone_, fromEachGrade_;
};
