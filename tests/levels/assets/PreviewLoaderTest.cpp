/*
 * Drives a PreviewLoader against a catalogue that merely keeps the fetch callbacks, so a test
 * decides when and with what a fetch ends. Load adds each outcome to one string: the user's
 * letter, then a plus for the expected preview, a question mark for another and a minus for a
 * failure. That string and the count of releases show who was answered, in what order, and when
 * the preview was given back.
 */
#include "levels/assets/PreviewLoader.h"

#include <gtest/gtest.h>

namespace vellicor::levels {

namespace {

struct PreviewLoaderTest : testing::Test {
    struct Catalog : ILevelCatalog {
        std::vector<PreviewCallback> Fetches;
        int Releases = 0;
        void GetLevelPreview(const LevelContentRequestData&, const PreviewCallback& callback) override {
            Fetches.push_back(callback);
        }
        void ReleasePreview(const LevelContentRequestData&) override { ++Releases; }
    } catalog;
    PreviewLoader loader{&catalog};
    const PreviewLoader::Preview preview = std::make_shared<LevelPreview>(nullptr);
    const LevelContentRequestData request{7, 100, 0};
    Object a, b;
    std::string heard;

    void Load(const Object& user, const LevelContentRequestData& wanted, std::stop_token token = {}) {
        const std::string name = &user == &a ? "a" : "b";
        loader.LoadPreview(
            &user, wanted, token, [=, this](auto&, auto& got) { heard += name + (got == preview ? "+" : "?"); },
            [=, this] { heard += name + "-"; });
    }
};

TEST_F(PreviewLoaderTest, OneFetchServesAllUntilTheLastReleasesWhateverTheirChecksums) {
    const LevelContentRequestData newer{7, 200, 0};
    Load(a, request);
    Load(b, newer);
    ASSERT_EQ(catalog.Fetches.size(), 1u);
    catalog.Fetches[0](preview);
    EXPECT_EQ(heard, "a+b+");
    loader.Release(&a, request);
    // A second release by the same user must not use up the hold of b, or the preview would go
    // while b still needs it.
    loader.Release(&a, request);
    loader.Release(&b, request);  // it never reserved this one
    EXPECT_EQ(catalog.Releases, 0);
    EXPECT_EQ(loader.TryGetLoadedSprite(&b, newer), preview);
    loader.Release(&b, newer);
    EXPECT_EQ(catalog.Releases, 1);
    EXPECT_FALSE(loader.TryGetLoadedSprite(&b, newer));
}

TEST_F(PreviewLoaderTest, IsKeptForTheOthersWhenTheFirstCancels) {
    std::stop_source cancellation;
    Load(a, request, cancellation.get_token());
    Load(b, request);
    cancellation.request_stop();
    catalog.Fetches[0](preview);
    Load(b, request);
    EXPECT_EQ(heard, "b+b+");
    EXPECT_EQ(catalog.Fetches.size(), 1u);
    // One release is enough although b loaded twice: a user's loads of the same preview are not
    // counted up.
    loader.Release(&b, request);
    EXPECT_EQ(catalog.Releases, 1);
}

TEST_F(PreviewLoaderTest, AFailureIsFetchedAgainAndAnAbandonedFetchIsNotHeard) {
    Load(a, request);
    catalog.Fetches[0](nullptr);
    Load(a, request);
    // Gives up fetch 1 before its answer, so the next Load starts fetch 2 and the late null of
    // fetch 1 adds no minus.
    loader.Release(&a, request);
    Load(a, request);
    ASSERT_EQ(catalog.Fetches.size(), 3u);
    catalog.Fetches[1](nullptr);
    catalog.Fetches[2](preview);
    EXPECT_EQ(heard, "a-a+");
}

}  // namespace

}  // namespace vellicor::levels
