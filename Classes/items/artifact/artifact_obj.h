#pragma once
#include "Classes/data/items/equip_data.h"
#include "Classes/items/artifact/artifact_holder.h"
#include "Classes/items/item.h"

/// A hero's artifact. Fragments fill its five balls. When all are full, it can break out to its next level. Its core,
/// which the hero wears, determines its name, its looks and its first values.
class QZArtifactObj final : public Object, public QZSerializableObj {
 public:
  // RIDING_LEVEL and FLYING_LEVEL: from these levels on, the hero can ride the artifact, or fly on it
  static constexpr int MAX_LEVEL = 10, RIDING_LEVEL = 3, FLYING_LEVEL = 6;

  /// The sources of an attribute's value.
  enum ATTRIBUTE_TYPE : int {
    ARTIFACT_ATTR_EXP,         ///< the content of the ball
    ARTIFACT_ATTR_EXTRA,       ///< the sum of the bonuses of earlier levels
    ARTIFACT_ATTR_LIMIT,       ///< the capacity of the ball at this level
    ARTIFACT_ATTR_PAST_LIMITS  ///< the content at the end of earlier levels
  };
  /// The attributes with a ball.
  static constexpr std::array<const char*, 5> BALLS{HP, MP, STR, DEF, THOUGHT};

  /// Returns null if there is no record.
  static QZArtifactObj* create(const QZObjData* record);
  /// Returns null if the JSON has no artifact.
  static QZArtifactObj* create(const Json::Value& json);

  const QZArtifactData& getData() const { return *data_; }
  float getAttribute(std::string_view key, ATTRIBUTE_TYPE type) const;
  /// Returns the whole bonus for the hero, including that of the core.
  float getSumAttribute(std::string_view key) const;
  /// Sets the content of a ball, limited to its capacity.
  void setExp(std::string_view ball, float exp);

  int getArtifactLevel() const { return level_; }
  void setArtifactLevel(int level);
  void setHolder(ArtifactHolder* holder) { holder_ = holder; }

  /// Returns the core. Until one is set, it is of the lowest kind.
  QZItem* getCore() const;
  void setCore(QZItem* core);
  std::string getName() const;
  std::string getDesc() const;
  std::string getLevelName() const;  ///< "初灵三式"

  /// The core is only included for other players: the player's own is saved with the bag.
  Json::Value serializedJsonValue() const override;
  Json::Value serializedJsonValueWithCore() const;
  /// Balls without a value are read as full.
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override;

 private:
  void changed() const;

  Ref<const QZArtifactData> data_;
  QZCookedNum<int> level_ = 1;
  std::array<QZCookedNum<float>, BALLS.size()> exp_;
  mutable Ref<QZItem> core_;
  Weak<ArtifactHolder> holder_;
  Json::Value others_;  // saved values of newer versions of the game, which are written back
};
