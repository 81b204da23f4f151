/*
 * Turns a JSON node of a behavior tree into a Branch. createBranch looks up the node's "BTNType"
 * in kTypes and calls the function stored there, which reads its parameters through Members and
 * passes them to a builder such as `all`, `hp` or `keep`. Nodes with children ask the factory to
 * build these first, so a tree grows from the leaves up. An empty Branch means that no node could
 * be made, and parents leave such children out.
 */
#include "Classes/ai/node_types.h"

#include <cfloat>
#include <unordered_map>

#include "Classes/ai/tree_factory.h"
#include "Classes/lib/json.h"

using namespace BehaviorTree;

namespace {

/// The fields of a node. A missing one has the default value.
class Members {
 public:
  // Keeps a reference, so the JSON must outlive this object. It serves for the length of one
  // createBranch call.
  explicit Members(const Json::Value& node) : node_(node) {}

  int whole(const char* key, int otherwise = 0) const { return getIntValueFromJson(node_[key], otherwise); }
  // Most skill nodes use the default key. A missing id becomes 0.
  unsigned id(const char* key = "SkillID") const { return static_cast<unsigned>(whole(key)); }
  // Flags are read as numbers, and anything but 0 counts as set. The default passes through as 0
  // or 1.
  bool flag(const char* key, bool otherwise = false) const { return whole(key, otherwise) != 0; }
  float real(const char* key, float otherwise = 0) const { return getFloatValueFromJson(node_[key], otherwise); }
  std::string text(const char* key) const { return getStringValueFromJson(node_[key]); }
  // The number is cast without a range check, so the files must use the enum's values. A missing
  // policy becomes the one with value 0. The same goes for `direction`.
  CHECK_POLICY policy() const { return static_cast<CHECK_POLICY>(whole("Policy")); }
  DIRECTION direction(const char* key = "Direction") const { return static_cast<DIRECTION>(whole(key)); }

  Point point(const char* key) const { return {part(key, 0), part(key, 1)}; }
  // The list holds x, y, width and height. If it ends early, the rest is 0, so [10, 20] gives an
  // empty rectangle at (10, 20).
  Rect rect(const char* key) const { return {{part(key, 0), part(key, 1)}, {part(key, 2), part(key, 3)}}; }
  std::vector<unsigned> ids(const char* key) const {
    std::vector<unsigned> ids;
    // A single number instead of a list is ignored and gives no ids.
    if (node_[key].isArray())
      for (const Json::Value& id : node_[key]) ids.push_back(getUIntValueFromJson(id, 0));
    return ids;
  }
  Who who(const char* key, ASSOCIATED_OBJ_TYPE otherwise = SELF) const {
    const Json::Value& reference = node_[key];
    // Without an object under this key, the node's own default applies. An object without
    // "AOTType" keeps that default too, but may still add an "ObjID".
    if (!reference.isObject()) return otherwise;
    return {getIntValueFromJson(reference["AOTType"], otherwise), getUIntValueFromJson(reference["ObjID"], 0)};
  }

  /// Returns the children with their weights, without faulty ones.
  std::vector<std::pair<float, Branch>> weighted() const {
    // A child without "weight" counts as 1, so weights of 3 and none end up as 3 and 1. An empty
    // Branch is false and is skipped, which keeps the remaining children in file order.
    std::vector<std::pair<float, Branch>> all;
    if (node_["children"].isArray())
      for (const Json::Value& child : node_["children"])
        if (Branch branch = factory().createBTNodeFromJson(child))
          all.emplace_back(getFloatValueFromJson(child["weight"], 1), std::move(branch));
    return all;
  }
  Branches children() const {
    Branches all;
    // The weights are dropped here; byChance is the combination that takes them.
    for (auto& [weight, branch] : weighted()) all.push_back(std::move(branch));
    return all;
  }
  Branch first() const {
    const Branches all = children();
    // Gives an empty Branch if no child could be built, so the builders that receive it must cope
    // with that.
    return all.empty() ? Branch() : all.front();
  }
  Branch only() const {
    // Extra children are reported but don't make the node fail. The count includes faulty
    // children, so the one that stays is the first that could be built.
    if (node_["children"].size() > 1) factory().reportFault(node_, "takes one child: the first stays");
    return first();
  }

  static QZBehaviorTreeNodeFactory& factory() { return *QZBehaviorTreeNodeFactory::sharedFactory(); }

