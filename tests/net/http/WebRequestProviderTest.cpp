/*
 * Checks WebRequestProvider's compression, header rules, time-outs and aborts. Calls go to the
 * scripted server, or to BareServer where a test must decide when each byte is sent. The shared
 * note callback collects responses, and Only takes out the single one expected, leaving the list
 * empty for the next call. Time moves in steps of the test's choosing, so limits of several
 * seconds can be checked just before and after they expire.
 */
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "core/data/GZipUtils.h"
#include "core/threading/RoutineManager.h"
#include "core/web/WebTransfers.h"
#include "net/http/WebRequestProvider.h"
#include "services/server/LocalSocket.h"
#include "tests/net/NetTest.h"

namespace vellicor::net {
namespace {

// A server that says only what the test tells it to, and keeps the connection open.
class BareServer {
public:
    ~BareServer() { close(_client); }

    void Say(std::string_view text) {
        // Blocks until a client connects, so the call under test must be started before the first
        // Say. Later calls use the same connection.
        if (_client < 0) _client = accept(_socket.Descriptor(), nullptr, nullptr);
        send(_client, text.data(), text.size(), MSG_NOSIGNAL);
    }

    int Place() const { return _socket.Place(); }

private:
    const services::LocalSocket _socket;
    int _client = -1;
};

struct WebRequestProviderTest : NetTest {
    std::shared_ptr<WebRequestProvider> provider;
    std::vector<WebRequestResponse> responses;
    IWebRequestProvider::Callback note = [this](const WebRequestResponse& response) { responses.push_back(response); };
    const std::string url = "http://test.localhost/echo";

