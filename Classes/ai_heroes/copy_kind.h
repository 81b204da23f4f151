#pragma once
#include <map>

#include "Classes/ai/words.h"

class QZRoleObj;

/// The behaviour of the AI with one hero: how it evades, how it reacts to each rival's skills, and when it casts its
/// own. `kinds/` has one for each hero. The functions below create nodes that only work for a Fighter.
struct CopyWays {
  struct Dodge {
    /// when the tree calls `dodge(asked)`, the AI casts `skill`. Of several rows with the same `asked`, the first
    /// available one is used
    unsigned asked, skill;
    std::function<bool(const QZRoleObj&)> when = {};
  };
  struct Answer {
    int rival;  ///< id of the rival's hero
    BehaviorTree::Branches steps;
  };
  std::vector<Dodge> dodges = {};
  std::map<unsigned, float> onPK = {};  ///< damage factors of bullets in duels
  std::vector<Answer> answers = {};     ///< reactions to rivals; the first that applies is used
  std::vector<BehaviorTree::Branches> initiative = {};
  std::vector<unsigned> notByThemselves = {};  ///< skills that the tree only casts in one of the rows above
};

/// Registers a behaviour before `main`:  const CopyKind monkey{1, {.dodges = …}};
struct CopyKind {
  CopyKind(int hero, CopyWays ways);
  static const CopyWays& of(int hero);
};

// --- Nodes for a Fighter. Those that cast a skill are left out if the hero hasn't learned it.

/// Returns a node that casts the skill if it is ready, whatever the distance.
BehaviorTree::Branch cast(unsigned skill);
/// Returns a node that walks into the skill's range, then casts it.
BehaviorTree::Branch castNear(unsigned skill);
/// Returns a node that is only used if the hero has learned the skill.
BehaviorTree::Branch learnt(unsigned skill, BehaviorTree::Branch then);
/// Returns a node that walks into range and attacks.
BehaviorTree::Branch strikeNear();
/// Returns a node that succeeds even if `part` fails. The whole node is left out if `part` can't be built, for example
/// for a skill that the hero hasn't learned.
BehaviorTree::Branch perhaps(BehaviorTree::Branch part);
/// Returns a condition: one of these bullets threatens the hero.
BehaviorTree::Branch threatenedBy(std::vector<unsigned> bullets);
/// Returns a condition: an effect of the hero's skill is still active.
BehaviorTree::Branch ownLasts(unsigned skill, int phase = -1);
