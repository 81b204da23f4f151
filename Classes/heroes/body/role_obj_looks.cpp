/*
 * Chooses what a hero shows: animations, equipment, and the tokens above him; it also prepares
 * samples of his bullets and buffs. Animation keys from SKILLS on follow from the order of
 * skillSet().skills, and animationOfSkill() and composeSkeletonAniMap() count through that list in
 * the same way, so they must change together. Equipment goes through dress(), both for the main
 * skeleton in refreshLooks() and for further ones in createAnimation(). refreshLooks() also sets
 * newGear_, which the next switchAnimation() with a sprite uses up to renew the glow.
 */
#include "Classes/app/sound_manager.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/heroes/body/hyper_skill.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/heroes/body/role_spr.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/lib/rounding.h"
#include "Classes/pictures/particles.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/bullets/role_bullet.h"
#include "Classes/world/map/game_layer.h"
#include "Classes/world/tokens/token_node.h"
#include "engine/figures/particle_system.h"

// --- Animations

int QZRoleObj::animationOfSkill(unsigned id, int phase) const {
  // Each skill takes as many keys as it has animations. With counts 2, 0 and 3, phase 1 of the
  // third skill gets SKILLS + 2 + 0 + 1. A phase beyond the count gets 0, like an unknown skill.
  int first = SKILLS;
  for (const HeroSkill& skill : skillSet().skills) {
    if (skill.id == id) return phase < skill.animations.count ? first + phase : 0;
    first += skill.animations.count;
  }
  return 0;
}

QZSkeletonAnimation::KeyMap QZRoleObj::composeSkeletonAniMap() {
  QZSkeletonAnimation::KeyMap keys{{REST, {"rest", true}}, {RUN, {"run", true}},          {PAIN, {"hurt"}},
                                   {JUMP, {"jump", true}}, {DOUBLE_JUMP, {"doubleJump"}}, {FALL, {"fall", true}},
                                   {FLY, {"fly", true}},   {FLY_RUN, {"fly_run", true}},  {RIDE, {"ride"}}};
  int key = SKILLS;
  for (const HeroSkill& skill : skillSet().skills) {
    const std::string name = std::to_string(skill.id % 10000);  // a double's skill 51110 uses the animations of 1110
    // `loops` is the number of leading animations that repeat: with a count of 3 and `loops` of 1,
    // "1110_0" repeats, while "1110_1" and "1110_2" play once. A single animation has no suffix.
    const auto& [count, loops] = skill.animations;
    for (int i = 0; i < count; ++i) keys[key++] = {count > 1 ? name + "_" + std::to_string(i) : name, i < loops};
  }
  return keys;
}

void QZRoleObj::switchAnimation(int key, bool force, float delay, unsigned startFrame) {
  QZRoleSpr* sprite = getRoleSprite();
  if (!sprite) return;
  // Behind the test for a sprite, so that the flag survives until there is one to refresh.
  if (std::exchange(newGear_, false)) sprite->refreshGlow(*getRoleInfoDesc());
  sprite->setGlowVisible(key == REST || key == RUN);
  // animationFinishedPlaying() shows the movement once RIDE is over. A forced key, such as that of
  // a blow, doesn't wait for it.
  if (ride_.carries() && !force && getCurrentAnimationKey() == RIDE) return;  // the hero is still mounting
  // From here on the key is the one for a hero on his ride. The glow above still went by the key
  // that was asked for.
  key = ride_.poseFor(key);
  const bool isCarried = key == FLY || key == FLY_RUN || key == RIDE;
  sprite->setCarried(isCarried);
  // Buffs are raised by 20 along with the carried hero, and put back to 0 by the next animation on
  // foot.
  for (const auto& buff : getBuffArray()) buff->setOffset({0, isCarried ? 20.f : 0});
  // The tomb is the sprite's own picture and bypasses the animations of the skeleton.
  key == TOMB ? sprite->showTomb() : QZGameObj::switchAnimation(key, force, delay, startFrame);
}

void QZRoleObj::animationFinishedPlaying(QZAnimation* animation) {
  QZGameObj::animationFinishedPlaying(animation);
  if (getCurrentAnimationKey() == RIDE) ride_.showMovement();
}

// --- Equipment

namespace {

/// Returns the id whose picture a piece uses.
int lookOf(int equipment) {
  const auto* data = gameData().findData<QZEquipData>(static_cast<unsigned>(equipment));
  return data && data->preview_id ? static_cast<int>(data->preview_id) : equipment;
}

/// Equipment with slots of its own. In some skeletons it is a skin, "#7".
struct Piece {
  // `look` is 0 where nothing is worn.
  int look, naked;  // `naked`: the skin without it
  std::string attachment;
  std::vector<std::string> slots;
  bool numbered;  // each slot shows another part of the picture
};

void wear(QZSkeletonAnimation& skeleton, const Piece& piece) {
  // A skeleton that has the skin needs no slots: look 7 asks for "#7", and no weapon at all asks
  // for "#1". The rest is for skeletons without such a skin.
  if (skeleton.setSkin("#" + std::to_string(piece.look ? piece.look : piece.naked))) return;
  for (size_t part = 0; part < piece.slots.size(); ++part) {
    const auto show = [&](int look) {
      // Look 7 gives "weapon/7_2" for the third weapon slot, but "wing/7" for both wing slots, as
      // wings aren't numbered.
      const std::string name = piece.attachment + std::to_string(look);
      return skeleton.setAttachment(piece.slots[part], piece.numbered ? name + "_" + std::to_string(part) : name);
    };
    if (!piece.look)
      skeleton.setAttachment(piece.slots[part], "");  // the hero wears no such piece
    else if (!show(piece.look))
      show(0);  // pieces without a picture look like the first one
  }
}

}  // namespace

