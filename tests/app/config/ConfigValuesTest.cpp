#include <gtest/gtest.h>

#include "app/config/AbGroupsWrapper.h"
#include "app/config/ConfigOverrides.h"
#include "app/config/ConfigValues.h"
#include "tests/app/config/JsonParams.h"
#include "tests/engine/AppTest.h"

namespace vellicor::app {
namespace {

struct Balance {
    int Speed = -1, Size = -1;
    static void Describe(auto& fields) {
        fields.template Class<Balance>();
        fields("Speed", &Balance::Speed, Public);
        fields("Size", &Balance::Size, Public);
    }
    static Balance Android() { return {3, 40}; }
    static Balance Ios() { return {4, 50}; }
    void Validate(const Balance& defaults) {
        if (Speed < 0 || Speed > 9) Speed = defaults.Speed;
    }
};

struct ConfigValuesTest : AppTest {
    std::shared_ptr<ConfigValues> Values = std::make_shared<ConfigValues>(
        DefaultValues(ConfigPlatform::Android, *VersionNumber::Parse("5.0.0")), std::make_shared<JsonParams>());
    int Updates = 0;

    void SetUp() override {
        Values->ConfigUpdated.AddCall(Values.get(), [this] { ++Updates; });
    }
};

TEST_F(ConfigValuesTest, TheSourceGoesBeforeTheDefaults) {
    Values->SetAbParams(std::make_shared<JsonParams>(R"({"magnet_force": 33, "soft_hint": {"Speed": 7}})"));
    EXPECT_EQ(Values->Get<int>(ConfigValue::magnet_force), 33);
    EXPECT_EQ(Values->GetDefault<int>(ConfigValue::magnet_force), 20);
    EXPECT_EQ(Values->Get<int>(ConfigValue::lo_segmentation), 1);
    EXPECT_EQ(Values->Get<std::string>(ConfigValue::magnet_force_balance), "");
    auto merged = Values->GetValidated<Balance>(ConfigValue::soft_hint);
    EXPECT_EQ(merged.Speed, 7);
    EXPECT_EQ(merged.Size, 40);
    EXPECT_EQ(Values->GetValidated<Balance>(ConfigValue::gs_animations).Speed, 3);
}

TEST_F(ConfigValuesTest, WhatIsOutOfRangeIsReplaced) {
    Values->SetAbParams(std::make_shared<JsonParams>(R"({"soft_hint": {"Speed": 70, "Size": 1}})"));
    auto merged = Values->GetValidated<Balance>(ConfigValue::soft_hint);
    EXPECT_EQ(merged.Speed, 3);
    EXPECT_EQ(merged.Size, 1);
}

TEST_F(ConfigValuesTest, AnotherSourceIsToldOnceAndOnlyTheCurrentOneCounts) {
    auto first = std::make_shared<JsonParams>(), second = std::make_shared<JsonParams>();
    Values->SetAbParams(first);
    Values->SetAbParams(first);
    EXPECT_EQ(Updates, 1);
    Values->SetAbParams(second);
    first->ConfigUpdated();
    EXPECT_EQ(Updates, 2);
    second->ConfigUpdated();
    EXPECT_EQ(Updates, 3);
}

TEST_F(ConfigValuesTest, DefaultsFollowPlatformAndFirstVersion) {
    struct {
        ConfigPlatform Platform;
        const char* Installed;
        int DeckParams, MagnetForce;
    } cases[] = {
        {ConfigPlatform::Android, "4.10.0", 0, 20},
        {ConfigPlatform::Ios, "4.1.9", 0, 40},
        {ConfigPlatform::Ios, "4.2.0", 1, 40},
        {ConfigPlatform::Ios, "4.10.0", 1, 40},
    };
    for (const auto& [platform, installed, deckParams, magnetForce] : cases) {
        DefaultValues defaults(platform, *VersionNumber::Parse(installed));
        EXPECT_EQ(defaults.Get<int>(ConfigValue::deck_params), deckParams) << installed;
        EXPECT_EQ(defaults.Get<int>(ConfigValue::magnet_force), magnetForce) << installed;
    }
}

TEST(ConfigOverrides, AreReadByWhatTheKeyOffers) {
    struct {
        ConfigValue Key;
        const char* Text;
        int Expected;
    } cases[] = {
        {ConfigValue::storytelling, "-1", 3},    {ConfigValue::storytelling, "5", 1},
        {ConfigValue::storytelling, "none", 77}, {ConfigValue::core_widget_autoscroll, "3", 77},  // "asd"
        {ConfigValue::magnet_force, "35", 35},   {ConfigValue::magnet_force, "far", 77},
    };
    for (const auto& [key, text, expected] : cases) {
        EXPECT_EQ((ConfigOverrides{{{key, text}}}.Get(key, 77)), expected) << EnumName(key) << " " << text;
    }
    ConfigOverrides overrides{{{ConfigValue::soft_hint, R"({"Speed": 5})"}}};
    EXPECT_EQ(overrides.Get(ConfigValue::soft_hint, Balance()).Speed, 5);
    EXPECT_EQ(overrides.Get(ConfigValue::deck, Balance{8, 8}).Speed, 8);
    EXPECT_EQ(ConfigValueOptions::DefaultText(ConfigValue::bonus_levels_available_before_days), "0");
    EXPECT_EQ(ConfigValueOptions::DefaultText(ConfigValue::p_gs_first_time), "22");
    EXPECT_EQ(ConfigValueOptions::DefaultText(ConfigValue::deck), std::nullopt);
}

TEST(AbGroupsWrapper, TheFirstOfTheHighestPriorityCounts) {
    struct Groups : IActualGroupsProvider {
        std::vector<std::string> ActualGroups() const override { return {}; }
    };
    std::shared_ptr<Groups> own = std::make_shared<Groups>(), first = std::make_shared<Groups>(),
                            second = std::make_shared<Groups>();
    AbGroupsWrapper groups(own);
    groups.AddGroupProvider(5, first);
    groups.AddGroupProvider(5, second);
    EXPECT_EQ(groups.GetGroupsProvider(), first);
    groups.RemoveGroupProvider(5);
    EXPECT_EQ(groups.GetGroupsProvider(), own);
}

TEST(VersionNumber, ComparesPartByPart) {
    auto parse = &VersionNumber::Parse;
    EXPECT_LT(*parse("4.9.0"), *parse("4.10.0"));
    EXPECT_LT(*parse("4.1"), *parse("4.1.0"));
    for (const char* text : {"", "4", "4.", "4..1", "1.2.3.4.5", "4.-1", "4.1b", " 4.1"})
        EXPECT_FALSE(parse(text)) << text;
}

}  // namespace
}  // namespace vellicor::app
