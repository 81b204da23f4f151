#pragma once
#include <algorithm>
#include <functional>

/// Returns the address of an entry, or of the object that it holds if the entry is a handle.
template <class Entry>
auto* heldBy(Entry& entry) {
  if constexpr (requires { entry.get(); })
    return entry.get();
  else
    return &entry;
}

template <class List, class Fits>
auto findIf(List&& list, Fits fits) {
  const auto at = std::ranges::find_if(list, fits);
  return at == std::ranges::end(list) ? nullptr : heldBy(*at);
}

/// Returns the first entry whose member has this value, or null:
///   return findBy(campaigns_, type, &Info::type);
template <class List, class Key, class Part>
auto findBy(List&& list, const Key& key, Part part) {
  return findIf(list, [&](const auto& one) { return std::invoke(part, one) == key; });
}

/// Returns the value of a key in a map, or null.
template <class Map, class Key>
auto findAt(Map&& map, const Key& key) {
  const auto at = map.find(key);
  return at == map.end() ? nullptr : heldBy(at->second);
}
