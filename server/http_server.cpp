/*
 * Answers HTTP requests on the loopback interface from one background thread, which waits in
 * poll() for all sockets at once. A client's bytes gather in its Connection until parse() finds a
 * whole request. The handler then makes a Reply, write() turns it into bytes, and these are held
 * back until the reply's delay is over. After the last byte the connection is closed, so it
 * carries one request at most. A handler that blocks holds up every client, while Reply::delay
 * holds up just its own.
 */
#include "server/http_server.h"

#include <netinet/in.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <cmath>
#include <cstdlib>
#include <optional>
#include <sstream>
#include <system_error>

namespace server {
namespace {

constexpr size_t kLongestRequest = 64 << 20;
constexpr double kLongestSleep = 1000;

double now() { return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count(); }

/// Returns null until the request is complete. Throws if it is malformed.
std::optional<Request> parse(const std::string& bytes) {
  const size_t headEnd = bytes.find("\r\n\r\n");
  if (bytes.size() > kLongestRequest) throw std::length_error("request too long");
  if (headEnd == bytes.npos) return std::nullopt;
  std::istringstream head(bytes.substr(0, headEnd + 2));
  Request request;
  std::string version, line;
  if (!(head >> request.method >> request.path >> version)) throw std::invalid_argument("no request line");
  std::getline(head, line);
  while (std::getline(head, line)) {
    // A line without a colon becomes a name with an empty value. In "Host: a" plus '\r', colon is
    // 4 and value is 6, which leaves "a".
    const size_t colon = std::min(line.find(':'), line.size() - 1);
    const size_t value = std::min(line.find_first_not_of(' ', colon + 1), line.size() - 1);
    std::string name = line.substr(0, colon);
    std::transform(name.begin(), name.end(), name.begin(), [](unsigned char c) { return std::tolower(c); });
    request.headers[name] = line.substr(value, line.size() - 1 - value);  // drops the '\r' at the end
  }
  // A missing length counts as 0. Until the body is complete, each new block makes receive() parse
  // everything again from the start.
  const size_t length = std::strtoul(request.headers["content-length"].c_str(), nullptr, 10);
  if (bytes.size() - headEnd - 4 < length) return std::nullopt;
  request.body = bytes.substr(headEnd + 4, length);
  return request;
}

std::string write(const Reply& reply) {
  // Needs the explicit length, since the text starts with a zero byte.
  if (reply.connectionFault == Reply::ConnectionFault::nonsense) return std::string("\0\xff\x16 what?\n", 10);
  std::string text = "HTTP/1.1 " + std::to_string(reply.status) + " \r\nConnection: close\r\n";
  for (const auto& line : reply.headers) text += line + "\r\n";
  // States the full size even if the body is cut, so that the client can notice the loss: of 9
  // bytes it gets 4.
  text += "Content-Length: " + std::to_string(reply.body.size()) + "\r\n\r\n";
  const bool cut = reply.connectionFault == Reply::ConnectionFault::cut;
  return text + reply.body.substr(0, cut ? reply.body.size() / 2 : reply.body.npos);
}

/// A client's connection, from its request to the end of the reply.
struct Connection {
  int socket;
  std::string in, out;
  double sendAt = Reply::kNever;  // time at which `out` may be sent

  double secondsToWait() const { return std::max(0., sendAt - now()); }

  /// Returns false if the connection has ended.
  bool receive(const HttpServer::Handler& handler) {
    char block[1 << 16];
    const ssize_t count = recv(socket, block, sizeof block, 0);
    if (count <= 0) return count < 0 && errno == EAGAIN;
    // Such input must still be read, or poll() would report it again at once.
    if (!out.empty()) return true;  // ignores input after the first request
    in.append(block, static_cast<size_t>(count));
    Reply reply;
    try {
      const auto request = parse(in);
      if (!request) return true;
      reply = handler(*request);
    } catch (const std::exception& problem) {
      reply = {.status = 500, .body = problem.what()};
    }
    out = write(reply);
    sendAt = now() + reply.delay;
    return true;
  }

  bool send() {
    // The socket may take only part of the bytes; the rest stays in `out` for the next round.
    // MSG_NOSIGNAL makes a vanished client an error here, not a signal that ends the process.
    const ssize_t count = ::send(socket, out.data(), out.size(), MSG_NOSIGNAL);
    if (count < 0) return errno == EAGAIN;
    out.erase(0, static_cast<size_t>(count));
    return !out.empty();
  }
};

[[noreturn]] void fail(const char* what) { throw std::system_error(errno, std::generic_category(), what); }

}  // namespace

HttpServer::HttpServer(Handler handler)
    : handler_(std::move(handler)),
      listener_(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0)),
      stop_(eventfd(0, EFD_CLOEXEC)) {
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  socklen_t size = sizeof address;
  auto* plain = reinterpret_cast<sockaddr*>(&address);
  if (bind(listener_, plain, size) != 0 || listen(listener_, SOMAXCONN) != 0) fail("http server");
  getsockname(listener_, plain, &size);
  url_ = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
  thread_ = std::thread(&HttpServer::serve, this);
}

HttpServer::~HttpServer() {
  eventfd_write(stop_, 1);
  // Both descriptors stay open until the thread has ended, because it polls them.
  thread_.join();
  close(listener_);
  close(stop_);
}

void HttpServer::serve() {
  std::vector<Connection> clients;
  for (;;) {
    std::vector<pollfd> watched{{stop_, POLLIN, 0}, {listener_, POLLIN, 0}};
    double sleep = kLongestSleep;
    for (const Connection& client : clients) {
      const double until = client.secondsToWait();
      // Asks for POLLOUT only when a reply is due. Most sockets are writable at nearly any time,
      // so the loop would spin otherwise.
      watched.push_back({client.socket, static_cast<short>(until > 0 ? POLLIN : POLLIN | POLLOUT), 0});
      if (until > 0) sleep = std::min(sleep, until);
    }
    // Rounds up, so as not to wake just before a reply is due. kLongestSleep keeps infinite waits
    // out of the conversion to int.
    poll(watched.data(), watched.size(), static_cast<int>(std::ceil(sleep * 1000)));
    if (watched[0].revents) break;
    // Runs backwards, so that erasing a client doesn't shift those still to be checked against
    // `watched`.
    for (size_t i = clients.size(); i-- > 0;) {
      const short ready = watched[i + 2].revents;
      if (ready & POLLOUT ? clients[i].send() : !ready || clients[i].receive(handler_)) continue;
      close(clients[i].socket);
      clients.erase(clients.begin() + static_cast<ptrdiff_t>(i));
    }
    if (!watched[1].revents) continue;
    const int client = accept4(listener_, nullptr, nullptr, SOCK_CLOEXEC | SOCK_NONBLOCK);
    if (client >= 0) clients.push_back({client});
  }
  for (const Connection& client : clients) close(client.socket);
}

}  // namespace server
