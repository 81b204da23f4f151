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

/// Shows the skills in the slots.
class QZSkillManagerDelegate : public virtual Watchable {
 public:
  virtual void refreshSkill(QZSkillManager* skills) = 0;
};

/// A hero's skills: ten active ones of his own, of which he carries five, and the passive ones, which all heroes have.
/// The shared one is the player's; a hired hero has another. What changes goes to the server with the saved data.
/// Lists of skills get their cells here: those with the tag 0 the active ones, those with 1 the passive ones.
class QZSkillManager final : public Object,
                             public SharedManager<QZSkillManager>,
                             public QZSerializableObj,
                             public TableViewDataSource {
 public:
  static constexpr int kSlots = 5;
  using Skills = std::vector<Ref<QZSkillObj>>;

  void init() {}
  /// Nothing is learnt yet.
  void init(int roleId);

  QZ_PROPERTY(Weak<Hero>, getRole, setRole);
  QZ_PROPERTY(Weak<QZSkillManagerDelegate>, getSkillManagerDelegate, setSkillManagerDelegate);
  void refresh();
  /// Without, passive skills give him nothing.
  QZ_PROPERTY(bool, getEnableSkillAttr, setEnableSkillAttr, true);

  // --- What there is; null when there is none
  const Skills& getInitiativeSkills() const { return initiative_; }
  const Skills& getPassiveSkills() const { return passive_; }
  const Skills& getCurInitiativesSkill() const { return equipped_; }  ///< in the slots
  QZSkillObj* getSkillObjByID(int id) const;
  QZSkillObj* getLearnedSkillObjByID(int id) const;
  QZSkillObj* getInitiativeSkillObjByIndex(int slot) const;

  // --- Learning. It takes spirit and exploits from the bag.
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
  /// Learns it, or raises it by a grade. False when he can't.
  bool learnSkill(int id);
  unsigned getLeastSpiritsRequiredToLearnPassiveSkill() const;
  void swapCurSkill(int slotA, int slotB);
  /// Forgets all active ones.
  void clearInitiativeSkills();

  // --- What passive skills give, as the player reads it
  std::vector<std::string> getPassiveAttributeByGrade(int id, int grade) const;  ///< all of them

  // --- What a hero has of his skills
  void addAttributesToRole(Hero* hero) const;
  /// From the lists that stand there, whoever it is.
  static void computeSkillPropPlusFromRoleInfoDesc(QZRoleInfoDesc& desc);
  static void makeSkillListToRoleInfoDescFromJson(QZRoleInfoDesc& desc, const Json::Value& skills);
  void makeCurrentRoleSkillListToRoleInfoDesc(QZRoleInfoDesc& desc) const;
  static int getSkillIDByBulletID(int bullet);
  static float computeStrPlusByBulletID(const QZRoleInfoDesc& desc, int bullet);

  static void preloadSkillSfx(unsigned hero);  ///< all that he may cast

  // --- Saved with the hero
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
  /// The hero knows them, and has what they give.
  void applyToRole() const;

  Skills initiative_, passive_, equipped_;
  Json::Value unread_;  // saved skills that this game doesn't know: they go back as they came
};

/// Those of the hero whom boards show (`shownHero`).
QZSkillManager& shownSkills();
