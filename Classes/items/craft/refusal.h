#pragma once
#include <iterator>

/// A condition under which the player can't do something, and the message for it. They form a table, in which the first
/// one that applies counts:
///   const Refusal<QZItem*> kRefusals[] = {{[](QZItem* piece) { return !piece; }, "请选择装备 "}, …};
///   if (const char* why = refusalOf(kRefusals, piece)) return why;
template <class... About>
struct Refusal {
  bool (*applies)(About... about);
  const char* text;
};

/// Returns the first message that applies, or null.
template <size_t count, class... About>
const char* refusalOf(const Refusal<About...> (&table)[count], std::type_identity_t<About>... about) {
  for (const auto& refusal : table)
    if (refusal.applies(about...)) return refusal.text;
  return nullptr;
}
