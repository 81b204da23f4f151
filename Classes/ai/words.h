#pragma once
#include "Classes/ai/nodes.h"
#include "engine/core/geometry.h"

class QZRoleSkillDescData;

// The words that behaviour trees are written in. With `using namespace BehaviorTree;`
//
//   const Branch hunter = any({
//       all({casts(1110), within(90), jump()}),    // his rival casts that one nearby: away
//       all({hp(SELF, AT_MOST, .3f), keep(100, 200)}),
//       all({keep(0, 70), face(), attack()})});
//
// is a description that never changes: each owner grows nodes of his own from it (`Thinker::setTree`). A tree that
// designers write is a file, content/ai/NAME.json; node_types.cpp lists its words.
//
// A room may have words of its own, and some may mean nothing to an owner, as a skill that he hasn't learnt:
//
//   Branch cast(int skill) {
//     return [=](Thinker& owner) { return knows(owner, skill) ? grow(castSkill(skill), owner) : nullptr; };
//   }
//
// Such a word drops out. `all` can't do without it and drops out, too; `any` only when nothing is left of it.

namespace BehaviorTree {

using Branch = std::function<Ref<BehaviorTreeNode>(Thinker& owner)>;
using Branches = std::vector<Branch>;

/// Null when there is nothing in it for him.
Ref<BehaviorTreeNode> grow(const Branch& branch, Thinker& owner);

/// Whom a word is about. These numbers, and those that follow, stand in files, too.
enum ASSOCIATED_OBJ_TYPE : int { SELF = 0, RIVAL = 1, MASTER = 2, THREAT = 4 };
struct Who {
  Who(int type, unsigned id = 0) : type(type), id(id) {}
  int type;
  unsigned id;  ///< of a threatening bullet; 0 = any
};
enum CHECK_POLICY : int { GREATER = 0, AT_LEAST = 1, EQUAL = 2, LESS = 3, AT_MOST = 4 };
/// How a distance is measured; the last two: how much higher, or lower, the second one stands.
enum DIRECTION : int { STRAIGHT = 0, ACROSS = 1, UP_OR_DOWN = 2, HIGHER = 3, LOWER = 4 };

// --- How they go together: nodes.h says what each does
Branch all(Branches parts);
Branch any(Branches parts);
Branch together(Branches parts, FAILURE_POLICY failure = FAIL_WHEN_ALL_FAIL,
                SUCCESS_POLICY success = SUCCEED_WHEN_ALL_SUCCEED);
Branch byChance(std::vector<std::pair<float, Branch>> parts);  ///< each with its weight
Branch repeat(Branch part, int times = RepeatNode::kForever);
Branch limited(Branch part, int times, bool anew = true);  ///< anew: counted from 0 when it begins anew
Branch tries(Branch part, unsigned times);
Branch no(Branch part);

/// A question that is settled at once, or an action: for words of one's own.
Branch check(std::function<bool(Thinker&)> holds);
Branch act(Leaf::Do action);

// --- Always the same
Branch always(BEHAVIOR_STATUS status);
inline Branch succeed() { return always(BEHAVIOR_SUCCESS); }
inline Branch fail() { return always(BEHAVIOR_FAILURE); }
Branch after(int times, BEHAVIOR_STATUS status);
Branch pause(float seconds);

// --- Questions
Branch hp(Who who, CHECK_POLICY policy, float threshold, bool isShare = true);
Branch mp(Who who, CHECK_POLICY policy, float threshold, bool isShare = true);
Branch hpAgainstRival(CHECK_POLICY policy, bool isShare = false);
Branch mpAgainstRival(CHECK_POLICY policy, bool isShare = false);
Branch distance(CHECK_POLICY policy, float way, DIRECTION direction, Who from = SELF, Who to = RIVAL);
inline Branch within(float way, DIRECTION direction = STRAIGHT) { return distance(AT_MOST, way, direction); }
inline Branch beyond(float way, DIRECTION direction = STRAIGHT) { return distance(AT_LEAST, way, direction); }
Branch between(float nearest, float farthest, DIRECTION direction = STRAIGHT, bool areSquares = false);
Branch velocity(Who who, Point velocity, CHECK_POLICY policy, int component);  ///< 1: x, 2: y, else both
Branch exists(Who who);
Branch inState(Who who, int state);
Branch casts(unsigned skill, int phase = -1, Who who = RIVAL);  ///< that phase, or any
Branch lasts(unsigned skill, int phase = -1, Who who = RIVAL);  ///< what it has left behind
Branch isAble(unsigned skill);
/// As a hero's mind may cast it.
Branch isReady(const QZRoleSkillDescData* skill, bool ignoreCooldown = false, int phase = -1);
Branch facing();
Branch behind();
Branch inAir();

// --- Actions
constexpr int kUp = -1;
Branch attack();
Branch castSkill(int skill);
Branch dodge(unsigned skill = 0, bool jumpsOverWhatStands = false);
Branch jump(bool straight = false);  ///< on his way, unless he stands
Branch jumpTo(int orientation);
Branch enterHyper();  ///< this and the next fail, so that a choice goes on
Branch useMagicWeapon();
Branch face();
Branch turnBack();
Branch seek(float radius);  ///< a rival
Branch walkTo(Point place, Who from);
Branch walkInView(Point place);  ///< seen from its lower left corner
Branch teleportTo(Who who);

struct Keep {
  DIRECTION direction = ACROSS;
  bool areSquares = false;
  bool jumps = false;  ///< when he can't walk there
  bool faces = true;   ///< stands there looking at him
  Who from = RIVAL;
};
/// Runs until he is so far away.
Branch keep(float nearest, float farthest, Keep how = {});

/// A bullet that flies at him, or that he runs into: he knows it from then on. The region is seen from him, when he
/// looks to the left.
struct Alert {
  Rect region{-200, -100, 400, 150};
  std::vector<unsigned> bullets = {};  ///< none else; empty = all
  bool threatening = true;             ///< false: wherever it flies
};
Branch alert(Alert what = {});

}  // namespace BehaviorTree
