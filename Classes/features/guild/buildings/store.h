#pragma once
#include <vector>

#include "Classes/features/guild/buildings/building.h"
#include "Classes/items/stores/store_item.h"

/// The guild's store, with daily limits for members.
class QZGuildStore final : public QZGuildBuildingInfo {
 public:
  const std::vector<Ref<QZStoreItem>>& getGoods() const { return goods_; }

 private:
  void readOwn(const Json::Value& json) override;
  std::vector<Ref<QZStoreItem>> goods_;
};
