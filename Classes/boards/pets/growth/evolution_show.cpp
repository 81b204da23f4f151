/*
 * Plays a timed show on a dark mask over the board, in which the old figure gives way to the new
 * one. Its nodes are all created at once in init(), and the nodes share no state: each starts its
 * own action with a wait counted from the same moment, so the constants below form one timeline.
 * Two silhouettes swap sizes while the coloured figures fade out before and fade in after. A last
 * action on the mask itself announces the success, fades the mask, removes it and tells the rest
 * of the game that the show has ended.
 */
#include "Classes/boards/pets/growth/evolution_show.h"

#include <algorithm>

#include "Classes/app/sound_manager.h"
#include "Classes/boards/pets/pet_lessons.h"
#include "Classes/lib/game_events.h"
#include "Classes/pets/body/pet_figure.h"
#include "Classes/pictures/custom_shaders.h"
#include "Classes/pictures/skeleton_animation.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/effects/focused_mask_layer.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "engine/figures/particle_system.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

constexpr uint8_t kDark = 200;
constexpr float kLarge = 2.3f, kSmall = .5f;
// In seconds from the start: sparks and the fade of the old figure at 1, silhouettes from 2.5, new
// figure at 8, message at 9, mask fading from 11 to 13. The pulses must end before kNewOne, or the
// silhouette would still change size under the new figure.
constexpr float kSparks = 1, kPulses = 2.5f, kFirstPulse = .6f, kNewOne = 8, kAppears = 1, kStands = 2, kFades = 2;

/// Returns actions that change a node's scale back and forth, faster and faster.
std::vector<Action*> pulses(float from, float to) {
  constexpr int kTimes = 12;
  constexpr float kFaster = .15f;
  std::vector<Action*> steps = {act::scaleTo(kFirstPulse, to)};
  float seconds = kFirstPulse;
  // The steps last .45, .3, then .15 for the other ten rounds, as std::max stops the decrease
  // there. With the first pulse that makes .6 + 2 * 2.25 = 5.1 seconds, so pulses begun at 2.5 end
  // at 7.6. The last step always leaves the node at `to`.
  for (int i = 0; i < kTimes; ++i) {
    seconds = std::max(seconds - kFaster, kFaster);
    steps.push_back(act::scaleTo(seconds, from));
    steps.push_back(act::scaleTo(seconds, to));
  }
  return steps;
}

Action* later(float seconds, std::vector<Action*> steps) {
  steps.insert(steps.begin(), act::wait(seconds));
  return act::sequence(steps);
}

class EvolutionShow : public QZFocusedMaskLayer {
 public:
  using QZFocusedMaskLayer::init;
  bool init(int before, int after) {
    if (!QZFocusedMaskLayer::init(kDark)) return false;
    setFocuseEnable(false);  // the mask is equally dark everywhere
    setTouchEnabled(true);
    add(before, true, later(kPulses, with(pulses(kLarge, kSmall), {act::hide()})));
    Node* next = add(after, true, later(kPulses, with({act::show()}, pulses(kSmall, kLarge))));
    // add() makes a stand large, but this silhouette has to begin small: it grows while the old
    // one shrinks.
    next->setVisible(false);
    next->setScale(kSmall);
    add(before, false, later(kSparks, {act::fadeOut(kAppears)}));
    add(after, false, later(kNewOne, {act::show(), act::fadeIn(kAppears)}))->setVisible(false);
    addSparks("start", kSparks);
    addSparks("end", kNewOne);
    runAction(later(kNewOne + kAppears, {act::call({this, &EvolutionShow::evolved}), act::wait(kStands),
                                         act::fadeOut(kFades), act::call({this, &EvolutionShow::over})}));
    return true;
  }

 private:
  static std::vector<Action*> with(std::vector<Action*> steps, const std::vector<Action*>& more) {
    steps.insert(steps.end(), more.begin(), more.end());
    return steps;
  }

  Node* add(int pet, bool isSilhouette, Action* way) {
    Node* stand = Node::create();
    stand->setCascadeOpacityEnabled(true);
    stand->setScale(kLarge);
    // Without a figure the stand stays empty, but it still runs its action, so the timeline is
    // unaffected.
    if (auto* figure = createPetFigure(pet)) {
      if (isSilhouette) figure->setShaderProgram(Shader::find(QZShaderSpecifyColor));
      lay(*stand, {{figure, at(0, -figure->getContentSize().height / 2)}});
    }
    stand->runAction(way);
    lay(*this, {{stand, at(kCentre)}});
    return stand;
  }

  void addSparks(const std::string& name, float seconds) {
    auto* sparks = ParticleSystem::create("particles/pet_super_evolution_" + name + ".plist");
    if (!sparks) return;
    // Kept still until its moment; otherwise the particles would flow from the start of the show.
    sparks->stop();
    sparks->runAction(later(seconds, {act::call({sparks, &ParticleSystem::start})}));
    lay(*this, {{sparks, at(kCentre)}});
  }

  void evolved() {
    showTip("超进化成功 ");
    sounds().playSfx("SfxLevelUp");
  }
  void over() {
    // The mask leaves the board before the event and the lesson step are sent, so listeners find
    // the board without it. Nothing after the removal uses a member.
    removeFromParent();
    post(QZ_EVENT_PET_SUPER_EVOLUTION_END);
    finishLessonStep(PetLessons::kEvolve);
  }
};

}  // namespace

void showEvolution(Node& board, int before, int after) { showOver(board, make<EvolutionShow>(before, after)); }
