#pragma once
#include <json/value.h>

/// What writes itself as JSON and reads itself from it.
class QZSerializableObj {
 public:
  virtual ~QZSerializableObj() = default;
  virtual Json::Value serializedJsonValue() const { return {}; }
  /// False when the value can't be this kind of object.
  virtual bool deserializeFromJsonValue(const Json::Value&) { return false; }
  virtual bool isValidData(const Json::Value&) const { return false; }
};

/// One that `make` can create from its JSON.
class QZSerializableJson : public QZSerializableObj {
 public:
  virtual bool init(const Json::Value& json) { return deserializeFromJsonValue(json); }
};
