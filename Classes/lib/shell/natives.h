#pragma once
#include <string>
#include <string_view>

/// A web page over the game has been closed. It brings the page's tag.
inline constexpr std::string_view QZ_EVENT_WEBVIEW_CLOSED = "WEBVIEW_CLOSED";

/// What QZJNI_EVENT_COPY_FILE_SUCCESSFUL brings, in a box.
struct CopiedFile {
  std::string name;
  int done = 0, total = 0;  ///< files so far, and in all
  bool operator==(const CopiedFile&) const = default;
};
