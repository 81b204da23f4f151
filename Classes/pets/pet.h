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

/// What is saved of a pet, but for what it wears.
struct PetProgress {
  static const Fields<PetProgress>& fields();
  void finish(const Json::Value& row, Problems& problems);
  using Number = QZCookedNum<float> PetProgress::*;

  QZCookedNum<unsigned> id;      ///< of its record
  QZCookedNum<unsigned> number;  ///< its own: no other pet of its player's has or had it
  QZCookedNum<int> level = 1, exp;
  QZCookedNum<float> baseHp, baseMp, baseStr, baseDef;              ///< drawn at its birth
  QZCookedNum<float> hpImprove, mpImprove, strImprove, defImprove;  ///< its qualifications: what each level adds
  QZCookedNum<float> comprehension, spiritPower, boneLevel;
  QZCookedNum<int> lifeTime, tameState;
  QZCookedNum<int> isElite, ferity = 1;
  std::vector<QZCookedNum<int>> skills, slots, passiveSkills;
  Json::Value unread;
};

/// A pet on a map: it shows what becomes of the pet that it is. QZPetObject is one.
class PetBody : public virtual Watchable {
 public:
  enum News {
    NewLevel,
    NewExp,
    NewAttributes,
    Cured  ///< as if unhurt
  };
  virtual void petChanged(News /*news*/) {}
  /// What it has left.
  virtual float getHPLeft() const = 0;
  virtual float getMPLeft() const = 0;
  virtual void recover(float hp, float mp) = 0;
};

/// A pet wherever it is: its numbers, its level and stage, what it has learnt and wears. The player's are saved; on a
/// map or in a town a PetBody acts for it. One that changes its kind stays itself: it posts QZ_EVENT_PET_LIST_CHANGED,
/// and whoever shows its body puts another one in its place.
///   pet.cpp          its sums, its life
///   pet_growth.cpp   how it is born and grows, from stage to stage
///   pet_skills.cpp   what it learns
///   pet_gear.cpp     what it wears, and the pills in its seven stars
///   pet_save.cpp     how it is saved
class Pet final : public Object, public QZSerializableObj {
 public:
  enum TameState : int {
    WILD = 0,
    FIGHTING = 1,  ///< beside the hero; of the player's pets one at most
    RESTING = 2,
    BADLY_HURT = 3,  ///< a pill cures it, or the next town
    DEAD = 4         ///< its life is used up
  };
  static constexpr int MAX_LEVEL = 75, MAX_LIFE = 100, SLOTS = 9, PILLS_OF_A_TYPE = 2;
  static constexpr int LAST_STAGE = 4, LEVEL_OF_LAST_STAGE = 60;  ///< which pills lead to

  /// One that isn't born yet: `firstInit` draws what it is. Null when there is no such kind.
  static Pet* create(unsigned id) { return make<Pet>(id); }
  /// Null when its data can't be read, or its kind isn't known.
  static Pet* createFromJson(const Json::Value& json) { return make<Pet>(json); }
  bool init(unsigned id);
  bool init(const Json::Value& json);
  /// The same once more, for a skill that makes copies.
  Pet* copy() const;
  /// Makes it again what it is now.
  std::function<void()> wayBack();

  const QZPetData& getData() const { return *data_; }
  int getPetID() const { return static_cast<int>(progress_.id); }
  unsigned getStage() const { return data_->stage; }
  const std::string& getName() const { return data_->name; }
  /// What requests and their answers know it by, whatever place in the list it has by then. 0 for a wild one.
  unsigned getNumber() const { return progress_.number; }
  void setNumber(unsigned number) { progress_.number = number; }
  QZ_PROPERTY(Weak<PetBody>, getBody, setBody);
  /// It belongs to a player; a wild one may be caught.
  bool isOwned() const { return progress_.ferity != 0; }
  void beCatched();

  // --- Its life
  TameState getTameState() const { return static_cast<TameState>(progress_.tameState.raw()); }
  void setTameState(TameState state) { progress_.tameState = state; }
  int getLifeTime() const { return progress_.lifeTime; }
  void increaseLife(int more);
  /// What it has left; its body knows, as long as it has one.
  float getHP() const { return getBody() ? getBody()->getHPLeft() : hp_.raw(); }
  float getMP() const { return getBody() ? getBody()->getMPLeft() : mp_.raw(); }
  /// A body that leaves keeps here how the pet goes on: who rests in a fight isn't healed by it.
  void rest(float hp, float mp, const Cooldowns& cooldowns);
  const Cooldowns& getCooldowns() const { return cooldowns_; }
  void recover();  ///< it has all its HP and MP again
  bool isHurt() const { return getTameState() == BADLY_HURT || getTameState() == DEAD; }

  // --- Level and experience
  int getLevel() const { return progress_.level; }
  /// It may evolve, and learns on its way. A wild one goes as far as stage 2.
  void setLevel(int level);
  int getEXP() const { return progress_.exp; }
  long long getEXPBase() const;  ///< what the level takes
  void setEXP(long long exp);
  void increaseEXP(long long more);

