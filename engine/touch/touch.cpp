/*
 * Hit-tests a finger in the node's own coordinates, so a rotated or scaled node needs no special
 * case.
 */
#include "engine/touch/touch.h"

namespace engine {

bool Touch::isOn(const Node& node) const {
  const Transform place = node.getWorldTransform();
  // A determinant of zero, as with a scale of 0, means that the transform has no inverse.
  const bool flat = place.a * place.d == place.b * place.c;
  return !flat && Rect({}, node.getContentSize()).contains(place.inverse()(place_)) && !node.isCutOffAt(place_);
}

}  // namespace engine
