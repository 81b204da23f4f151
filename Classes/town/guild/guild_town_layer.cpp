/*
 * Places the buildings and portals of a guild's town and turns touches into destinations. aimAt
 * records the touched portal, billboard or house in aim_, and the hero's arrival posts that record
 * once and clears it. Positions can also be looked up by building id or place flag; both lookups
 * give an empty point if nothing matches.
 */
#include "Classes/town/guild/guild_town_layer.h"

#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/features/guild/guild.h"
#include "Classes/lib/find.h"
#include "Classes/world/portals/portal.h"

QZGuildTownLayer* QZGuildTownLayer::create(const QZLevelData* level, QZGuildInfo& guild) {
  return makeWith<QZGuildTownLayer>([&](QZGuildTownLayer& town) {
    if (!town.initWithLevelData(level)) return false;
    town.addBuildings(guild);
    town.addPortals(*level);
    return true;
  });
}

void QZGuildTownLayer::addBuildings(QZGuildInfo& guild) {
  constexpr int kBelowAll = -1000;
  const auto add = [&](int id) {
    const auto* record = gameData().getData<QZGuildBuildingData>(static_cast<unsigned>(id));
    QZGuildBuildingSprite* sprite = QZGuildBuildingSprite::create(record, guild.getBuildingInfo(id, true));
    // A building without a sprite is left out, so getBuilding finds nothing for its id.
    if (!sprite) return;
    buildings_.emplace_back(sprite);
    addGameNodeToTown(sprite, kBelowAll);
  };
  for (const GuildBuildingKind& kind : guildBuildingKinds()) add(kind.id);
  add(GUILD_MYSTERY);
}

QZGuildBuildingSprite* QZGuildTownLayer::getBuilding(int id) const {
  return findBy(buildings_, id, [](const auto& one) { return one->getBuildingID(); });
}

Point QZGuildTownLayer::getBuildingPosInTownLayer(int id) const {
  constexpr float kBefore = 10;
  const QZGuildBuildingSprite* building = getBuilding(id);
  if (!building) return {};
  const Rect house = building->getCurrentStateSpriteBBox();
  // The point lies 10 below the middle of the bottom edge: a house from x 100 to 300 with its
  // bottom at y 60 gives (200, 50).
  return {house.center().x, house.minY() - kBefore};
}

Point QZGuildTownLayer::getPosByPosFlag(int flag) const {
  // Flag 0 stands for no place, so it must not match a kind whose own flag is 0.
  for (const GuildBuildingKind& kind : guildBuildingKinds())
    if (kind.flag == flag && flag) return getBuildingPosInTownLayer(kind.id);
  return {};
}

// --- Touches

bool QZGuildTownLayer::aimAt(Point place, Point& goal) {
  // Cleared first, so that a touch on empty ground cancels the earlier destination and the arrival
  // posts nothing.
  aim_ = nullptr;
  const auto aim = [&](GuildTownAim::What what) -> GuildTownAim& {
    aim_ = fresh<GuildTownAim>();
    aim_->what = what;
    return *aim_;
  };
  // A portal wins over a building at the same place. The result is false because goal is left
  // unchanged, yet aim_ is set and is posted on arrival.
  if (QZPortal* portal = getPortalTouched(place)) return aim(GuildTownAim::PORTAL).portal = portal, false;
  for (const auto& building : buildings_) {
    const Rect sign = building->getBillboardBBox(), house = building->getCurrentStateSpriteBBox();
    // The billboard is tested first, so where it overlaps its house the touch counts for the
    // billboard.
    const bool isSign = sign.contains(place);
    if (!isSign && !house.contains(place)) continue;
    aim(isSign ? GuildTownAim::BILLBOARD : GuildTownAim::HOUSE).building = building->getBuildingID();
    const Rect& box = isSign ? sign : house;
    goal.x = box.center().x;
    setBubbleVisiableAndRunAction(true, {box.center().x - 10, box.maxY()});
    return true;
  }
  return false;
}

void QZGuildTownLayer::handleRoleReachDestination() {
  QZTownLayer::handleRoleReachDestination();
  // Emptying aim_ before the post keeps a later arrival from reporting the same destination again.
  if (const Ref<GuildTownAim> reached = std::exchange(aim_, nullptr)) post(QZ_EVENT_GUILD_TOWN_AIM_REACHED, reached);
}
