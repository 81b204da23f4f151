/*
 * Builds small behaviour trees out of scripted leaves and compares what they do with an expected
 * string. A leaf adds its letter to the fixture's diary when it is called, and play() adds the
 * root's result after each run, so one string shows both the order of the calls and the outcome.
 * Trees are described as Branch values, and grow() turns them into nodes for a given Thinker or
 * gives nothing if the branch doesn't apply.
 */
#include <gtest/gtest.h>

#include "Classes/ai/thinker.h"

using namespace BehaviorTree;

namespace {

struct NodesTest : testing::Test {
  /// Returns a node with a fixed sequence of results, S, F or R; the last one is repeated. Each call records its name.
  Branch say(char name, std::string answers) {
    // The lambda keeps its own position in `at`, so it must be mutable. With "RS" the first call
    // is running, the second succeeds, and std::min holds every later call at the final S.
    return act([=, this, at = size_t{0}](Thinker&) mutable {
      diary += name;
      const char answer = answers[std::min(at++, answers.size() - 1)];
      return answer == 'S' ? BEHAVIOR_SUCCESS : answer == 'F' ? BEHAVIOR_FAILURE : BEHAVIOR_RUNNING;
    });
  }
  /// Runs the tree. Returns the nodes called each time, and the results.
  std::string play(const Branch& tree, int times) {
    diary.clear();
    Thinker nobody;
    const auto root = grow(tree, nobody);
    // The leaves write to the diary while execute() runs, so their letters come before the result.
    // Indexing "SFR" relies on success, failure and running having the values 0, 1 and 2.
    for (int i = 0; i < times; ++i) diary += i ? " " : "", diary += "SFR"[root->execute(nobody)];
    return diary;
  }
  std::string diary;
};

// In "abR bcF abcF" the second run skips a, because b was still running, and the third starts from
// a again, because the second had ended with a failure.
TEST_F(NodesTest, NodesContinueWhereTheyStopped) {
  const struct {
    const char* what;
    Branch tree;
    std::string diary;
  } cases[] = {
      {"the running one goes on", all({say('a', "S"), say('b', "RS"), say('c', "F")}), "abR bcF abcF"},
      {"the first that doesn't fail, and again", any({say('a', "F"), say('b', "S")}), "abS bS abS"},
      {"when that one fails then, the next", any({say('a', "F"), say('b', "RF"), say('c', "S")}), "abR bcS cS abcS"},
      {"nobody can", any({say('a', "F"), say('b', "F")}), "abF abF"},
      {"none is missing", together({say('a', "S"), say('b', "RS")}), "abR bS abS"},
      {"failures try again", together({say('a', "F"), say('b', "RRS")}), "aabR abR abR aR"},
      {"all fail", together({say('a', "F")}), "aaF aaF"},
      {"one fails", together({say('a', "F"), say('b', "S")}, FAIL_WHEN_ONE_FAILS), "aF aF"},
      {"one succeeds", together({say('a', "R"), say('b', "S")}, FAIL_WHEN_ALL_FAIL, SUCCEED_WHEN_ONE_SUCCEEDS),
       "abS abS"},
      {"three times", repeat(say('a', "SFS"), 3), "aR aF aR aS aR"},
      {"for ever", repeat(say('a', "S")), "aR aR aR"},
      {"twice, and never again", repeat(limited(say('a', "F"), 2, false)), "aF aF F F"},
      {"once each time", any({limited(say('a', "F"), 1)}), "aF aF"},
      {"once in its life", any({limited(say('a', "F"), 1, false)}), "aF F"},
      {"gives up", tries(say('a', "R"), 2), "aR aR F F"},
      {"and may try again", all({tries(say('a', "R"), 2)}), "aR aR F aR"},
      {"the opposite", no(say('a', "SFR")), "aF aS aR"},
      {"after a while", after(2, BEHAVIOR_SUCCESS), "R R S S"},
      {"without children", all({all({}), any({}), repeat({}), limited({}, 2), tries({}, 1), no({})}), "S S"},
      {"nothing to choose from", byChance({}), "F F"}};
  // The number of runs comes from the spaces in the expected diary: "abR bcF abcF" has two, so the
  // tree runs three times.
  for (const auto& [what, tree, expected] : cases)
    EXPECT_EQ(play(tree, 1 + static_cast<int>(std::count(expected.begin(), expected.end(), ' '))), expected) << what;
}

TEST_F(NodesTest, RandomChildFollowsWeightsAndSeed) {
  // The weights 1 and 3 give b three quarters of 4000 runs, about 3000. The fixed seed makes the
  // count the same in each test run.
  const Branch tree = byChance({{1, say('a', "S")}, {3, say('b', "S")}});
  srand48(1);
  const std::string first = play(tree, 4000);
  EXPECT_NEAR(static_cast<double>(std::count(first.begin(), first.end(), 'b')), 3000, 100);
  srand48(1);
  EXPECT_EQ(play(tree, 4000), first);
  // A child that is still running must be kept until it ends. A new draw in each run could mix the
  // letters a and b.
  const std::string goesOn = play(byChance({{1, say('a', "RRS")}, {1, say('b', "RRS")}}), 3);
  EXPECT_TRUE(goesOn == "aR aR aS" || goesOn == "bR bR bS") << goesOn;
}

/// A skill that the owner hasn't learned.
Branch unknown() {
  return [](Thinker&) { return nullptr; };
}

TEST_F(NodesTest, NodesThatDontApplyAreLeftOut) {
  Thinker nobody;
  const Branch known = say('a', "S");
  // One missing child removes a whole all(), while any() disappears only when none of its children
  // is left.
  for (const Branch& gone : {unknown(), all({known, unknown()}), any({unknown(), unknown()}), no(unknown()),
                             byChance({{1, unknown()}}), Branch()})
    EXPECT_FALSE(grow(gone, nobody));
  EXPECT_EQ(play(all({known, any({unknown(), succeed()})}), 1), "aS");
}

}  // namespace
