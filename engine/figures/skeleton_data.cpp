/*
 * Turns bone places into transforms and finds the parts of a skeleton by name.
 */
#include "engine/figures/skeleton_data.h"

namespace engine {
namespace {

// Returns the first match if a name occurs twice.
template <class T>
int indexByName(const std::vector<T>& list, std::string_view name) {
  for (size_t i = 0; i < list.size(); ++i)
    if (list[i].name == name) return static_cast<int>(i);
  return SkeletonData::kNone;
}

}  // namespace

Transform BonePlace::transform() const {
  const Point way = Point::direction(rotation);
  // Scale acts along the bone's own axes, before the rotation.
  return {way.x * scale.x, way.y * scale.x, -way.y * scale.y, way.x * scale.y, position.x, position.y};
}

int SkeletonData::findBone(std::string_view name) const { return indexByName(bones, name); }
int SkeletonData::findSlot(std::string_view name) const { return indexByName(slots, name); }
int SkeletonData::findSkin(std::string_view name) const { return indexByName(skins, name); }

const SkeletonData::Animation* SkeletonData::findAnimation(std::string_view name) const {
  // The result points into the map, so it is valid only while that animation stays there.
  auto at = animations.find(name);
  return at == animations.end() ? nullptr : &at->second;
}

}  // namespace engine
