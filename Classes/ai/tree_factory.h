#pragma once
#include <json/value.h>

#include <map>
#include <string>

#include "Classes/ai/words.h"

class QZDataManager;

/// Reads the trees that designers write. Each is read once, as long as the game's tables stay. What is wrong in one is
/// in the log, the player is told, and the rest of it works.
///   pet.setTree(QZBehaviorTreeNodeFactory::sharedFactory()->createBTNodeFromFile(data.ai_file));
class QZBehaviorTreeNodeFactory {
 public:
  using Branch = BehaviorTree::Branch;

  static QZBehaviorTreeNodeFactory* sharedFactory();
  /// Empty when there is no such file, or nothing in it.
  Branch createBTNodeFromFile(const std::string& name);
  Branch createBTNodeFromJson(const Json::Value& node);
  // Of templates, which are written once for the skills of all pets: see pet_templates.h.
  Branch createPetSkillTree(const std::string& file, unsigned skill);
  Branch createPetAttackTree(const std::string& file, const std::vector<unsigned>& skills);

  void reportFault(const Json::Value& node, const char* what) const;

 private:
  template <class Read>
  Branch remember(const std::string& key, Read read);

  std::map<std::string, Branch> trees_;
  Weak<QZDataManager> tables_;  // that they belong to
  std::string reading_;
};
