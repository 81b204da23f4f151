#pragma once
#include <iterator>

/// What keeps the player from doing something, and what he reads then. Its refusals are a table; the first that applies
/// counts:
///   const Refusal<QZItem*> kRefusals[] = {{[](QZItem* piece) { return !piece; }, "请选择装备 "}, …};
///   if (const char* why = refusalOf(kRefusals, piece)) return why;
template <class... About>
struct Refusal {
  bool (*applies)(About... about);
  const char* text;
};

/// Null when nothing does.
template <size_t count, class... About>
const char* refusalOf(const Refusal<About...> (&table)[count], std::type_identity_t<About>... about) {
  for (const auto& refusal : table)
    if (refusal.applies(about...)) return refusal.text;
  return nullptr;
}
