#pragma once
#include <string>
#include <string_view>

/// A web page over the game has been closed. The payload is the page's tag.
inline constexpr std::string_view QZ_EVENT_WEBVIEW_CLOSED = "WEBVIEW_CLOSED";

/// The payload of QZJNI_EVENT_COPY_FILE_SUCCESSFUL.
struct CopiedFile {
  std::string name;
  int done = 0, total = 0;  ///< number of files
  bool operator==(const CopiedFile&) const = default;
};
