/*
 * Builds a fight from a list of steps, each with a progress value and either resource files to
 * load or work to do. The map comes first, then the fighters, then the HUD, and only then the
 * controls, because the controls read the current hero and fill their buttons and bars from it.
 * The `refresh` methods compare what is shown with what the player has now, so they serve both the
 * first loading and changes during the fight. The shared enemy and pet factories get this fight's
 * clocks before the map is made, and `leaveFight` takes them back.
 */
#include "Classes/account/player.h"
#include "Classes/app/sound_manager.h"
#include "Classes/battle/controls/joystick_layer.h"
#include "Classes/battle/fight_scene.h"
#include "Classes/battle/ground_shadows.h"
#include "Classes/battle/hud/cut_in_animation.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/lib/failure.h"
#include "Classes/lib/registry.h"
#include "Classes/pets/body/pet_factory.h"
#include "Classes/pets/body/pet_object.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/world/tokens/token_node.h"

// Loads a fight behind the loading screen, one step per frame, so that nothing is read from the disk later.

static const Provider<QZGameSceneProtocol> fight(QZGameSceneProtocol::running);

// Passes the result of `work` on as the result of the step. If it is false, the failure is
// reported first, with the world map as the place to go.
StepwiseScene::Step FightScene::needs(float progress, std::function<bool()> work) {
  return {progress, {}, [work = std::move(work)] {
            const bool goesOn = work();
            if (!goesOn) reportFailure(AfterFailure::worldMap, "关卡信息加载失败,将返回大地图");
            return goesOn;
          }};
}

// The order matters: `loadHUD` and `loadControls` ask for the hero that `makeFighters` creates,
// and `loadLooks` asks for the pet that `loadControls` places.
std::vector<StepwiseScene::Step> FightScene::loadingSteps() {
  return {{8, {"enemies/enemy_common"}},
          {12, {"roles/role_common"}},
          {16, {"levels/map_objects", "levels/mohist_organs"}},
          {20, {"battle_element/common_loot"}},
          needs(27, [this] { return loadMap(); }),
          {34, {}, [this] { makeFighters(); }},
          {36, {"interface/components"}},
          {40, {"interface/ui_texts"}},
          {44, {"battle_element/tip"}},
          {48, {"interface/scenes/scene_game/layer_hud", "interface/scenes/scene_game/layer_cut_in"}},
          {50, {"interface/role_avatar"}},
          {51, {"interface/pet_avatar"}},
          {52, {}, [this] { loadHUD(); }},
          {54, {"interface/scenes/scene_game/layer_joystick"}},
          {56, {}, [this] { loadControls(); }},
          {58, {"interface/window_com"}},
          {60, {"battle_element/spark"}},
          {62, {}, [this] { loadLooks(); }},
          {64, {}, [this] { loadSounds(); }},
          {100}};
}

/// Sets the clocks for enemies and pets that are created without their own.
void FightScene::setClocks(Scheduler* scheduler, ActionManager* actionManager) {
  const auto set = [&](auto* factory) {
    if (!scheduler && factory->getScheduler() != getFightScheduler()) return;  // the next fight is already being loaded
    factory->setScheduler(scheduler);
    factory->setActionManager(actionManager);
  };
  set(QZEnemyFactory::sharedFactory());
  set(QZPetFactory::sharedFactory());
}

bool FightScene::loadMap() {
  // Must come before anything is created for the map, so that enemies or pets without clocks of
  // their own already run on this fight's.
  setClocks(getFightScheduler(), getFightActionManager());
  QZGameLayer* layer = makeMap();
  if (!layer) return false;
  layer->setActionManager(getFightActionManager());
  addChild(layer, 0);
  setGameLayer(layer);
  constexpr int kBehindAll = 90;
  // The shadows are optional: without them the map still counts as loaded.
  if (auto* shadows = GroundShadows::create(*this)) layer->addGameNodeToMap(shadows, kBehindAll);
  return true;
}

void FightScene::loadHUD() {
  hud_ = makeHUD();
  // Above the controls at 9 and the map at 0, but below the cut-in animation at 20.
  addChild(hud_, 10);
}

QZHUDLayer* FightScene::makeHUD() {
  auto* hud = QZHUDLayer::create(this);
  if (const QZRoleObj* hero = getCurRole()) hud->createRoleInfoBar(hero->getData()->id, hero->getLevel());
  return hud;
}

/// Creates the controls. Called again when the player changes their layout.
void FightScene::loadControls() {
  QZRoleObj* hero = getCurRole();
  // Without a hero `controls_` stays null, and the refresh methods below rely on that to return
  // early.
  if (!hero) return;
  if (controls_) controls_->removeFromParent();
  const auto layout = static_cast<DIRECTION_CONTROL_TYPE>(player().getStickUnitPosType());
  controls_ = QZJoystickLayer::create(layout, QZJoystickLayer::kSkillSlots, this);
  refreshSkills();
  addChild(controls_, 9);
  // `setResting` only tells the controls when the pause begins or ends, so controls that are
  // replaced during a pause must be disabled here.
  controls_->setEnabled(!isPaused());
  input_.setRole(hero);
  objHyperEnergyChanged(hero);
  refreshMagicWeapon();
  refreshPet();
}

