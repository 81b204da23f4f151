#pragma once
#include <functional>
#include <map>
#include <vector>

#include "Classes/data/fighters/pet_data.h"
#include "Classes/lib/game.h"
#include "Classes/lib/property.h"
#include "Classes/net/serializable.h"
#include "Classes/pets/pet_prop_plus.h"
#include "Classes/world/objects/cooldowns.h"

class Gear;
class QZPetEquipItem;

/// The saved data of a pet, except for its gear.
struct PetProgress {
  static const Fields<PetProgress>& fields();
  void finish(const Json::Value& row, Problems& problems);
  using Number = QZCookedNum<float> PetProgress::*;

  QZCookedNum<unsigned> id;      ///< id of its record
  QZCookedNum<unsigned> number;  ///< unique among all pets that this player has ever had
  QZCookedNum<int> level = 1, exp;
  QZCookedNum<float> baseHp, baseMp, baseStr, baseDef;              ///< picked at random at the pet's birth
  QZCookedNum<float> hpImprove, mpImprove, strImprove, defImprove;  ///< qualifications: the gain with each level
  QZCookedNum<float> comprehension, spiritPower, boneLevel;
  QZCookedNum<int> lifeTime, tameState;
  QZCookedNum<int> isElite, ferity = 1;
  std::vector<QZCookedNum<int>> skills, slots, passiveSkills;
  Json::Value unread;
};

/// The body of a Pet on a map. It is notified when the pet changes. QZPetObject is one.
class PetBody : public virtual Watchable {
 public:
  enum News {
    NewLevel,
    NewExp,
    NewAttributes,
    Cured  ///< full HP and MP
  };
  virtual void petChanged(News /*news*/) {}
  virtual float getHPLeft() const = 0;
  virtual float getMPLeft() const = 0;
  virtual void recover(float hp, float mp) = 0;
};

/// A pet independent of any map: attributes, level and stage, skills and gear. The player's pets are saved. On a map or
/// in a town, a PetBody acts for it. When it evolves, the object stays the same and posts QZ_EVENT_PET_LIST_CHANGED, so
/// that others replace its body.
///   pet.cpp          attributes, life points
///   pet_growth.cpp   birth, levels and stages
///   pet_skills.cpp   learning skills
///   pet_gear.cpp     gear, and the pills in its star slots
///   pet_save.cpp     saved data
class Pet final : public Object, public QZSerializableObj {
 public:
  enum TameState : int {
    WILD = 0,
    FIGHTING = 1,  ///< fights beside the hero; at most one of the player's pets
    RESTING = 2,
    BADLY_HURT = 3,  ///< healed by a pill, or after the fight
    DEAD = 4         ///< has no life points left
  };
  static constexpr int MAX_LEVEL = 75, MAX_LIFE = 100, SLOTS = 9, PILLS_OF_A_TYPE = 2;
  static constexpr int LAST_STAGE = 4, LEVEL_OF_LAST_STAGE = 60;  ///< reached with pills

  /// Creates a pet without attributes: `firstInit` picks them at random. Returns null if there is no such kind.
  static Pet* create(unsigned id) { return make<Pet>(id); }
  /// Returns null if the data can't be read or the kind is unknown.
  static Pet* createFromJson(const Json::Value& json) { return make<Pet>(json); }
  bool init(unsigned id);
  bool init(const Json::Value& json);
  /// Creates an equal pet, for skills that create copies.
  Pet* copy() const;
  /// Returns a function that restores the current state.
  std::function<void()> wayBack();

  const QZPetData& getData() const { return *data_; }
  int getPetID() const { return static_cast<int>(progress_.id); }
  unsigned getStage() const { return data_->stage; }
  const std::string& getName() const { return data_->name; }
  /// The pet's id in requests and replies. It doesn't depend on the order of the list. 0 for a wild pet.
  unsigned getNumber() const { return progress_.number; }
  void setNumber(unsigned number) { progress_.number = number; }
  QZ_PROPERTY(Weak<PetBody>, getBody, setBody);
  /// False for a wild pet, which can be caught.
  bool isOwned() const { return progress_.ferity != 0; }
  void beCatched();

