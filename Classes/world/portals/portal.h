#pragma once
#include "Classes/data/levels/map_data.h"
#include "Classes/world/objects/movable_obj.h"

/// A portal on the map. It detects whether the hero stands in it. The fight decides what happens then.
class QZPortal : public QZMovableObj {
 public:
  /// Appearance and destination: the bits of the record's `category`.
  enum CATEGORY : unsigned {
    LIGHT_BEAM = 1 << 0,
    QUESTION = 1 << 2,
    EXCLAMATION = 1 << 3,
    TO_COMMON_LEVEL = 1 << 4,
    TO_DUNGEON = 1 << 5,
    TO_BONUS_LEVEL = 1 << 6,
    OUT_OF_BONUS_LEVEL = 1 << 7,
    TO_NEXT_FLOOR = 1 << 8,
    DOOR = 1 << 9,
    DOOR_WITH_PLAQUE = 1 << 10,
    SWIRL = 1 << 11,
    TO_HOME_TOWN = 1 << 12,
    TO_GUILD_MAP = 1 << 13,
  };
  static constexpr unsigned kUsual = LIGHT_BEAM | TO_COMMON_LEVEL;

  /// Creates a portal that is in no table.
  static QZPortal* create(Point place, unsigned nextLevelId, unsigned category, Scheduler* scheduler,
                          ActionManager* actionManager);
  bool init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) override;

  /// Adds the portal to the running fight. If the hero already stands there, it must step out before the portal works.
  void enterFight();

  const QZPortalData& portalData() const { return static_cast<const QZPortalData&>(*getData()); }
  unsigned getNextLevelID() const { return portalData().nextLevelID; }
  bool is(unsigned categories) const { return portalData().category & categories; }
  bool isHeroInside() const { return heroInside_; }

  bool hasCollidedWith(QZGameObj& other) override { return updateContact(other, true); }
  void hasNotCollidedWith(QZGameObj& other) override { updateContact(other, false); }
  void setSleep(bool sleep) override;

 protected:
  void scheduleNecessaryObjSelectors() override;
  QZMovableSpr* createSpr_impl() override;
  void loadFrameStyleImgResource_impl() override;
  std::string getSkeletonDataFileRelativePath() const override { return {}; }
  Point getSprOffset_impl() const override { return {0, is(SWIRL) ? 0.f : 20.f}; }
  int zOrderForMapSpriteAdding() const override { return 100; }

 private:
  void updateSensorBBSchedule(float) { handleCollision(); }
  bool updateContact(const QZGameObj& other, bool inside);

  bool heroInside_ = false, openedAroundHero_ = false;
};
