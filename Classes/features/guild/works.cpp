#include "Classes/features/guild/works.h"

#include "Classes/data/data_manager.h"
#include "Classes/data/feature_data.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/items/item.h"

namespace {

constexpr std::string_view TAG_REQUEST_GUILD_CONSTRUCTION = "REQUEST_GUILD_CONSTRUCTION";

}  // namespace

const std::vector<Ask> GuildWorks::kAsks = {{QZ_ACTION_GUILD_CONSTRUCTION, TAG_REQUEST_GUILD_CONSTRUCTION, Pays | Owed,
                                             &GuildWorks::constructed, "刷新建筑物信息出错"}};

const std::vector<Need> GuildWorks::kNeeds = {{TAG_REQUEST_GUILD_CONSTRUCTION, Need::GUILD,
                                               "你不在仙盟中，不能进行建造建筑物", guild_rights::CONSTRUCT,
                                               "没有升级建筑的权限噢～"}};

bool GuildWorks::requestToConstructBuilding(int building) {
  const auto* record = QZDataManager::sharedManager()->getData<QZGuildBuildingData>(static_cast<unsigned>(building));
  if (!record) return false;
  QZItem* price = createItemByID(record->build_price.price_id);
  if (price) price->setAmount(static_cast<unsigned>(record->build_price.amount));
  return purchase(TAG_REQUEST_GUILD_CONSTRUCTION, price, {{"buildingid", building}});
}

Outcome GuildWorks::constructed(const Json::Value& reply, const Json::Value& asked) {
  if (const Outcome news = listChanged(reply); *news.why) return news;
  QZGuildInfo* guild = guilds().getGuild();
  return !guild || guild->refreshBuildingInfo(reply, getIntValueFromJson(asked["buildingid"], 0), true);
}
