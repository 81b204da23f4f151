#pragma once
#include <map>

#include "Classes/ai/words.h"

class QZRoleObj;

/// What the copies of one hero know: how they evade, what they answer to each rival's skills, and what they begin by
/// themselves. `kinds/` has one for each hero; words that only a Fighter understands follow below.
struct CopyWays {
  struct Dodge {
    unsigned asked, skill;  ///< for that one he casts this one; 0 = whatever helps. The first that he can
    std::function<bool(const QZRoleObj&)> when = {};
  };
  struct Answer {
    int rival;  ///< which hero
    BehaviorTree::Branches steps;
  };
  std::vector<Dodge> dodges = {};
  std::map<unsigned, float> onPK = {};  ///< bullets that hit so many times as hard there
  std::vector<Answer> answers = {};     ///< the first one that fits
  std::vector<BehaviorTree::Branches> initiative = {};
  std::vector<unsigned> notByThemselves = {};  ///< skills that he only casts in one of these ways
};

/// Enters them, before `main`:  const CopyKind monkey{1, {.dodges = …}};
struct CopyKind {
  CopyKind(int hero, CopyWays ways);
  static const CopyWays& of(int hero);
};

// --- Words of a Fighter. What he hasn't learnt drops out.

/// As soon as it is ready, whether it reaches his rival or not.
BehaviorTree::Branch cast(unsigned skill);
/// He first goes where it does.
BehaviorTree::Branch castNear(unsigned skill);
/// Something that he only does if he has learnt that skill.
BehaviorTree::Branch learnt(unsigned skill, BehaviorTree::Branch then);
/// One of his combo, from where it reaches.
BehaviorTree::Branch strikeNear();
/// Whether it helps or not, he is content. Without anything to do he isn't.
BehaviorTree::Branch perhaps(BehaviorTree::Branch part);
/// One of these bullets flies at him.
BehaviorTree::Branch threatenedBy(std::vector<unsigned> bullets);
/// What one of his own has left behind is still there.
BehaviorTree::Branch ownLasts(unsigned skill, int phase = -1);
