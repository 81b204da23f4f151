/*
 * Runs one section of a level: its region, its waves, and the entry of their enemies into the
 * fight. Waves wait in a queue; once canTriggerEnemyEmitter allows it, triggerEnemyEmitter makes
 * the first one current and starts it. The section is the delegate of its waves, so their enemies
 * arrive in newEnemyEmitted, which connects them to the map and the fight. Enemies in announced_
 * keep the section from being clear until they arrive. The region methods limit where the fight
 * takes place.
 */
#include "Classes/levels/sections/level_section.h"

#include <algorithm>

#include "Classes/levels/level_manager.h"
#include "Classes/levels/sections/enemy_emitter.h"
#include "Classes/levels/sections/enemy_gang.h"
#include "Classes/world/map/game_layer.h"
#include "engine/core/lists.h"
#include "engine/stage/layer.h"

namespace {
enum Orientation : unsigned { alongX = 0, alongY = 1 };
}  // namespace

QZLevelSection* QZLevelSection::create(const QZLevelSectionData* data, QZGameLayer* layer, Scheduler* scheduler) {
  return make<QZLevelSection>(data, layer, scheduler);
}

bool QZLevelSection::init(const QZLevelSectionData* data, QZGameLayer* layer, Scheduler* scheduler) {
  if (!QZObject::init(data) || !layer) return false;
  layer_ = layer;
  const Size level = layer->getLevelTotalRegion().size;
  const float x = std::max(0.f, data->x), y = std::max(0.f, data->y);
  // A negative size means up to the level's end: x = 1200 in a level 3000 wide gives 1800. A size
  // from the data isn't cut at the level's end.
  region_ = {x, y, data->w >= 0 ? data->w : std::max(0.f, level.width - x),
             data->h >= 0 ? data->h : std::max(0.f, level.height - y)};

  const auto& waves = data->emitters;
  const int first = levels().getCurCreatingSectionLastEmittingEmitterIndex();
  const int count = levels().getCurCreatingSectionEmitterCount();
  // The index wraps around as it does for the gangs in a wave.
  for (int i = first; i < first + count && !waves.empty(); ++i) {
    const QZEmitterInfo& wave = waves[static_cast<size_t>(i) % waves.size()];
    // Has to come first, since creating the emitter also creates its gangs, which depend on the
    // level manager's current position.
    levels().startToCreateEmitter(i, &wave);
    auto* emitter = QZEnemyEmitter::createNormalEmitter(wave, scheduler);
    emitter->setDelegate(this);
    waiting_.push_back(emitter);
  }
  return true;
}

void QZLevelSection::loadSamples() {
  // Covers only waiting waves, so it has to run before the first one is triggered.
  for (const auto& emitter : waiting_)
    for (const auto& gang : emitter->getGangs()) loadSamplesOf(*gang);
}

void QZLevelSection::loadSamplesOf(const QZEnemyGang& gang) {
  // The first enemy stands for the gang, as init creates them all from one description. An empty
  // gang has no first enemy to look at.
  if (gang.isClear()) return;
  QZGameObj& enemy = *gang.getEnemyPool()[0];
  // try_emplace adds the entry before anything is loaded, so the resources of each kind are loaded
  // once per section.
  if (const auto [at, isNew] = samples_.try_emplace(enemy.getData()->id); isNew)
    at->second = enemy.preloadSkillResource();
  if (gang.falls() && !samples_.contains(QZEnemyGang::kFireBall))
    samples_[QZEnemyGang::kFireBall] = QZEnemyGang::sampleFire();
}

// --- Waves

bool QZLevelSection::isEmitting() const { return !announced_.empty() || (current_ && !current_->isClear()); }

bool QZLevelSection::canTriggerEnemyEmitter(Point hero) const {
  // A wave may follow while enemies of the last one are still fighting; they only need to have
  // appeared.
  if (waiting_.empty() || isEmitting()) return false;
  // After the first wave the hero's position no longer matters, so walking back doesn't hold up
  // the others.
  if (triggered_ || isOutOfReach()) return true;
  return data().trigger_position <= (data().trigger_orientation == alongX ? hero.x : hero.y);
}

