#include "Classes/account/player.h"
#include "Classes/boards/pets/pet_lessons.h"
#include "Classes/features/guild/buildings/altar.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/town/guild/guild_town_scene.h"
#include "Classes/ui/guide/guide_manager.h"
#include "Classes/ui/guide/lesson_step.h"

// The tutorials in the guild's town: on its street, and on the boards of two buildings.

namespace {

constexpr int kBuild = 900031, kDonate = 900032, kSkill = 900033, kDefend = 900034;
constexpr unsigned kTouchBillboard = 900284, kTouchFire = 900295;  // steps on the street

template <int lesson>
bool isDue() {
  return QZGuideManager::sharedManager()->isGuideSequenceBootable(lesson);
}

/// Returns whether the building lesson is due. Also true if it is to be skipped, because the warehouse exists already.
bool canBuild() { return isDue<kBuild>() || player().isGuideSequenceNeedToBeSkipped(kBuild); }

/// Returns whether the player can raise the first skill without buying points.
bool canRaiseSkill() {
  const auto* altar = guilds().get<QZGuildAltarBuilding>();
  if (!altar || altar->getSkills().empty()) return false;
  const auto& first = altar->getSkills().front();
  return first.skillState == QZGuildAltarSkillUpgradeInfo::UPGRADABLE &&
         player().getPoints() >= first.skillUpgradePointCost;
}

const Lessons kOnStreet{PetLessons::kEvolution, PetLessons::kGear, {kBuild, 1, canBuild}, {kDefend, 1, isDue<kDefend>}};
const Lessons kAtWarehouse{{kDonate}}, kAtAltar{{kSkill, 1, canRaiseSkill}};

int burningBuilding() {
  for (const GuildBuildingKind& kind : guildBuildingKinds())
    if (const auto* info = guilds().getGuildBuildingInfo(kind.id); info && info->isUnderAttack()) return kind.id;
  return 0;
}

}  // namespace

const Lessons& QZGuildTownScene::lessons() const { return kOnStreet; }

/// Called when a building's board has opened.
void QZGuildTownScene::teachAt(int building) {
  if (isTeaching() || (building != GUILD_WAREHOUSE && building != GUILD_ALTAR)) return;
  learnsAtBoard_ = prepareLesson(*this, building == GUILD_ALTAR ? kAtAltar : kAtWarehouse);
  if (learnsAtBoard_) startLesson();
}

void QZGuildTownScene::lessonStepBegins(unsigned step) {
  if (step == kTouchBillboard) aimGuide(showOnStreet(GUILD_WAREHOUSE, true));
  if (step == kTouchFire) aimGuide(showOnStreet(burningBuilding(), false));
  TeachingTown::lessonStepBegins(step);
}

/// Called when the hero has reached the building.
void QZGuildTownScene::learntAt(int building) {
  if (building == GUILD_WAREHOUSE) finishLessonStep(kTouchBillboard);
  if (building == burningBuilding()) finishLessonStep(kTouchFire);
}

void QZGuildTownScene::lessonEnded() {
  if (!std::exchange(learnsAtBoard_, false)) TeachingTown::lessonEnded();
}

/// Returns the target on the street. Moves the hero there first: if it walked during the tutorial, the target would
/// move.
Rect QZGuildTownScene::showOnStreet(int building, bool billboard) {
  constexpr float kBeside = 10, kRim = 4;
  const QZGuildBuildingSprite* house = ground_->getBuilding(building);
  if (!house) return {};
  const Rect sign = house->getBillboardBBox();
  Rect box = billboard ? sign : house->getCurrentStateSpriteBBox();
  if (!billboard && sign.intersects(box)) {  // otherwise a touch would hit the billboard
    const bool isLeft = sign.center().x < box.center().x;
    const float left = isLeft ? sign.maxX() : box.minX(), right = isLeft ? box.maxX() : sign.minX();
    box.origin.x = left, box.size.width = right - left;
  }
  goBeside(box.center().x - kBeside, *ground_);
  return {house->getParent()->toWorld(box.origin + Point{kRim, kRim}),
          {box.size.width - 2 * kRim, box.size.height - 2 * kRim}};
}
