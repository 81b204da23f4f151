#pragma once
#include <json/value.h>

/// Interface for objects that can be saved as JSON.
class QZSerializableObj {
 public:
  virtual ~QZSerializableObj() = default;
  virtual Json::Value serializedJsonValue() const { return {}; }
  /// Reads the object from JSON. Returns false if the JSON doesn't describe such an object.
  virtual bool deserializeFromJsonValue(const Json::Value&) { return false; }
  virtual bool isValidData(const Json::Value&) const { return false; }
};

/// A serializable object that `make` can create from JSON.
class QZSerializableJson : public QZSerializableObj {
 public:
  virtual bool init(const Json::Value& json) { return deserializeFromJsonValue(json); }
};
