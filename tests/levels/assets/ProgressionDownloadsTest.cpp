/*
 * Checks which levels are wanted on the device as the player advances, both through the real
 * preloading into the cache and by asking a separately built provider. Complete moves the progress
 * and lets the gallery grow; Preload then runs the downloads and lists the gallery's pictures
 * whose content is cached. The first two tests wait for the game to be ready, while the last makes
 * the catalogue fail on purpose.
 */
#include "levels/assets/AssetsManager.h"
#include "levels/assets/ProgressionLevelDownloadProvider.h"
#include "levels/model/MainModel.h"
#include "savedata/player/PlayerData.h"
#include "tests/levels/catalogue/OrvilTest.h"
#include "tests/savedata/SaveDataTest.h"

namespace vellicor::levels {
namespace {

struct ProgressionDownloadsTest : OrvilTest {
    using Ids = std::vector<int>;

    static void Complete(int count) {
        ProjectContext::GetInstance<savedata::PlayerData>()->CompleteLevel(true, true, count);
        ProjectContext::GetInstance<MainModel>()->GetLevels().AppendAdditionalLevelIfNeeded();
    }
    static std::shared_ptr<ProgressionLevelDownloadProvider> Provider(
        const std::map<std::string, int>& configuration = {}) {
        auto config = std::make_shared<savedata::FakeConfig>();
        for (const auto& [key, number] : configuration) config->Set(key, number);
        return std::make_shared<ProgressionLevelDownloadProvider>(
            *config, ProjectContext::GetInstance<savedata::PlayerData>(), ProjectContext::GetInstance<MainModel>(),
            ProjectContext::GetInstance<RegularLevelsData>(), &Client());
    }
    Ids Preload() {
        ProjectContext::GetInstance<AssetsManager>()->PreloadLevels();
        // Gives the downloads time to end, because the cache is read straight after.
        Player.Seconds(1);
        Ids cached;
        for (int id : GalleryPictures()) {
            if (Client().HasCachedContent(Orvil::GetLevelContentPath(id, 0))) cached.push_back(id);
        }
        return cached;
    }
};

TEST_F(ProgressionDownloadsTest, TheLevelsOnTheDeviceFollowThePlayer) {
    AwaitGame();
    EXPECT_EQ(Preload(), Ids{});
    Complete(10);
    EXPECT_EQ(Preload(), (Ids{13, 14}));
    // Drops the requests recorded so far, so that front() below is the first one of the second
    // round.
    Take("");
    Complete(7);
    // Of seventeen finished levels the last three, 14 to 16, stay, and the next five, 17 to 21,
    // are added; the content of 13 goes.
    EXPECT_EQ(Preload(), (Ids{14, 15, 16, 17, 18, 19, 20, 21}));
    EXPECT_THAT(TakePaths("/levels/0/").front(), testing::StartsWith("17/")) << "the next one to play comes first";
    EXPECT_TRUE(Client().HasCachedContent("0/13/preview.bundle")) << "the gallery still shows it";
}

TEST_F(ProgressionDownloadsTest, TheWindowEndsWithTheGalleryAndTakesItsSizeFromTheConfiguration) {
    AwaitGame();
    const int pictures = static_cast<int>(GalleryPictures().size());
    Complete(pictures - 2);
    // Two pictures are left to play, so the window is three finished ones and two ahead instead of
    // five.
    EXPECT_EQ(Provider()->GetLevelIdsToBeDownloaded().size(), 5u);
    EXPECT_TRUE(Provider({{"next_levels_to_download", 0}, {"completed_levels_on_device", 0}})
                    ->GetLevelIdsToBeDownloaded()
                    .empty());

    Complete(2);
    const auto wanted = Provider()->GetLevelIdsToBeDownloaded();
    ASSERT_EQ(wanted.size(), 8u);
    for (const auto& [level, priority] : wanted) {
        EXPECT_EQ(level.LoadPreview, level.LevelModel->Data->OrvilId < pictures);
    }
}

TEST_F(ProgressionDownloadsTest, WithoutTheCatalogueItAsksOnceWhenThatArrives) {
    Server().Fail("catalogue", Fault::Down);
    AwaitCatalogueRequests();
    struct Listener : Object {
        int Requests = 0;
        void OnRequest() { ++Requests; }
    };
    auto listener = std::make_shared<Listener>();
    auto provider = Provider();
    provider->RequestToDownloadLevelsNow.Add(listener.get(), &Listener::OnRequest);
    EXPECT_FALSE(provider->IsReadyToRequest());
    // Asking twice while there is no catalogue must not register two waits, and of the two signals
    // below the second must not bring another request.
    for (int i = 0; i < 2; ++i) EXPECT_TRUE(provider->GetLevelIdsToBeDownloaded().empty());
    for (int i = 0; i < 2; ++i) Client().OnRegularCatalogInitialized()();
    EXPECT_EQ(listener->Requests, 1);
}

}  // namespace
}  // namespace vellicor::levels