  // --- HP, MP and life points
  TameState getTameState() const { return static_cast<TameState>(progress_.tameState.raw()); }
  void setTameState(TameState state) { progress_.tameState = state; }
  int getLifeTime() const { return progress_.lifeTime; }
  void increaseLife(int more);
  /// The current values; if the pet has a body, those of the body.
  float getHP() const { return getBody() ? getBody()->getHPLeft() : hp_.raw(); }
  float getMP() const { return getBody() ? getBody()->getMPLeft() : mp_.raw(); }
  /// A body that leaves the map stores its state here, so that a rest during a fight doesn't heal the pet.
  void rest(float hp, float mp, const Cooldowns& cooldowns);
  const Cooldowns& getCooldowns() const { return cooldowns_; }
  void recover();  ///< restores all HP and MP
  bool isHurt() const { return getTameState() == BADLY_HURT || getTameState() == DEAD; }

  // --- Level and experience
  int getLevel() const { return progress_.level; }
  /// Sets the level. The pet may evolve and learn skills, but a wild pet doesn't go beyond stage 2.
  void setLevel(int level);
  int getEXP() const { return progress_.exp; }
  long long getEXPBase() const;  ///< experience needed for the next level
  void setEXP(long long exp);
  void increaseEXP(long long more);

  // --- Birth and growth
  void firstInit(bool elite);
  bool isBorn() const { return progress_.baseHp > 0; }
  bool getIsElite() const { return progress_.isElite != 0; }
  /// Makes the next pet that is born in stage 1 an elite one. A tutorial promises this.
  static void promiseElite();
  /// Creates an elite pet with the best qualifications of its kind and all skills, for use as an enemy.
  static Pet* createPerfectPet(unsigned id, int level);
  /// Returns the id of another stage of the family; 0 if the family begins later. Only valid up to the family's last
  /// stage.
  unsigned getStageID(unsigned stage) const;
  enum Evolution : int {
    LEVEL_TOO_LOW = 0,
    NO_PILLS = 1,
    STAGE_TOO_LOW = 2,
    NEVER = 3,
    EVOLVED = 5  ///< the pills are now in its slots
  };
  Evolution superEvolution(const std::vector<int>& pills);
  /// Lets the pet start again as an elite one: in the first stage, or, if it has reached the last one, at the beginning
  /// of that.
  void rebirth();

  // --- Own attributes
  // Qualifications: what each level adds. The highest possible values include the pills in its slots.
  float getHPQualifications() const { return progress_.hpImprove; }
  float getMPQualifications() const { return progress_.mpImprove; }
  float getStrQualifications() const { return progress_.strImprove; }
  float getDefQualifications() const { return progress_.defImprove; }
  float getMaxHPQualifications() const { return getHighest(&PetProgress::hpImprove); }
  float getMaxMPQualifications() const { return getHighest(&PetProgress::mpImprove); }
  float getMaxStrQualifications() const { return getHighest(&PetProgress::strImprove); }
  float getMaxDefQualifications() const { return getHighest(&PetProgress::defImprove); }
  bool isAllQualificationsReachMax() const;
  float getComprehension() const { return progress_.comprehension; }
  float getSpiritPower() const { return progress_.spiritPower; }
  float getBoneLevel() const { return progress_.boneLevel; }
  float getMaxComprehension() const { return getHighest(&PetProgress::comprehension); }
  float getMaxSpiritPower() const { return getHighest(&PetProgress::spiritPower); }
  float getMaxBoneLevel() const { return getHighest(&PetProgress::boneLevel); }
  void resetSpecialAttribute();  ///< picks new random values for comprehension, spirit power and bone level
  int calculateFightPower() const;

  // --- Attributes with all bonuses except buffs
  float getSumHPBase() const { return base_.hp + gain(&PetPropPlus::hp); }
  float getSumMPBase() const { return base_.mp + gain(&PetPropPlus::mp); }
  float getSumStr() const { return base_.str + gain(&PetPropPlus::str); }
  float getSumDef() const { return base_.def + gain(&PetPropPlus::def); }
  float getSumHpBaseWithSkillAndEquip() const { return base_.hp + bySkills_.hp + byGear_.hp; }
  float getSumStrWithSkillAndEquip() const { return base_.str + bySkills_.str + byGear_.str; }
  /// Bonuses from gear, skills, suit and passive skills.
  float gain(PetPropPlus::Bonus one) const { return byGear_.*one + bySkills_.*one + bySuit_.*one + byPassives_.*one; }

