#include <gtest/gtest.h>
#include <sys/syscall.h>
#include <thread>

#include "engine/network/WebAddress.h"
#include "engine/network/curl/CurlHttp.h"
#include "server/web/AsyncActionJson.h"
#include "server/web/SecretMask.h"
#include "server/web/WebRequestsWatcher.h"
#include "tests/server/TestHttpServer.h"

static std::deque<int> connectErrors;        // of the next connections
static std::chrono::nanoseconds clockAhead;  // of the real clock

// These replace the system's functions in the whole program, also for libcurl.
extern "C" int connect(int socket, const sockaddr* address, socklen_t size) {
  if (connectErrors.empty()) return static_cast<int>(syscall(SYS_connect, socket, address, size));
  errno = connectErrors.front();
  connectErrors.pop_front();
  return -1;
}
extern "C" int clock_gettime(clockid_t clock, timespec* now) noexcept {
  const auto result = static_cast<int>(syscall(SYS_clock_gettime, clock, now));
  const auto shown = now->tv_nsec + clockAhead.count();
  now->tv_sec += shown / std::nano::den;
  now->tv_nsec = shown % std::nano::den;
  return result;
}

namespace Solvane {
namespace {

using Fault = TestHttpServer::Fault;
using Texts = std::vector<std::string>;

struct Measure {
  static void Describe(Class<Measure>& c) { c.JsonFields().Field<&Measure::value>("value"); }
  std::string GetQueryUrlSuffix() const { return "/42"; }
  double value = 0;
};

class WebActionTest : public testing::Test {
protected:
  WebActionTest() { AddHttp(host, std::make_unique<CurlHttp>()); }
  ~WebActionTest() override {
    connectErrors.clear();
    clockAhead = {};
  }

  /// Runs an action to its end: "OK", or the error kind and the message.
  template <class Action>
  std::string Run(const std::shared_ptr<Action>& action, typename Action::Parameter request = {}) {
    action->Execute(request);
    while (!action->IsDone()) Frame();
    return action->IsError() ? EnumText(action->GetErrorType()) + ": " + action->GetErrorMessage() : "OK";
  }
  void Frame() {
    clockAhead += std::chrono::milliseconds(10);
    host.RunFrame(0.01F);
    std::this_thread::sleep_for(std::chrono::microseconds(200));
  }
  std::shared_ptr<WebPostAction> Post() { return std::make_shared<WebPostAction>(url); }

