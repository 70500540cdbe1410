/*
 * Checks how a feature's state in the build and its configured value together decide whether it is
 * on. Ship hands a feature table, a controller over Source and fixed group names to the
 * FeatureWrapper, and the tests then ask through FeatureExtensions. Source is shared with that
 * controller, so a test can change a value with Set after Ship and ask again.
 */
#include "app/config/VellicorAbController.h"
#include "app/features/FeatureExtensions.h"
#include "core/di/ContextBase.h"
#include "core/di/ProjectContext.h"
#include "tests/app/config/JsonParams.h"
#include "tests/engine/AppTest.h"

namespace vellicor::app {
namespace {

struct FeaturesTest : AppTest {
    std::shared_ptr<JsonParams> Source = std::make_shared<JsonParams>();

    void Set(ConfigValue key, JsonValue value) { Source->Values[EnumName(key)] = std::move(value); }
    void Ship(std::vector<FeatureInfo> infos) {
        struct Groups : IActualGroupsProvider {
            std::vector<std::string> ActualGroups() const override { return {"Configurable", "big_deck"}; }
        };
        // Only the first call of a test has to bind the wrapper; later ones, as in the loops over
        // cases, find it and initialize it again with the new table.
        if (!ProjectContext::TryGetInstance<FeatureWrapper>()) {
            auto services = std::make_shared<ContextBase>();
            services->Bind<FeatureWrapper>(std::make_shared<FeatureWrapper>());
            ProjectContext::RegisterContext(services);
        }
        ProjectContext::GetInstance<FeatureWrapper>()->Initialize(std::make_shared<FeatureConfig>(std::move(infos)),
                                                                  AbControllerOver(Source), std::make_shared<Groups>());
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
        Ship({{feature, FeatureState::Configurable}});
        // The comma operator sets the value before Enabled is asked. No new Ship is needed in
        // between, which holds only while the value is read afresh at each question.
        for (int value : on) EXPECT_TRUE((Set(key, value), FeatureExtensions::Enabled(feature))) << EnumName(feature);
        for (int value : off) EXPECT_FALSE((Set(key, value), FeatureExtensions::Enabled(feature))) << EnumName(feature);
        // The last value set was one that turns the feature off, so the Configurable state alone
        // is enough for this answer.
        EXPECT_TRUE(FeatureExtensions::EnabledOrConfigurable(feature));
    }
}

TEST_F(FeaturesTest, SomeFollowAPartOfAnObject) {
    // Belongs to the GsAnimations row, whose off value gives stage_change a 2.
    ExpectLogged("stage_change: value=2");
    // ExtraPieces is on with an empty object and off with an explicit 0, while SoftHint stays off
    // when enabled is missing. LevelsVisibility and LevelsSegmentation share one key, and their
    // swapped rows show that the other's field alone turns neither on.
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
        Ship({{feature, FeatureState::Configurable}});
        EXPECT_TRUE((Set(key, JsonValue::Parse(on)), FeatureExtensions::Enabled(feature))) << EnumName(feature);
        EXPECT_FALSE((Set(key, JsonValue::Parse(off)), FeatureExtensions::Enabled(feature))) << EnumName(feature);
    }
}

TEST_F(FeaturesTest, TabletsHaveNoSoftHints) {
    // The same object turns SoftHint on in the test above, so the device makes the difference.
    // Source belongs to the fixture and outlives the app that is replaced here.
    Set(ConfigValue::soft_hint, JsonValue::Parse(R"({"enabled": 1})"));
    app.reset();
    ApplicationOptions options;
    options.Device = DeviceProfile::Named("tablet");
    app = AppTest::Make(std::move(options));
    Ship({{Feature::SoftHint, FeatureState::Configurable}});
    EXPECT_FALSE(FeatureExtensions::Enabled(Feature::SoftHint));
}

TEST_F(FeaturesTest, TheBuildDecidesFirst) {
    // A 0 turns a configurable FinishFx off, as in the first test; AlwaysEnabled leaves it no say.
    Set(ConfigValue::finish_fx, 0);
    Set(ConfigValue::place_on_release, 1);
    Ship({{Feature::FinishFx, FeatureState::AlwaysEnabled},
          {Feature::PlaceOnRelease, FeatureState::AlwaysDisabled},
          {Feature::PlaceOnRelease, FeatureState::AlwaysEnabled, true}});
    EXPECT_TRUE(FeatureExtensions::Enabled(Feature::FinishFx));
    EXPECT_FALSE(FeatureExtensions::Enabled(Feature::PlaceOnRelease));  // the first entry counts
    EXPECT_FALSE(FeatureExtensions::UsesRewardedWithNoAds());
    EXPECT_FALSE(FeatureExtensions::Enabled(Feature::SoftHint));  // not in this build
    EXPECT_EQ(FeatureExtensions::GetUsedConfigValues(), std::vector{ConfigValue::finish_fx});
}

TEST_F(FeaturesTest, AConditionOfTheCallerMayAskForGroups) {
    Ship({{Feature::DeckParams, FeatureState::Configurable}, {Feature::FinishFx, FeatureState::AlwaysDisabled}});
    // One of the two names is enough: small_deck isn't among the groups from Ship, big_deck is.
    // The condition decides for the configurable feature but can't revive one that is
    // AlwaysDisabled.
    auto isInGroup = [] { return FeatureExtensions::MatchesOneOfAbGroups("small_deck", "big_deck"); };
    EXPECT_TRUE(FeatureExtensions::Enabled(Feature::DeckParams, isInGroup));
    EXPECT_FALSE(FeatureExtensions::Enabled(Feature::FinishFx, isInGroup));
    EXPECT_TRUE(FeatureExtensions::MatchesAbGroup(FeatureState::Configurable));  // by the member's name
    EXPECT_FALSE(FeatureExtensions::MatchesAbGroup("big"));
}

TEST_F(FeaturesTest, TheTablesNamesCountWhateverTheirCase) {
    NamedFeature named;
    EXPECT_TRUE(TextForm<NamedFeature>::Parse("dailySTREAK", named));
    EXPECT_EQ(named.Value, Feature::DailyStreak);
    EXPECT_FALSE(TextForm<NamedFeature>::Parse("daily", named));
}

TEST_F(FeaturesTest, EverythingIsOffWithoutTheService) {
    // No Ship came before, so there's no FeatureWrapper to ask, and the answer is false instead of
    // a failure.
    EXPECT_FALSE(FeatureExtensions::Enabled(Feature::App));
}

}  // namespace
}  // namespace vellicor::app
