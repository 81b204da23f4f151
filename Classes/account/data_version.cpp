/*
 * Converts between dotted text and three numbers, so that 4.10.0 ranks above 4.9.0.
 */
#include "Classes/account/data_version.h"

#include <cstdlib>
#include <cstring>

void DATA_VERSION::set(const char* text) {
  if (!text) return;
  // When no dot is left, the rest reads as 0: "4.8" gives 4, 8, 0.
  for (int* number : {&major_, &minor_, &patch_}) {
    *number = std::atoi(text);
    const char* dot = std::strchr(text, '.');
    text = dot ? dot + 1 : "";
  }
}

std::string DATA_VERSION::getText() const {
  return std::to_string(major_) + '.' + std::to_string(minor_) + '.' + std::to_string(patch_);
}
