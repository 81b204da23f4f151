#pragma once
#include <algorithm>
#include <vector>

#include "engine/core/handles.h"

/// Functions for lists of reference-counted objects (`std::vector<Ref<T>>`). Searches use `isEqual`, removal compares
/// identity.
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

/// Removes the first occurrence of this very object. Returns whether it was found.
template <class T>
bool removeFrom(std::vector<Ref<T>>& list, const Object* object) {
  auto at = std::find_if(list.begin(), list.end(), [&](const Ref<T>& member) { return member.get() == object; });
  if (at == list.end()) return false;
  Ref<T> last = std::move(*at);  // released last, since its destructor may use the list
  list.erase(at);
  return true;
}

}  // namespace engine
