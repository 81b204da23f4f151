#pragma once
#include "Classes/town/guild/guild_building_sprite.h"
#include "Classes/town/town_layer.h"

class QZGuildInfo;

/// A destination of the hero in the guild's town.
struct GuildTownAim : Object {
  enum What { HOUSE, BILLBOARD, PORTAL };
  What what = HOUSE;
  int building = 0;
  Weak<QZPortal> portal;
};
inline constexpr Event<GuildTownAim> QZ_EVENT_GUILD_TOWN_AIM_REACHED{"GUILD_TOWN_AIM_REACHED"};

/// The ground of a guild's town, with its buildings and two gates.
class QZGuildTownLayer : public QZTownLayer {
 public:
  static QZGuildTownLayer* create(const QZLevelData* level, QZGuildInfo& guild);

  QZGuildBuildingSprite* getBuilding(int id) const;  ///< null if there is none
  Point getBuildingPosInTownLayer(int id) const;     ///< in front of the building, if it exists
  Point getPosByPosFlag(int flag) const override;
  void handleRoleReachDestination() override;

 protected:
  bool aimAt(Point place, Point& goal) override;

 private:
  void addBuildings(QZGuildInfo& guild);

  std::vector<Ref<QZGuildBuildingSprite>> buildings_;
  Ref<GuildTownAim> aim_;
};
