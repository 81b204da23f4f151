#pragma once
#include "Classes/data/obj_data.h"
#include "Classes/lib/property.h"

/// The base class of all objects on a battle map, and of heroes, pets and portals in a town. Each one is created from a
/// record.
class QZObject : public Object {
 public:
  /// Returns false if `data` is null.
  bool init(const QZObjData* data) {
    if (data) setData(data);
    return data != nullptr;
  }
  /// Returns whether both objects were created from the same record.
  bool isEqual(const Object* other) const override {
    const auto* thing = dynamic_cast<const QZObject*>(other);
    return this == other || (thing && thing->getData() == getData());
  }

  QZ_PROPERTY(Ref<const QZObjData>, getData, setData);
  QZ_PROPERTY(int, getObjID, setObjID);  ///< public API, never set in this repository (net/object_ids.h)
};
