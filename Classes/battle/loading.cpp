/*
 * Turns a level id into a playable fight, one loading step after another. loadingSteps pairs
 * progress figures with picture sheets or with one of the load methods below. Their order matters:
 * the map comes before the hero who stands on it, the hero before the HUD, the controls and the
 * magic weapon that read him, and the course before the sections that it prepares. All of them
 * read level_, which initWithLevelID has to find first.
 */
#include "Classes/account/player.h"
#include "Classes/app/global_manager.h"
#include "Classes/app/sound_manager.h"
#include "Classes/battle/controls/joystick_layer.h"
#include "Classes/battle/game_scene.h"
#include "Classes/battle/hud/cut_in_animation.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/heroes/body/role_factory.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/levels/level_manager.h"
#include "Classes/lib/failure.h"
#include "Classes/world/tokens/token_node.h"

// Builds a level behind the loading screen, a step a frame, so that afterwards nothing comes from the disk.

namespace {

// The level is whichever one the global manager holds as current when the scene is created, so
// that id must be set before the change of scene.
Scene* createScene() { return QZGameScene::createWithLevelID(QZGlobalManager::sharedManager()->getCurrentLevelId()); }
const Creator<Scene> entered(GameStates::SCENE_BATTLE, createScene);
const Provider<QZGameSceneProtocol> fight(QZGameSceneProtocol::running);

}  // namespace

std::vector<StepwiseScene::Step> QZGameScene::loadingSteps() {
  // For work that can't fail: the step reports success whatever the method did.
  const auto does = [this](void (QZGameScene::*work)()) {
    return [this, work] {
      (this->*work)();
      return true;
    };
  };
  // For work that the fight can't do without. A false result shows the failure message, which
  // leads back to the world map, and the step itself reports false.
  const auto needs = [this](bool (QZGameScene::*work)()) {
    return [this, work] {
      if ((this->*work)()) return true;
      reportFailure(AfterFailure::worldMap, "关卡信息加载失败,将返回大地图");
      return false;
    };
  };
  // Each entry holds the progress figure, the picture sheets to load, and the work if there is
  // some. The figures have to rise, since the last one is the base for the section steps below.
  std::vector<Step> steps{{8, {"enemies/enemy_common"}},
                          {12, {"roles/role_common"}},
                          {16, {"levels/map_objects", "levels/mohist_organs"}},
                          {20, {"battle_element/common_loot"}},
                          {27, {}, needs(&QZGameScene::loadMap)},
                          {34, {}, needs(&QZGameScene::loadRole)},
                          {36, {"interface/components"}},
                          {40, {"interface/ui_texts"}},
                          {44, {"battle_element/tip"}},
                          {48, {"interface/scenes/scene_game/layer_hud", "interface/scenes/scene_game/layer_cut_in"}},
                          {50, {"interface/role_avatar"}},
                          {52, {}, does(&QZGameScene::loadHUD)},
                          {54, {"interface/scenes/scene_game/layer_joystick"}},
                          {56, {}, does(&QZGameScene::loadControls)},
                          {58, {"interface/window_com"}},
                          {60, {"battle_element/spark"}},
                          {62, {}, does(&QZGameScene::loadLooks)},
                          {64, {}, does(&QZGameScene::loadSounds)},
                          {66, {}, does(&QZGameScene::loadCourse)}};
  // The sections share the range from the last fixed step up to 99 evenly. With three sections and
  // 66 before them, the steps get 77, 88 and 99. The base is read once here, because steps.back()
  // changes as the loop adds steps.
  const float sections = static_cast<float>(level_->sections.size()), before = steps.back().progress;
  for (float i = 1; i <= sections; ++i)
    steps.push_back({before + (99 - before) * i / sections, {}, does(&QZGameScene::loadSection)});
  // This step has neither sheets nor work and only brings the progress to 100, also for a level
  // without sections.
  steps.push_back({100});
  return steps;
}

QZGameScene* QZGameScene::createWithLevelID(unsigned levelId) {
  return makeWith<QZGameScene>([&](QZGameScene& scene) { return scene.initWithLevelID(levelId); });
}

QZGameScene::QZGameScene() = default;
QZGameScene::~QZGameScene() { leaveFight(); }

bool QZGameScene::initWithLevelID(unsigned levelId) {
  level_ = QZDataManager::sharedManager()->getData<QZSubLevelData>(levelId);
  // loadingSteps reads level_->sections without a check, so an id without level data must fail
  // here.
  return level_ && StepwiseScene::init();
}

bool QZGameScene::loadMap() {
  auto* factory = QZEnemyFactory::sharedFactory();
  // The factory is shared between fights, so it gets this fight's scheduler and action manager
  // before any enemy of the level is created.
  factory->setScheduler(getFightScheduler());
  factory->setActionManager(getFightActionManager());
  QZGameLayer* layer = QZGameLayer::createWithSubLevelData(level_);
  if (!layer) return false;
  layer->setActionManager(getFightActionManager());
  layer->setCameraDelegate(this);
  addChild(layer, 0);
  setGameLayer(layer);
  return true;
}

