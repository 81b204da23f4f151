/*
 * Turns the player's wishes for a guild building into requests. Construction and the shields know
 * their price beforehand, so they ask the player at once. The other deeds begin with a request
 * that gets a new counted record to fill, and open a question or a window from it. The same record
 * then goes along with the request that does the deed. The callbacks hold it through a Ref, since
 * the answers of the network and the player come after the function has returned.
 */
#include "Classes/boards/guild/buildings/works/building_deeds.h"

#include "Classes/boards/guild/buildings/works/defence_window.h"
#include "Classes/boards/guild/buildings/works/upgrade_window.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/feature_data.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/guild/works.h"
#include "Classes/items/item.h"
#include "Classes/paying/pay.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/windows/answer.h"
#include "engine/stage/node.h"

using namespace ui;

/// Builds a new building. Its further levels come from `upgradeBuilding`.
void constructBuilding(Node& town, int building) {
  const auto* record = gameData().getData<QZGuildBuildingData>(static_cast<unsigned>(building));
  if (!record) return showTip("建筑信息错误！");
  // The price is an item id with an amount. A zero in either counts as missing data, so a building
  // with the amount 0 ends with the message here and is not offered for free.
  const auto& [currency, amount] = record->build_price;
  if (!currency || !amount) return showTip("建筑建造信息错误！");
  // The item is created just for its name. The amount in the question comes from the record.
  const Ref<QZItem> price(createItemByID(currency));
  if (!price) return showTip("价格信息获取错误！");
  confirm(town, "是否花费" + std::to_string(amount) + price->getName() + "\n建造" + record->name + "?",
          [&town, building] {
            ask(
                town, [&] { return guildWorks().requestToConstructBuilding(building); }, showError);
          });
}

// --- Upgrading a building

namespace {

using Upgrade = QZGuildBuildingUpgradeInfo;

std::string priceOf(const QZItem& price) { return std::to_string(price.getAmount()) + price.getName(); }

/// Starts an upgrade, or completes one at once. In the first case, the player must confirm once more if the warehouse
/// has changed meanwhile.
void raise(Node& town, Upgrade& info, bool atOnce) {
  // Both ways take the same record and return the same kind of result, so one callback below can
  // deal with either.
  const auto request = [&] {
    return atOnce ? guildWorks()._requestBuildingUpgradeDone(info) : guildWorks()._requestBuildingUpgrade(info);
  };
  // The extra Ref keeps the record alive until the player has answered. The plain reference would
  // not, as `raise` has returned by then.
  const auto raiseAnyway = [&town, info = Ref(&info)] {
    ask(
        town, [&] { return guildWorks()._requestBuildingUpgradeConditional(*info); }, showError);
  };
  // The second question needs two things: `showError` found no error, and the request left a text
  // in `question`. An empty text means that nothing is left to ask.
  ask(town, request, [&town, info = Ref(&info), raiseAnyway](const QZError* error) {
    if (!showError(error) && !info->question.empty()) confirm(town, info->question, raiseAnyway);
  });
}

}  // namespace

void upgradeBuilding(Node& town, int building) {
  const Ref<Upgrade> info(fresh<Upgrade>(building));
  askThen(
      town, [&] { return guildWorks().requestToUpgradeBuilding(*info); },
      [place = Weak(&town), info] {
        // The town may be gone when the answer arrives, hence the Weak. `isTold` keeps the window
        // from opening on a record that was not filled.
        if (!place || !info->isTold) return;
        // The town is checked a second time, because the player may take long to choose and the
        // board can close meanwhile.
        showOver(*place, make<QZGuildBuildingUpgradeAlertLayer>(info, [place, info](bool atOnce) {
          if (place) raise(*place, *info, atOnce);
        }));
      });
}

void finishUpgrade(Node& town, int building) {
  const Ref<GuildPrice> told(fresh<GuildPrice>());
  // Made before the price is known. It shares `told` with the first request, so when it runs it
  // passes on the price that the player has seen.
  const auto finish = [&town, told, building] {
    ask(
        town, [&] { return guildWorks()._requestBuildingUggradingDone(building, *told); }, showError);
  };
  askThen(
      town, [&] { return guildWorks().requestToDoneBuildingUpgrades(building, *told); },
      [&town, told, finish, building] {
        // Looked up when the price arrives. If the building is not found, the question leaves out
        // its name and still reads as a full sentence.
        const QZGuildBuildingInfo* info = guilds().getGuildBuildingInfo(building);
        const std::string what = info ? "”" + info->getBuildingName() + "“的" : "";
        // Without a price there is no question, and so nothing is bought.
        if (told->price) confirm(town, "您确定花费" + priceOf(*told->price) + "\n完成" + what + "升级吗？", finish);
      });
}

// --- More uses, shields and defence

void buyMoreTimes(Node& board, int building) {
  const GuildBuildingKind* kind = guildBuildingKind(building);
  // An unknown kind gives an empty word. With an increase of 3 the question then just says
  // "增加3次机会".
  const char* what = kind ? kind->moreWhat : "";
  const Ref<GuildPrice> told(fresh<GuildPrice>());
  const auto buy = [&board, told, building] {
    ask(
        board, [&] { return guildWorks().requestToBuyIncreaseAccordingBuildingID(building, *told); }, showError);
  };
  askThen(
      board, [&] { return guildWorks().requestBuyIncreasePriceAccordingBuildingID(building, *told); },
      [&board, told, buy, what] {
        // `priceOf` dereferences the price, so it must be checked first.
        if (told->price)
          confirm(board,
                  "是否花费" + priceOf(*told->price) + "增加" + std::to_string(told->increase) + "次" + what +
                      "机会?(*增加的机会仅限今日使用)",
                  buy);
      });
}

void protectBuilding(Node& town, int building) {
  if (!isForSale(QZStoreManager::PROTECT_GUILD)) return;
  // The store gives this price as finished text, so `priceOf` is not needed. The number of two
  // shields stands only in the question; the request carries just the building.
  const std::string price = store().getPriceStringOfPurchaseDirectly(QZStoreManager::PROTECT_GUILD);
  confirm(town, "确定花费" + price + "购买两次护盾吗?", [&town, building] {
    ask(
        town, [&] { return guildWorks()._requestToBuyProtectedTime(building); }, showError);
  });
}

// Works like `upgradeBuilding`, but needs no callback for the window, which sends the challenge
// itself.
void defendBuilding(Node& town, int building) {
  const Ref<GuildDefence::Invaders> info(fresh<GuildDefence::Invaders>(building));
  askThen(
      town, [&] { return guildDefence().requestToDefendMonsterInvasion(*info); },
      [place = Weak(&town), info] {
        if (place && info->isTold) showOver(*place, make<QZGuildMonsterInvasionDefenseAlertLayer>(info));
      });
}
