#pragma once
#include <string>

/// What QZJNI_EVENT_COPY_FILE_SUCCESSFUL brings, in a box.
struct CopiedFile {
  std::string name;
  int done = 0, total = 0;  ///< files so far, and in all
  bool operator==(const CopiedFile&) const = default;
};
