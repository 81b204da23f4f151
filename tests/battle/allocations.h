#pragma once
#include <cstddef>
#include <stdexcept>

/// A function of the address sanitizer. Declared here, since not every compiler has a header for it.
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*allocated)(const volatile void*, size_t),
                                                         void (*freed)(const volatile void*));

/// Returns how often this thread has allocated memory since the first call.
inline size_t countAllocations() {
  static thread_local size_t count;
  static const bool listening = __sanitizer_install_malloc_and_free_hooks([](const volatile void*, size_t) { ++count; },
                                                                          [](const volatile void*) {}) > 0;
  if (!listening) throw std::logic_error("nobody tells of allocations");
  return count;
}