/// Returns whether the hero can't reach the trigger, which would block the level.
bool QZLevelSection::isOutOfReach() const {
  const unsigned orientation = data().trigger_orientation;
  const float at = data().trigger_position;
  // A negative position or an unknown orientation also counts as out of reach, so the waves start
  // without a trigger.
  if (at < 0 || orientation > alongY) return true;
  const Rect level = layer_ ? layer_->getLevelTotalRegion() : region_;
  constexpr float kBody = 20;
  // In a level that ends at 3000, a trigger at 2990 is beyond 2980 and counts as out of reach.
  return at > (orientation == alongX ? level.maxX() : level.maxY()) - kBody;
}

void QZLevelSection::triggerEnemyEmitter() {
  if (waiting_.empty() || isEmitting()) return;
  current_ = waiting_.front();
  waiting_.pop_front();
  // The state is complete before emit(), because a gang without delay can deliver its first enemy
  // during that call.
  triggered_ = true;
  current_->emit();
}

bool QZLevelSection::isClear() const { return waiting_.empty() && !isEmitting(); }

// Looks for the kind among announced enemies and in the queues of the current and the waiting
// waves. Enemies already on the map don't count.
bool QZLevelSection::isStillToCome(unsigned kind) const {
  const auto isOne = [&](const auto& enemy) { return enemy->getData()->id == kind; };
  const auto hasOne = [&](const auto& emitter) {
    const auto gangs = emitter->getGangs();
    return std::any_of(gangs.begin(), gangs.end(), [&](const auto& gang) {
      return std::any_of(gang->getEnemyPool().begin(), gang->getEnemyPool().end(), isOne);
    });
  };
  return std::any_of(announced_.begin(), announced_.end(), isOne) || (current_ && hasOne(current_)) ||
         std::any_of(waiting_.begin(), waiting_.end(), hasOne);
}

bool QZLevelSection::pushEnemyInEmitter(QZGameObj* enemy) {
  // Only the next waiting wave takes the enemy, as the timers of the current one may have ended.
  // False means that it wasn't stored.
  return !waiting_.empty() && waiting_.front()->pushEnemyInGang(enemy);
}

void QZLevelSection::newEnemyEmitted(QZGameObj* enemy, bool isMain) {
  // Keeps the enemy alive when it is removed from announced_, which may hold the last reference.
  const Ref<QZGameObj> alive(enemy);
  removeFrom(announced_, enemy);
  auto* fight = QZGameSceneProtocol::running();
  QZGameObj* hero = getRole();
  if (!fight || !layer_) return;
  if (!enemy->getScheduler()) enemy->setScheduler(fight->getFightScheduler());
  if (!enemy->getActionManager()) enemy->setActionManager(fight->getFightActionManager());
  enemy->setLimitationRegion(getEnemyRegion());
  // Has to be read before setDelegate below, after which every enemy would seem to be a returning
  // one.
  const bool hasRunAway = enemy->getDelegate();  // appears again, with the same level and HP
  // The level in the table is an addition to the hero's: 30 and 2 give 32. Adding it again on a
  // return would give 62.
  if (data().plus_role_lv && hero && !hasRunAway) enemy->setLevel(hero->getLevel() + enemy->getLevel());
  enemy->setDelegate(getEnemyGameDelegate());
  enemy->setCollisionDelegate(getEnemyGameDelegate());
  enemy->setTargetOfHatred(hero);
  enemy->addSpriteToMap(layer_);
  enemy->awake();
  enemy->setOrientation(hero && hero->getPosition().x > enemy->getPosition().x ? 1 : 0);
  if (data().enemy_undragable) enemy->setUndragable(true, reinterpret_cast<intptr_t>(this));

  const auto pool = isMain ? POOL_BOSSES : POOL_ENEMIES;
  fight->addElementToPool(pool, enemy, false);
  if (isMain) {
    // The tag is the boss's index in its pool, so it is read after the boss was added: with one
    // boss it is 1 - 1 = 0.
    enemy->setObjectTag(static_cast<int>(fight->getCurElementPoolCluster().getStagedPoolByType(pool).size()) - 1);
    enemy->setIsMainBattleTarget(true);
  }
  // Posted last, so that listeners find the enemy fully set up.
  post(isMain ? QZ_EVENT_GAME_BOSS_DID_ENTER_THE_MAP : QZ_EVENT_GAME_ENEMY_DID_ENTER_THE_MAP, enemy);
}

