#include "app/features/Features.h"
#include "tests/core/AppTest.h"

namespace vellicor::app {
namespace {

struct Values : IConfigValues {
    std::map<ConfigValue, int> Set;

protected:
    bool Read(ConfigValue key, const ValueType& type, void* value) override {
        auto found = Set.find(key);
        if (found != Set.end()) type.WriteInteger(value, found->second);
        return found != Set.end();
    }
};

struct FeaturesTest : AppTest {
    std::shared_ptr<Values> Config = std::make_shared<Values>();

    Features Make(std::vector<FeatureInfo> infos) {
        return Features(std::make_shared<FeatureConfig>(std::move(infos)), Config);
    }
};

TEST_F(FeaturesTest, AConfigurableOneFollowsItsValue) {
    struct {
        Feature Of;
        ConfigValue Key;
        std::vector<int> On, Off;
    } cases[] = {
        {Feature::DailyStreak, ConfigValue::daily_streak, {1, 2}, {0, 3}},
        {Feature::Affirmations, ConfigValue::affirmation_mode, {1, 2, 3}, {-1, 0, 4}},
        {Feature::FirstTimeInter, ConfigValue::p_gs_first_time, {1, 22}, {-1, 0}},
        {Feature::FinishFx, ConfigValue::finish_fx, {1}, {0, 2}},
    };
    for (const auto& [feature, key, on, off] : cases) {
        Features features = Make({{feature, FeatureState::Configurable}});
        for (int value : on) EXPECT_TRUE((Config->Set[key] = value, features.IsEnabled(feature))) << EnumName(feature);
        for (int value : off)
            EXPECT_FALSE((Config->Set[key] = value, features.IsEnabled(feature))) << EnumName(feature);
        EXPECT_TRUE(features.IsEnabledOrConfigurable(feature));
    }
}

TEST_F(FeaturesTest, TheBuildDecidesFirst) {
    Config->Set = {{ConfigValue::finish_fx, 0}, {ConfigValue::place_on_release, 1}};
    Features features = Make({{Feature::FinishFx, FeatureState::AlwaysEnabled},
                              {Feature::PlaceOnRelease, FeatureState::AlwaysDisabled},
                              {Feature::PlaceOnRelease, FeatureState::AlwaysEnabled, true},
                              {Feature::StageCelebration, FeatureState::Configurable}});
    EXPECT_TRUE(features.IsEnabled(Feature::FinishFx));
    EXPECT_FALSE(features.IsEnabled(Feature::PlaceOnRelease));  // the first entry counts
    EXPECT_FALSE(features.UsesRewardedWithNoAds());
    EXPECT_FALSE(features.IsEnabled(Feature::SoftHint));          // not in this build
    EXPECT_FALSE(features.IsEnabled(Feature::StageCelebration));  // nobody knows yet by which value
    EXPECT_EQ(features.GetUsedConfigValues(), std::vector{ConfigValue::finish_fx});
}

TEST_F(FeaturesTest, EverythingIsOffWithoutTheService) {
    EXPECT_FALSE(IsEnabled(Feature::App));
}

}  // namespace
}  // namespace vellicor::app
