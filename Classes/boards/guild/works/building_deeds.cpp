/*
 * Lets the player construct a guild building after confirming its price. The building's record,
 * its price and the currency item are looked up in turn, and the first one that is missing ends
 * the attempt with a message. Only a confirmed question leads to a request to the server.
 */
#include "Classes/boards/guild/works/building_deeds.h"

#include "Classes/data/data_manager.h"
#include "Classes/data/feature_data.h"
#include "Classes/features/guild/works.h"
#include "Classes/items/item.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/windows/answer.h"
#include "engine/stage/node.h"

using namespace ui;

/// Only the first time: from then on it is raised.
void constructBuilding(Node& town, int building) {
  const auto* record = QZDataManager::sharedManager()->getData<QZGuildBuildingData>(static_cast<unsigned>(building));
  if (!record) return tell("建筑信息错误！");
  const auto& [currency, amount] = record->build_price;
  // A currency or an amount of 0 counts as missing data, so a building can't be free.
  if (!currency || !amount) return tell("建筑建造信息错误！");
  const Ref<QZItem> price(createItemByID(currency));
  if (!price) return tell("价格信息获取错误！");
  confirm("是否花费" + std::to_string(amount) + price->getName() + "\n建造" + record->name + "?",
          [place = Weak(&town), building] {
            const auto request = [&] { return guildWorks().requestToConstructBuilding(building); };
            // The town may be gone by the time the player answers. Then the weak reference is
            // empty and nothing is requested.
            if (place) ask(*place, request, readOut);
          });
}

void upgradeBuilding(Node&, int) {}
void finishUpgrade(Node&, int) {}
void protectBuilding(Node&, int) {}
void buyMoreTimes(Node&, int) {}
void defendBuilding(Node&, int) {}
