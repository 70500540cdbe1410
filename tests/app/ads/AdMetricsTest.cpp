/*
 * Checks the numbers behind the adverts: the delay that the configuration sets, the metrics of
 * play, and who is told that hints are free. The first and the last test use bare objects with
 * recording fakes, while the middle one runs the whole game and counts lines in its metrics log.
 */
#include <gmock/gmock.h>

#include "app/ads/HintFreeStatusAggregator.h"
#include "app/ads/MetricsWrapper.h"
#include "app/ads/interstitials/Interstitials.h"
#include "app/ads/interstitials/SmartGsInterDelay.h"
#include "tests/app/ads/AdsGame.h"
#include "tests/platform/FakeConfig.h"

namespace vellicor::app {
namespace {

using testing::ElementsAre;

// Keeps registrations and values in one string, in the order of the calls. The test takes the text
// with std::exchange, which empties it, so each check sees just what has come since the one
// before.
struct PublishedMetrics : Object, platform::IJexoMetrics {
    std::string Said;
    void RegisterMetrics(const std::vector<platform::Metric>&) override { Said += "new "; }
    void UnregisterMetric(const std::string&) override {}
    void ResetMetrics() override {}
    void Increment(const std::string&, const std::string&) override {}
    void Set(const std::string&, const std::string& value) override { Said += value; }
};

TEST(SmartGsInterDelayTest, FollowsValidTextsAndPublishesChanges) {
    auto config = std::make_shared<platform::FakeConfig>();
    config->Set("smart_gsinter_delay", "");
    auto metrics = std::make_shared<PublishedMetrics>();
    auto delay = std::make_shared<SmartGsInterDelay>(config, metrics);
    delay->Init();
    EXPECT_EQ(std::exchange(metrics->Said, {}), "new 0=3600");
    // The cases build on each other: an empty or malformed text publishes nothing and leaves the
    // delays from before, here 30 and 180. Of two entries with the same number the first counts.
    // The written order matters: "5=180,1=40" gives the default 3600 at 2, where the leading 5 is
    // still too high, but 40 at 7.
    const struct {
        const char *Text, *Published;
        int AtTwo, AtSeven;
    } cases[] = {
        {"3=60", "3=60", 3600, 60},
        {"1=30,1=5,5=180", "1=30,5=180", 30, 180},
        {"", "", 30, 180},
        {"1=2,", "", 30, 180},
        {"1=2,x=3", "", 30, 180},
        {"1=2=3", "", 30, 180},
        {"12", "", 30, 180},
        {"5=180,1=40", "5=180,1=40", 3600, 40},
        {"1==9,2=99999999999,6=7", "6=7", 3600, 7},
    };
    for (const auto& [text, published, atTwo, atSeven] : cases) {
        SCOPED_TRACE(text);
        config->Set("smart_gsinter_delay", text);
        EXPECT_EQ(std::exchange(metrics->Said, {}), published);
        EXPECT_EQ(delay->GetDelay(2), atTwo);
        EXPECT_EQ(delay->GetDelay(7), atSeven);
    }
}

TEST(MetricsWrapperTest, CountsLevelsAndMinutesOfPlayWithoutAdverts) {
    tests::AdsGame game("adverts");
    auto count = [&](const std::string& line) {
        const std::string log = tests::ReadText(game.DataFolder() / "device/metrics.log");
        int found = 0;
        for (size_t at = log.find(line); at != std::string::npos; at = log.find(line, at + 1)) ++found;
        return found;
    };
    game.Device().Seconds = 30;
    game.Ads().ShowInterstitial<WaterSortInter>("", {});
    game.Seconds(70);
    // The advert takes 30 of these 70 seconds, so about 40 count as play. With 22 more it is 62,
    // and the first minute is full.
    EXPECT_EQ(count("p_session_time_ns += 1"), 0);
    game.Seconds(22);
    EXPECT_EQ(count("p_session_time_ns += 1"), 1);

    // The 40 seconds are dropped with the old session; 50 and then 12 make 62.
    game.Take({"wait=40", "away=600", "wait=50"});  // a new session begins a new minute
    EXPECT_EQ(count("p_session_time_ns += 1"), 1);
    game.Seconds(12);
    EXPECT_EQ(count("p_session_time_ns += 1"), 2);

    game.OpenLevel();
    EXPECT_EQ(count("p_lev_start_s += 1"), 1);
    EXPECT_EQ(count("p_lev_finish_s += 1"), 0);

    auto& metrics = game.Service<MetricsWrapper>();
    metrics.RegisterAdditionalMetric({"own"});
    // One known name refuses the whole list: "other" isn't registered either, so the next line can
    // add it.
    EXPECT_THROW(metrics.RegisterAdditionalMetrics({{"other"}, {"own"}}), std::invalid_argument);
    EXPECT_NO_THROW(metrics.RegisterAdditionalMetric({"other"}));
}

TEST(HintFreeStatusTest, OnlyTheHighestProviderIsTold) {
    struct Provider : IHintFreeStatusProvider {
        std::vector<bool> Told;
        void SetFreeStatus(engagement::RewardedManager&, bool isFree) override { Told.push_back(isFree); }
    };
    engagement::RewardedManager rewarded;
    HintFreeStatusAggregator status;
    auto first = std::make_shared<Provider>(), highest = std::make_shared<Provider>();
    auto ignored = std::make_shared<Provider>();
    // Priority -1 is too low to be told anything, and of two equal ones the first added stays. A
    // provider that becomes the highest is told the current status at once, which is how the one
    // added with 1 hears true.
    status.AddProvider(-1, ignored);
    status.SetFreeStatus(rewarded, true);
    status.AddProvider(1, first);
    status.AddProvider(2, highest);
    status.AddProvider(2, ignored);
    status.SetFreeStatus(rewarded, false);
    EXPECT_THAT(first->Told, ElementsAre(true));
    EXPECT_THAT(highest->Told, ElementsAre(true, false));
    EXPECT_THAT(ignored->Told, ElementsAre());
}

}  // namespace
}  // namespace vellicor::app