// Creates the player's current hero with the fight's own scheduler and action manager, places him
// at the level's start and connects him to the input. If there is no hero, nothing is connected;
// loadHUD and later steps use getCurRole() unchecked and count on this result.
bool QZGameScene::loadRole() {
  healing_ = QZLevelManager::getLevelHPIncreaseCoeff(static_cast<int>(level_->id.raw()));
  QZRoleObj* hero = createRole(QZPlayer::player()->getHero(), getFightScheduler(), getFightActionManager());
  if (!hero) return false;
  setRole(hero, level_->init_role_pos);
  hero->setOrientation(1);
  input_.setRole(hero);
  return true;
}

void QZGameScene::loadHUD() {
  const QZRoleObj& hero = *getCurRole();
  hud_ = QZHUDLayer::create(this);
  hud_->createRoleInfoBar(hero.getData()->id, hero.getLevel());
  // The order 10 puts the HUD above the controls, which get 9, and above the map at 0.
  addChild(hud_, 10);
}

/// Again when the player wants them in another way.
void QZGameScene::loadControls() {
  // A second call replaces the whole layer, so everything below must be applied again: skills,
  // enabled state, energy and magic weapon.
  if (controls_) controls_->removeFromParent();
  const auto layout = static_cast<DIRECTION_CONTROL_TYPE>(QZPlayer::player()->getStickUnitPosType());
  controls_ = QZJoystickLayer::create(layout, QZJoystickLayer::kSkillSlots, this);
  // Slots count from 1. A slot without a skill is skipped and stays as the new layer made it.
  for (unsigned slot = 1; slot <= QZJoystickLayer::kSkillSlots; ++slot)
    if (const auto* skill = QZSkillManager::sharedManager()->getInitiativeSkillObjByIndex(static_cast<int>(slot)))
      controls_->setSkill(slot, static_cast<unsigned>(skill->getSkillID()));
  addChild(controls_, 9);
  // The layer can be replaced during a pause, and must not accept input before the fight goes on.
  controls_->setEnabled(!isPaused());
  objHyperEnergyChanged(getCurRole());
  refreshMagicWeapon();
}

/// The one that he wears now.
void QZGameScene::refreshMagicWeapon() {
  QZItem* item = QZBagManager::sharedManager()->equipedItem(QZEquipItem::MAGIC_WEAPON);
  // Compares the item that is worn with the one the present weapon was made from. With no weapon
  // before and none now both are null, which counts as unchanged.
  const bool changed = item != (weapon_ ? weapon_->getItem() : nullptr);
  if (changed) {
    if (weapon_) weapon_->cleanup();
    weapon_ = QZMagicWeapon::createMagicWeaponByItem(item, getFightScheduler(), getFightActionManager());
  }
  // The button is refreshed even if the weapon is the same, because loadControls may just have
  // created a new layer. Image id 7 gives "interface/magic_weapons/magic_7_sk.png"; without a
  // weapon the path is empty.
  controls_->refreshMagic(weapon_ ? "interface/magic_weapons/magic_" + std::to_string(item->getItemImgID()) + "_sk.png"
                                  : "");
  // A weapon that was kept is already on the map and awake. Only a new one needs its master,
  // delegate and sprite, and it gets them before it wakes.
  if (!changed || !weapon_) return;
  weapon_->setMaster(getCurRole());
  weapon_->setDelegate(this);
  weapon_->addSpriteToMap(getCurGameLayer(), getCurRole()->getPosition());
  weapon_->awake();
}

void QZGameScene::loadLooks() {
  // The samples are kept in a member, so they outlast this step. The hero must exist by now.
  samples_ = getCurRole()->preloadSkillResource();
  preloadTokens();
  QZCutInAnimation::preload();
}

void QZGameScene::loadCourse() {
  // Cleared first, so that this can't wipe what the two objects below may record while they are
  // built.
  QZLevelManager::sharedManager()->clearCurrentLevelInfo();
  things_ = std::make_unique<LevelThings>(*this, *level_);
  course_ = std::make_unique<LevelCourse>(*this, *level_);
}

// Runs once for each section, as loadingSteps adds one such step per section, and needs the
// course_ from loadCourse.
void QZGameScene::loadSection() { course_->prepareNext(); }

void QZGameScene::loadSounds() {
  QZSkillManager::sharedManager()->preloadSkillSfx();
  for (const char* sound :
       {"SfxEnemyGetHurt", "SfxRoleGetHurt1", "SfxRoleGetHurt2", "SfxRoleGetHurt3", "SfxRoleGetHurt4", "SfxTap",
        "SfxJump", "SfxPickUp", "SfxLevelUp", "SfxWayOn", "SfxStar", "SfxWin", "SfxLose"})
    QZSoundManager::sharedManager()->preloadSfx(std::string_view(sound));
  // The music changes while the level is still loading. A level with bgm 3 plays "LevelBgm3".
  QZSoundManager::sharedManager()->switchBgm("LevelBgm" + std::to_string(level_->bgm), true);
}
