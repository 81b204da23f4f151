#pragma once
#include <string>

#include "Classes/app/requests/feature.h"
#include "Classes/items/gear/equip_item.h"
namespace engine {
class Node;
}

/// "Crossing a disaster": from its seventh degree on, a piece of gear may become a legend. Each attempt costs aura and
/// a material. Better materials and earlier failures raise the chance. The server decides.
class QZCrossDisasterManager final : public Feature<QZCrossDisasterManager> {
 public:
  static const std::vector<RequestType> kRequests;

  /// Returns a preview of the legend, or null if the piece can't become one.
  static QZEquipItem* generatePreviewLegendEquip(const QZItem* target);

  /// Returns the chance in percent.
  float getSumOfCrossDisasterProbability(const QZItem* material) const;
  long long getAuraCost(const QZItem* target, const QZItem* material) const;

  /// Requests the current chance.
  bool requestCrossDisasterInfo();
  /// Returns an empty text if the request was sent, otherwise the reason why not. `done` gets the legend, or null after
  /// a failure.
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
