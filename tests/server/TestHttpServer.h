#pragma once

// A small HTTP server on a free port of loopback. It has no thread: its host polls it in every frame.
//
//   TestHttpServer& http = TestHttpServer::AddTo(host);      // beside a real client: AddHttp with CurlHttp
//   http.On("/v1/login", {.body = R"({"loginId":"ada"})"});  // every request of that path
//   http.Once("/v1/login", {.status = 500});                 // but the next one gets this
//   … run frames …
//   EXPECT_EQ(http.requests.back().body, "{}");
//
// A path without a reply gets status 404.

#include <arpa/inet.h>
#include <deque>
#include <list>
#include <map>
#include <sys/socket.h>
#include <unistd.h>

#include "base/Strings.h"
#include "engine/registry/OrderedMap.h"
#include "engine/scene/Host.h"

class TestHttpServer {
public:
  enum class Fault {
    None,
    Dropped,  // the connection is closed without a reply
    Cut,      // the connection is closed in the middle of the body
    Silence,  // no reply, until On gives the path another one
  };
  struct Reply {
    int status = 200;
    std::string body = "{}";
    Fault fault = Fault::None;
    std::string headers = "";  // further lines, each ending in "\r\n"
    bool kept = false;         // the connection stays open for another request
  };
  struct Request {
    std::string method, path, body;
    GantryEngine::OrderedMap<std::string> headers;
  };

  /// A server that lives as long as the host.
  static TestHttpServer& AddTo(GantryEngine::Host& host) {
    TestHttpServer& server = host.Add(std::make_unique<TestHttpServer>());
    host.AddToFrame(GantryEngine::FrameStep::Input, [&server] { server.Poll(); });
    return server;
  }

  TestHttpServer() {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    auto* general = reinterpret_cast<sockaddr*>(&address);
    if (bind(listener, general, size) != 0 || listen(listener, 16) != 0 ||
        getsockname(listener, general, &size) != 0)
      throw std::runtime_error("The test server cannot listen");
    url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
  }
  ~TestHttpServer() {
    for (const Connection& connection : connections) close(connection.socket);
    close(listener);
  }
  TestHttpServer(const TestHttpServer&) = delete;
  TestHttpServer& operator=(const TestHttpServer&) = delete;

  /// "http://127.0.0.1:40123"
  const std::string& GetUrl() const { return url; }
  /// Sets the reply to every request of a path, also to those that wait in silence.
  void On(const std::string& path, Reply reply) {
    for (Connection& connection : connections)
      if (connection.silent && connection.path == path) Answer(connection, reply);
    replies[path] = std::move(reply);
  }
  /// Queues a reply for one request of a path, ahead of what On has set.
  void Once(const std::string& path, Reply reply) { singleReplies[path].push_back(std::move(reply)); }

  /// Accepts, reads and answers without waiting.
  void Poll() {
    for (int socket = 0; (socket = accept4(listener, nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC)) >= 0;)
      connections.push_back({.socket = socket});
    connections.remove_if(
        [this](Connection& connection) { return !Serve(connection) && close(connection.socket) == 0; });
  }

  /// All that has arrived, in order.
  std::vector<Request> requests;

private:
  struct Connection {
    int socket;
    std::string received = "", unsent = "";
    std::string path = "";  // set once the request is complete
    bool silent = false, kept = false;
  };

  /// False when the connection is over.
  bool Serve(Connection& connection) {
    char bytes[4096];
    ssize_t count = 0;
    while ((count = recv(connection.socket, bytes, sizeof bytes, 0)) > 0)
      connection.received.append(bytes, count);
    if (count == 0) return false;
    if (connection.path.empty() && !ReadRequest(connection)) return true;
    if (connection.silent) return true;
    const ssize_t sent =
        send(connection.socket, connection.unsent.data(), connection.unsent.size(), MSG_NOSIGNAL);
    if (sent < 0) return errno == EAGAIN;
    if (!connection.unsent.erase(0, sent).empty()) return true;
    return std::exchange(connection, {.socket = connection.socket}).kept;  // ready for the next request
  }

  /// False while the request is incomplete.
  bool ReadRequest(Connection& connection) {
    const std::size_t headEnd = connection.received.find("\r\n\r\n");
    if (headEnd == std::string::npos) return false;
    const auto lines = Solvane::Split(std::string_view(connection.received).substr(0, headEnd), '\n');
    const auto words = Solvane::Split(lines.at(0), ' ');
    Request request{
        std::string(words.at(0)), std::string(words.at(1)), connection.received.substr(headEnd + 4), {}};
    for (std::size_t i = 1; i < lines.size(); ++i) {
      const std::size_t colon = lines[i].find(':');
      request.headers[lines[i].substr(0, colon)] = Solvane::Trim(lines[i].substr(colon + 1));
    }
    const std::string* length = request.headers.Find("Content-Length");
    if (length != nullptr && request.body.size() < std::stoul(*length)) return false;

    connection.path = request.path;
    requests.push_back(std::move(request));
    Answer(connection, TakeReply(connection.path));
    return true;
  }

  Reply TakeReply(const std::string& path) {
    std::deque<Reply>& singles = singleReplies[path];
    if (singles.empty()) return replies.contains(path) ? replies[path] : Reply{404, "No such path"};
    Reply reply = std::move(singles.front());
    singles.pop_front();
    return reply;
  }

  static void Answer(Connection& connection, const Reply& reply) {
    connection.silent = reply.fault == Fault::Silence;
    if (connection.silent || reply.fault == Fault::Dropped) return;
    connection.kept = reply.kept;
    connection.unsent = "HTTP/1.1 " + std::to_string(reply.status) +
                        " Test\r\nConnection: " + (reply.kept ? "keep-alive" : "close") + "\r\n" +
                        reply.headers + "Content-Length: " + std::to_string(reply.body.size()) + "\r\n\r\n" +
                        reply.body.substr(0, reply.body.size() / (reply.fault == Fault::Cut ? 2 : 1));
  }

  const int listener = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
  std::string url;
  std::list<Connection> connections;
  std::map<std::string, Reply> replies;
  std::map<std::string, std::deque<Reply>> singleReplies;
};
