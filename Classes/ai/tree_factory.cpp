/*
 * Turns tree files into branches: `readTree` decrypts and parses a file, a template is filled in
 * if needed, and `createBranch` builds the result, which `remember` keeps under a key. Reads can
 * nest when a tree refers to another one. The cache and the name in reading_ are shared without a
 * lock, so calls must come from one thread.
 */
#include "Classes/ai/tree_factory.h"

#include "Classes/ai/node_types.h"
#include "Classes/ai/pet_templates.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/pet_data.h"
#include "Classes/lib/app_config.h"
#include "Classes/lib/ciphers/cipher.h"
#include "Classes/lib/failure.h"
#include "Classes/lib/json.h"
#include "engine/core/log.h"

using namespace BehaviorTree;

namespace {

/// Returns null if the file can't be read.
Json::Value readTree(const std::string& name) {
  const std::string path = "database/" + name + ".sdb";
  if (name.find('/') != name.npos) return logError(path + ": trees lie nowhere else"), Json::Value();
  const std::string& bytes = gameData().getDataFromFile(path, true);
  // Null ends in an empty branch without a fault report, so the player stays where they are.
  if (bytes.empty()) return {};
  const auto text = qzDesDecrypt(qzGetSK(), bytes, DES_TEXT);
  const auto tree = text ? parseJson(*text) : std::nullopt;
  // Covers both a failed decryption and text that isn't JSON.
  if (!tree) logError(path + ": is damaged");
  return tree.value_or(Json::Value());
}

}  // namespace

QZBehaviorTreeNodeFactory* QZBehaviorTreeNodeFactory::sharedFactory() {
  // Never deleted, so it stays usable until the process ends.
  static auto* const factory = new QZBehaviorTreeNodeFactory;
  return factory;
}

/// Stores an empty tree while reading, so that a tree that contains itself doesn't recurse forever.
template <class Read>
Branch QZBehaviorTreeNodeFactory::remember(const std::string& key, Read read) {
  // Cached trees can contain values from the old tables' records, so they go when the tables are
  // replaced.
  if (tables_ != &gameData()) trees_.clear();
  tables_ = &gameData();
  const auto [at, isNew] = trees_.try_emplace(key);
  // An empty result is kept as well: a file that couldn't be read isn't tried again until the
  // tables change.
  if (!isNew) return at->second;
  const std::string outer = std::exchange(reading_, key);
  // A nested read may add entries to the map meanwhile; that leaves `at` valid. It also changes
  // reading_, which is restored afterwards so that later faults name the outer tree.
  at->second = createBTNodeFromJson(read());
  reading_ = outer;
  return at->second;
}

Branch QZBehaviorTreeNodeFactory::createBTNodeFromFile(const std::string& name) {
  return remember(name, [&] { return readTree(name); });
}

Branch QZBehaviorTreeNodeFactory::createPetSkillTree(const std::string& file, unsigned skill) {
  const auto* record = gameData().getData<QZPetSkillData>(skill);
  // Returns before the cache, so nothing is stored for an unknown skill.
  if (!record) return {};
  return remember(file + " " + std::to_string(skill), [&] { return petSkillTree(readTree(file), *record); });
}

Branch QZBehaviorTreeNodeFactory::createPetAttackTree(const std::string& file, const std::vector<unsigned>& skills) {
  // The order of the skills is part of the key, because the children follow it. The word in
  // between keeps "x for 11" apart from the key "x 11" of a skill tree.
  std::string key = file + " for";
  for (const unsigned skill : skills) key += " " + std::to_string(skill);
  return remember(key, [&] { return petAttackTree(readTree(file), skills); });
}

Branch QZBehaviorTreeNodeFactory::createBTNodeFromJson(const Json::Value& node) {
  // An empty node is allowed and isn't reported, unlike one with content that yields no branch.
  if (!node.isObject() || node.empty()) return {};
  Branch branch = createBranch(node);
  if (!branch) reportFault(node, "nothing comes of it");
  return branch;
}

void QZBehaviorTreeNodeFactory::reportFault(const Json::Value& node, const char* what) const {
  Json::Value alone = node;
  // Without its children, the log shows just this node instead of everything below it. The node
  // must be an object, as removeMember requires.
  alone.removeMember("children");
  logError("tree " + reading_ + ": " + jsonText(alone) + ": " + what);
  reportFailure(AfterFailure::worldMap, "BT数据文件出现异常，将返回大地图");
}
