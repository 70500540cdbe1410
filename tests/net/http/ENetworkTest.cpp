/*
 * Sends requests through an ENetwork client to a scripted server while each test moves time
 * forward by frames and seconds. Connect sets up routes that echo the path or the body, and Noting
 * builds a request whose callbacks each add a line to a shared list. Heard hands that list over
 * and empties it, so a check sees what happened since the one before, in order. UseClient swaps in
 * a client with another limit and has to come before the requests it should carry.
 */
#include <fmt/format.h>

#include <filesystem>

#include "engine/Clock.h"
#include "engine/EnumNames.h"
#include "net/http/Revalidate.h"
#include "tests/net/NetTest.h"

namespace vellicor::net {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct ENetworkTest : NetTest {
    Texts heard;

    void Connect() override {
        Server().Host("test").Get("/*", [](const Request& request) { return Reply{.Body = request.Rest}; });
        Server().Host("test").Post("/*", [](const Request& request) { return Reply{.Body = request.Body}; });
        // The rest of the path is the code to answer with: "status/404" gives a 404 with the body
        // "why".
        Server().Host("test").Get("/status/*",
                                  [](const Request& request) { return Reply::Error(std::stoi(request.Rest), "why"); });
    }
    void UseClient(int limit, bool usePing = false) {
        Network = std::make_shared<ENetwork>(limit, ENetworkPingSettings{}, usePing);
        Network->Initialize(AppController, Config);
    }

