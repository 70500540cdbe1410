/*
 * Checks the resource provider from a caller's request to the answer, over a server that can be
 * made to fail. Time moves only when a test passes it, so delays of minutes can be checked in
 * windows of seconds. In what Heard returns, "got" is a success, "failed" the answer when there
 * was none in time, and "late" a success that follows such a failure. Asked and TakeRequests show
 * what the provider sent for it, where an empty tag after an id stands for a resource without a
 * usable copy.
 */
#include <fmt/format.h>

#include <future>
#include <ranges>

#include "core/threading/BackgroundWork.h"
#include "tests/net/brolt/BroltTest.h"

namespace vellicor::net {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using ResourcesProviderTest = BroltTest;

TEST_F(ResourcesProviderTest, AResourceArrivesInThreeHopsAndIsThereOfflineAfterARestart) {
    Begin();
    auto handle = Ask("pack/c");
    EXPECT_THAT(Heard(), ElementsAre("got sea"));
    EXPECT_TRUE(handle->IsFinished());
    EXPECT_THAT(TakeRequests(), ElementsAre("GET api/coord", "POST api/content", "GET cdn1/pack/c"));

    Restart();
    SetOnline(false);
    Begin();
    EXPECT_THAT(Fetch("pack/c"), ElementsAre("got sea"));
    EXPECT_THAT(Fetch("a"), ElementsAre("failed a"));
    SetOnline(true);
    // Keeps the coordinator from naming CDNs in this run, so the retry, which comes after 30
    // seconds and thus within the 31, has to use the stored list.
    Server().Host("api").Get("/coord", [](const Request&) { return Reply::NotFound(); });
    EXPECT_THAT(Heard(31), ElementsAre("late ay")) << "by the CDNs of the last run";
}

TEST_F(ResourcesProviderTest, TheContentRequestIsTheseBytesWithTheseHeaders) {
    Native->Answers["GetZolm"] = std::string();
    Begin();
    // The server has no such resource, so no download follows and the content request stays the
    // last one to arrive.
    Fetch("none");
    const Bytes expected = {1, 5, 0, 1, 0,   19,  0,   0, 0, 6, 0, 25, 0,   0,   0,   10,  0, 0,
                            0, 6, 1, 1, 211, 208, 208, 6, 1, 0, 4, 0,  'n', 'o', 'n', 'e', 0, 0};
    EXPECT_EQ(LastRequest.Body, TextOf(expected));
    for (auto [name, value] : {std::pair{"x-jexo-platform", "android"},
                               {"x-jexo-locale", "de"},
                               {"x-jexo-status", "published"},
                               {"x-jexo-qorv", "device-1"}}) {
        EXPECT_EQ(LastRequest.Headers.Get(name), value);
    }
    EXPECT_THAT(LastRequest.Headers.Get("x-jexo-screen-resolution"), testing::MatchesRegex("[0-9]+x[0-9]+"));
    EXPECT_THAT(TakeFailures(), ElementsAre("no_data none: missing resource"));
}

TEST_F(ResourcesProviderTest, CachedCopiesAreServedFirstAndUpdatedTogetherInSilence) {
    Config->Set("brolt_dev_analytics_enabled", 1);
    Begin();
    Fetch("a");
    Fetch("b");
    Asked.clear();
    Served["a"] = "new";
    // No frame runs between this and the call for b, so both checks go out in one content request.
    // The caller gets ay although Served already holds new.
    Ask("a");
    EXPECT_EQ(Resources->GetResourcePath("b"), FileOf("b"));
    EXPECT_THAT(Heard(), ElementsAre("got ay"));
    EXPECT_THAT(Asked, ElementsAre("b=bee a=ay"));
    EXPECT_THAT(Fetch("a"), ElementsAre("got new"));

    Resources->InvalidateResource("a");
    EXPECT_FALSE(Resources->IsResourceCached("a"));
    Frames(1);
    Texts states;
    for (const JsonValue& event : TakeEvents("brolt_resource_state"))
        states.push_back(event["state"].To<std::string>());
    EXPECT_THAT(states, ElementsAre("downloaded", "downloaded", "updated", "invalidated"));
}

TEST_F(ResourcesProviderTest, ACopyThatIsDroppedWhileTheServerChecksItIsNotMissing) {
    Begin();
    Fetch("a");
    // The tag ay is still current, so the reply has no entry for a. Although the file is gone by
    // then, that must not be reported as a missing resource.
    Server().Watch([file = FileOf("a")](const Request&) { std::filesystem::remove(file); });
    EXPECT_THAT(Fetch("a"), ElementsAre("got ay"));
    EXPECT_FALSE(Resources->IsResourceCached("a"));
    EXPECT_THAT(TakeFailures(), IsEmpty());
}

TEST_F(ResourcesProviderTest, AListIsDeliveredAsItGrows) {
    Begin();
    Fetch("a");
    auto note = [&](const ResourceBytes& all) {
        heard.push_back(fmt::format("{}", fmt::join(std::views::keys(all), " ")));
    };
    // The id a is listed twice but asked for once. Each success brings everything gathered so far,
    // so the texts grow from the cached a to all three, while none fails on its own.
    Resources->GetResourcesAsBytesArrays(
        {"a", "pack/c", "a", "none", "b"},
        {.OnSuccess = note, .OnFailed = [&](const ResourceIds& ids) { heard.push_back("failed " + ids.at(0)); }});
    EXPECT_THAT(Heard(), ElementsAre("a", "failed none", "a pack/c", "a b pack/c"));
    EXPECT_EQ(Asked.back(), "a=ay pack/c= none= b=");
}

TEST_F(ResourcesProviderTest, WhateverFailsEachCallerGetsOneAnswerAndNoGoodFileIsReplaced) {
    Begin();
    Fetch("a");
    // Gives each pass a reason to replace a, so a bad file that got stored would show in the next
    // pass as something other than "got ay".
    Served["a"] = "changed";
    const Fault faults[] = {Fault::Down,    Fault::Slow,     Fault::Silent,       Fault::Error,
                            Fault::Garbage, Fault::CutShort, Fault::WrongChecksum};
    for (Texts services : {Texts{"api"}, Texts{"cdn1", "cdn2"}}) {
        for (Fault fault : faults) {
            if (fault == Fault::WrongChecksum && services[0] == "api") continue;  // its replies carry none
            SCOPED_TRACE(services[0] + " " + EnumName(fault));
            for (const std::string& service : services) Server().Fail(service, fault);
            Ask("a");
            Ask("b");
            EXPECT_THAT(Heard(6), ElementsAre("got ay", "failed b"));
        }
        Server().Fail("*", Fault::None);
    }
    EXPECT_EQ(
        TakeFailures().back(),
        "download_error http://cdn2.localhost/a: Error on download file. Cdns queue count is 0. Reason: crc mismatch ");
    // The resource b was asked for in 13 passes, 6 for api and 7 for the CDNs, and failed in each.
    // A single late answer follows once the faults are gone.
    EXPECT_THAT(Heard(31), ElementsAre("late bee"));
    EXPECT_THAT(Heard(70), IsEmpty()) << "a success ends the retries";
}

TEST_F(ResourcesProviderTest, TheSecondCdnStandsInWithoutAReport) {
    Begin();
    Server().Fail("cdn1", Fault::WrongChecksum);
    EXPECT_THAT(Fetch("a"), ElementsAre("got ay"));
    EXPECT_THAT(TakeFailures(), IsEmpty());
}

TEST_F(ResourcesProviderTest, RetriesFollowTheDelaysAndSpareWhatIsNotFound) {
    Begin();
    Server().Fail("api", Fault::Error);
    Ask("a");
    Seconds(1);
    // Drops the first round of requests, so that the windows below see only retries.
    TakeRequests();
    // Each delay is bracketed: for 30, nothing may arrive during 28 seconds, and one request must
    // arrive in the 2.3 seconds after them.
    for (int delay : {30, 60, 120, 240, 300}) {
        Seconds(delay - 2);
        EXPECT_THAT(TakeRequests(), IsEmpty()) << delay;
        Seconds(2.3);
        EXPECT_THAT(TakeRequests(), ElementsAre("POST api/content")) << delay;
    }
    Server().Fail("api", Fault::None);
    Server().Host("api").Post("/content", [](const Request&) { return Reply::NotFound(); });
    Ask("b");
    // "failed a" is still there from the first Ask. The 310 seconds outlast the longest delay of
    // 300, so the single request below shows that NotFound ends the retries.
    EXPECT_THAT(Heard(310), ElementsAre("failed a", "failed b"));
    EXPECT_THAT(TakeRequests(), ElementsAre("POST api/content"));
}

TEST_F(ResourcesProviderTest, WaitingRequestsGoByPriorityAndTheOldestFirst) {
    QueueSize = 1;
    Begin();
    // With room for one request, first starts at once despite its priority of 0. The others wait
    // and go by 5, 5 and 1. None of them is in Served, so the order of the failures is the order
    // of the requests.
    for (auto [id, priority] : {std::pair{"first", 0}, {"low", 1}, {"old", 5}, {"new", 5}}) Ask(id, priority);
    EXPECT_THAT(Heard(), ElementsAre("failed first", "failed old", "failed new", "failed low"));
}

TEST_F(ResourcesProviderTest, WithoutCdnsRequestsWaitUntilTheirTimeOutOrTheCoordinatorsAnswer) {
    Begin();
    Restart();
    Texts cdns = std::exchange(Cdns, {});
    Begin();  // it starts with the last run's list, which the empty reply takes away
    Ask("a");
    // A time-out of 0 lets b wait without limit, whereas a, with the default, fails within 3
    // seconds and gets its resource late.
    Ask("b", 0, 0);
    EXPECT_THAT(Heard(3), ElementsAre("failed a"));
    Cdns = cdns;
    // The coordinator is asked again after 30 seconds: 3 and 25 stay below that, and the next 6 go
    // past it.
    EXPECT_THAT(Heard(25), IsEmpty());
    EXPECT_THAT(Heard(6), ElementsAre("got bee", "late ay"));
}

TEST_F(ResourcesProviderTest, TheCoordinatorIsAskedUntilItAnswers) {
    Server().Fail("api", Fault::Garbage);
    Begin();
    TakeRequests();
    // The second 300 shows that the delay stays there instead of growing further.
    for (int delay : {30, 60, 120, 240, 300, 300}) {
        Seconds(delay - 2);
        EXPECT_THAT(TakeRequests(), IsEmpty()) << delay;
        Seconds(2.2);
        EXPECT_THAT(TakeRequests(), ElementsAre("GET api/coord")) << delay;
    }
}

TEST_F(ResourcesProviderTest, TwoCallersOfOneNewResourceAreBothAnswered) {
    QueueSize = 1;
    Begin();
    Ask("a");
    // There is room for one request only, so this caller has to be answered along with the first
    // or after it, but not forgotten.
    Ask("a");
    EXPECT_THAT(Heard(), ElementsAre("got ay", "got ay"));
}

TEST_F(ResourcesProviderTest, ACopyThatCannotBeReadInTimeIsDownloadedAgain) {
    Begin();
    Fetch("a");
    std::promise<void> disk;
    // Holds up the background work until the promise is fulfilled, so that a can't be read during
    // the frame of 2.5 seconds. The future is shared because a lambda that holds a plain one can't
    // be copied.
    BackgroundWork::Run([busy = disk.get_future().share()] { busy.wait(); });
    Ask("a");
    Frame(2.5);
    disk.set_value();
    EXPECT_THAT(Heard(), ElementsAre("got ay"));
    // The empty tag proves that the answer came from a new download and not from the delayed read.
    EXPECT_EQ(Asked.back(), "a=");
}

TEST_F(ResourcesProviderTest, AServerCannotChooseWhichFilesAreWritten) {
    Begin();
    Server().Host("api").Post("/content", [](const Request&) {
        // Neither id was asked for, and both point to a file that the CDNs do serve, so a download
        // would succeed and only a refusal keeps them off the disk.
        return Reply::Record(ResourcesResponseModelV2{{{"../escaped", "", "a"}, {"b", "", "a"}}});
    });
    Resources->GetResourcesAsBytesArrays({"x", "y"},
                                         {.OnFailed = [&](const ResourceIds& ids) { heard.push_back(ids[0]); }});
    EXPECT_THAT(Heard(), ElementsAre("x", "y"));
    Fetch("../escaped");
    EXPECT_FALSE(std::filesystem::exists(FileOf("../escaped")));
    EXPECT_FALSE(Resources->IsResourceCached("b"));
}

TEST_F(ResourcesProviderTest, APathIsReportedOnceItsFileIsComplete) {
    Begin();
    auto note = [&](std::string what) {
        // Reads the file within the callback, so a path that is reported too early would show as a
        // wrong or partial text.
        return [&, what](const std::string& path) { heard.push_back(what + std::string(TextOf(ReadWholeFile(path)))); };
    };
    ResourceCallbacks<std::string> callbacks{note("got "), [&] { heard.push_back("failed"); }, note("late ")};
    Resources->GetResourcePathAsync("a", callbacks);
    EXPECT_THAT(Heard(), ElementsAre("got ay"));
    Resources->GetResourcePathAsync("a", callbacks);
    // No time passes here, so the path of a cached copy has to come without a frame.
    EXPECT_THAT(Heard(0), ElementsAre("got ay"));
    // Lets the check of a finish, so that it doesn't use up the one fault that is meant for b.
    Seconds(1);

    Server().Fail("api", Fault::Error, 1);
    Resources->GetResourcePathAsync("b", callbacks);
    EXPECT_THAT(Heard(32), ElementsAre("failed", "late bee"));

    WriteWholeFile(FileOf("pack"), {});
    Resources->GetResourcePathAsync("pack/c", callbacks);
    EXPECT_THAT(Heard(), ElementsAre("failed")) << "its folder can't be made";
    std::filesystem::remove(FileOf("pack"));
    // Finds no copy yet but starts the download, so the path is there a second later.
    EXPECT_EQ(Resources->GetResourcePath("pack/c"), std::nullopt);
    Seconds(1);
    EXPECT_EQ(Resources->GetResourcePath("pack/c"), FileOf("pack/c"));
}

}  // namespace
}  // namespace vellicor::net
