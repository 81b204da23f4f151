#pragma once
#include <algorithm>
#include <span>
#include <stdexcept>

#include "tools/contentpack/art/creatures/plans/plans.h"

namespace art {

/// A creature without limbs, drawn as a whole.
struct Form {
  std::string_view name;
  void (*draw)(const Pen& pen, const Dress& dress);
  Rect room;
  Point eye{};  ///< position of its glow
};

/// Throws if no form has this name.
inline const Form& formCalled(const std::string& name, std::span<const Form> forms) {
  const auto at = std::find_if(forms.begin(), forms.end(), [&](const Form& form) { return form.name == name; });
  if (at == forms.end()) throw std::runtime_error("there is no form " + name);
  return *at;
}

}  // namespace art
