/*
 * Runs the client against a simulated server to check what it asks the catalogue service for, when
 * it asks again, and what a reply changes. Two things have to be told apart throughout: the
 * catalogue in use, seen through its level count or ids, and the saved copy on disk, which a later
 * start reads. Restart begins a new run on the same device, and Take hands over the requests
 * recorded so far, so a call to it also clears the way for the next check. The last two tests
 * check helpers without the server.
 */
#include "app/events/IEventsAdapterApi.h"
#include "core/di/ContextBase.h"
#include "levels/catalogue/EventsCoreOrvilHelper.h"
#include "levels/catalogue/OrvilSystemInfoHeaders.h"
#include "levels/model/MainModel.h"
#include "net/http/ENetwork.h"
#include "tests/levels/catalogue/CatalogueSamples.h"
#include "tests/levels/catalogue/OrvilTest.h"
#include "tests/savedata/SaveDataTest.h"

namespace vellicor::levels {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct CatalogueRequestTest : OrvilTest {
    static constexpr const char* RegularPath = "/api/v1/regular";

    static std::filesystem::path Saved() { return ApplicationUtils::GameResources() + "/orvil/OrvilSavedCatalog"; }
    static void Serve(OrvilRegularCatalogServerData catalog) {
        // The handler runs long after Serve has returned, so it holds its own copy of the
        // catalogue.
        Server().Host("catalogue").Post(RegularPath, [catalog](const services::Request& request) {
            return services::Reply::Record(catalog).Tagged(request);
        });
    }
    static std::vector<int> Ids(const auto& levels) {
        std::vector<int> ids;
        for (const auto& level : levels) ids.push_back(level.LevelId);
        return ids;
    }
    // The gallery's pictures less the built-in ones. A count equal to this means the default list
    // is in use where the service was told to send Regular(5, {21}), which has a single level.
    static int DefaultCount() { return static_cast<int>(GalleryPictures().size()) - Client().BuiltInLevelsCount(); }
    HttpHeaders HeadersOfTheOneRequest() {
        AwaitGame();
        const auto requests = Take(RegularPath);
        EXPECT_EQ(requests.size(), 1u);
        // The expectation above does not stop the helper, so with no request at(0) throws instead
        // of reading past the end.
        return requests.at(0).Headers;
    }
};

TEST_F(CatalogueRequestTest, TheServiceListsEveryPictureThatIsNotBuiltIn) {
    AwaitGame();
    ASSERT_TRUE(Client().IsRegularCatalogInitialized() && Client().IsBonusCatalogInitialized());
    EXPECT_EQ(Ids(Client().RegularCatalogLevels()), Pictures(Client().BuiltInLevelsCount(), 99));
    EXPECT_EQ(Ids(Client().BonusCatalogLevels()), Pictures(101, 299));
}

TEST_F(CatalogueRequestTest, DescribesTheDeviceAndRevalidatesItsSavedCopy) {
    // Has to be set before the restart, so that the first request already carries the group: the
    // answer "wide" comes back in x-jexo-ab.
    Player.GetScenario().Answers = JsonValue::Parse(R"({"AbGroups": {"deck": "wide"}})");
    Restart();
    const HttpHeaders first = HeadersOfTheOneRequest();
    EXPECT_EQ(first.Get("x-jexo-ab"), "wide");
    EXPECT_EQ(first.Get("Accept-Language"), "en");
    EXPECT_EQ(first.Get("Content-Type"), "application/json");
    EXPECT_EQ(first.Get("x-jexo-device-model"), App().Device().Model);
    EXPECT_THAT(first.Get("x-jexo-screen-resolution"), testing::MatchesRegex("[0-9]+x[0-9]+"));
    EXPECT_FALSE(first.Find("If-None-Match"));

    Restart();
    EXPECT_TRUE(HeadersOfTheOneRequest().Find("If-None-Match"));
    EXPECT_TRUE(Client().IsRegularCatalogInitialized()) << "\"not modified\" reads the saved copy";

    // The tag must not be sent without its file, or "not modified" would leave the client with no
    // copy to read.
    std::filesystem::remove(Saved());
    Restart();
    EXPECT_FALSE(HeadersOfTheOneRequest().Find("If-None-Match"));
    EXPECT_TRUE(std::filesystem::exists(Saved()));
}

TEST_F(CatalogueRequestTest, ADamagedSavedCopyIsNotConfirmedForEver) {
    ExpectLogged("OrvilRegularCatalogServerData");
    ExpectLogged("deserializing catalog failed");
    AwaitGame();
    const auto sound = ReadWholeFile(Saved());
    WriteWholeFile(Saved(), BytesOf("rubbish"));
    for (int start = 0; start < 2; ++start) {
        Restart();
        AwaitGame();
        EXPECT_EQ(Client().RegularCatalogLevelsCount(), DefaultCount());
    }
    // The count holds in both starts, so it is this comparison that shows the rubbish was replaced
    // by a full reply and not confirmed by its old tag.
    EXPECT_EQ(ReadWholeFile(Saved()), sound);
}

TEST_F(CatalogueRequestTest, AReplyThatTheDefaultCopyHasOvertakenIsAskedForAgainWithoutGroups) {
    Serve(Regular(5, {21}));
    Server().Fail("catalogue", Fault::Slow, 2);
    AwaitCatalogueRequests();
    EXPECT_EQ(Client().RegularCatalogLevelsCount(), DefaultCount());
    // Lets the slow reply come in after the default copy has been taken into use. The client then
    // asks a second time without groups, and the running catalogue still does not change.
    Player.Seconds(services::Server::SlowSeconds + 1);
    const auto requests = Take(RegularPath);
    ASSERT_EQ(requests.size(), 2u);
    EXPECT_FALSE(requests[1].Headers.Find("x-jexo-ab"));
    EXPECT_EQ(Client().RegularCatalogLevelsCount(), DefaultCount());

    Restart();
    // With the service down, the single level 21 can come from nowhere but the copy saved in the
    // run before.
    Server().Fail("catalogue", Fault::Down);
    AwaitGame();
    EXPECT_EQ(Client().RegularCatalogLevelsCount(), 1);
}

TEST_F(CatalogueRequestTest, ASegmentsCatalogueIsAskedForOnceOnlineAndCountsAtOnce) {
    AwaitGame();
    Take("");
    SetOnline(false);
    // Offline the request is held back, not dropped: nothing goes out here, and exactly one
    // request for 7 follows once the connection returns.
    Client().ReloadRegularCatalogImmediate(7);
    EXPECT_THAT(Take(RegularPath), IsEmpty());
    SetOnline(true);
    EXPECT_THAT(TakePaths(RegularPath), ElementsAre("/7"));
    // No restart is needed, unlike with an ordinary reply, which waits in the saved copy.
    EXPECT_EQ(Client().RegularCatalog().Catalog().CatalogId, 7);
}

// As another device may have, which has the newer catalogue already.
TEST_F(CatalogueRequestTest, WhoeverHasFinishedEveryPictureGetsTheNewOnesBeforeBonusPictures) {
    AwaitGame();
    const int total = static_cast<int>(GalleryPictures().size());
    // Five levels more than the default list has. Their ids are all 21, as the test looks at
    // nothing but the count.
    Serve(Regular(5, std::vector<int>(static_cast<size_t>(DefaultCount() + 5), 21)));
    Client().ReloadRegularCatalog();
    Player.Frames(5);
    auto append = [&](int finished) {
        ProjectContext::GetInstance<savedata::PlayerData>()->SetCompletedLevelsCount(finished);
        Levels& gallery = ProjectContext::GetInstance<MainModel>()->GetLevels();
        gallery.AppendAdditionalLevelIfNeeded();
        return gallery.TotalLevels();
    };
    // With one picture still to play there is no need for more, so the gallery keeps its size and
    // the newer catalogue stays unused. Past the end, at total + 2, all five new pictures are
    // added at once.
    EXPECT_EQ(append(total - 1), total);
    EXPECT_EQ(append(total + 2), total + 5);
}

TEST_F(CatalogueRequestTest, AFailingServiceCostsNeitherTheSavedCopyNorAConnection) {
    ExpectLogged("OrvilRegularCatalogServerData");
    ExpectLogged("deserializing catalog failed");
    AwaitGame();
    const auto saved = ReadWholeFile(Saved());
    // A catalogue unlike the saved one, so a reply that got through in spite of the fault would
    // change the file.
    Serve(Regular(5, {21}));
    for (Fault fault : {Fault::Down, Fault::Error, Fault::Garbage, Fault::CutShort, Fault::Silent}) {
        SCOPED_TRACE(EnumName(fault));
        Server().Fail("catalogue", fault);
        Client().ReloadRegularCatalog();
        Player.Frames(5);
        EXPECT_EQ(ReadWholeFile(Saved()), saved);
    }
    // A silent service never ends the request itself; after this wait the client must have given
    // it up, or it would still be counted as in process.
    Player.Seconds(11);
    EXPECT_EQ(ProjectContext::GetInstance<net::ENetwork>()->RequestsInProcessNow(), 0);
}

struct CatalogueHelpersTest : savedata::SaveDataTest {};

TEST_F(CatalogueHelpersTest, DeviceValues) {
    using Device = OrvilSystemInfoHeaders;
    EXPECT_EQ(Device::GetOpenGLVersion("OpenGL ES 3.2 V@415.0"), "3.2");
    // A text that does not have the expected form is passed on whole, not cut or replaced.
    EXPECT_EQ(Device::GetOpenGLVersion("Vulkan 1.1.0"), "Vulkan 1.1.0");
    EXPECT_EQ(Device::GetOSVersion("Android OS 13 / API-33"), "13");
    EXPECT_EQ(Device::GetOSVersion("unknown"), "unknown");

    Native->Answers["GetScreenResolution"] = std::string();
    EXPECT_EQ(Device::GetScreenResolution(), "undefined");
    // A native call that throws is treated like an empty answer: the header value becomes
    // "undefined" and the exception goes no further.
    Native->Actions["GetDeviceModel"] = [](const auto&) { throw std::runtime_error("no such method"); };
    EXPECT_EQ(Device::GetDeviceModel(), "undefined");
}

TEST_F(CatalogueHelpersTest, AnEventsLevelsComeFromItsPack) {
    ExpectLogged("unknown error");
    struct Events : app::IEventsAdapterApi {
        std::vector<uint8_t> GetBytesFromLevelPack(const events::EventPlayRequest& request) override {
            // Event 1 has a readable pack, any other event gets no bytes at all.
            return request.EventId == 1 ? Sent(Regular(1, {21, 22})) : storage::Bytes();
        }
    };
    Services->Bind<app::IEventsAdapterApi>(std::make_shared<Events>());
    EventsCoreOrvilHelper helper;
    LevelContentMeta level;
    ASSERT_TRUE(helper.TryGetLevel({.EventId = 1, .LevelId = "22"}, level));
    EXPECT_EQ(level.Id, 22);
    EXPECT_EQ(level.Crc, 7u);
    EXPECT_THAT(*level.CdnCollection, ElementsAre("https://one.example/"));
    // The whole text has to be a number: "22x" must not find level 22, which is in the pack.
    for (const char* id : {"23", "22x", ""})
        EXPECT_FALSE(helper.TryGetLevel({.EventId = 1, .LevelId = id}, level)) << id;
    // A level that is not in the pack is an ordinary miss and is not reported, whereas a pack that
    // can't be read is.
    EXPECT_THAT(Reports(), IsEmpty());
    EXPECT_FALSE(helper.TryGetLevel({.EventId = 2, .LevelId = "22"}, level));
    EXPECT_THAT(Reports(), ElementsAre(testing::StartsWith("Events Core Catalog/invalid_value/")));
}

}  // namespace
}  // namespace vellicor::levels