 private:
  float part(const char* key, Json::ArrayIndex i) const {
    const Json::Value& list = node_[key];
    // An absent element is 0, while FLT_MAX is the default for one that is present but can't be
    // read. So [5] gives 5 and then 0.
    return list.isArray() && i < list.size() ? getFloatValueFromJson(list[i], FLT_MAX) : 0;
  }
  const Json::Value& node_;
};

using Create = Branch (*)(const Members&);

/// The node types of tree files.
const std::unordered_map<std::string, Create> kTypes = {
    // Combinations
    {"SequentialNode", [](const Members& of) { return all(of.children()); }},
    {"PriorityNode", [](const Members& of) { return any(of.children()); }},
    {"ProbabilityNode", [](const Members& of) { return byChance(of.weighted()); }},
    {"ParallelNode",
     [](const Members& of) {
       // Without policies in the file, the node fails when all children fail and succeeds when all
       // succeed.
       return together(of.children(), static_cast<FAILURE_POLICY>(of.whole("FailurePolicy", FAIL_WHEN_ALL_FAIL)),
                       static_cast<SUCCESS_POLICY>(of.whole("SuccessPolicy", SUCCEED_WHEN_ALL_SUCCEED)));
     }},
    {"RepeatNode", [](const Members& of) { return repeat(of.first(), of.whole("Repeat", RepeatNode::kForever)); }},
    {"CountLimitNode",
     [](const Members& of) { return limited(of.only(), of.whole("Limit"), of.flag("AllowReInit", true)); }},
    {"QZBTNTrySpecifiedTimes", [](const Members& of) { return tries(of.only(), of.id("Times")); }},
    {"QZBTNLogicNegation", [](const Members& of) { return no(of.only()); }},
    // Other files
    {"JsonFileBTNCreator", [](const Members& of) { return of.factory().createBTNodeFromFile(of.text("File")); }},
    {"QZBTNPetTryCastSkillCreator",
     [](const Members& of) { return of.factory().createPetSkillTree(of.text("File"), of.id()); }},
    {"QZBTNPetTryAttackCreator",
     [](const Members& of) {
       const auto skills = of.ids("SkillIDList");
       // An attack tree needs at least one skill. The empty Branch makes the parent leave this
       // node out.
       return skills.empty() ? Branch() : of.factory().createPetAttackTree(of.text("File"), skills);
     }},
    // Constant results
    {"AlwaysRunning", [](const Members&) { return always(BEHAVIOR_RUNNING); }},
    {"AlwaysSuccess", [](const Members&) { return succeed(); }},
    {"AlwaysFailure", [](const Members&) { return fail(); }},
    {"SuccessAfter", [](const Members& of) { return after(of.whole("Total"), BEHAVIOR_SUCCESS); }},
    {"FailureAfter", [](const Members& of) { return after(of.whole("Total"), BEHAVIOR_FAILURE); }},
    {"QZBTNCooldown", [](const Members& of) { return pause(of.real("CD")); }},
    // Conditions
    {"QZBTNHPCheck",
     [](const Members& of) { return hp(SELF, of.policy(), of.real("Threshold", -1), of.flag("IsInPercent")); }},
    {"QZBTNMPCheck",
     [](const Members& of) { return mp(SELF, of.policy(), of.real("Threshold", -1), of.flag("IsInPercent")); }},
    {"QZBTNHatredHPCheck",
     [](const Members& of) { return hp(RIVAL, of.policy(), of.real("Threshold", -1), of.flag("IsInPercent")); }},
    {"QZBTNHatredMPCheck",
     [](const Members& of) { return mp(RIVAL, of.policy(), of.real("Threshold", -1), of.flag("IsInPercent")); }},
    {"QZBTNHPCompareWithHatred", [](const Members& of) { return hpAgainstRival(of.policy(), of.flag("IsInPercent")); }},
    {"QZBTNMPCompareWithHatred", [](const Members& of) { return mpAgainstRival(of.policy(), of.flag("IsInPercent")); }},
    {"QZBTNHatredDisCheck",
     [](const Members& of) { return distance(of.policy(), of.real("Distance"), of.direction("Diretion")); }},
    {"QZBTNDistanceCheck",
     [](const Members& of) {
       // By default, measures from the rival to the fighter itself, as "ObjB" falls back to SELF.
       return distance(of.policy(), of.real("FarDist"), of.direction(), of.who("ObjA", RIVAL), of.who("ObjB"));
     }},
    {"QZBTNHatredRangeCheck",
     [](const Members& of) {
       return between(of.real("Start"), of.real("End"), of.direction(), of.flag("IsSquareValue"));
     }},
    {"QZBTNVelocityCheck",
     [](const Members& of) {
       return velocity(of.who("Target"), of.point("Velocity"), of.policy(), of.whole("Direction"));
     }},
    {"QZBTNAssociatedObjExistanceCheck", [](const Members& of) { return exists(of.who("QueryTarget", RIVAL)); }},
    {"QZBTNStateCheck", [](const Members& of) { return inState(SELF, of.whole("State", -1)); }},
    {"QZBTNHatredStateCheck", [](const Members& of) { return inState(RIVAL, of.whole("State", -1)); }},
    {"QZBTNSkillCheck", [](const Members& of) { return casts(of.id(), of.whole("SkillPhase", -1), SELF); }},
    {"QZBTNHatredSkillCheck", [](const Members& of) { return casts(of.id(), of.whole("SkillPhase", -1)); }},
    {"QZBTNSkillEffectCheck", [](const Members& of) { return lasts(of.id(), of.whole("SkillPhase", -1), SELF); }},
    {"QZBTNHatredSkillEffectCheck", [](const Members& of) { return lasts(of.id(), of.whole("SkillPhase", -1)); }},
    {"QZBTNSkillCastAbilityCheck", [](const Members& of) { return isAble(of.id()); }},
    {"QZBTNFaceToHatredCheck", [](const Members&) { return facing(); }},
    {"QZBTNBehindHatredCheck", [](const Members&) { return behind(); }},
    {"QZBTNBulletAlert",
     [](const Members& of) {
       // Other values give a node that fails each time instead of an empty Branch, so it keeps its
       // place among its siblings.
       const bool asksTheField = of.text("BulletAlert") == "DefGameSceneQuery";
       return asksTheField
                  ? alert({of.rect("Region"), of.ids("SpecificBullets"), of.flag("OnlyCheckThreatening", true)})
                  : fail();
     }},
    // Actions
    {"QZBTNNormalAttack", [](const Members&) { return attack(); }},
    {"QZBTNCastSkill", [](const Members& of) { return castSkill(of.whole("SkillID")); }},
    {"QZBTNDodge", [](const Members& of) { return dodge(of.id(), of.flag("AutoDodgeStaticBullet")); }},
    {"QZBTNJump", [](const Members& of) { return jump(of.flag("IgnoreHorizontalMoving")); }},
    {"QZBTNJumpWithOrientation", [](const Members& of) { return jumpTo(of.whole("Orientation")); }},
    {"QZBTNEnterHyper", [](const Members&) { return enterHyper(); }},
    {"QZBTNUseMagicWeapon", [](const Members&) { return useMagicWeapon(); }},
    {"QZBTNFaceToHatred", [](const Members&) { return face(); }},
    {"QZBTNSeekHatredTarget", [](const Members& of) { return seek(of.real("Radius")); }},
    {"QZBTNWalkTo",
     [](const Members& of) {
       const int from = of.whole("PosRefType");  // 0: corner of the view, 1: a fighter
       // A missing "PosRefType" reads as 0 and means the view. Values other than 0 and 1 give a
       // failing node.
       return from == 0 ? walkInView(of.point("Pos")) : from == 1 ? walkTo(of.point("Pos"), of.who("Target")) : fail();
     }},
    {"QZBTNTeleportTo", [](const Members& of) { return teleportTo(of.who("Target")); }},
    {"QZBTNKeepDisWithHatred",
     [](const Members& of) {
       // The options are given by position, so their order must match that of the struct. Those
       // left out keep its defaults.
       return keep(of.real("CloseDist"), of.real("FarDist"),
                   {of.direction(), of.flag("IsSquareValue"), of.flag("TryJump")});
     }},
    {"QZBTNKeepDistance", [](const Members& of) {
       // The first `false` stands where the node above passes "TryJump", so that key has no effect
       // here. The target can be chosen, with the rival as default.
       return keep(of.real("CloseDist"), of.real("FarDist"),
                   {of.direction(), of.flag("IsSquareValue"), false, false, of.who("Target", RIVAL)});
     }}};

}  // namespace

// An unknown or missing "BTNType" gives an empty Branch. kTypes is filled during static
// initialization, so this must not be called from the initializers of other files.
Branch createBranch(const Json::Value& node) {
  const auto type = kTypes.find(getStringValueFromJson(node["BTNType"]));
  return type == kTypes.end() ? Branch() : type->second(Members(node));
}
