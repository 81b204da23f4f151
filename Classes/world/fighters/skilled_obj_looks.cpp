/*
 * Turns the tables of a kind into what the player sees and hears: animations, preloaded samples,
 * sparks and numbers. Frames and skeletons share one numbering: keys below firstSkillPose() are
 * poses of the family, and later keys count through kind().poses. The handler for finished
 * animations relies on the same border. When a skill's pose has ended, it calls endStep(), which
 * leads the skill on.
 */
#include <set>

#include "Classes/app/sound_manager.h"
#include "Classes/lib/random.h"
#include "Classes/lib/rounding.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "Classes/world/bullets/role_bullet.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/fighters/skilled_obj.h"
#include "Classes/world/fighters/skilled_spr.h"
#include "Classes/world/map/game_layer.h"
#include "Classes/world/tokens/token_node.h"
#include "engine/motion/actions.h"

// Pictures of enemies and pets: frames, or one skeleton.

static constexpr int kTokens = 800;  // z order

// Makes a bullet without scheduler and action manager, to serve as a sample. Bullets for the fight
// come from arm(), which passes both.
template <class T>
static QZBulletObj* sampleOf(const QZBulletData* record) {
  return make<T>(record, nullptr, nullptr);
}

QZMovableSpr* QZSkilledObj::createSpr_impl() { return QZSkilledSpr::create(this); }

// Finds the pose by its key. If firstSkillPose() is 6, key 2 is family_.poses[2] and key 8 is
// kind().poses[2].
Ref<QZAnimation> QZSkilledObj::frameAnimation(int key) {
  QZAnimationDesc* description = nullptr;
  float delay = .1f;
  bool loops = false;
  if (key < firstSkillPose()) {
    const Family::Pose& pose = family_.poses[static_cast<size_t>(key)];
    description = QZAnimationDesc::create(sheetOf("bo"), pose.name);
    // The kind sets its own delay for walking and being hurt. Other poses of the family keep .1.
    if (key == POSE_WALK) delay = kind().walkDelay;
    if (key == POSE_HURT) delay = kind().hurtDelay;
    loops = pose.loops;
  } else {
    const Pose& pose = kind().poses[static_cast<size_t>(key - firstSkillPose())];
    // The sheet is named after the skill, so several poses of a skill share it and differ in
    // `parts`.
    description = QZAnimationDesc::create(sheetOf("sk_eff_" + std::to_string(pose.skill)), "", pose.parts);
    delay = pose.delay;
    loops = pose.loops;
  }
  // Without a description, the key gets no animation. castSkill() notices that and ends the step
  // by a timer instead.
  if (!description) return nullptr;
  QZAnimation* animation = QZAnimation::create({description}, this, delay);
  animation->setIfLoop(loops);
  return animation;
}

void QZSkilledObj::loadFrameStyleImgResource_impl() {
  const int count = firstSkillPose() + static_cast<int>(kind().poses.size());
  for (int key = 0; key < count; ++key)
    if (const auto animation = frameAnimation(key)) addAnimation(animation, key);
}

std::string QZSkilledObj::getSkeletonDataFileRelativePath() const {
  return "skeleton/" + std::to_string(getResourceNumber()) + ".json";
}

/// Returns the animations of the skeleton. That of a skill with one pose is called "310010". With several poses, they
/// are "310010_0", "310010_1" and so on.
QZSkeletonAnimation::KeyMap QZSkilledObj::composeSkeletonAniMap() {
  QZSkeletonAnimation::KeyMap map;
  // The size is read before the new entry is inserted, so the keys become 0, 1, 2 and so on in
  // table order. This works because the map starts empty.
  for (const Family::Pose& pose : family_.poses) map[static_cast<int>(map.size())] = {pose.name, pose.loops};
  const auto& poses = kind().poses;
  int index = 0;
  for (size_t i = 0; i < poses.size(); ++i) {
    // Compares neighbours only, so the poses of a skill must stand next to each other in the
    // table. Skills 310010, 310010 and 310020 give "310010_0", "310010_1" and "310020".
    const bool goesOn = i > 0 && poses[i - 1].skill == poses[i].skill;
    const bool isOneOfSeveral = goesOn || (i + 1 < poses.size() && poses[i + 1].skill == poses[i].skill);
    index = goesOn ? index + 1 : 0;
    const std::string name = std::to_string(poses[i].skill);
    map[firstSkillPose() + static_cast<int>(i)] = {isOneOfSeveral ? name + "_" + std::to_string(index) : name,
                                                   poses[i].loops};
  }
  return map;
}

