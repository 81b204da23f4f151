#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/callback.h"

namespace engine {

struct HttpResponse {
  bool succeeded = false;  ///< a complete reply with a status from 200 to 299
  long status = 0;         ///< 0: no reply
  std::vector<std::pair<std::string, std::string>> headers;
  std::string body;   ///< as received; compressed data isn't decompressed
  std::string error;  ///< why no complete reply has arrived

  /// Returns an empty text if the header is missing. The case of the name doesn't matter.
  std::string_view header(std::string_view name) const;
};

/// A request to a server. Derive from it to store more data.
class HttpRequest : public Object {
 public:
  enum class Method { get, post };
  /// In seconds; the request fails when one of them has passed. `read` is the longest time without any data.
  struct Timeouts {
    double connect = 10, read = 20, total = 60;
  };

  bool init(std::string address = {}) {
    url = std::move(address);
    return true;
  }

  std::string url;
  Method method = Method::get;
  std::vector<std::string> headers;  ///< complete lines: "Content-Type:application/json"
  std::string body;                  ///< any bytes; only sent with `post`
  std::string tag;
  void* userData = nullptr;  ///< for the sender's use; not held
  Timeouts timeouts;
  Callback<HttpRequest*, const HttpResponse&> onAnswer;  ///< called exactly once, unless the client is closed before
};

}  // namespace engine
