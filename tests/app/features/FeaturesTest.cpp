#include "app/config/ConfigValues.h"
#include "app/features/Features.h"
#include "tests/app/config/JsonParams.h"
#include "tests/engine/AppTest.h"

namespace vellicor::app {
namespace {

struct FeaturesTest : AppTest {
    std::shared_ptr<JsonParams> Source = std::make_shared<JsonParams>();
    std::shared_ptr<ConfigValues> Config =
        std::make_shared<ConfigValues>(DefaultValues(ConfigPlatform::Android, {}), Source);

    void Set(ConfigValue key, JsonValue value) { Source->Values[EnumName(key)] = std::move(value); }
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
        for (int value : on) EXPECT_TRUE((Set(key, value), features.IsEnabled(feature))) << EnumName(feature);
        for (int value : off) EXPECT_FALSE((Set(key, value), features.IsEnabled(feature))) << EnumName(feature);
        EXPECT_TRUE(features.IsEnabledOrConfigurable(feature));
    }
}

TEST_F(FeaturesTest, SomeFollowAPartOfAnObject) {
    ExpectLogged("stage_change: value=2");
    struct {
        Feature Of;
        ConfigValue Key;
        const char *On, *Off;
    } cases[] = {
        {Feature::ExtraPieces, ConfigValue::special_levels, "{}", R"({"levels_availability": 0})"},
        {Feature::IapEconomy, ConfigValue::iap_economy, R"({"iap_economy": 4})", R"({"iap_economy": 5})"},
        {Feature::LevelsVisibility, ConfigValue::levels_visibility, R"({"levels_visibility": 1})",
         R"({"levels_segmentation": 1})"},
        {Feature::LevelsSegmentation, ConfigValue::levels_visibility, R"({"levels_segmentation": 1})",
         R"({"levels_visibility": 1})"},
        {Feature::SoftHint, ConfigValue::soft_hint, R"({"enabled": 1})", R"({"stage1": 2})"},
        {Feature::GsAnimations, ConfigValue::gs_animations, R"({"stage_change": 1})", R"({"stage_change": 2})"},
        {Feature::StageCelebration, ConfigValue::stage_celebration, R"({"enabled": 1})", R"({"escalation": 1})"},
        {Feature::SoftPieces, ConfigValue::soft_pieces, R"({"freeplace": 1})", R"({"contourless_magnet": 200})"},
    };
    for (const auto& [feature, key, on, off] : cases) {
        Features features = Make({{feature, FeatureState::Configurable}});
        EXPECT_TRUE((Set(key, JsonValue::Parse(on)), features.IsEnabled(feature))) << EnumName(feature);
        EXPECT_FALSE((Set(key, JsonValue::Parse(off)), features.IsEnabled(feature))) << EnumName(feature);
    }
}

TEST_F(FeaturesTest, TabletsHaveNoSoftHints) {
    Set(ConfigValue::soft_hint, JsonValue::Parse(R"({"enabled": 1})"));
    app.reset();
    ApplicationOptions options;
    options.Device = DeviceProfile::Named("tablet");
    app = AppTest::Make(std::move(options));
    EXPECT_FALSE(Make({{Feature::SoftHint, FeatureState::Configurable}}).IsEnabled(Feature::SoftHint));
}

TEST_F(FeaturesTest, TheBuildDecidesFirst) {
    Set(ConfigValue::finish_fx, 0);
    Set(ConfigValue::place_on_release, 1);
    Features features = Make({{Feature::FinishFx, FeatureState::AlwaysEnabled},
                              {Feature::PlaceOnRelease, FeatureState::AlwaysDisabled},
                              {Feature::PlaceOnRelease, FeatureState::AlwaysEnabled, true}});
    EXPECT_TRUE(features.IsEnabled(Feature::FinishFx));
    EXPECT_FALSE(features.IsEnabled(Feature::PlaceOnRelease));  // the first entry counts
    EXPECT_FALSE(features.UsesRewardedWithNoAds());
    EXPECT_FALSE(features.IsEnabled(Feature::SoftHint));  // not in this build
    EXPECT_EQ(features.GetUsedConfigValues(), std::vector{ConfigValue::finish_fx});
}

TEST_F(FeaturesTest, EverythingIsOffWithoutTheService) {
    EXPECT_FALSE(IsEnabled(Feature::App));
}

}  // namespace
}  // namespace vellicor::app