// Collects samples of what the fighter may need: bullets of its own number and of the kinds its
// skills come from, then buffs of steps, sequels and the kind itself. Sounds of steps are loaded
// on the way.
QZMovableObj::Samples QZSkilledObj::preloadSkillResource() {
  constexpr unsigned kOfAKind = 1000, kOfHeroes = 10000;
  Samples samples;
  const auto addBullets = [&](unsigned first, unsigned count) {
    // Bullets numbered below 10000 are made as role bullets, others as enemy bullets. addSamples()
    // gets the number before the first one: 309999 and 1000 for kind 310.
    first < kOfHeroes ? QZBulletObj::addSamples(first - 1, count, samples, &sampleOf<QZRoleBulletClose>)
                      : QZBulletObj::addSamples(first - 1, count, samples, &sampleOf<QZEnemyBulletClose>);
  };
  const auto addBuffs = [&](const std::vector<unsigned>& buffs) {
    for (const unsigned buff : buffs) QZBuffFactory::sharedFactory()->addSample(buff, samples);
  };
  // A set, because many skills lead to the same kind, and its thousand bullets should be added
  // once.
  std::set<unsigned> kinds{getResourceNumber()};
  for (const FighterSkill& skill : kind().skills) {
    kinds.insert(skill.id / kOfAKind);  // with `sameAs`, these are skills of another kind
    for (const Step& step : skill.steps) {
      addBuffs(step.buffs);
      if (step.sound) sounds().preloadSfx(step.sound);
    }
  }
  for (const unsigned number : kinds) addBullets(number * kOfAKind, kOfAKind);
  // `brings` mixes bullets and buffs. Numbers from 1000 on are added as bullets here, and the
  // whole list also goes to addBuffs() below.
  for (const unsigned bullet : kind().brings)
    if (bullet >= kOfAKind) addBullets(bullet, 1);
  for (const Sequel& sequel : kind().sequels) addBuffs({sequel.buff});
  addBuffs(kind().buffs);
  addBuffs(kind().brings);
  return samples;
}

// Ends the step if it lasts as long as its pose. After endStepAfter(), endsWithPose_ is false and
// the timer decides, so the end of the pose changes nothing.
void QZSkilledObj::animationFinishedPlaying(QZAnimation* animation) {
  QZGameObj::animationFinishedPlaying(animation);
  const int key = getCurrentAnimationKey();
  if (key >= firstSkillPose() && endsWithPose_) return endStep();
  constexpr float kFading = .2f;
  if (key == diePose() && getSprite() && !leavesSomething()) getSprite()->runAction(act::fadeOut(kFading));
}

// --- Sparks and numbers

void QZSkilledObj::addEffectToken_impl(GAME_EFFECT_TOKEN_TYPE type) {
  QZGameLayer* layer = getGameLayer();
  const auto* fight = QZGameSceneProtocol::running();
  if (!layer) return;
  // Without a running fight, or in one that avoids randomness, the spark is 2 and qzChance() isn't
  // even called, so no random number is used up.
  const int spark = fight && !fight->avoidRandomIfPossible() && qzChance() < .5f ? 3 : 2;
  Node* token = type == TOKEN_SPARK ? _tokenSpark(spark) : _tokenMiss();
  if (!token) return;
  token->setPosition(getObjCenter());
  layer->addGameNodeToMap(token, kTokens);
}

void QZSkilledObj::addNumberToken_impl(float value, GAME_NUMBER_TOKEN_TYPE type) {
  QZGameLayer* layer = getGameLayer();
  if (!layer || away_ || isAway() || (type != TOKEN_HEAL && type != TOKEN_DAMAGE && type != TOKEN_CRITICAL)) return;
  const int number = cutToInt(std::abs(value));
  QZTokenNode* token =
      type == TOKEN_HEAL ? _tokenIncreaseHPOnRole(number) : _tokenDamageOnEnemy(number, type == TOKEN_CRITICAL);
  if (!token) return;
  // Numbers of quick hits start beside each other. Otherwise, 30 and 18 would read 3018.
  constexpr float kGap = 4, kFarthest = 100;  // beyond that, numbers start above the fighter again
  const Point above = getObjCenter() + Point{0, 20};
  Point place = above;
  // Centres are half of both widths plus the gap apart. If the last number is at 50 and 30 wide, a
  // new one 20 wide starts at 50 + 25 + 4 = 79. A number that has left the map no longer counts.
  if (lastNumber_ && lastNumber_->getParent())
    place.x = lastNumber_->getPosition().x + (lastNumber_->getWidth() + token->getWidth()) / 2 + kGap;
  // With the fighter at 0, the next number of width 20 would start at 79 + 20 + 4 = 103, so it
  // goes back above the fighter.
  if (std::abs(place.x - above.x) > kFarthest) place = above;
  showNumberOnMap(token, layer, place);
  lastNumber_ = token;
}