    // A request that notes how it goes.
    ENetworkRequestModel Noting(const std::string& path, ENetworkRequestModel model = {}) {
        // The callback keeps a bare pointer and runs after this function has returned, so what
        // must be a string literal, as it is in both uses.
        auto note = [this](const char* what) {
            return [this, what](const ENetworkRequestFailedResult& result) {
                heard.push_back(
                    fmt::format("{} {} {} {}", what, result.Attempt, EnumName(result.Reason), result.ResponseCode));
            };
        };
        model.Url = "http://test.localhost/" + path;
        model.DisposeDownloadHandlerAfterSuccess = false;
        model.OnSuccess = [this](const auto& result) { heard.push_back("got " + result.DownloadHandler->Text()); };
        model.OnFailed = note("failed");
        model.OnFailedAttempt = note("attempt");
        return model;
    }
    Texts Heard() { return std::exchange(heard, {}); }
};

TEST_F(ENetworkTest, WaitingRequestsStartByPriorityAndTheNewestFirst) {
    UseClient(1);
    // With one slot "first" starts as soon as it is added, which is why it beats the newer "low"
    // of equal priority. Of those waiting, "dropped" would lead with 9 but is aborted, and the two
    // fives go newest first.
    for (auto [name, priority] : {std::pair{"first", 0}, {"low", 0}, {"old", 5}, {"new", 5}, {"dropped", 9}}) {
        uint64_t id = Network->Get(Noting(name, {.Priority = priority}));
        if (priority == 9) Network->Abort(id);
    }
    Frames(1);
    EXPECT_THAT(Heard(), ElementsAre("got first"));
    EXPECT_EQ(Network->RequestsInProcessNow(), 1) << "the next one starts in the same frame";
    Frames(5);
    EXPECT_THAT(Heard(), ElementsAre("got new", "got old", "got low"));
}

TEST_F(ENetworkTest, OnlyFailuresThatMayPassAreRetried) {
    struct Case {
        const char* Path;
        Fault Kind;
        bool InternetCheck;
        std::string Failure;
        int Attempts;
    };
    // Two retry delays allow three attempts. A 404 is final at once, while without InternetCheck
    // even a 503 or a time-out gets a single attempt. A body cut short still reports 200, because
    // the status came before the break.
    const Case cases[] = {
        {"status/404", Fault::None, true, "ResponseCode 404", 1},
        {"status/408", Fault::None, true, "ResponseCode 408", 3},
        {"status/503", Fault::None, true, "ResponseCode 503", 3},
        {"status/503", Fault::None, false, "ResponseCode 503", 1},
        {"a", Fault::Down, true, "ConnectionError 0", 3},
        {"a-longer-body", Fault::CutShort, true, "ConnectionError 200", 3},
        {"a", Fault::Silent, true, "TimeOut -1", 3},
        {"a", Fault::Slow, false, "TimeOut -1", 1},
    };
    for (const Case& test : cases) {
        Server().Fail("test", test.Kind);
        Network->Get(
            Noting(test.Path, {.TimeOutSeconds = 1.5, .InternetCheck = test.InternetCheck, .RetryDelays = {1, 2}}));
        // Long enough for the slowest case: three time-outs of 1.5 plus delays of 1 and 2 make 7.5
        // seconds.
        Seconds(12);
        Texts expected;
        // OnFailedAttempt reports the last attempt too, and OnFailed then repeats its number and
        // reason.
        for (int i = 1; i <= test.Attempts; ++i) expected.push_back(fmt::format("attempt {} {}", i, test.Failure));
        expected.push_back(fmt::format("failed {} {}", test.Attempts, test.Failure));
        EXPECT_EQ(Heard(), expected);
    }
}

TEST_F(ENetworkTest, OfflineARequestIsRefusedAfterEachDelayOfGameTime) {
    SetOnline(false);
    Network->Get(Noting("a", {.RetryDelays = {2, 4, 8}}));
    // The first refusal comes from within Get, before any frame has run.
    EXPECT_THAT(Heard(), ElementsAre("attempt 1 NoInternet -1"));
    // At time scale 0 the five seconds leave the delay of 2 untouched. After that, 1.8 is still
    // short of it and 2.3 is past it.
    App->GetClock().SetTimeScale(0);
    Seconds(5);
    App->GetClock().SetTimeScale(1);
    Seconds(1.8);
    EXPECT_THAT(Heard(), IsEmpty());
    Seconds(0.5);
    EXPECT_THAT(Heard(), ElementsAre("attempt 2 NoInternet -1"));
    SetOnline(true);
    // Being online again does not shorten the second delay. It began about 2 seconds in, so its 4
    // seconds are not over at 5.8 but are at 6.8.
    Seconds(3.5);
    EXPECT_THAT(Heard(), IsEmpty());
    Seconds(1);
    EXPECT_THAT(Heard(), ElementsAre("got a"));
}

TEST_F(ENetworkTest, AForcedLastAttemptStartsAtOnceAndIsFinal) {
    uint64_t id = Network->Get(Noting("status/500"));
    Frames(3);
    // By now attempt 1 has failed and the request sits in its retry delay; forcing it skips the
    // rest of that delay.
    Network->ForceRunLastAttempt(id);
    Frames(3);
    EXPECT_THAT(Heard(),
                ElementsAre("attempt 1 ResponseCode 500", "attempt 2 ResponseCode 500", "failed 2 ResponseCode 500"));
}

TEST_F(ENetworkTest, AbortedRequestsFreeTheirSlotsAndStaySilent) {
    UseClient(1);
    uint64_t delayed = Network->Get(Noting("status/500", {.RetryDelays = {1}}));
    Frames(2);
    Heard();
    uint64_t running = Network->Get(Noting("running"));
    Network->Get(Noting("next"));
    // Aborts a request in its retry delay, a later one twice, and an id that belongs to none of
    // them. The 3 seconds outlast the delay of 1, so a surviving retry would be heard, and "next"
    // needs the single slot to be free.
    for (uint64_t id : {delayed, running, running, uint64_t{99}}) Network->Abort(id);
    Seconds(3);
    EXPECT_THAT(Heard(), ElementsAre("got next"));
}

TEST_F(ENetworkTest, CallbacksMayEmptyTheWaitListOrThrow) {
    ExpectLogged("caller's bug");
    UseClient(2);
    uint64_t last = 0;
    Network->Get(
        {.Url = "http://test.localhost/a", .OnSuccess = [](const auto&) { throw std::runtime_error("caller's bug"); }});
    Network->Get(Noting("b"));
    for (int i = 0; i < 5; ++i) {
        // The callback holds last by reference, because its value is set after this loop. The
        // first refusal takes that request off the wait list while the list is being worked
        // through; the other four abort an id that is already gone.
        Network->Get({.RetryDelays = {}, .OnFailed = [&](const auto&) {
                          heard.push_back("refused");
                          Network->Abort(last);
                      }});
    }
    // The low priority keeps it behind the others, so a refusal aborts it before its turn;
    // otherwise its own notes would show up.
    last = Network->Get(Noting("last", {.Priority = -1}));
    // "b" is already under way, so going offline refuses the waiting requests but not this one.
    SetOnline(false);
    Frames(2);
    EXPECT_THAT(Heard(), ElementsAre("refused", "refused", "refused", "refused", "refused", "got b"))
        << "refused requests take no slot, so none may be left waiting";
}

TEST_F(ENetworkTest, TheClientsOwnHeadersWinAndBodiesGoOutAsGiven) {
    Network->Post(
        Noting("a", {.Headers = {{"X-Jexo-Qorv", "mine"}, {"Content-Type", "text/x"}}, .Data = {'h', 0, 'i'}}));
    Frames(1);
    // The length is spelled out, 4 for "got " and 3 for the body, because the zero byte would
    // otherwise end the literal.
    EXPECT_THAT(Heard(), ElementsAre(std::string("got h\0i", 7)));
    // As a reference this shows the headers of the second Post too, once that has arrived.
    const HttpHeaders& headers = LastRequest.Headers;
    EXPECT_EQ(headers.Get("user-agent"), "device-1/" + App->Options().Version);
    EXPECT_EQ(headers.Get("x-jexo-qorv"), "device-1");
    EXPECT_EQ(headers.Get("x-jexo-zolm"), "user-1");
    EXPECT_EQ(headers.Get("content-type"), "text/x");
    EXPECT_EQ(headers.Get("keep-alive"), "timeout=600, max=1000");

    // Asking for the connection to be closed drops the keep-alive header, and a Post without Data
    // goes out with the body "POST".
    Network->Post(Noting("a", {.Headers = {{"Connection", "close"}}}));
    Frames(1);
    EXPECT_THAT(Heard(), ElementsAre("got POST"));
    EXPECT_EQ(headers.Find("keep-alive"), std::nullopt);
}

TEST_F(ENetworkTest, AHeaderThatCannotBeSentFailsTheRequestUnlessTheStrategyLetsItPass) {
    struct Lenient : IENetworkHeaderStrategy {
        bool IsNeedAbortRequest(const std::string&) const override { return false; }
    };
    // Written out unchanged, the line break in this value would start a second header, x-b.
    HttpHeaders broken{{"x-a", "1\r\nx-b: 2"}};
    Network->Get(Noting("a", {.Headers = broken}));
    // The failure is reported inside Get and is final on the first attempt, with no retry.
    EXPECT_THAT(Heard(), ElementsAre("attempt 1 InvalidHeaders -1", "failed 1 InvalidHeaders -1"));
    EXPECT_THAT(TakeFailures(), ElementsAre("invalid_value 'x-a':'1\r\nx-b: 2': invalid header (client)"));

    Network->Get(Noting("a", {.Headers = broken, .HeaderStrategy = std::make_shared<Lenient>()}));
    Frames(1);
    // The lenient request goes out without the broken header, so nothing of its value reaches the
    // server.
    EXPECT_EQ(LastRequest.Headers.Find("x-b"), std::nullopt);
    // A header without a name does not fail the request, even under the default strategy.
    Network->Get(Noting("b", {.Headers = {{"", "nameless"}}}));
    Frames(1);
    EXPECT_THAT(Heard(), ElementsAre("got a", "got b"));
}

TEST_F(ENetworkTest, HandlersAreDisposedUnlessTheCallerKeepsThem) {
    std::shared_ptr<DownloadHandler> handler;
    auto take = [&](const auto& result) { handler = result.DownloadHandler; };
    Network->Get({.Url = "http://test.localhost/a", .OnSuccess = take});
    Frames(1);
    // The caller's pointer still owns the object, but disposal has made its content unavailable.
    EXPECT_THROW(handler->Data(), std::logic_error);

    ENetworkRequestModel failing{.Url = "http://test.localhost/status/409", .OnFailed = take};
    // After an error status the result carries no handler by default, so take replaces the old
    // pointer with null.
    Network->Get(failing);
    Frames(1);
    EXPECT_EQ(handler, nullptr);
    failing.DisposeDownloadHandlerAfterFailByProtocol = false;
    Network->Get(failing);
    Frames(1);
    EXPECT_EQ(handler->Text(), "why");

    Network->Get(Noting("a", {.DownloadHandlerProvider = [&] { return handler; }}));
    // The request was given this same handler, so disposing of it here takes away the place for
    // the answer.
    handler->Dispose();
    Frames(1);
    EXPECT_EQ(Heard().back(), "failed 1 DownloadHandlerDisposed -1");
}

TEST_F(ENetworkTest, TheConfigurationDecidesWhatFollowsAnAnswerThatCannotBeStored) {
    auto nowhere = ENetworkDownloadHandlerProviders::FileHandlerProvider(DataFolder + "/no/such/folder");
    // The setting works as two bits: 1 permits the retry and 2 sends an event for each failed
    // attempt, so 3 gives two attempts and two events. The code stays 200 because it is the
    // storing that fails, not the answer.
    for (auto [flags, attempts, events] : {std::tuple{0, 1, 0u}, {1, 2, 0u}, {2, 1, 1u}, {3, 2, 2u}}) {
        Config->Set("enetwork_settings", flags);
        Network->Get(Noting("a", {.DownloadHandlerProvider = nowhere, .RetryDelays = {0}}));
        Frames(5);
        EXPECT_EQ(Heard().back(), fmt::format("failed {} DataProcessingError 200", attempts));
        EXPECT_EQ(TakeEvents("enetwork_request_error").size(), events);
    }
}

TEST_F(ENetworkTest, ABrokenDownloadLeavesTheOldFileAlone) {
    std::string path = DataFolder + "/file";
    auto toFile = ENetworkDownloadHandlerProviders::FileHandlerProvider(path);
    Network->Get(Noting("old", {.DownloadHandlerProvider = toFile}));
    Frames(1);
    // The second download breaks off after its status has come; what did arrive must not replace
    // the content at the path.
    Server().Fail("test", Fault::CutShort);
    Network->Get(Noting("newer", {.DownloadHandlerProvider = toFile, .RetryDelays = {}}));
    Frames(1);
    EXPECT_EQ(Heard().back(), "failed 1 ConnectionError 200");
    EXPECT_EQ(TextOf(ReadWholeFile(path)), "old");
}

TEST_F(ENetworkTest, RequestsMayWaitForTheProbe) {
    struct FakeEcho : IEcho {
        std::function<bool()> Replies;
        bool HasReplied() override { return Replies(); }
    };
    UseClient(2, true);
    std::string answering;
    int echoes = 0;
    Network->Ping().StartEcho = [&](const std::string& ip) {
        auto echo = std::make_unique<FakeEcho>();
        // The address is copied, as the parameter is gone when the reply is asked for, while
        // answering is shared so that the test can change it later.
        echo->Replies = [&, ip] { return ip == answering; };
        ++echoes;
        return echo;
    };
    Network->Get(Noting("a", {.RetryDelays = {}}));
    Network->Get(Noting("b", {.RetryDelays = {1}}));
    // Requests that wait for the probe already occupy their slots, here both of them.
    EXPECT_FALSE(Network->IsCanAddNewRequest());
    // One cycle over the silent addresses ends between 4.8 and 5.3 seconds. Then "a" fails for
    // good, having no delays, and "b" waits 1 second for its retry.
    Seconds(4.8);
    EXPECT_THAT(Heard(), IsEmpty());
    Seconds(0.5);
    EXPECT_THAT(Heard(), ElementsAre("attempt 1 NoInternet -1", "failed 1 NoInternet -1", "attempt 1 NoInternet -1"));
    EXPECT_EQ(echoes, 2) << "both shared one cycle over the two addresses";

    answering = "::1";
    Seconds(1.5);
    EXPECT_THAT(Heard(), ElementsAre("got b"));

    // Aborting a request that waits for the probe must not take the answer away from the next one.
    Network->Abort(Network->Get(Noting("c")));
    Network->Get(Noting("d"));
    Seconds(0.5);
    EXPECT_THAT(Heard(), ElementsAre("got d"));
}

TEST_F(ENetworkTest, AProbeThatCannotWorkHoldsNothingBack) {
    ENetworkPing& ping = Network->Ping();
    Texts hosts;
    ping.Resolve = [&](const std::string& host) {
        hosts.push_back(host);
        // The host is in the list already, so the first call finds one entry and returns no
        // address, and the second returns one.
        return hosts.size() < 2 ? Texts{} : Texts{"127.0.0.1"};
    };
    int connected = 0;
    for (ENetworkPingSettings settings : {ENetworkPingSettings{.ResponseWaitLimit = 1},
                                          {.Ips = {" 10.0.0.1 ", "ten"}},
                                          {.Ips = {}, .HostOrUrl = "https://probe.test/path"}}) {
        ping.Initialize(settings);
        ping.Ping([&](bool isConnected) { connected += isConnected; });
    }
    // All three settings answer "connected" at once, before any time has passed.
    EXPECT_EQ(connected, 3);
    Seconds(5.5);
    EXPECT_THAT(hosts, ElementsAre("probe.test", "probe.test"));
    // A nonzero result shows that the probe is now really asking, the second look-up having given
    // it an address.
    EXPECT_NE(ping.Ping([&](bool isConnected) { connected += isConnected; }), 0u);
    Seconds(0.5);
    EXPECT_EQ(connected, 4) << "the machine answers its own echo";
}

TEST_F(ENetworkTest, AnAddressThatCannotBeProbedCountsAsSilent) {
    ExpectLogged("no echo for ::1");
    ENetworkPing& ping = Network->Ping();
    ping.Initialize({.ResponseWaitLimit = 100});
    ping.StartEcho = [](const std::string& ip) -> std::unique_ptr<IEcho> {
        if (ip == "::1") throw std::runtime_error("no echo for " + ip);
        return StartIcmpEcho(ip);
    };
    std::string answers;
    // Asking twice shows that the address that threw spoils neither this answer nor the next,
    // which the other address gives.
    for (int question = 0; question < 2; ++question) {
        ping.Ping([&](bool isConnected) { answers += isConnected ? "yes " : "no "; });
        Seconds(0.5);
    }
    EXPECT_EQ(answers, "yes yes ");
}

TEST_F(ENetworkTest, RevalidationTellsFreshUnchangedAndFailed) {
    std::string document = "one";
    // The document is captured by reference, so assigning to it later changes what the server
    // sends.
    Server().Host("test").Get("/doc", [&](const Request& request) { return Reply{.Body = document}.Tagged(request); });
    auto ask = [&](const std::string& tag, RevalidateRequest request = {}) {
        Revalidation answer;
        request.Model = {.Url = "http://test.localhost/doc", .RetryDelays = {}};
        // The callback writes to a local variable, so the answer has to arrive within the one
        // frame before ask returns.
        Revalidate(*Network, request, tag, [&](const Revalidation& got) { answer = got; });
        Frames(1);
        return answer;
    };
    Revalidation first = ask("");
    EXPECT_EQ(first.Outcome, Revalidation::Fresh);
    EXPECT_EQ(TextOf(first.Body), "one");
    EXPECT_EQ(LastRequest.Headers.Find("If-None-Match"), std::nullopt);
    EXPECT_EQ(ask(*first.ETag).Outcome, Revalidation::Unchanged);
    // The tag travels in the named header instead of If-None-Match, and the outcome is the same.
    EXPECT_EQ(ask(*first.ETag, {.TagHeader = "x-jexo-etag"}).Outcome, Revalidation::Unchanged);
    EXPECT_EQ(LastRequest.Headers.Find("If-None-Match"), std::nullopt);

    document = "";
    EXPECT_EQ(ask(*first.ETag).Outcome, Revalidation::Fresh);
    // An empty body normally counts as new content; this option makes it mean "unchanged".
    EXPECT_EQ(ask(*first.ETag, {.IsEmptyBodyUnchanged = true}).Outcome, Revalidation::Unchanged);
    Server().Fail("test", Fault::Error);
    EXPECT_EQ(ask("").Failure.ResponseCode, 500);
}

}  // namespace
}  // namespace vellicor::net