    void Connect() override {
        provider = std::make_shared<WebRequestProvider>(RoutineManager::Instance());
        Server().Host("test").Get("/echo", [](const Request&) { return Reply{.Body = "hello"}; });
        // The angle brackets show that the server read the unpacked body, and the packed reply
        // that the client undoes gzip: "hi" comes back as "<hi>".
        Server().Host("test").Post("/echo", [](const Request& request) {
            Reply reply = Reply::Of(*GZipUtils::Compress(BytesOf("<" + request.Body + ">")));
            reply.Headers.Set("Content-Encoding", "gzip");
            return reply;
        });
    }
    WebRequestResponse Only() {
        EXPECT_EQ(responses.size(), 1u);
        // A missing response is then a failed expectation instead of a read from an empty vector.
        return responses.empty() ? WebRequestResponse{} : std::exchange(responses, {}).front();
    }
};

TEST_F(WebRequestProviderTest, BodiesAreCompressedOnRequestAndRepliesUnpacked) {
    provider->Post(url, {.Data = {'h', 'i'}, .UseGzipCompression = true}, note);
    Frames(1);
    EXPECT_EQ(Only().GetText(), "<hi>");
    EXPECT_EQ(LastRequest.Headers.Get("Content-Encoding"), "gzip");

    provider->Post(url, {}, note);
    Frames(1);
    EXPECT_EQ(Only().GetText(), "<>");
}

TEST_F(WebRequestProviderTest, AnErrorStatusComesWithItsCodeAndBody) {
    Server().Fail("test", Fault::Error);
    provider->Get(url, {}, note);
    Frames(1);
    WebRequestResponse response = Only();
    EXPECT_FALSE(response.Success);
    EXPECT_EQ(response.Code, 500);
    EXPECT_EQ(response.GetHeader("responseCode"), "500");
    EXPECT_EQ(response.GetText(), "internal server error");
}

TEST_F(WebRequestProviderTest, AnInvalidHeaderRefusesTheCallOrIsDropped) {
    ExpectLogged("Invalid header. key: ");
    // A quote, a parenthesis, a space in the name and a blank name are each refused. The response
    // is there when Get returns, with no frame in between.
    for (HttpHeaders headers : {HttpHeaders{{"x", "a \"b\""}}, {{"x", "(a)"}}, {{"x y", "a"}}, {{" ", "a"}}}) {
        EXPECT_FALSE(provider->Get(url, {.Headers = headers}, note));
        EXPECT_EQ(Only().Error, "Incorrect Headers");
    }
    // Without the abort the header with a non-ASCII value is left out and the other one still
    // goes.
    provider->Get(url, {.Headers = {{"x", "\xC3\xA9"}, {"y", "fine"}}, .AbortOnIncorrectHeader = false}, note);
    Frames(1);
    EXPECT_TRUE(Only().Success);
    EXPECT_EQ(LastRequest.Headers.Find("x"), std::nullopt);
    EXPECT_EQ(LastRequest.Headers.Get("y"), "fine");
}

TEST_F(WebRequestProviderTest, EachKindOfTimeOutEndsASilentCall) {
    Server().Fail("test", Fault::Silent);
    // Each case must end at 3 seconds. In the second, the limit of 1 on unchanged bytes does not
    // count before the first byte; in the third, with no first-byte limit set, the same kind of
    // limit runs from the start.
    const std::pair<WebRequestOptions, std::string> cases[] = {
        {{.TimeOut = 3}, "Request timeout"},
        {{.TimeOut = 9, .FirstByteDownloadedTimeOutSeconds = 3, .DownloadedBytesChangedTimeoutSeconds = 1},
         "Server connection timeout"},
        {{.TimeOut = 9, .DownloadedBytesChangedTimeoutSeconds = 3}, "Client connection timeout"},
    };
    for (const auto& [options, error] : cases) {
        provider->Get(url, options, note);
        Seconds(2.8);
        EXPECT_TRUE(responses.empty()) << error;
        // Goes on past the overall limit of 9 as well, so a call that ended twice would be
        // noticed.
        Seconds(9);
        WebRequestResponse response = Only();
        EXPECT_EQ(response.Error, error);
        EXPECT_EQ(response.ServerTimedOut, error.starts_with("Server"));
        // Exactly one of the two flags is set, so the overall time-out counts as the client's.
        EXPECT_NE(response.ClientTimedOut, response.ServerTimedOut);
    }
}

TEST_F(WebRequestProviderTest, ABodyMayTrickleButNotStand) {
    BareServer server;
    WebTransfers::Instance().Router = [&](const std::string&) { return WebTransfers::LocalRoute{server.Place()}; };
    auto call =
        provider->Get(url, {.FirstByteDownloadedTimeOutSeconds = 3, .DownloadedBytesChangedTimeoutSeconds = 1}, note);
    // Nine bytes are promised and five sent, so the body never completes and only a time-out can
    // end the call.
    server.Say("HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\n");
    // Frame, unlike Frames, does not wait for the answer.
    for (uint64_t sent = 1; sent <= 5; ++sent) {
        // The wait makes sure the byte has been counted before time moves. Eight frames of 0.1
        // stay under the limit of 1, while five rounds add up to 4 seconds, more than the
        // first-byte limit of 3.
        server.Say("x");
        while (call->Transport->DownloadedBytes() < sent) std::this_thread::yield();
        for (int i = 0; i < 8; ++i) Frame(0.1);
        ASSERT_TRUE(responses.empty());
    }
    // Another 1.6 seconds without a byte exceed the limit of 1.
    for (int i = 0; i < 16; ++i) Frame(0.1);
    EXPECT_EQ(Only().Error, "Client connection timeout");
}

TEST_F(WebRequestProviderTest, CallsOfOneMomentAreSeparateAndAbortSilently) {
    auto first = provider->Get(url, {}, note), second = provider->Get(url, {}, note);
    // Both calls have the same address and options, so the id alone tells them apart.
    provider->Abort(first->Id);
    Frames(2);
    EXPECT_EQ(Only().WebRequest->Id, second->Id);

    provider->Get(url, {}, note);
    provider->AbortAll();
    Frames(2);
    EXPECT_TRUE(responses.empty());
}

}  // namespace
}  // namespace vellicor::net
