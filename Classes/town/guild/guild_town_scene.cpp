#include "Classes/town/guild/guild_town_scene.h"

#include "Classes/ai_heroes/townsfolk.h"
#include "Classes/app/global_manager.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/guild/wars/guild_map.h"
#include "Classes/items/handbook/illustrated_manager.h"
#include "Classes/lib/failure.h"
#include "Classes/lib/server_time.h"
#include "Classes/world/portals/portal.h"
#include "engine/stage/director.h"

namespace {

const Creator<Scene> registration(GameStates::SCENE_GUILD_TOWN, QZGuildTownScene::create);

constexpr unsigned kGuildTown = 100904;

/// Goes from the handbook to the guild's store. Outside the guild's town, returns false: the handbook stays open until
/// the town loads.
bool goToStore(int) {
  if (auto* town = dynamic_cast<QZGuildTownScene*>(director().getRunningScene()))
    return town->gotoBuildingAndShowBoard(GUILD_STORE);
  if (guilds().requestToEnterMyGuildTown()) game().setAutoReachUI(GameStates::DEST_GUILD_STORE);
  return false;
}
const ItemOrigin store({ItemOrigin::GUILD_STORE, [](int) { return !guilds().getGuild(); }, goToStore});

}  // namespace

QZTownLayer* QZGuildTownScene::createGround() {
  QZGuildInfo* guild = guilds().getGuildVisiting();
  const auto* level = gameData().getData<QZLevelData>(kGuildTown);
  isOwn_ = !guilds().isVisitingOthersGuildTown();
  if (guild) ground_ = QZGuildTownLayer::create(level, *guild);
  return ground_;
}

std::vector<Ref<QZRoleObj>> QZGuildTownScene::people() { return createTownsfolk(guilds().getTownsfolk()); }

/// Returns the buildings that heroes visit, mostly the warehouse and the dungeon.
PassersBy::Places QZGuildTownScene::placesToVisit() const {
  PassersBy::Places places;
  for (const GuildBuildingKind& kind : guildBuildingKinds())
    if (kind.flag) places.emplace_back(kind.flag, kind.id == GUILD_WAREHOUSE || kind.id == GUILD_DUNGEON ? 5 : 2);
  return places;
}

/// Does nothing: the mission house shows its own marks.
void QZGuildTownScene::updateMarks() {}

// --- Entering and leaving

void QZGuildTownScene::onEnter() {
  constexpr float kOften = 1;
  TeachingTown::onEnter();
  observe(this, QZ_EVENT_GUILD_TOWN_AIM_REACHED, &QZGuildTownScene::reached);
  observe(this, QZ_EVENT_OWN_GUILD_CHANGED, [this](Object*) { ownGuildChanged(); });
  schedule(&QZGuildTownScene::patrolInvasion, kOften);
  ownGuildChanged();  // the player's guild may have changed while the town was loading
}

/// Moves the hero to the building that the player came for, by default to the hall.
void QZGuildTownScene::goToWantedPlace() {
  const int destination = game().getUIAutoDestination();
  const int wanted = destination < GUILD_HALL ? GUILD_HALL + destination - GameStates::DEST_GUILD_HALL : destination;
  const int building = destination == GameStates::DEST_GUILD_DUNGEON ? GUILD_DUNGEON
                       : destination == GameStates::DEST_GUILD_STORE ? GUILD_STORE
                       : guildBuildingKind(wanted)                   ? wanted
                                                                     : 0;
  const Point place = ground_->getBuildingPosInTownLayer(building ? building : GUILD_HALL);
  static_cast<QZMovableObj&>(*getRoleInTown()).setPosition(place);
  if (!building) return;
  if (building != wanted) gotoBuildingAndShowBoard(building);
  game().markUIDestinationReached();
}

void QZGuildTownScene::returnHome() {
  game().setAutoReachUI(GameStates::DEST_GUILD_NPC);
  game().setState(GameStates::STATE_TO_TOWN);
}

/// The player has joined or left the guild of this town, or was removed from it.
void QZGuildTownScene::ownGuildChanged() {
  if (!guilds().isVisitingOthersGuildTown())
    isOwn_ = true;
  else if (isOwn_)
    reportFailure(AfterFailure::homeTown, "您已退出原有仙盟，将返回村庄");
}

void QZGuildTownScene::reached(GuildTownAim* aim) {
  if (aim->what != GuildTownAim::PORTAL) return touched(aim->building, aim->what == GuildTownAim::BILLBOARD);
  const QZPortal* portal = aim->portal;
  if (portal && portal->is(QZPortal::TO_GUILD_MAP)) return void(guildMap().enterGuildMap());
  returnHome();
}

/// Asks the server repeatedly from the beginning of an attack, also after its end, since the reply contains the next
/// one.
void QZGuildTownScene::patrolInvasion(float) {
  QZGuildInfo* guild = guilds().getGuildVisiting();
  if (!guild) return;
  const time_t now = qzGetServerNow();
  const auto& invasion = guild->getMonsterInvasionInfo();
  if (now >= invasion.invasionBeginTime || now >= invasion.invasionEndTime)
    guilds().requestNewestBuildingInfo(guild, -1);
}
