#pragma once
#include <string>
#include <vector>

#include "Classes/heroes/skills/skill_obj.h"
#include "Classes/lib/property.h"
#include "Classes/lib/shared_manager.h"
#include "engine/lists/table_view.h"

class Hero;
class QZRoleInfoDesc;
class QZSkillManager;

/// Notified by `QZSkillManager::refresh`. Unused in this repository.
class QZSkillManagerDelegate : public virtual Watchable {
 public:
  virtual void refreshSkill(QZSkillManager* skills) = 0;
};

/// The skills of a hero: ten active ones, of which up to five are in slots, and the passive ones, which all heroes
/// have. The shared instance belongs to the player's hero; a hired hero has its own. Changes are saved and sent to the
/// server. It is also the data source of the lists of skills: tag 0 for active ones, tag 1 for passive ones.
class QZSkillManager final : public Object,
                             public SharedManager<QZSkillManager>,
                             public QZSerializableObj,
                             public TableViewDataSource {
 public:
  static constexpr int kSlots = 5;
  using Skills = std::vector<Ref<QZSkillObj>>;

  void init() {}
  /// Resets all skills to unlearned.
  void init(int roleId);

  QZ_PROPERTY(Weak<Hero>, getRole, setRole);
  QZ_PROPERTY(Weak<QZSkillManagerDelegate>, getSkillManagerDelegate, setSkillManagerDelegate);
  void refresh();
  /// Whether passive skills add their attributes to the hero.
  QZ_PROPERTY(bool, getEnableSkillAttr, setEnableSkillAttr, true);

  // --- Existing skills; null for unknown ids
  const Skills& getInitiativeSkills() const { return initiative_; }
  const Skills& getPassiveSkills() const { return passive_; }
  const Skills& getCurInitiativesSkill() const { return equipped_; }  ///< in the slots
  QZSkillObj* getSkillObjByID(int id) const;
  QZSkillObj* getLearnedSkillObjByID(int id) const;
  QZSkillObj* getInitiativeSkillObjByIndex(int slot) const;

  // --- Learning, which costs spirit and exploits from the bag
  enum Check {
    CanLearn,
    SlotsFull,
    AlreadyLearned,
    SpiritTooShort,
    TopGrade,
    NoSuchSkill,
    ExploitsTooShort,
    LevelTooLow
  };
  Check checkSkillCanLearn(int id, long long spirit) const;
  /// Learns a skill, or raises it by one grade. Returns false if the requirements aren't met.
  bool learnSkill(int id);
  unsigned getLeastSpiritsRequiredToLearnPassiveSkill() const;
  void swapCurSkill(int slotA, int slotB);
  /// Resets all active skills.
  void clearInitiativeSkills();

  // --- Texts about the bonuses of passive skills
  std::vector<std::string> getPassiveAttributeByGrade(int id, int grade) const;  ///< all attributes

  // --- Skills in a hero's description
  void addAttributesToRole(Hero* hero) const;
  /// Calculates the bonuses from the skill lists in the description.
  static void computeSkillPropPlusFromRoleInfoDesc(QZRoleInfoDesc& desc);
  static void makeSkillListToRoleInfoDescFromJson(QZRoleInfoDesc& desc, const Json::Value& skills);
  void makeCurrentRoleSkillListToRoleInfoDesc(QZRoleInfoDesc& desc) const;
  static int getSkillIDByBulletID(int bullet);
  static float computeStrPlusByBulletID(const QZRoleInfoDesc& desc, int bullet);

  static void preloadSkillSfx(unsigned hero);  ///< sounds of all attacks and skills

  // --- Saved data
  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override;

  int numberOfCellsInTableView(TableView* table) override;
  TableViewCell* tableCellAtIndex(TableView* table, int index) override;
  Size cellSizeForTable(TableView* table) override;

  // --- Public API, unused in this repository
  QZSkillObj* getUnLearnedSkillObjByID(int id) const;
  bool isAnyPassiveUpgradable() const;
  std::string getPassiveSkillAttributeByID(int id) const;  ///< the first attribute

 private:
  const Skills& shownIn(const TableView* table) const;
  /// Writes skills and bonuses into the hero's description.
  void applyToRole() const;

  Skills initiative_, passive_, equipped_;
  Json::Value unread_;  // saved skills that this version doesn't know; they are saved again unchanged
};

/// Returns the skills of the hero that boards show (`shownHero`).
QZSkillManager& shownSkills();
