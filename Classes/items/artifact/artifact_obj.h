#pragma once
#include "Classes/data/items/equip_data.h"
#include "Classes/items/artifact/artifact_holder.h"
#include "Classes/items/item.h"

/// A hero's artifact. He fills its five balls with fragments; when all are full, it breaks out to its next level. Name,
/// looks and first values come from its core, which he wears.
class QZArtifactObj final : public Object, public QZSerializableObj {
 public:
  static constexpr int MAX_LEVEL = 10, RIDING_LEVEL = 3, FLYING_LEVEL = 6;  // from these on it carries him

  /// Where a value comes from.
  enum ATTRIBUTE_TYPE : int {
    ARTIFACT_ATTR_EXP,         ///< what the ball holds
    ARTIFACT_ATTR_EXTRA,       ///< what it is given with each level
    ARTIFACT_ATTR_LIMIT,       ///< what the ball can hold at this level
    ARTIFACT_ATTR_PAST_LIMITS  ///< what it held at earlier levels
  };
  /// The attributes that have a ball each.
  static constexpr std::array<const char*, 5> BALLS{HP, MP, STR, DEF, THOUGHT};

  /// Null without a record.
  static QZArtifactObj* create(const QZObjData* record);
  /// Null when the JSON names no artifact.
  static QZArtifactObj* create(const Json::Value& json);

  const QZArtifactData& getData() const { return *data_; }
  float getAttribute(std::string_view key, ATTRIBUTE_TYPE type) const;
  /// All that it gives its hero of that attribute, with its core's.
  float getSumAttribute(std::string_view key) const;
  /// As much as fits into the ball.
  void setExp(std::string_view ball, float exp);

  int getArtifactLevel() const { return level_; }
  void setArtifactLevel(int level);
  void setHolder(ArtifactHolder* holder) { holder_ = holder; }

  /// The plainest one until it is given another.
  QZItem* getCore() const;
  void setCore(QZItem* core);
  std::string getName() const;
  std::string getDesc() const;
  std::string getLevelName() const;  ///< "初灵三式"

  /// With its core only where others see it: the player's lies in his bag.
  Json::Value serializedJsonValue() const override;
  Json::Value serializedJsonValueWithCore() const;
  /// What it doesn't say of a ball counts as full.
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override;

 private:
  void changed() const;

  Ref<const QZArtifactData> data_;
  QZCookedNum<int> level_ = 1;
  std::array<QZCookedNum<float>, BALLS.size()> exp_;
  mutable Ref<QZItem> core_;
  Weak<ArtifactHolder> holder_;
  Json::Value others_;  // what a newer game has saved with it
};