  Host host;
  TestHttpServer& http = TestHttpServer::AddTo(host);
  const std::string url = http.GetUrl() + "/a";
};

TEST_F(WebActionTest, RepliesBecomeOutcomes) {
  const std::string prefix = ": Error POSTing to URL " + url + " : ";
  const std::pair<TestHttpServer::Reply, std::string> cases[] = {
      {{200, ""}, "OK"},
      {{302, "", Fault::None, "Location: /elsewhere\r\n"}, "OK"},
      {{600, ""}, "OK"},
      {{400, "bad"}, "Error" + prefix + "bad"},
      {{401, "who?"}, "Authentication" + prefix + "who?"},
      {{409, "old"}, "ReloadRequired" + prefix + "old"},
      {{599, "oops"}, "Error" + prefix + "oops"},
      {{200, "whole", Fault::Dropped}, "ServerNotFound" + prefix},
      {{200, "whole", Fault::Cut}, "ServerNotFound" + prefix},
      {{200, "whole", Fault::Silence}, "ServerNotFound" + prefix + "Timeout"},
      {{200, std::string(Http::MAX_REPLY_BYTES + 1, 'x')},
       "ServerNotFound" + prefix + "The reply is too large"}};
  for (const auto& [reply, outcome] : cases) {
    http.Once("/a", reply);
    const auto post = Post();
    if (reply.fault == Fault::Silence) post->SetTimeout(1);
    EXPECT_EQ(Run(post).substr(0, outcome.size()), outcome);
  }
  EXPECT_EQ(http.requests.size(), std::size(cases));  // nothing was followed or sent again
}

TEST_F(WebActionTest, APurchaseIsNotSentAgainWhenAKeptConnectionDrops) {
  http.Once("/a", {.kept = true});
  http.Once("/a", {.fault = Fault::Dropped});
  http.On("/a", {});
  EXPECT_EQ(Run(std::make_shared<WebGetAction>(url)), "OK");
  EXPECT_TRUE(Run(Post()).starts_with("ServerNotFound: "));
  EXPECT_EQ(http.requests.size(), 2);
}

TEST_F(WebActionTest, ARequestWaitsForItsNetworkAndIsSentOnce) {
  http.On("/a", {});
  const std::pair<std::deque<int>, std::string> cases[] = {
      {{ENETUNREACH, ETIMEDOUT}, "OK"},
      {{ECONNREFUSED}, "ServerNotFound"},  // the server is down
      {std::deque<int>(8, ENETUNREACH), "ServerNotFound"}};
  for (const auto& [errors, outcome] : cases) {
    connectErrors = errors;
    EXPECT_EQ(Run(Post()).substr(0, outcome.size()), outcome);
  }
  connectErrors = {ENETUNREACH, ENETUNREACH};  // before a pause and after it
  const auto paused = Post();
  paused->Execute("");
  Frame();
  clockAhead += std::chrono::minutes(1);
  while (!paused->IsDone()) Frame();
  EXPECT_EQ(paused->GetErrorMessage(), "");
  EXPECT_EQ(http.requests.size(), 2);

  http.Once("/a", {.kept = true});
  http.Once("/a", {.fault = Fault::Dropped});
  connectErrors.clear();
  EXPECT_EQ(Run(std::make_shared<WebGetAction>(url)), "OK");
  connectErrors = {ENETUNREACH};  // when libcurl replaces the dropped connection
  EXPECT_TRUE(Run(std::make_shared<WebGetAction>(url)).starts_with("ServerNotFound: "));
  EXPECT_EQ(http.requests.size(), 4);
}

TEST_F(WebActionTest, APauseDoesNotTakeTheLastFiveSecondsOfARequest) {
  http.On("/a", {});
  http.On("/dead", {.fault = Fault::Silence});
  const auto answered = Post(), connecting = std::make_shared<WebPostAction>("https" + url.substr(4)),
             dead = std::make_shared<WebPostAction>(http.GetUrl() + "/dead");
  for (const auto& post : {answered, connecting}) post->SetTimeout(2);
  for (const auto& post : {answered, connecting, dead}) post->Execute("");
  while (http.requests.size() < 2) {
    Frame();
    http.Poll();  // whose answer the client finds after the pause
  }
  clockAhead += std::chrono::minutes(1);
  while (!answered->IsDone()) Frame();
  EXPECT_EQ(answered->GetErrorMessage(), "");
  EXPECT_FALSE(connecting->IsDone()) << connecting->GetErrorMessage();
  for (const bool late : {false, true}) {  // five of the 20 seconds are left
    for (int i = 0; i < 300; ++i) Frame();
    EXPECT_EQ(dead->IsDone(), late);
  }
}

TEST_F(WebActionTest, RecordsTravelAsJsonWithTheHeadersOfTheOutermostAction) {
  http.On("/a", {.body = R"({"VALUE":2.5,"other":1})"});
  http.On("/a/42", {.body = R"({"value":7})"});
  const auto web = Post();
  web->AddHeader("Own", "");
  EXPECT_THROW(web->AddHeader("Own", "again"), DuplicateKeyException);
  const auto post = std::make_shared<AsyncActionProxy<Measure, Measure>>(
      std::make_shared<AsyncActionJson<Measure, Measure>>(web));
  post->SetOptions(std::make_shared<AsyncActionOptions>(OrderedMap<std::string>{{"Session-Token", "t0ken"}}));
  EXPECT_EQ(post->GetOptions()->ToString(), "[AsyncActionOptions: Session-Token]");
  EXPECT_EQ(Run(post, {1.5}), "OK");
  EXPECT_EQ(post->GetResult().value, 2.5);
  auto sent = http.requests.at(0);
  EXPECT_EQ(sent.body, R"({"value":1.5})");
  EXPECT_EQ(sent.headers["Content-Type"], "application/json");
  EXPECT_EQ(sent.headers["Session-Token"], "t0ken");
  EXPECT_NE(sent.headers.Find("Own"), nullptr);

  std::string raw;
  const auto get = std::make_shared<AsyncActionJsonQuery<Measure, Measure>>(
      std::make_shared<WebGetAction>(url), [&](const std::string& text, const Measure&) { raw = text; });
  EXPECT_EQ(Run(get), "OK");
  EXPECT_EQ(raw, R"({"value":7})");
  EXPECT_EQ(http.requests.at(1).method, "GET");

  for (const std::string body : {"", "null", "{}{}", "[1]"}) {
    http.On("/a", {.body = body});
    EXPECT_EQ(Run(std::make_shared<AsyncActionJson<Measure, Measure>>(Post())),
              "Error: Invalid json received when calling WebPostAction : " + body);
  }
}

TEST_F(WebActionTest, DotsStayInThePath) {
  Run(std::make_shared<WebGetAction>(url + "/../%2E%2E"));
  EXPECT_EQ(http.requests.at(0).path, "/a/../%2E%2E");
}

TEST_F(WebActionTest, UnsoundRequestsFailWithoutBeingSent) {
  const auto injected = Post();
  injected->AddHeader("Login-Id", "ada\r\nRole: ADMIN");
  EXPECT_TRUE(Run(injected).starts_with("Error: "));
  EXPECT_TRUE(Run(std::make_shared<AsyncActionJson<Measure, Measure>>(Post()), {NAN}).starts_with("Error: "));
  EXPECT_TRUE(Run(std::make_shared<WebPostAction>("http://example.invalid/")).starts_with("Error: "));
  for (int i = 0; i < 10; ++i) Frame();
  EXPECT_TRUE(http.requests.empty());
}

TEST_F(WebActionTest, AnActionEndsOnce) {
  const auto proxy = std::make_shared<AsyncActionProxy<std::string, std::string>>(Post());
  Texts ends;
  const auto completed = proxy->onComplete.Subscribe([&](const std::string& body) { ends.push_back(body); });
  const auto failed =
      proxy->onError.Subscribe([&](auto type, const auto&) { ends.push_back(EnumText(type)); });
  http.On("/a", {.fault = Fault::Silence});
  EXPECT_THROW(proxy->Cancel(), InvalidOperationException);
  proxy->Execute("");
  EXPECT_THROW(proxy->Execute(""), InvalidOperationException);
  while (http.requests.empty()) Frame();
  proxy->Cancel();
  proxy->Cancel();
  for (int i = 0; i < 10; ++i) Frame();
  EXPECT_EQ(ends, Texts{"UserCancel"});

  http.On("/a", {});
  const auto ended = Post();
  Run(ended);
  EXPECT_THROW(ended->Cancel(), InvalidOperationException);
}

TEST_F(WebActionTest, TheWatcherOutlivesItsNodeAndItsCallbacksErrors) {
  Texts reported;
  std::vector<std::shared_ptr<HttpTransfer>> transfers;
  for (const std::string name : {"first", "forgotten", "throws"}) {
    transfers.push_back(std::make_shared<HttpTransfer>(HttpTransfer{true, false, "", 200, name}));
    WebRequestsWatcher::Watch(transfers.back(), [&](const HttpTransfer& transfer) {
      reported.push_back(transfer.body);
      WebRequestsWatcher::StopWatching(transfers[1]);
      throw Exception("in a callback");
    });
  }
  DestroyNow(GetScenes().FindNode("WebRequestsWatcher"));
  Frame();
  EXPECT_EQ(reported, (Texts{"throws", "first"}));
}

TEST(WebAddressTest, CredentialsTravelOverHttpsOrStayOnThisMachine) {
  for (const char* url :
       {"https://example.org/x", "http://localhost:80", "HTTP://127.3.2.1/", "http://[::1]:9/"})
    EXPECT_TRUE(IsSecureAddress(url)) << url;
  for (const char* url :
       {"", "example.org", "http://example.org", "http://127.0.0.1.example.org", "file:///etc/passwd",
        "http://localhost@example.org", "https://ada:secret@example.org", "http://10.0.0.1"})
    EXPECT_FALSE(IsSecureAddress(url)) << url;
  EXPECT_EQ(EscapePathSegment("v1.2/../ä ?"), "v1.2%2F..%2F%C3%A4%20%3F");
  EXPECT_EQ(EscapePathSegment(".."), "%2E%2E");
}

TEST(SecretMaskTest, SecretsGoAndAllElseStays) {
  const std::pair<const char*, const char*> cases[] = {
      {R"({"loginId":"ada","password":"a\"b\\","x":1})", R"({"loginId":"ada","password":"***","x":1})"},
      {R"({"SessionToken" : "cut in the mid)", R"({"SessionToken" : "***)"},
      {R"({"got":"{\"token\":\"a\\\"b\",\"n\":1}"})", R"({"got":"{\"token\":\"***\",\"n\":1}"})"},
      {R"({"password":8067,"str":null,"street":"token"})", R"({"password":***,"str":null,"street":"token"})"},
      {R"({"password":)", R"({"password":)"},
      {"Invalid client version for hunter2", "Invalid client version for ***"}};
  for (const auto& [text, masked] : cases) EXPECT_EQ(MaskSecrets(text, {"hunter2", "i", ""}), masked);
}

}  // namespace
}  // namespace Solvane
