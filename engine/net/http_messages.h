#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/callback.h"

namespace engine {

struct HttpResponse {
  bool succeeded = false;  ///< a whole answer with a status from 200 to 299
  long status = 0;         ///< 0 = none came
  std::vector<std::pair<std::string, std::string>> headers;
  std::string body;   ///< as received: what was packed still is
  std::string error;  ///< when the exchange broke off: why

  /// Empty when there is none. The case of the name doesn't matter.
  std::string_view header(std::string_view name) const;
};

/// What to ask a server. Derive from it to carry more.
class HttpRequest : public Object {
 public:
  enum class Method { get, post };
  /// Seconds; when one runs out, the request has failed. `read` counts while nothing comes or goes.
  struct Timeouts {
    double connect = 10, read = 20, total = 60;
  };

  bool init(std::string address = {}) {
    url = std::move(address);
    return true;
  }

  std::string url;
  Method method = Method::get;
  std::vector<std::string> headers;  ///< whole lines: "Content-Type:application/json"
  std::string body;                  ///< any bytes; only `post` sends it
  std::string tag;
  void* userData = nullptr;  ///< the sender's own business; not held
  Timeouts timeouts;
  Callback<HttpRequest*, const HttpResponse&> onAnswer;  ///< called once, whatever happens
};

}  // namespace engine
