#pragma once
#include "Classes/ai/nodes.h"
#include "engine/core/geometry.h"

class QZRoleSkillDescData;

// Functions for writing behaviour trees. With `using namespace BehaviorTree;`
//
//   const Branch hunter = any({
//       all({casts(1110), within(90), jump()}),    // the rival casts 1110 nearby: jump
//       all({hp(SELF, AT_MOST, .3f), keep(100, 200)}),
//       all({keep(0, 70), face(), attack()})});
//
// is a constant description, from which each owner creates nodes of its own (`Thinker::setTree`). Designers write trees
// as files, content/ai/NAME.json; node_types.cpp lists their node types.
//
// Other modules can define functions of their own. They may return null for an owner, for example for a skill that it
// hasn't learned:
//
//   Branch cast(int skill) {
//     return [=](Thinker& owner) { return knows(owner, skill) ? grow(castSkill(skill), owner) : nullptr; };
//   }
//
// Such a node is left out. An `all` that contains it is left out, too; an `any` only if it has no other children.

namespace BehaviorTree {

using Branch = std::function<Ref<BehaviorTreeNode>(Thinker& owner)>;
using Branches = std::vector<Branch>;

/// Creates the nodes for this owner. Returns null if nothing applies to it.
Ref<BehaviorTreeNode> grow(const Branch& branch, Thinker& owner);

/// The fighter or bullet that a node is about. These numbers and the following ones are also used in files.
enum ASSOCIATED_OBJ_TYPE : int { SELF = 0, RIVAL = 1, MASTER = 2, THREAT = 4 };
struct Who {
  Who(int type, unsigned id = 0) : type(type), id(id) {}
  int type;
  unsigned id;  ///< id of the threatening bullet; 0: any
};
enum CHECK_POLICY : int { GREATER = 0, AT_LEAST = 1, EQUAL = 2, LESS = 3, AT_MOST = 4 };
/// The direction of a distance. HIGHER and LOWER: how much higher, or lower, the second fighter is.
enum DIRECTION : int { STRAIGHT = 0, ACROSS = 1, UP_OR_DOWN = 2, HIGHER = 3, LOWER = 4 };

// --- Combinations (see nodes.h)
Branch all(Branches parts);
Branch any(Branches parts);
Branch together(Branches parts, FAILURE_POLICY failure = FAIL_WHEN_ALL_FAIL,
                SUCCESS_POLICY success = SUCCEED_WHEN_ALL_SUCCEED);
Branch byChance(std::vector<std::pair<float, Branch>> parts);  ///< each with its weight
Branch repeat(Branch part, int times = RepeatNode::kForever);
Branch limited(Branch part, int times, bool anew = true);  ///< `anew`: the count starts again when the node is reset
Branch tries(Branch part, unsigned times);
Branch no(Branch part);

/// A condition or an action, for functions in other modules.
Branch check(std::function<bool(Thinker&)> holds);
Branch act(Leaf::Do action);

// --- Constant results
Branch always(BEHAVIOR_STATUS status);
inline Branch succeed() { return always(BEHAVIOR_SUCCESS); }
inline Branch fail() { return always(BEHAVIOR_FAILURE); }
Branch after(int times, BEHAVIOR_STATUS status);
Branch pause(float seconds);

// --- Conditions
Branch hp(Who who, CHECK_POLICY policy, float threshold, bool isShare = true);
Branch mp(Who who, CHECK_POLICY policy, float threshold, bool isShare = true);
Branch hpAgainstRival(CHECK_POLICY policy, bool isShare = false);
Branch mpAgainstRival(CHECK_POLICY policy, bool isShare = false);
Branch distance(CHECK_POLICY policy, float way, DIRECTION direction, Who from = SELF, Who to = RIVAL);
inline Branch within(float way, DIRECTION direction = STRAIGHT) { return distance(AT_MOST, way, direction); }
inline Branch beyond(float way, DIRECTION direction = STRAIGHT) { return distance(AT_LEAST, way, direction); }
Branch between(float nearest, float farthest, DIRECTION direction = STRAIGHT, bool areSquares = false);
Branch velocity(Who who, Point velocity, CHECK_POLICY policy, int component);  ///< 1: x, 2: y, otherwise both
Branch exists(Who who);
Branch inState(Who who, int state);
Branch casts(unsigned skill, int phase = -1, Who who = RIVAL);  ///< in this phase, or any
Branch lasts(unsigned skill, int phase = -1, Who who = RIVAL);  ///< the effect of this skill is still active
Branch isAble(unsigned skill);
/// Whether a hero's skill is off cooldown, and the hero on the ground if the skill needs that.
Branch isReady(const QZRoleSkillDescData* skill, bool ignoreCooldown = false, int phase = -1);
Branch facing();
Branch behind();
Branch inAir();

// --- Actions
constexpr int kUp = -1;
Branch attack();
Branch castSkill(int skill);
Branch dodge(unsigned skill = 0, bool jumpsOverWhatStands = false);
Branch jump(bool straight = false);  ///< in the running direction, unless the fighter stands still
Branch jumpTo(int orientation);
Branch enterHyper();  ///< this action and the next one fail, so that an `any` continues
Branch useMagicWeapon();
Branch face();
Branch turnBack();
Branch seek(float radius);  ///< chooses a rival nearby; without one, fails and clears the old one
Branch walkTo(Point place, Who from);
Branch walkInView(Point place);  ///< position relative to the lower left corner of the view
Branch teleportTo(Who who);

struct Keep {
  DIRECTION direction = ACROSS;
  bool areSquares = false;
  bool jumps = false;  ///< jumps if the way is blocked
  bool faces = true;   ///< faces `from` after arriving
  Who from = RIVAL;
};
/// Runs until the distance is in this range.
Branch keep(float nearest, float farthest, Keep how = {});

/// Succeeds if a bullet threatens the fighter, and remembers it (`getThreatBullet`). The region is relative to a
/// fighter that faces left.
struct Alert {
  Rect region{-200, -100, 400, 150};
  std::vector<unsigned> bullets = {};  ///< only these; empty: all
  bool threatening = true;             ///< false: also bullets that fly elsewhere
};
Branch alert(Alert what = {});

}  // namespace BehaviorTree
