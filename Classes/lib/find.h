#pragma once
#include <algorithm>
#include <functional>

// Somebody in a list, or null when he isn't there. Where it holds handles, whom that handle holds.

template <class List, class Fits>
auto* findIf(List& list, Fits fits) {
  const auto at = std::ranges::find_if(list, fits);
  const bool isThere = at != std::ranges::end(list);
  if constexpr (requires { at->get(); })
    return isThere ? at->get() : nullptr;
  else
    return isThere ? &*at : nullptr;
}

///   return findBy(campaigns_, type, &Info::type);
template <class List, class Key, class Part>
auto* findBy(List& list, const Key& key, Part part) {
  return findIf(list, [&](const auto& one) { return std::invoke(part, one) == key; });
}
