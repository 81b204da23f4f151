/*
 * Supplies an enemy's pictures, hit tokens and hurt sound. A pose is known by its key: the four
 * base poses have 0 to 3, and the poses in the kind's row follow from 4 in their order there.
 * Frame sheets, skeleton names and the handling of a finished animation share this numbering, so
 * they must change together. When a skill's pose ends, animationFinishedPlaying() passes control
 * back to the skill through endPhase().
 */
#include "Classes/app/sound_manager.h"
#include "Classes/enemies/enemy_drops.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/enemies/enemy_spr.h"
#include "Classes/lib/random.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/map/game_layer.h"
#include "Classes/world/tokens/token_node.h"
#include "engine/motion/actions.h"

// Its pictures: frames of the sheets "enemies/enemy_301/…", or one skeleton.

namespace {

// The index is the key, so a new order would also have to change kDie and the keys 1 and 2 in
// frameAnimation().
constexpr const char* kBasePoses[] = {"rest", "walk", "hurt", "die"};
constexpr int kFirstSkillPose = std::size(kBasePoses);
constexpr int kDie = 3, kTokens = 800;  // z

/// "enemies/enemy_301/enemy_301_bo/enemy_301_bo.plist"; for a skill's sheet the part is "sk_eff_301000".
std::string sheetOf(unsigned enemy, const std::string& part) {
  const std::string name = "enemy_" + std::to_string(enemy);
  return "enemies/" + name + "/" + name + "_" + part + "/" + name + "_" + part + ".plist";
}

}  // namespace

QZMovableSpr* QZEnemyObj::createSpr_impl() { return QZEnemySpr::create(this); }

Ref<QZAnimation> QZEnemyObj::frameAnimation(int key) {
  QZAnimationDesc* description = nullptr;
  float delay = .1f;
  // Rest, walk and hurt repeat, while dying plays once. For a skill's pose the row decides
  // instead, further down.
  bool loops = key < kDie;
  if (key < kFirstSkillPose) {
    description = QZAnimationDesc::create(sheetOf(getResourceNumber(), "bo"), kBasePoses[key]);
    if (key == 1) delay = kind().walkDelay;
    if (key == 2) delay = kind().hurtDelay;
  } else {
    // The key must stay below kFirstSkillPose plus the number of poses, as the loop in
    // loadFrameStyleImgResource_impl() ensures. Key 5, for example, is poses[1].
    const EnemyPose& pose = kind().poses[static_cast<size_t>(key - kFirstSkillPose)];
    description =
        QZAnimationDesc::create(sheetOf(getResourceNumber(), "sk_eff_" + std::to_string(pose.skill)), "", pose.parts);
    delay = pose.delay;
    loops = pose.loops;
  }
  if (!description) return nullptr;
  QZAnimation* animation = QZAnimation::create({description}, this, delay);
  animation->setIfLoop(loops);
  return animation;
}

void QZEnemyObj::loadFrameStyleImgResource_impl() {
  const int count = kFirstSkillPose + static_cast<int>(kind().poses.size());
  // A pose without an animation is skipped, but the later ones keep their keys.
  for (int key = 0; key < count; ++key)
    if (const auto animation = frameAnimation(key)) addAnimation(animation, key);
}

std::string QZEnemyObj::getSkeletonDataFileRelativePath() const {
  return "skeleton/" + std::to_string(getResourceNumber()) + ".json";
}

/// A skill with one pose has its name, one with several "310010_0", "310010_1" and so on.
QZSkeletonAnimation::KeyMap QZEnemyObj::composeSkeletonAniMap() {
  QZSkeletonAnimation::KeyMap map;
  for (int key = 0; key < kFirstSkillPose; ++key) map[key] = {kBasePoses[key], key < kDie};
  const auto& poses = kind().poses;
  int index = 0;
  for (size_t i = 0; i < poses.size(); ++i) {
    // Compares neighbours only, so the poses of one skill must stand together in the row. The
    // skills 310010, 310010, 310020 give "310010_0", "310010_1" and "310020" under the keys 4, 5
    // and 6.
    const bool goesOn = i > 0 && poses[i - 1].skill == poses[i].skill;
    const bool isOneOfSeveral = goesOn || (i + 1 < poses.size() && poses[i + 1].skill == poses[i].skill);
    index = goesOn ? index + 1 : 0;
    const std::string name = std::to_string(poses[i].skill);
    map[kFirstSkillPose + static_cast<int>(i)] = {isOneOfSeveral ? name + "_" + std::to_string(index) : name,
                                                  poses[i].loops};
  }
  return map;
}

QZMovableObj::Samples QZEnemyObj::preloadSkillResource() {
  Samples samples = sampleLoots(*getEnemyData());
  for (const EnemySkill& skill : kind().skills)
    QZBulletObj::addSamples(skill.id, samples, [](const QZBulletData* record) -> QZBulletObj* {
      return make<QZEnemyBulletClose>(record, nullptr, nullptr);
    });
  return samples;
}

void QZEnemyObj::animationFinishedPlaying(QZAnimation* animation) {
  QZGameObj::animationFinishedPlaying(animation);
  const int key = getCurrentAnimationKey();
  // The state is checked too, so that a skill's pose that ends in another state doesn't end a
  // phase.
  if (key >= kFirstSkillPose && getState() == ENEMY_STATE_SKILL) return endPhase();
  constexpr float kFading = .2f;
  // A corpse or a ghost still needs the visible body, so it fades only if the enemy leaves
  // neither.
  if (key == kDie && getSprite() && !leavesSomething()) getSprite()->runAction(act::fadeOut(kFading));
}

// --- What hits show

void QZEnemyObj::addEffectToken_impl(GAME_EFFECT_TOKEN_TYPE type) {
  QZGameLayer* layer = getGameLayer();
  const auto* fight = QZGameSceneProtocol::running();
  if (!layer) return;
  // Picks spark 3 about half the time, otherwise 2. The fight is asked first, so that no random
  // number is drawn when it avoids them; then, and outside a fight, the spark is 2.
  const int spark = fight && !fight->avoidRandomIfPossible() && qzRandomInRangef(0, 1) < .5 ? 3 : 2;
  Node* token = type == TOKEN_SPARK ? _tokenSpark(spark) : _tokenMiss();
  if (!token) return;
  token->setPosition(getObjCenter());
  layer->addGameNodeToMap(token, kTokens);
}

void QZEnemyObj::addNumberToken_impl(float value, GAME_NUMBER_TOKEN_TYPE type) {
  QZGameLayer* layer = getGameLayer();
  if (!layer || (type != TOKEN_HEAL && type != TOKEN_DAMAGE && type != TOKEN_CRITICAL)) return;
  // Drops the sign and cuts off the fraction: -12.7 is shown as 12.
  const int number = static_cast<int>(std::abs(value));
  Node* token =
      type == TOKEN_HEAL ? _tokenIncreaseHPOnRole(number) : _tokenDamageOnEnemy(number, type == TOKEN_CRITICAL);
  if (!token) return;
  token->setPosition(getObjCenter() + Point{0, 20});
  layer->addGameNodeToMap(token, kTokens);
}

void QZEnemyObj::playEffectSfx_impl(GAME_EFFECT_SFX_TYPE type, unsigned sound) {
  if (type != SFX_HURT) return QZGameObj::playEffectSfx_impl(type, sound);
  QZSoundManager::sharedManager()->playSfx("SfxEnemyGetHurt");
}
