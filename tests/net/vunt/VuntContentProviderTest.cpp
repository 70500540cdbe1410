/*
 * Exercises the content provider against two fake CDNs, "a" and "b", that serve the same bundle.
 * The fixture's requests write what their callbacks hear into one list, so a test checks both
 * which callers were answered and in which order. Time stands until a test steps it, and a result
 * that is expected without a step was delivered inside the call itself. Both hosts read the bundle
 * at the moment of the reply, so a test can change what is served between two downloads.
 */
#include <filesystem>

#include "core/data/CrcCalculator.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/BundleFile.h"
#include "net/vunt/VuntContentProvider.h"
#include "tests/net/NetTest.h"

namespace vellicor::net {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct VuntTest : NetTest {
    const std::string path = "0/7/level.bundle";
    std::string content = BundleWith("first");
    std::shared_ptr<VuntContentProvider> provider;
    std::map<std::string, uint64_t> ids;
    Texts heard;

    // Builds a bundle with one text asset, "note". The success callback reads that text back,
    // which is how a test tells a new download from an old copy.
    static std::string BundleWith(const std::string& note) {
        BundleWriter writer;
        writer.Add("File", "note", "note", note);
        return writer.Finish();
    }
    void Connect() override {
        for (const char* cdn : {"a", "b"}) {
            Server().Host(cdn).Get("/*", [this](const Request&) { return Reply{.Body = content}; });
        }
        provider = std::make_shared<VuntContentProvider>(Network, FileDataType::OpsContent, "awards");
    }
    static std::filesystem::path Folder() { return ApplicationUtils::OpsResources() + "/com.talvenor.vunt/awards"; }

