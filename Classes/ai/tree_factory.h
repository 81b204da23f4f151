#pragma once
#include <json/value.h>

#include <map>
#include <string>

#include "Classes/ai/words.h"

class QZDataManager;

/// Reads behaviour trees from files and caches them until the game's tables change. A faulty node is logged and left
/// out, and the player is returned to the world map with a message.
///   pet.setTree(QZBehaviorTreeNodeFactory::sharedFactory()->createBTNodeFromFile(data.ai_file));
class QZBehaviorTreeNodeFactory {
 public:
  using Branch = BehaviorTree::Branch;

  static QZBehaviorTreeNodeFactory* sharedFactory();
  /// Empty if the file is missing or empty.
  Branch createBTNodeFromFile(const std::string& name);
  Branch createBTNodeFromJson(const Json::Value& node);
  // Fill in templates, which are shared by the skills of all pets: see pet_templates.h.
  Branch createPetSkillTree(const std::string& file, unsigned skill);
  Branch createPetAttackTree(const std::string& file, const std::vector<unsigned>& skills);

  void reportFault(const Json::Value& node, const char* what) const;

 private:
  template <class Read>
  Branch remember(const std::string& key, Read read);

  std::map<std::string, Branch> trees_;
  Weak<QZDataManager> tables_;  // tables that the cached trees were read with
  std::string reading_;
};
