#pragma once
#include "Classes/data/obj_data.h"
#include "Classes/lib/property.h"

/// The root of all that lives on a battle map or in a town: a thing made from a record.
class QZObject : public Object {
 public:
  /// False without a record.
  bool init(const QZObjData* data) {
    if (data) setData(data);
    return data != nullptr;
  }
  /// Two things made from one record are equal, though not the same.
  bool isEqual(const Object* other) const override {
    const auto* thing = dynamic_cast<const QZObject*>(other);
    return this == other || (thing && thing->getData() == getData());
  }

  QZ_PROPERTY(Ref<const QZObjData>, getData, setData);
  QZ_PROPERTY(int, getObjID, setObjID);  ///< its number in a fight between several devices (net/object_ids.h)
};
