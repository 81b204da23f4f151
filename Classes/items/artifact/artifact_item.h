#pragma once
#include "Classes/items/artifact/artifact_obj.h"

/// An artifact among items: what others see of it. Its values are those of the moment in which it was made.
class QZArtifactItem final : public QZItem {
 public:
  /// Null without one.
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
