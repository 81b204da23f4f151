#pragma once
#include <vector>

#include "Classes/items/gear/gear.h"

class QZEquipData;

/// A piece of a hero's gear, such as a weapon, a wing, karma or an artifact's core.
class QZEquipItem : public Gear {
 public:
  /// The slot of a piece: the record's "equip_type".
  enum EQUIP_TYPE : int {
    WEAPON = 0,
    ARMOR = 1,
    ACCESSORY = 2,
    MAGIC_WEAPON = 3,
    FASHION = 4,
    WING = 5,
    KARMA_FIRST = 6,
    KARMA_LAST = 11,
    ARTIFACT_CORE = 12,
    EQUIP_TYPE_COUNT
  };

  /// A hole for an aura ball.
  struct AuraBallInfo {
    enum SlotState : int { Locked = -1, Openable = 0, Open = 1 };  ///< higher values: the id of the ball in it

    QZCookedNum<int> state = Locked, level, limitBroken;

    int getSlotState() const { return state; }
    int getAuraBallLevel() const { return level; }
    int getLevelLimitBroken() const { return limitBroken; }
    bool isFilled() const { return state > Open; }
    /// Returns the id of the ball that the player gets back. A ball whose limit was broken has another id.
    int getAuraBallIDAfterUnloaded() const;
  };
  static constexpr size_t kAuraSlots = 4;
  using AuraSlots = std::array<AuraBallInfo, kAuraSlots>;

  bool init(const QZObjData* data, unsigned itemId, Values values) override;

  const QZEquipData* getEquipData() const;
  int getEquipType() const;
  bool isMagicWeapon() const { return getEquipType() == MAGIC_WEAPON; }
  bool isKarma() const { return KARMA_FIRST <= getEquipType() && getEquipType() <= KARMA_LAST; }

  // --- Bonuses; ATTRIBUTE_NOT_SET if there is none
  QZItemAttributes* getAuraPlus() { return &from(fromAuraBalls); }
  QZItemAttributes* getPrayPlus() { return &from(fromPrayer); }
  QZItemAttributes* getGradePlus() { return &from(fromGrade); }
  QZItemAttributes* getUnsavedPrayPlus() { return &from(fromNewPrayer); }
  float getAttributeByEnhanced(std::string_view key) const { return from(fromEnhancing).getAttribute(key); }
  float getAttributeByAuraBoosted(std::string_view key) const { return from(fromAuraBalls).getAttribute(key); }
  float getAttributeByGrade(std::string_view key) const { return from(fromGrade).getAttribute(key); }
  float getAttributeByPray(std::string_view key, bool unsaved = false) const {
    return from(unsaved ? fromNewPrayer : fromPrayer).getAttribute(key);
  }
  float getAttributeExceptAuraBoosted(std::string_view key) const {
    return sum(key, kCounting & ~(1u << fromAuraBalls));
  }
  /// Returns 0 if the piece lacks the attribute.
  float getAttributeExceptEnhanced(std::string_view key) const {
    return valueOr(sum(key, kCounting & ~(1u << fromEnhancing)));
  }

  // --- Aura balls
  AuraSlots& getAuraSlots() { return slots_; }
  const AuraSlots& getAuraSlots() const { return slots_; }
  bool hasAnyAvailableAuraSlot() const { return getEquipType() <= ARMOR && slots_[0].state != AuraBallInfo::Locked; }

  // --- Prayers at the guild's altar
  /// Returns whether there is a new result that the player hasn't accepted yet.
  bool hasUnsavedAttributeByPray() const { return !from(fromPrayer).isEqualTo(from(fromNewPrayer)); }
  bool deserializeParyPlusFromJsonValue(const Json::Value& json);

  /// Copies the attributes, multiplied by `factor`, and the aura balls to another piece.
  void copyAttribute(QZEquipItem* item, float factor) const;
  QZEquipItem* clone() const override;
  std::function<void()> wayBack() override;

  /// Returns the id of the record whose looks the piece has.
  static unsigned getRealPreviewID(const QZEquipData* data);
  unsigned getRealPreviewID() const { return getRealPreviewID(getEquipData()); }

  /// Gives a magic weapon new random elements.
  void setFiveElementAttributes();

  Json::Value serializedJsonValue() const override;
  Json::Value serializedJsonValueWithPrayAttributes() const override;
  bool deserializeFromJsonValue(const Json::Value& json) override;

 private:
  void initAttributes(Values values) override;
  float getHighest(std::string_view key) const override;
  void initMagicWeapon();
  void initKarma(Values values);
  void readOwnAttributes(const Json::Value& json) override;
  int readEnhancement(const Json::Value& json) const override;
  void readAuraSlots(const Json::Value& json);
  void mendOldSave();
  AuraBallInfo freshSlot(size_t index) const;

  AuraSlots slots_;
};
