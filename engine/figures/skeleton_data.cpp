#include "engine/figures/skeleton_data.h"

#include <numbers>

namespace engine {
namespace {

template <class T>
int indexByName(const std::vector<T>& list, std::string_view name) {
  for (size_t i = 0; i < list.size(); ++i)
    if (list[i].name == name) return static_cast<int>(i);
  return SkeletonData::kNone;
}

}  // namespace

Transform BonePlace::transform() const {
  const float angle = -rotation * std::numbers::pi_v<float> / 180;
  const float sine = std::sin(angle), cosine = std::cos(angle);
  return {cosine * scale.x, sine * scale.x, -sine * scale.y, cosine * scale.y, position.x, position.y};
}

int SkeletonData::findBone(std::string_view name) const { return indexByName(bones, name); }
int SkeletonData::findSlot(std::string_view name) const { return indexByName(slots, name); }
int SkeletonData::findSkin(std::string_view name) const { return indexByName(skins, name); }

const SkeletonData::Animation* SkeletonData::findAnimation(std::string_view name) const {
  auto at = animations.find(name);
  return at == animations.end() ? nullptr : &at->second;
}

}  // namespace engine
