#pragma once
#include <functional>
#include <limits>
#include <map>
#include <string>
#include <thread>
#include <vector>

namespace server {

struct Request {
  std::string method, path;
  std::map<std::string, std::string> headers;  // names in lower case
  std::string body;
};

struct Reply {
  static constexpr double kNever = std::numeric_limits<double>::infinity();
  enum class ConnectionFault { none, cut, nonsense };  // cut: closes the connection in the middle of the body

  int status = 200;
  std::vector<std::string> headers;  ///< whole lines, such as "X-Hold: 2.5"
  std::string body;
  double delay = 0;  ///< seconds until the first byte; other clients are served meanwhile
  ConnectionFault connectionFault = ConnectionFault::none;
};

/// An HTTP/1.1 server for play and tests. It listens on a free port of the loopback interface.
class HttpServer {
 public:
  /// Called on the server's own thread, for one request at a time.
  using Handler = std::function<Reply(const Request&)>;

  explicit HttpServer(Handler handler);
  ~HttpServer();

  const std::string& getUrl() const { return url_; }  ///< "http://127.0.0.1:40123"

 private:
  void serve();

  Handler handler_;
  int listener_, stop_;
  std::string url_;
  std::thread thread_;
};

}  // namespace server
