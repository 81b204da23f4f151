/*
 * Supplies a pet's sprite, floating numbers, sounds and ultimate picture, and prepares samples of
 * what it may need. Wild pets use the base class for sprite, wounds and numbers, while owned ones
 * have a plainer sprite and tokens of their own. The ultimate picture is a separate node on the
 * map, held in ultimate_, so that it can be removed before its animation ends. samplesOf works
 * from a Pet alone and creates temporary bodies to collect their resources.
 */
#include "Classes/app/sound_manager.h"
#include "Classes/lib/rounding.h"
#include "Classes/pets/body/pet_factory.h"
#include "Classes/pets/body/pet_object.h"
#include "Classes/pictures/particles.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/map/game_layer.h"
#include "Classes/world/objects/game_spr.h"
#include "Classes/world/tokens/token_node.h"
#include "engine/figures/particle_system.h"
#include "engine/motion/actions.h"

// Pictures and sounds of a pet.

constexpr int kUltimateSparks = 210040;

/// Returns for example "pet/pet_210/pet_210_bo/pet_210_bo.plist".
std::string QZPetObject::sheetOf(const std::string& part) const {
  const std::string name = "pet_" + std::to_string(getResourceNumber());
  return "pet/" + name + "/" + name + "_" + part + "/" + name + "_" + part + ".plist";
}

/// Only wild pets have an HP bar above them.
QZMovableSpr* QZPetObject::createSpr_impl() {
  return pet_->isOwned() ? make<QZGameSpr>(this) : QZSkilledObj::createSpr_impl();
}

// An owned pet shows no wound; nothing else happens in its case.
void QZPetObject::showWound() {
  if (!pet_->isOwned()) QZSkilledObj::showWound();
}

void QZPetObject::addNumberToken_impl(float value, GAME_NUMBER_TOKEN_TYPE type) {
  if (!pet_->isOwned()) return QZSkilledObj::addNumberToken_impl(value, type);
  constexpr Point kAbove{0, 20};
  const int number = cutToInt(std::abs(value));
  // A number that comes out as 0 gets no token, and neither does a pet outside a map.
  if (!number || !getGameLayer()) return;
  // Types not named here are shown as damage. Lost MP has no token, so casting a skill shows no
  // number over an owned pet.
  QZTokenNode* token = type == TOKEN_HEAL      ? _tokenIncreaseHPOnRole(number)
                       : type == TOKEN_MP      ? _tokenIncreaseMPOnRole(number)
                       : type == TOKEN_MP_LOST ? nullptr
                                               : _tokenDamageOnRole(number);
  if (token) showNumberOnMap(token, getGameLayer(), getObjCenter() + kAbove);
}

void QZPetObject::showLevelUpTip() {
  constexpr Point kAbove{0, 30};
  if (getSprite() && getGameLayer()) showTokenOnMap(_tokenLevelUp(), getGameLayer(), getObjCenter() + kAbove);
}

void QZPetObject::playEffectSfx_impl(GAME_EFFECT_SFX_TYPE type, unsigned sound) {
  // Being hurt has one fixed sound for pets, and `sound` is ignored in that case.
  if (type != SFX_HURT) return QZSkilledObj::playEffectSfx_impl(type, sound);
  sounds().playSfx("SfxEnemyGetHurt");
}

// --- The picture shown with its ultimate

/// Shows a second picture of the pet, which grows and fades.
void QZPetObject::runUltimateAnimation() {
  constexpr float kGrows = 2, kSeconds = 1;
  constexpr int kInFront = 551;
  // Removes the picture of an earlier ultimate first, because ultimate_ can hold just one.
  endUltimateAnimation();
  // Switches to the resting pose before the clip is taken from the sprite.
  switchAnimation(POSE_REST);
  const QZMovableSpr& sprite = *getSprite();
  // Outside a map there is no layer to add the picture to, so the clip stays null and the function
  // ends.
  Node* still = getGameLayer() ? sprite.getDisplayingClip() : nullptr;
  if (!still) return;
  auto* picture = Node::create();  // faces the same way as the pet
  for (Node* node : {picture, still}) {
    // Set before the actions below are started, so that they run in the pet's own action manager
    // and follow its scheduler.
    node->setScheduler(getScheduler());
    node->setActionManager(getActionManager());
  }
  picture->setPosition(sprite.getTransform()(sprite.getAnimationPlace()));
  picture->setScale(sprite.getScaleX(), sprite.getScaleY());
  picture->addChild(still);
  if (Node* sparks = particleByID(kUltimateSparks)) picture->addChild(sparks);
  getGameLayer()->addGameNodeToMap(picture, kInFront);
  // The clip fades and doubles in size within one second. Its parent waits just as long and then
  // removes itself, taking the clip and the sparks along.
  still->runAction(act::together({act::fadeOut(kSeconds), act::scaleTo(kSeconds, kGrows)}));
  picture->runAction(act::sequence({act::wait(kSeconds), act::removeSelf()}));
  ultimate_ = picture;
}

/// Removes the picture early, for example when the pet is defeated.
void QZPetObject::endUltimateAnimation() {
  if (Node* picture = ultimate_) picture->removeFromParent();
}

// Gathers the pet's body, its next stage and their skill resources. The buffs 200500 to 200503 are
// those that tryCastBuffSkill gives to the master.
QZMovableObj::Samples QZPetObject::samplesOf(const Pet& pet) {
  Samples samples;
  particleByID(kUltimateSparks);  // loads the effect
  sounds().preloadSfx(static_cast<int>(pet.getData().base_id * 1000));
  const QZPetData& now = pet.getData();
  for (const unsigned id : {now.id.raw(), now.evolution_id.raw()}) {
    // Without an evolution the id is 0; createPet then gets null and returns null, and the loop
    // skips it.
    const Ref<Pet> one(id ? Pet::create(id) : nullptr);
    const Ref<QZPetObject> body(QZPetFactory::sharedFactory()->createPet(one));
    if (!body) continue;
    body->getSprite(true);
    samples.emplace_back(body);
    samples.add(body->preloadSkillResource());
  }
  // The pet may learn these buffs during the fight.
  for (const unsigned buff : {200500u, 200501u, 200502u, 200503u})
    QZBuffFactory::sharedFactory()->addSample(buff, samples);
  constexpr unsigned kFromBooks = 507500, kCount = 7;
  // These bullets are prepared just for a pet that has learned a passive skill.
  if (!pet.getLearnedPassiveSkill().empty())
    QZBulletObj::addSamples(kFromBooks - 1, kCount, samples, [](const QZBulletData* record) -> QZBulletObj* {
      return make<QZEnemyBulletClose>(record, nullptr, nullptr);
    });
  return samples;
}