  // --- Skills. The basic attack of its family is always among them.
  const std::vector<QZCookedNum<int>>& getLearnedSkill() const { return progress_.skills; }
  bool isSkillHasLearned(int id) const;
  void learnSkill(int id);
  void resetSkill();
  void learnAllSkills();
  static bool isCommonSkill(int id) { return id % 1000 == 0; }  ///< the basic attack, which boards don't list
  /// Two skills that work when the pet is hit: it may strike back, and it takes only half of the damage.
  enum : int { STRIKES_BACK = 200504, SUFFERS_HALF = 200505 };
  /// Returns the value of a buff or attribute skill for this pet; 0 if it hasn't learned it.
  float getSkillEffectValueByID(int id) const;
  float getBuffSkillDurationByID(int id) const;  ///< in seconds; -1 for other skills

  // Passive skills come from books. A pet can have one of each type, and at most four.
  const std::vector<QZCookedNum<int>>& getLearnedPassiveSkill() const { return progress_.passiveSkills; }
  /// Returns whether a passive skill may still be triggered. Some have a limit for each fight.
  bool hasPassiveSkillLeft(const QZPetSkillData& skill) const;
  void countPassiveSkill(const QZPetSkillData& skill) { ++passivesUsed_[skill.id]; }
  void resetPassiveSkillCount() { passivesUsed_.clear(); }
  bool canLearnPassiveSkill(int id, std::string* why) const;
  /// Learns a passive skill, which may replace a random other one. `text` is the message for the player.
  bool learnPassiveSkill(int id, std::string* text);

  // --- Gear: one piece of each type
  const std::vector<Ref<QZPetEquipItem>>& getPetEquips() const { return gear_; }
  QZPetEquipItem* getEquipItemByType(int type) const;
  /// Equips a piece, which is only possible in the last stage. The replaced piece returns to the bag.
  bool equipEightDiagrams(QZPetEquipItem* piece);
  /// Call this when the pet's gear was improved.
  void refreshEquipPropertiesToPet() { refresh(); }
  bool isEquipsMakeUpASuit() const;
  int getSuitGrade() const;
  int countOfGrade(int grade) const;  ///< number of pieces of at least this grade
  /// Returns the bonus of a suit in percent.
  static int getSuitBenefitRateBySuitGrade(std::string_view attribute, int grade);

  // --- Star slots for pills, which raise its highest possible attributes
  enum Slot : int { CLOSED = 0, OPEN = 1 };  ///< larger values: the pill in the slot
  int getTrionesSlotState(int slot) const;   ///< -1: there is no such slot
  void openTrionesSlot(int slot);
  /// Puts a pill into a slot. The previous pill returns to the bag.
  bool feedPillToPet(int pill, int slot, std::string* why);

  // --- Saved data
  Json::Value serializedJsonValue() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override;

  // --- Public API, unused in this repository
  float getMinComprehension() const { return getLowest(&PetProgress::comprehension); }
  float getMinSpiritPower() const { return getLowest(&PetProgress::spiritPower); }
  float getMinBoneLevel() const { return getLowest(&PetProgress::boneLevel); }

 private:
  // pet.cpp
  void tell(PetBody::News news) const;
  void refresh();  ///< call this when one of its own values has changed
  void refreshSums();

  // pet_growth.cpp
  bool become(unsigned id);
  void refreshKind();
  bool evolve();
  void changeLevel(int level);
  void drawAttributes();
  void growOnRebirth();
  float getHighest(PetProgress::Number number) const;
  float getLowest(PetProgress::Number number) const;
  void cutToHighest();

  // pet_skills.cpp
  void learnOnTheWay(int from, int to);
  void forgetSkillsOfOthers();  ///< skills of other kinds
  void learnOwnSkill();
  void learnCommonSkill();
  bool hasRoomForSkill() const { return static_cast<float>(progress_.skills.size()) <= progress_.comprehension; }
  void addSkills();
  void addPassiveSkills();
  void takeOnce(unsigned effect, float value);

  // pet_gear.cpp
  void addGear();
  void addSuitBenefits();
  float getPillBonus(QZCookedNum<float> QZPetPillData::*one) const;
  float getPillBonus(QZCookedNum<int> QZPetPillData::*one) const;

  struct Own {
    QZCookedNum<float> hp, mp, str, def;
  };

  Ref<const QZPetData> data_;
  PetProgress progress_;
  Own base_;  // attributes at its level
  PetPropPlus byGear_, bySkills_, bySuit_, byPassives_;
  std::vector<Ref<QZPetEquipItem>> gear_;
  std::vector<Json::Value> unreadGear_;  // gear that this version doesn't know, kept as JSON for the next save
  QZCookedNum<float> hp_, mp_;
  Cooldowns cooldowns_;
  std::map<unsigned, int> passivesUsed_;  // since the last recovery
};