void QZLevelSection::cleanup() {
  // Each member is emptied before its objects are cleaned up, so a call back into the section no
  // longer finds them.
  for (const auto& emitter : std::exchange(waiting_, {})) emitter->cleanup();
  if (const Ref<QZEnemyEmitter> last = std::exchange(current_, nullptr)) last->cleanup();
  for (const auto& enemy : std::exchange(announced_, {})) enemy->cleanup();
  setDebugDrawEnabled(false);
}

// --- Region

Point QZLevelSection::getEnemyEmitterTriggerPosition() const {
  const float at = data().trigger_position;
  const unsigned orientation = data().trigger_orientation;
  return {orientation == alongX ? at : 0, orientation == alongY ? at : 0};
}

Rect QZLevelSection::battleRegionLimiter(const Rect& region) const {
  if (data().trigger_orientation != alongX || !layer_) return region;
  const float window = layer_->getCameraViewWidth();
  if (isFinalSection()) {  // stops before the level's end, so that enemies pushed there stay visible
    // The final section ignores the trigger: the region is exactly one window wide and ends before
    // the room for the buttons.
    const float end = layer_->getLevelTotalRegion().size.width - QZGameLayer::kRoomForButtons;
    return {end - window, region.minY(), window, region.size.height};
  }
  // Without a distance in the data, the region starts one window before the trigger: 1500 - 800 =
  // 700. Its right edge stays, so 0 to 3000 becomes 700 to 3000.
  const float before = data().x_distance_away_trigger_pos > 0 ? data().x_distance_away_trigger_pos : window;
  const float left = std::max(region.minX(), data().trigger_position - before);
  return {left, region.minY(), region.maxX() - left, region.size.height};
}

Rect QZLevelSection::getBattleRegion() const {
  if (!layer_) return region_;
  Rect region = battleRegionLimiter(layer_->getLevelTotalRegion());
  // The right edge is the section's end, but at least one window from the left edge. With a left
  // edge of 700, a section up to 1400 and a window of 800, it is 1500.
  const float end = std::max(region_.maxX(), region.minX() + layer_->getCameraViewWidth());
  region.size.width = std::min(region.maxX(), end) - region.minX();
  return region;
}

/// Returns the area of the enemies. On the right it includes the hero's whole area: on a wide screen the hero could
/// otherwise stand out of reach.
Rect QZLevelSection::getEnemyRegion() const {
  // Here the limit applies to the section and not to the level, so the left edge can be further
  // right than that of the battle region.
  Rect region = battleRegionLimiter(region_);
  region.size.width = std::max(region.maxX(), getBattleRegion().maxX()) - region.minX();
  return region;
}

Point QZLevelSection::cameraPanningDestination() const {
  if (!layer_) return {};
  const QZGameObj* hero = getRole();
  // The destination is never left of the camera's current place. With the camera at 900, a section
  // from 1000 and a view 800 wide, x is 1400; a hero at 1600 moves it to 1600.
  const float x = std::max(layer_->getCameraPosition().x, region_.minX() + layer_->getCameraViewWidth() / 2);
  return {hero ? std::max(x, hero->getPosition().x) : x, layer_->getCameraViewHeight() / 2};
}

void QZLevelSection::setDebugDrawEnabled(bool enabled) {
  constexpr int kAboveAll = 900;
  constexpr uint8_t kOpacity = 125;
  // Old boxes go first, so enabling twice doesn't stack them, and cleanup() can remove them by
  // passing false.
  for (const auto& box : std::exchange(debugBoxes_, {})) box->removeFromParent();
  if (!enabled || !layer_) return;
  const Point trigger = getEnemyEmitterTriggerPosition();
  const Rect line = data().trigger_orientation == alongX ? Rect{{trigger.x, region_.minY()}, {1, region_.size.height}}
                                                         : Rect{{region_.minX(), trigger.y}, {region_.size.width, 1}};
  for (const auto& [place, color] : {std::pair(region_, Color{255, 0, 0}), std::pair(line, Color{0, 255, 0})}) {
    Node* box = ColorLayer::create({color, kOpacity}, place.size);
    box->setPosition({place.minX(), place.minY()});
    layer_->addGameNodeToMap(box, kAboveAll);
    debugBoxes_.emplace_back(box);
  }
}