/// Shows the skills that are in the slots now.
void FightScene::refreshSkills() {
  if (!controls_) return;
  // Slots count from 1. An empty slot gets skill 0, which also replaces a skill that was shown
  // there before.
  for (unsigned slot = 1; slot <= QZJoystickLayer::kSkillSlots; ++slot) {
    const auto* skill = shownSkills().getInitiativeSkillObjByIndex(static_cast<int>(slot));
    controls_->setSkill(slot, skill ? static_cast<unsigned>(skill->getSkillID()) : 0);
  }
}

/// Creates the magic weapon that the hero wears now, with its current strength.
void FightScene::refreshMagicWeapon() {
  if (!controls_) return;
  QZItem* item = shownHero().getRoleInfoDesc().getEquipedItem(QZEquipItem::MAGIC_WEAPON);
  // No item and no weapon count as unchanged, as does the item that the present weapon was made
  // from.
  const bool changed = item != (weapon_ ? weapon_->getItem() : nullptr);
  if (changed) {
    if (weapon_) weapon_->cleanup();
    weapon_ = QZMagicWeapon::createMagicWeaponByItem(item, getFightScheduler(), getFightActionManager());
  }
  // Done even if the weapon is the same, because the controls may be new and know nothing of it
  // yet.
  controls_->refreshMagic(weapon_ ? "interface/magic_weapons/magic_" + std::to_string(item->getItemImgID()) + "_sk.png"
                                  : "");
  if (!weapon_) return;
  // The same weapon keeps its delegate and its place beside the hero. Only its strength may have
  // changed.
  if (!changed) return weapon_->updateEffectValue();
  weapon_->setDelegate(this);
  weapon_->accompany(*getCurRole());
}

/// Creates the current fighting pet behind the hero. A pet that has evolved stays where it is.
void FightScene::refreshPet() {
  // Controls exist only if there was a hero, so the hero can be used below without a check.
  if (!controls_ || !isPetAllowed()) return;
  constexpr Point kBehindHero{-30, 2};
  const Ref<QZPetObject> last(dynamic_cast<QZPetObject*>(getCurPet()));
  Pet* pet = pets().getOnFightPet();
  const bool lives = QZGameObj::isFightable(last);
  // Nothing to do if the living body already belongs to the current pet, or if there is neither a
  // body nor a pet. A defeated body is replaced even if the pet is the same.
  if (last ? last->isBodyOf(pet) && lives : !pet) return;
  const QZRoleObj& hero = *getCurRole();
  // The same pet in a living body gets here only if the body no longer fits it. Another pet, or
  // one that was defeated, starts behind the hero.
  const bool goesOn = lives && pet == &last->getPet();
  const Point place =
      goesOn ? last->getPosition() : hero.getPosition() + Point{hero.forward(kBehindHero.x), kBehindHero.y};
  placePet(nullptr);
  if (pet) placePet(QZPetFactory::sharedFactory()->createPet(pet), place);
  hud_->createPetInfoBar(pet ? "pet_avatar_" + std::to_string(pet->getPetID()) + ".png" : "");
  // The new info bar would otherwise show no current values until the next change.
  if (QZGameObj* body = getCurPet()) objHPChanged(body), objMPChanged(body);
}

void FightScene::loadLooks() {
  if (QZRoleObj* hero = getCurRole()) samples_ = hero->preloadSkillResource();
  // The pet's body is placed by `refreshPet`, so this has to run after `loadControls`.
  if (const Pet* pet = getCurPet() ? pets().getOnFightPet() : nullptr) samples_.add(QZPetObject::samplesOf(*pet));
  preloadTokens();
  QZCutInAnimation::preload();
}

void FightScene::loadSounds() {
  for (const char* sound :
       {"SfxEnemyGetHurt", "SfxEnemySwing",   "SfxEnemyThud",    "SfxEnemyFalls",   "SfxBossRoar",
        "SfxGlanceOff",    "SfxRoleGetHurt1", "SfxRoleGetHurt2", "SfxRoleGetHurt3", "SfxRoleGetHurt4",
        "SfxTap",          "SfxJump",         "SfxPickUp",       "SfxLevelUp",      "SfxWayOn",
        "SfxStar",         "SfxCount",        "SfxGong",         "SfxWin",          "SfxLose"})
    sounds().preloadSfx(std::string_view(sound));
}

void FightScene::leaveFight() {
  setClocks(nullptr, nullptr);
  // `weapon_` is emptied before the cleanup, so a second call finds nothing left to clean up.
  if (const auto weapon = std::exchange(weapon_, nullptr)) weapon->cleanup();
  samples_.clear();
  BattleField::clear();
}
