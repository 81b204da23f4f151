#pragma once
#include "Classes/items/artifact/artifact_obj.h"

/// An artifact as an item, to show it to other players. Its values don't change afterwards.
class QZArtifactItem final : public QZItem {
 public:
  /// Returns null if `artifact` is null.
  static QZArtifactItem* create(QZArtifactObj* artifact);
  bool init(const QZObjData* data, unsigned itemId, Values values) override;

  QZArtifactObj& getArtifact() const { return *artifact_; }

  Json::Value serializedJsonValue() const override { return artifact_->serializedJsonValueWithCore(); }
  bool deserializeFromJsonValue(const Json::Value& json) override;
  bool isValidData(const Json::Value& json) const override { return artifact_->isValidData(json); }

 private:
  void show(QZArtifactObj* artifact);

  Ref<QZArtifactObj> artifact_;
};