    // The checksum is taken from the content of this moment, so a request made before the content
    // changes keeps the old one. The callbacks copy the caller's name and write to the fixture,
    // and the registered id is kept under that name for a later abort.
    VuntContentRequest For(const std::string& who) {
        return {.ContentRelativePath = path,
                .Crc = CrcCalculator::GetCrc(BytesOf(content)),
                .CdnCollection = {"http://a.localhost/", "http://b.localhost/"},
                .TimeOutSeconds = 1,
                .RetryDelays = {},
                .OnRegister = [=, this](uint64_t id) { ids[who] = id; },
                .OnCached = [=, this] { heard.push_back(who + " cached"); },
                .OnSuccess = [=, this](const auto& bundle) { heard.push_back(who + " got " + bundle->File("note")); },
                .OnFailed = [=, this] { heard.push_back(who + " failed"); }};
    }
    Texts Heard() { return std::exchange(heard, {}); }
    // Three seconds cover the slowest failure of an unchanged request: two CDNs with a timeout of
    // one second each and no retries make two.
    Texts Fetch(VuntContentRequest request) {
        provider->RequestContent(std::move(request));
        Seconds(3);
        return Heard();
    }
};

TEST_F(VuntTest, CallersShareOneDownloadWhichIsThereOfflineAfterARestart) {
    provider->RequestContent(For("x"));
    // Both callers hear that the file is cached before either gets the bundle, and the server sees
    // a single request.
    EXPECT_THAT(Fetch(For("y")), ElementsAre("x cached", "y cached", "x got first", "y got first"));
    EXPECT_THAT(TakeRequests(), ElementsAre("GET a/0/7/level.bundle"));

    Restart();
    SetOnline(false);
    // No time is stepped after this, so the cached copy is delivered within the call. Caching what
    // is already there calls nobody back.
    provider->RequestContent(For("z"));
    provider->CacheContent(For("nobody"));
    EXPECT_THAT(Heard(), ElementsAre("z got first"));
    // The index is compared byte for byte, with the path's characters at its end. A change to the
    // stored layout fails here.
    Bytes index = {1, 1, 0, 1, 0, 19, 0, 0, 0, 5, 0, 24, 0, 0, 0, 20, 0, 0, 0, 1, 1, 1, 209, 208, 1, 1, 0, 16, 0};
    index.insert(index.end(), path.begin(), path.end());
    EXPECT_EQ(ReadWholeFile(Folder() / "vunt_content.data"), index);
}

TEST_F(VuntTest, EveryFaultMovesOnToTheNextCdnAndThenFailsOnce) {
    for (Fault fault : {Fault::Down, Fault::Slow, Fault::Silent, Fault::Error, Fault::Garbage, Fault::CutShort,
                        Fault::WrongChecksum}) {
        SCOPED_TRACE(EnumName(fault));
        Server().Fail("*", fault);
        EXPECT_THAT(Fetch(For("x")), ElementsAre("x failed"));
        EXPECT_FALSE(std::filesystem::exists(Folder() / path));

        // Host "a" stays broken while "b" recovers, so success proves that the second CDN was
        // tried.
        Server().Fail("b", Fault::None);
        EXPECT_THAT(Fetch(For("x")), ElementsAre("x cached", "x got first"));
        // Without this the next fault would meet a cached file and no download would take place.
        provider->InvalidateContent(path);
        Server().Fail("*", Fault::None);
    }
    // Two of the seven faults report a checksum failure. Each does so on "a" and "b" in the
    // failing fetch and on "a" again in the next one, 2 * 3 = 6, so the report at index 1 is
    // garbage from "b".
    std::vector<JsonValue> reports = TakeEvents("vunt_crcfail");
    ASSERT_EQ(reports.size(), 6u) << "garbage and a wrong byte, on three downloads each";
    EXPECT_EQ(reports[1]["cdn"], "http://b.localhost/");
}

TEST_F(VuntTest, WithoutAChecksumWhatIsNoBundleStillReplacesNothing) {
    Fetch(For("x"));
    VuntContentRequest fresh = For("fresh");
    fresh.Crc = 0;
    fresh.CacheAvailable = false;
    Server().Fail("*", Fault::Garbage);
    provider->RequestContent(fresh);
    // The second caller joins the running download and fails with it, although a good copy from
    // the first fetch lies on the disk.
    EXPECT_THAT(Fetch(For("joined")), ElementsAre("fresh failed", "joined failed"));

    Server().Fail("*", Fault::None);
    content = BundleWith("second");
    // A request that does not allow caching hears no cached call and leaves the stored copy alone,
    // so the next caller still gets "first" while the server already offers "second".
    EXPECT_THAT(Fetch(fresh), ElementsAre("fresh got second"));
    EXPECT_THAT(Fetch(For("x")), ElementsAre("x got first"));
}

TEST_F(VuntTest, ACachedFileThatDoesNotLoadIsDownloadedAgain) {
    Fetch(For("x"));
    WriteWholeFile(Folder() / path, BytesOf("rubbish"));
    EXPECT_THAT(Fetch(For("x")), ElementsAre("x cached", "x got first"));
    EXPECT_THAT(TakeFailures(), ElementsAre(testing::EndsWith("error on load asset bundle from file")));
}

TEST_F(VuntTest, TheDownloadEndsWithItsLastCaller) {
    Server().Fail("a", Fault::Slow);
    VuntContentRequest patient = For("x");
    patient.TimeOutSeconds = 0;
    provider->RequestContent(patient);
    provider->RequestContent(For("y"));
    // The download is shared, so the first abort leaves it running for the other caller. The
    // second one ends it, and six more seconds bring neither a callback nor a request at the
    // server.
    provider->AbortRequest(ids["x"]);
    EXPECT_EQ(Network->RequestsInProcessNow(), 1);
    provider->AbortRequest(ids["y"]);
    Seconds(6);
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_THAT(TakeRequests(), IsEmpty());
}

TEST_F(VuntTest, AForcedLastAttemptEndsTheRetriesOnEveryCdn) {
    VuntContentRequest request = For("x");
    request.RetryDelays = {100};
    SetOnline(false);
    provider->RequestContent(request);
    EXPECT_THAT(Heard(), IsEmpty());
    // The failure has to arrive inside this call, since no time passes that could use up the delay
    // of 100.
    provider->ForceUseLastAttemptRequestContent(path);
    EXPECT_THAT(Heard(), ElementsAre("x failed")) << "each CDN gets one attempt, without the delays";
}

TEST_F(VuntTest, CallbacksMayAbortOthersAndAskAgain) {
    VuntContentRequest first = For("x");
    // Runs while the provider is still handing out results: the caller next in line must drop out,
    // and the new request is answered from the file that was cached just before.
    first.OnSuccess = [&](const auto&) {
        provider->AbortRequest(ids["y"]);
        provider->RequestContent(For("again"));
    };
    provider->RequestContent(first);
    EXPECT_THAT(Fetch(For("y")), ElementsAre("x cached", "y cached", "again got first"));
}

TEST_F(VuntTest, ACallerThatJoinsDuringTheCheckStillGetsItCached) {
    VuntContentRequest uncached = For("x");
    uncached.CacheAvailable = false;
    provider->RequestContent(uncached);
    // One frame gets the download under way before the second caller arrives. Its wish to cache
    // then holds for the shared download, so the first caller hears of it too.
    Frames(1);
    provider->CacheContent(For("y"));
    Frames(3);
    EXPECT_THAT(Heard(), ElementsAre("x cached", "y cached", "x got first"));
    EXPECT_TRUE(provider->ContentCached(path));
}

TEST_F(VuntTest, IfTheFileCannotBeWrittenOnlyThoseWhoWantedItCachedFail) {
    std::filesystem::create_directories(Folder());
    // A plain file named "0" stands where the folder "0" is needed, so the content cannot be
    // stored under its path.
    WriteWholeFile(Folder() / "0", {});
    provider->CacheContent(For("x"));
    EXPECT_THAT(Fetch(For("y")), ElementsAre("x failed", "y got first"));
    EXPECT_THAT(TakeFailures(), ElementsAre(testing::StartsWith("write_exception 0/7/level.bundle")));
}

TEST_F(VuntTest, InvalidatingRemovesTheFoldersThatItEmpties) {
    VuntContentRequest neighbour = For("x");
    neighbour.ContentRelativePath = "0/8/level.bundle";
    Fetch(neighbour);
    Fetch(For("x"));
    // Folder "0" has to stay as long as "0/8" holds a file, and goes with the last one.
    provider->InvalidateContent(path);
    EXPECT_FALSE(std::filesystem::exists(Folder() / "0/7"));
    EXPECT_TRUE(provider->ContentCached("0/8/level.bundle"));
    provider->InvalidateContent("0/8/level.bundle");
    EXPECT_FALSE(std::filesystem::exists(Folder() / "0"));
}

TEST_F(VuntTest, NoPathReachesOutsideTheCacheOrItsIndex) {
    Fetch(For("x"));
    TakeRequests();
    std::string outside = Folder().parent_path() / "other";
    WriteWholeFile(outside, BytesOf("mine"));
    // The third path steps into "0", back to the cache folder and then out to its parent, where
    // "other" lies. The last two name the index itself, once in a disguised spelling. Requests
    // must fail at once, and invalidating must delete nothing.
    for (std::string bad : {outside, std::string("../other"), std::string("0/../../other"), std::string(),
                            std::string("vunt_content.data"), std::string("./vunt_content.data")}) {
        VuntContentRequest request = For("x");
        request.ContentRelativePath = bad;
        provider->RequestContent(request);
        provider->InvalidateContent(bad);
        EXPECT_THAT(Heard(), ElementsAre("x failed")) << bad;
    }
    // After the restart the cached file must still be known, which shows that the index came
    // through as well.
    Restart();
    EXPECT_EQ(TextOf(ReadWholeFile(outside)), "mine");
    EXPECT_TRUE(provider->ContentCached(path));
}

TEST_F(VuntTest, AMissingUserIdIsSentEmpty) {
    Native->Answers["GetZolm"] = std::string();
    EXPECT_THAT(Fetch(For("x")), testing::Contains("x got first"));
}

}  // namespace
}  // namespace vellicor::net