  // --- From its birth on
  void firstInit(bool elite);
  bool isBorn() const { return progress_.baseHp > 0; }
  bool getIsElite() const { return progress_.isElite != 0; }
  /// The next one that is born in stage 1 will be elite. For a lesson that promises so.
  static void promiseElite();
  /// With all that its kind may have, for those who are sent against the player.
  static Pet* createPerfectPet(unsigned id, int level);
  /// Of the whole chain; 0 when nobody has that stage.
  unsigned getStageID(unsigned stage) const;
  enum Evolution : int {
    LEVEL_TOO_LOW = 0,
    NO_PILLS = 1,
    STAGE_TOO_LOW = 2,
    NEVER = 3,
    EVOLVED = 5  ///< the pills are in its slots now
  };
  Evolution superEvolution(const std::vector<int>& pills);
  /// Elite, and from its first stage on; or once more in its last one, if it had got there.
  void rebirth();

  // --- What it has of its own
  // Qualifications: what each level adds. The highest count the pills in its slots.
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
  void resetSpecialAttribute();  ///< draws comprehension, spirit power and bone level anew
  int calculateFightPower() const;

  // --- With all that it gains, but for buffs
  float getSumHPBase() const { return base_.hp + gain(&PetPropPlus::hp); }
  float getSumMPBase() const { return base_.mp + gain(&PetPropPlus::mp); }
  float getSumStr() const { return base_.str + gain(&PetPropPlus::str); }
  float getSumDef() const { return base_.def + gain(&PetPropPlus::def); }
  float getSumHpBaseWithSkillAndEquip() const { return base_.hp + bySkills_.hp + byGear_.hp; }
  float getSumStrWithSkillAndEquip() const { return base_.str + bySkills_.str + byGear_.str; }
  /// Those that it has only from elsewhere.
  float gain(PetPropPlus::Bonus one) const { return byGear_.*one + bySkills_.*one + bySuit_.*one + byPassives_.*one; }

  // --- Skills. The first that its kind is born with is always among them.
  const std::vector<QZCookedNum<int>>& getLearnedSkill() const { return progress_.skills; }
  bool isSkillHasLearned(int id) const;
  void learnSkill(int id);
  void resetSkill();
  void learnAllSkills();
  static bool isCommonSkill(int id) { return id % 1000 == 0; }  ///< boards don't list it
  /// Two of them work on the blows that it takes.
  enum : int { STRIKES_BACK = 200504, SUFFERS_HALF = 200505 };
  /// What a buff or attribute skill is worth to this pet; 0 for one that it hasn't learnt.
  float getSkillEffectValueByID(int id) const;
  float getBuffSkillDurationByID(int id) const;  ///< seconds; -1 for other skills

  // Passive ones come from books. Of each type it has one, and four at most.
  const std::vector<QZCookedNum<int>>& getLearnedPassiveSkill() const { return progress_.passiveSkills; }
  /// Some work only so many times in a fight.
  bool hasPassiveSkillLeft(const QZPetSkillData& skill) const;
  void countPassiveSkill(const QZPetSkillData& skill) { ++passivesUsed_[skill.id]; }
  void resetPassiveSkillCount() { passivesUsed_.clear(); }
  bool canLearnPassiveSkill(int id, std::string* why) const;
  /// By chance it takes the place of another one. `text` is for the player.
  bool learnPassiveSkill(int id, std::string* text);

  // --- What it wears: one piece of each type
  const std::vector<Ref<QZPetEquipItem>>& getPetEquips() const { return gear_; }
  QZPetEquipItem* getEquipItemByType(int type) const;
  /// Only in its last stage. What it wore there comes back into the bag.
  bool equipEightDiagrams(QZPetEquipItem* piece);
  /// What it wears has been improved.
  void refreshEquipPropertiesToPet() { refresh(); }
  bool isEquipsMakeUpASuit() const;
  int getSuitGrade() const;
  int countOfGrade(int grade) const;  ///< pieces of that degree at least
  /// Percent.
  static int getSuitBenefitRateBySuitGrade(std::string_view attribute, int grade);

  // --- Its seven stars: slots for pills, which raise what it may reach
  enum Slot : int { CLOSED = 0, OPEN = 1 };  ///< above: the pill in it
  int getTrionesSlotState(int slot) const;   ///< -1 = there is none
  void openTrionesSlot(int slot);
  /// What was there comes back into the bag.
  bool feedPillToPet(int pill, int slot, std::string* why);

  // --- Saved in the list of its player's pets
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
  void refresh();  ///< something that it has of its own has changed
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
  void forgetSkillsOfOthers();  ///< of another kind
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
  Own base_;  // what follows from its level
  PetPropPlus byGear_, bySkills_, bySuit_, byPassives_;
  std::vector<Ref<QZPetEquipItem>> gear_;
  std::vector<Json::Value> unreadGear_;  // that this game doesn't know: it goes back as it came
  QZCookedNum<float> hp_, mp_;
  Cooldowns cooldowns_;
  std::map<unsigned, int> passivesUsed_;  // since it recovered
};