void QZRoleObj::dress(QZSkeletonAnimation& skeleton, const QZRoleInfoDesc& desc) {
  constexpr int kFists = 1;
  const int weapon = lookOf(desc.getWeaponID());
  // A suit without a skin falls back to skin "0".
  if (!skeleton.setSkin(std::to_string(lookOf(desc.getSuitID())))) skeleton.setSkin("0");
  // Fists count as no weapon: their slots are emptied, or the skin "#1" is used.
  wear(skeleton, {weapon == kFists ? 0 : weapon, 1, "weapon/", {"weapon_0", "weapon_1", "weapon_2"}, true});
  wear(skeleton, {lookOf(desc.getWingID()), 2, "wing/", {"wing_0", "wing_1"}, false});
  wear(skeleton, {lookOf(desc.getRideID()), 3, "shenqi/", {"shenqi"}, false});
}

void QZRoleObj::refreshLooks() {
  QZSkeletonAnimation* skeleton = getSkeletonAnimation();
  if (!skeleton) return;
  dress(*skeleton, *getRoleInfoDesc());
  // The old particles hang in the layer by themselves, so they have to be removed before the new
  // ones take their place.
  if (Node* old = getParticle()) old->removeFromParent();
  setParticle(particleByID(lookOf(getRoleInfoDesc()->getSuitID())));
  addParticleToCurrGameLayer();
  newGear_ = true;
}

// A resource_id lets a hero borrow the skeleton and the skill sounds of another id.
unsigned QZRoleObj::looksLike() const {
  const auto& data = static_cast<const QZRoleData&>(*getData());
  return data.resource_id ? data.resource_id : data.id;
}

std::string QZRoleObj::getSkeletonDataFileRelativePath() const {
  return "skeleton/" + std::to_string(looksLike()) + ".json";
}

void QZRoleObj::loadSkeletonStyleImgResource_impl() {
  // The base class has to load first, since refreshLooks() does nothing without a skeleton.
  QZGameObj::loadSkeletonStyleImgResource_impl();
  refreshLooks();
}

QZSkeletonAnimation* QZRoleObj::createAnimation(int key) {
  QZSkeletonAnimation* animation = QZGameObj::createAnimation(key);
  if (animation) dress(*animation, *getRoleInfoDesc());
  return animation;
}

QZMovableSpr* QZRoleObj::createSpr_impl() { return QZRoleSpr::create(this); }
QZRoleSpr* QZRoleObj::getRoleSprite() const { return static_cast<QZRoleSpr*>(getSprite()); }

QZMovableObj::Samples QZRoleObj::preloadSkillResource() {
  // Nine, because id / 10 * 10 leads from a bullet to its skill: 1111 to 1119 belong to 1110.
  constexpr unsigned kBullets = 9;  // ids of bullets per skill
  Samples samples;
  for (const HeroSkill& skill : skillSet().skills) {
    QZBulletObj::addSamples(skill.id, kBullets, samples, [](const QZBulletData* record) -> QZBulletObj* {
      // These samples get no scheduler and no action manager, unlike the bullets that
      // createBullet() makes for a fight.
      return make<QZRoleBulletClose>(record, nullptr, nullptr);
    });
    for (const unsigned buff : skill.buffs) QZBuffFactory::sharedFactory()->addSample(buff, samples);
  }
  for (const auto& sample : HyperSkill::preloadAllOf(*this)) samples.push_back(sample);
  if (QZMovableObj* helper = createHelper()) helper->getSprite(true), samples.emplace_back(helper);
  QZSkillManager::preloadSkillSfx(looksLike());
  return samples;
}

// --- Pictures above the hero

void QZRoleObj::showLevelUp() {
  if (!getGameLayer() || !getRoleSprite()) return;
  getRoleSprite()->showLevelUpEffect();
  sounds().playSfx("SfxLevelUp");
  showTokenOnMap(_tokenLevelUp(), getGameLayer(), getObjCenter() + Point{0, 30});
}

void QZRoleObj::addEffectToken_impl(GAME_EFFECT_TOKEN_TYPE type) {
  // Each type other than TOKEN_SPARK is shown as a miss.
  showTokenOnMap(type == TOKEN_SPARK ? _tokenSpark(1) : _tokenMiss(), getGameLayer(), getObjCenter());
}

void QZRoleObj::addNumberToken_impl(float value, GAME_NUMBER_TOKEN_TYPE type) {
  // The sign is dropped, because the type tells gain from loss. A number that comes out as 0 shows
  // nothing.
  const int number = cutToInt(std::abs(value));
  if (number == 0) return;
  const bool critical = type == TOKEN_CRITICAL;
  // The order matters: healing and MP are sorted out first, so that a main target's healing isn't
  // drawn as damage. A critical hit gets the enemy's style, whoever takes it.
  QZTokenNode* token = type == TOKEN_HEAL                    ? _tokenIncreaseHPOnRole(number)
                       : type == TOKEN_MP                    ? _tokenIncreaseMPOnRole(number)
                       : type == TOKEN_MP_LOST               ? _tokenDecreaseMPOnRole(number)
                       : critical || getIsMainBattleTarget() ? _tokenDamageOnEnemy(number, critical)
                                                             : _tokenDamageOnRole(number);
  showNumberOnMap(token, getGameLayer(), getObjCenter() + Point{0, 20});
}
