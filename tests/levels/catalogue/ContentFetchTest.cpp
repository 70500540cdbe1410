/*
 * Drives the catalogue's client inside a running game and checks where levels and previews come
 * from: the built assets, the cache folder or the server of the test. A test loads something
 * through the helpers of the base fixture, then compares the paths that reached the server with
 * the files and records in the cache. Planting files or restarting puts the game in the state of a
 * later run, so the content has to be found again on disk.
 */
#include <fstream>

#include "engine/assets/BundleFile.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/SpriteRenderer.h"
#include "game/board/LevelInfo.h"
#include "net/vunt/VuntCacheController.h"
#include "tests/levels/catalogue/OrvilTest.h"

namespace vellicor::levels {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct ContentFetchTest : OrvilTest {
    LevelContentMeta Meta;  // of the catalogue's first level, number 13

    // The base has to start recording first, and the first regular level is asked for only once
    // the game screen is up.
    void SetUp() override {
        OrvilTest::SetUp();
        AwaitGame();
        Meta = Client().GetRegularLevel(0);
    }
    Texts Downloads() { return TakePaths("/levels/"); }
    // Puts copies of a bundle into the cache, as an earlier run would have left them.
    void Plant(const std::string& bundle, const Texts& paths) {
        // Each copy is registered under its path as well as written, and the restart below makes
        // the game begin with this cache. copy_file throws when its target exists, so a path must
        // not be in the cache yet.
        net::VuntCacheController cache(FileDataType::GameContent, Cache());
        for (const std::string& path : paths) {
            std::filesystem::create_directories((Cache() / path).parent_path());
            std::filesystem::copy_file(tests::Player::BuiltAssets() / "levels/0" / bundle, Cache() / path);
            cache.AddContent(path);
        }
        Restart();
        AwaitGame();
    }
    std::shared_ptr<LevelPreview> Preview(const LevelContentRequestData& request) {
        // The outer optional tells whether an answer has come, the pointer inside whether it was a
        // preview: a failure is an answer that holds null, so it ends the wait too.
        auto preview = std::make_shared<std::optional<std::shared_ptr<LevelPreview>>>();
        Client().GetLevelPreview(request, [preview](std::shared_ptr<LevelPreview> loaded) { *preview = loaded; });
        Player.WaitUntil("the preview", [&] { return preview->has_value(); });
        return **preview;
    }
    static int NumberOf(const Loaded& loaded) {
        // A load without a level gives -1, because 0 is the number of a real level.
        return loaded.Level ? loaded.Level->Get<game::LevelInfo>()->Number() : -1;
    }
};

TEST_F(ContentFetchTest, BuiltInLevelsAndTheirPreviewsNeedNoNetwork) {
    SetOnline(false);
    ASSERT_EQ(Client().BuiltInLevelsCount(), 13);
    for (int i = 0; i < 13; ++i) {
        SCOPED_TRACE(i);
        int id = 0;
        ASSERT_TRUE(Client().TryGetBuiltInLevelId(i, id));
        EXPECT_GE(id, 1);  // 0 is what places beyond the last level have
        // Numbers count from 0, so the 13 built-in levels have 0 to 12 and the catalogue goes on
        // with 13.
        EXPECT_EQ(NumberOf(Load(LevelContentMeta(id))), i);
        const auto preview = Preview({id});
        ASSERT_TRUE(preview && preview->Solved() && preview->Unsolved());
        EXPECT_EQ(Preview({id}), preview) << "it is in memory once";
    }
}

TEST_F(ContentFetchTest, WhatWasDownloadedIsThereOfflineAfterARestart) {
    EXPECT_EQ(NumberOf(Load(Meta)), 13);
    EXPECT_TRUE(Preview(PreviewOf(Meta))->Solved());
    EXPECT_THAT(Downloads(), ElementsAre("0/13/level.bundle", "0/13/preview.bundle"));

    Restart();
    AwaitGame();
    SetOnline(false);
    EXPECT_EQ(NumberOf(Load(Meta)), 13);
    EXPECT_TRUE(Preview(PreviewOf(Meta))->Unsolved());
    // This level was never loaded, so the cache can't help, and the limit of 1 frame instead of 60
    // demands that the refusal comes at once.
    EXPECT_EQ(Load(Client().GetRegularLevel(1), 1).Failure, Reason::Server);
    EXPECT_THAT(Downloads(), IsEmpty());
}

TEST_F(ContentFetchTest, EveryFaultOfTheServerEndsTheWaitAndLeavesNothingBehind) {
    for (Fault fault :
         {Fault::Down, Fault::Error, Fault::Garbage, Fault::CutShort, Fault::WrongChecksum, Fault::Silent}) {
        SCOPED_TRACE(EnumName(fault));
        Server().Fail("content", fault);
        // Some faults show only after a long wait, so the limit is 40 * 60 = 2400 frames.
        EXPECT_EQ(Load(Meta, 40 * 60).Failure, Reason::Server);
        // A file left by one fault could serve the next round from the cache, and that round's
        // fault would never be met.
        EXPECT_FALSE(std::filesystem::exists(Cache() / "0/13/level.bundle"));
    }
    Server().Fail("content", Fault::Slow);
    EXPECT_EQ(NumberOf(Load(Meta, 6 * 60)), 13);
}

TEST_F(ContentFetchTest, ThePlayerDoesNotWaitForTheNextAttemptOfADownloadAhead) {
    Texts told;
    auto cache = [&] {
        Client().CacheProgressionLevel(
            Meta, [&] { told.push_back("cached"); }, [&] { told.push_back("failed"); });
    };
    Server().Fail("content", Fault::Error, 1);
    cache();
    Player.Seconds(1);
    // The download ahead has met the error by now but reports neither outcome, since it still
    // means to try again.
    EXPECT_THAT(told, IsEmpty());
    EXPECT_EQ(NumberOf(Load(Meta)), 13);
    cache();
    // No frame passes between the second call and this check, so a level that is already cached is
    // reported before the call returns. The other entry belongs to the first call, which the
    // player's load has satisfied.
    EXPECT_THAT(told, ElementsAre("cached", "cached"));
}

TEST_F(ContentFetchTest, APreviewFailsAtOnceOfflineAndComesAsSoonAsTheNetworkIsBack) {
    SetOnline(false);
    Client().CacheProgressionLevelPreview(Meta);  // its next attempt is due in a minute
    bool hasFailed = false;
    Client().GetLevelPreview(PreviewOf(Meta), [&](auto preview) { hasFailed = !preview; });
    // The callback must have run inside GetLevelPreview, as no frame has passed since.
    ASSERT_TRUE(hasFailed);

    SetOnline(true);
    EXPECT_TRUE(Preview(PreviewOf(Meta)));
}

TEST_F(ContentFetchTest, ABundleThatIsDamagedInTheCacheOrHoldsNoLevelIsDropped) {
    ExpectLogged("'atlas/1' is damaged");
    Load(Meta);
    const auto path = Cache() / "0/13/level.bundle";
    // Opening for reading and writing keeps the content, where writing alone would empty the file.
    // In a file of 1000 bytes, bytes 500 to 505 are overwritten and the size stays the same.
    std::fstream(path, std::ios::in | std::ios::out | std::ios::binary)
        .seekp(static_cast<std::streamoff>(std::filesystem::file_size(path) / 2))
        .write("damage", 6);
    // The first load finds the damage and drops the file, so the second one can fetch it anew.
    EXPECT_EQ(Load(Meta).Failure, Reason::Content);
    EXPECT_EQ(NumberOf(Load(Meta)), 13);

    // This bundle is well formed but has no entries, so the failure is one of content, not of the
    // server. The id 777 is new to the cache, which makes the request go out.
    Server().Host("content").Get("/levels/*", [](auto&) { return services::Reply{.Body = BundleWriter().Finish()}; });
    EXPECT_EQ(Load(LevelContentMeta(777, 0, Meta.CdnCollection)).Failure, Reason::Content);
    EXPECT_FALSE(Client().HasCachedContent("0/777/level.bundle"));
    EXPECT_FALSE(Preview({777}));
}

TEST_F(ContentFetchTest, ABundleOfAnOlderVersionServesOnlyItsOwnQuality) {
    // Level 20 poses as level 13, so the number 20 proves that the planted file was read. Its path
    // names no quality, and it is accepted for quality 0 only.
    Plant("20/level.bundle", {"13/level.bundle"});
    EXPECT_EQ(NumberOf(Load(Meta)), 20);
    EXPECT_THAT(Downloads(), IsEmpty());
    Meta.Quality = 2;
    Load(Meta);
    EXPECT_THAT(Downloads(), ElementsAre("2/13/level.bundle"));
    // Asking for quality 2 has also removed the folder of the older copy.
    EXPECT_FALSE(std::filesystem::exists(Cache() / "13"));
}

TEST_F(ContentFetchTest, ClearingCoversEveryKnownQuality) {
    ExpectLogged("has unregistered quality [1]");
    const Texts levels = {"0/13/level.bundle", "2/13/level.bundle", "13/level.bundle"};
    const Texts previews = {"0/13/preview.bundle", "2/13/preview.bundle", "13/preview.bundle"};
    Plant("13/level.bundle", levels);
    Plant("13/preview.bundle", previews);
    // Works on its own copy of the list and keeps the order, so the result can be compared with
    // the full list.
    auto cached = [](Texts paths) {
        std::erase_if(paths, [](const std::string& path) { return !Client().HasCachedContent(path); });
        return paths;
    };
    Client().ClearLevel(13);
    EXPECT_THAT(cached(levels), IsEmpty());
    EXPECT_EQ(cached(previews), previews);
    Preview(PreviewOf(Meta));
    // Loading the preview in quality 0 has dropped the copies of the other qualities.
    EXPECT_THAT(cached(previews), ElementsAre("0/13/preview.bundle"));
    Client().ClearContent(13, 0);
    EXPECT_THAT(cached(previews), IsEmpty());
    // Quality 1 is not a known one: the path is made all the same, and the message expected at the
    // top is logged.
    EXPECT_EQ(Orvil::GetLevelPreviewContentPath(13, 1), "1/13/preview.bundle");
}

TEST_F(ContentFetchTest, ReleasingAPreviewAbortsOrUnloadsIt) {
    auto askAndRelease = [&] {
        Client().GetLevelPreview(PreviewOf(Meta), [](auto) { ADD_FAILURE() << "it was released"; });
        Client().ReleasePreview(PreviewOf(Meta));
        Player.Frames(5);
    };
    askAndRelease();
    EXPECT_FALSE(Client().HasCachedContent("0/13/preview.bundle"));

    // Holding the picture keeps the object alive, so that it can still be asked whether the
    // release destroyed it.
    const std::shared_ptr<Sprite> picture = Preview(PreviewOf(Meta))->Solved();
    Client().ReleasePreview(PreviewOf(Meta));
    EXPECT_TRUE(picture->IsDestroyed());
    askAndRelease();  // while it is read from the cache
    EXPECT_FALSE(Preview(PreviewOf(Meta))->Solved()->IsDestroyed());
}

TEST_F(ContentFetchTest, APreviewThatIsReleasedAtAnyStageNeverArrives) {
    Player.DrawEveryFrame();
    int arrived = 0;
    // Each round releases one frame later, until the preview arrives before its release. If it
    // needs 4 frames, rounds 0 to 3 must stay silent and round 4 ends the loop; the final check
    // makes sure that such a round was reached.
    for (int frames = 0; frames < 20 && arrived == 0; ++frames) {
        Client().GetLevelPreview(PreviewOf(Meta), [&](auto) { ++arrived; });
        Player.Frames(frames);
        const int before = arrived;
        Client().ReleasePreview(PreviewOf(Meta));
        Player.Frames(5);
        EXPECT_EQ(arrived, before) << "released after " << frames << " frames";
    }
    EXPECT_EQ(arrived, 1);
}

TEST_F(ContentFetchTest, PicturesThatWereUploadedInTheBackgroundAreTheSame) {
    auto background = [](const Loaded& loaded) {
        return loaded.Level->Find("Background")->GetInChildren<SpriteRenderer>()->GetSprite()->GetTexture();
    };
    const std::shared_ptr<Texture> deferred = background(Load(Meta));
    Player.DrawEveryFrame();
    const std::shared_ptr<Texture> uploaded = background(Load(Meta));
    // Different ids prove that there are two textures; comparing one with itself would show
    // nothing. The last check rules out that both are equal just because they are empty.
    EXPECT_NE(uploaded->Id(), deferred->Id());
    EXPECT_TRUE(uploaded->ReadPixels() == deferred->ReadPixels());
    EXPECT_FALSE(uploaded->ReadPixels().empty());
}

}  // namespace
}  // namespace vellicor::levels
