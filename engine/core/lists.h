#pragma once
#include <algorithm>
#include <vector>

#include "engine/core/handles.h"

/// A list of counted objects is a std::vector<Ref<T>>, a dictionary a std::map of them. What they
/// lack stands here: search goes by the members' own equality, removal by identity.
namespace engine {

constexpr size_t kNowhere = static_cast<size_t>(-1);

template <class T>
size_t indexOf(const std::vector<Ref<T>>& list, const Object* wanted) {
  for (size_t i = 0; i < list.size(); ++i)
    if (list[i]->isEqual(wanted)) return i;
  return kNowhere;
}

template <class T>
bool contains(const std::vector<Ref<T>>& list, const Object* wanted) {
  return indexOf(list, wanted) != kNowhere;
}

/// Takes out this very object once; answers whether it was there.
template <class T>
bool removeFrom(std::vector<Ref<T>>& list, const Object* object) {
  auto at = std::find_if(list.begin(), list.end(), [&](const Ref<T>& member) { return member.get() == object; });
  if (at == list.end()) return false;
  Ref<T> last = std::move(*at);  // it may die only when the list is whole again
  list.erase(at);
  return true;
}

}  // namespace engine
