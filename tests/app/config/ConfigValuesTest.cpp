/*
 * Follows a configuration value from its source to the caller. The controller asks its current
 * source first and then the defaults, which depend on the platform and the first installed
 * version; parameter objects can also be merged field by field. The fixture counts ConfigUpdated
 * to show when a change of source is announced. The last tests need no app and cover overrides
 * given as text, the choice of a group provider and the order of versions.
 */
#include <gtest/gtest.h>

#include "app/config/AbGroupsWrapper.h"
#include "app/config/ConfigValueExtensions.h"
#include "app/config/VellicorAbController.h"
#include "app/config/params/BestMoveParams.h"
#include "app/config/params/SoftHintConfigParams.h"
#include "core/di/ContextBase.h"
#include "core/di/ProjectContext.h"
#include "tests/app/config/JsonParams.h"
#include "tests/engine/AppTest.h"

namespace vellicor::app {
namespace {

struct ConfigValuesTest : AppTest {
    // Starts over an empty source, so reads end in the defaults until a test sets other
    // parameters.
    std::shared_ptr<VellicorAbController> Values = AbControllerOver(std::make_shared<JsonParams>());
    int Updates = 0;

    void SetUp() override {
        // Updates counts only what is announced from here on, not anything from the construction
        // of the controller.
        Values->ConfigUpdated.AddCall(Values.get(), [this] { ++Updates; });
    }
};

TEST_F(ConfigValuesTest, TheSourceGoesBeforeTheDefaults) {
    Values->SetAbParams(
        std::make_shared<JsonParams>(R"({"magnet_force": 33, "best_move_animation": {"buffer_threshold": 7}})"));
    EXPECT_EQ(Values->GetConfigValue<int>(ConfigValue::magnet_force), 33);
    // Asking for the default passes over the source, which holds 33 for this key.
    EXPECT_EQ(Values->GetDefaultValue<int>(ConfigValue::magnet_force), 20);
    EXPECT_EQ(Values->GetConfigValue<int>(ConfigValue::lo_segmentation), 1);
    EXPECT_EQ(Values->GetConfigValue<std::string>(ConfigValue::magnet_force_balance), "");
    // The remote object names only the threshold, so 7 comes from the source and the delay of 90
    // from the defaults.
    auto merged = Values->GetValidatedConfigValue<BestMoveParams>(ConfigValue::best_move_animation);
    EXPECT_EQ(merged.BufferThreshold, 7);
    EXPECT_EQ(merged.DelaySec, 90);
    int number = 0;
    // The Try methods answer only for what the source itself holds. This key has a default of 1,
    // as read above, and still counts as not found.
    EXPECT_FALSE(Values->TryGetValue(ConfigValue::lo_segmentation, number));
    SoftHintConfigParams hints;
    EXPECT_FALSE(Values->TryGetMergedValue(ConfigValue::soft_hint, hints));
}

TEST_F(ConfigValuesTest, WhatIsOutOfRangeIsReplaced) {
    Values->SetAbParams(std::make_shared<JsonParams>(R"({"best_move_animation": {"delay_sec": -1, "enabled": 0}})"));
    auto merged = Values->GetValidatedConfigValue<BestMoveParams>(ConfigValue::best_move_animation);
    EXPECT_EQ(merged.DelaySec, 90);
    // A remote 0 is a value like any other and isn't mistaken for a missing field, while the delay
    // of -1 beside it is replaced.
    EXPECT_EQ(merged.Enabled, 0);
}

TEST_F(ConfigValuesTest, AKeyIsReadOnlyAsItsOwnType) {
    Values->SetAbParams(std::make_shared<JsonParams>(R"({"soft_hint": {"enabled": 1}})"));
    EXPECT_THROW(Values->GetConfigValue<BestMoveParams>(ConfigValue::soft_hint), std::logic_error);
    // This key and the two below are not in the source, so the type is checked whether or not a
    // remote value exists.
    EXPECT_THROW(Values->GetValidatedConfigValue<BestMoveParams>(ConfigValue::magnet_force), std::logic_error);
    EXPECT_THROW(Values->GetConfigValue<int>(ConfigValue::deck), std::logic_error);
    EXPECT_THROW(Values->GetConfigValue<std::string>(ConfigValue::magnet_force), std::logic_error);
}

TEST_F(ConfigValuesTest, EveryKeyHasADefaultAndOneKindOfOptions) {
    // Walks all enumerators by reflection, so a newly added key is covered without touching this
    // test. The trace names the key that fails.
    for (const auto& member : TypeOf<ConfigValue>().enumeration().members) {
        SCOPED_TRACE(member.name);
        const auto key = static_cast<ConfigValue>(member.value);
        const ConfigValueOptions options = ConfigValueOptions::Of(key);
        // Each comparison adds 0 or 1, so a sum of 1 means exactly one of a set of values, a plain
        // default or an object type. A key with none gives 0, and one with two gives 2.
        EXPECT_EQ(!options.Values.empty() + options.DefaultValue.has_value() + (options.Type != nullptr), 1);
        // Object keys have no integer default and magnet_force_balance is text, so both are left
        // out. A default that can't be found would show up in the log checked below.
        if (!options.Type && key != ConfigValue::magnet_force_balance) Values->GetDefaultValue<int>(key);
    }
    EXPECT_TRUE(logged.empty());
}

TEST_F(ConfigValuesTest, TheOverridesOfTheLastRunComeBackIfTheToolsKeptThem) {
    struct Store : IAbParamsOverrider {
        std::shared_ptr<IAbParams> Kept;
        bool TryRestorePreviousState(const std::shared_ptr<IAbParams>&, std::shared_ptr<IAbParams>& restored) override {
            // Assigns first and then tests, so restored is null whenever the answer is false.
            return (restored = Kept) != nullptr;
        }
    };
    auto store = std::make_shared<Store>();
    auto services = std::make_shared<ContextBase>();
    services->Bind<IAbParamsOverrider>(store);
    // The controller finds the overrider through the project context, so the binding has to be
    // registered before the first attempt.
    ProjectContext::RegisterContext(services);
    Values->AttemptTryRestorePreviousState(Values->AbParams());
    // Nothing was kept, so the source stays and nobody is told. Once the store holds parameters,
    // the same call installs them and announces it once.
    EXPECT_EQ(Updates, 0);
    store->Kept = std::make_shared<JsonParams>(R"({"magnet_force": 5})");
    Values->AttemptTryRestorePreviousState(Values->AbParams());
    EXPECT_EQ(Updates, 1);
    EXPECT_EQ(Values->GetConfigValue<int>(ConfigValue::magnet_force), 5);
}

TEST_F(ConfigValuesTest, AnotherSourceIsToldOnceAndOnlyTheCurrentOneCounts) {
    auto first = std::make_shared<JsonParams>(), second = std::make_shared<JsonParams>();
    Values->SetAbParams(first);
    Values->SetAbParams(first);
    // Setting the source that is already in place is not a change, so two calls make one
    // announcement.
    EXPECT_EQ(Updates, 1);
    Values->SetAbParams(second);
    // The first source has been replaced, so its event no longer gets through: the count of 2
    // comes from the two changes of source.
    first->ConfigUpdated();
    EXPECT_EQ(Updates, 2);
    second->ConfigUpdated();
    EXPECT_EQ(Updates, 3);
}

TEST_F(ConfigValuesTest, DefaultsFollowPlatformAndFirstVersion) {
    // Versions count by number: 4.10.0 comes after 4.2.0 and gets deck_params 1, though as text it
    // would sort before it. Android gets 0 for the same version, so the platform matters too.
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
        DefaultValueProvider defaults(platform, *VersionNumber::Parse(installed));
        EXPECT_EQ(defaults.GetDefaultValue<int>(ConfigValue::deck_params), deckParams) << installed;
        EXPECT_EQ(defaults.GetDefaultValue<int>(ConfigValue::magnet_force), magnetForce) << installed;
    }
}

TEST(ConfigOverrides, AreReadByWhatTheKeyOffers) {
    // For a key with a set of values the text is an index into the set, and even -1 yields an
    // entry, here 3. For a key with a plain default the text is the value itself. The caller's 77
    // comes back when the text or the chosen entry is not an integer.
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
        EXPECT_EQ(ConfigValueExtensions::GetValue({{key, text}}, key, 77), expected) << EnumName(key) << " " << text;
    }
    auto read = [](ConfigValue key, const char* text, auto defaultValue) {
        return ConfigValueExtensions::GetValue({{key, text}}, key, defaultValue);
    };
    // The type of the fallback decides how the text is read, so the same key can give a float or,
    // whatever the case of the letters, a bool.
    EXPECT_EQ(read(ConfigValue::magnet_force, "1.5", 0.0f), 1.5f);
    EXPECT_TRUE(read(ConfigValue::magnet_force, "TRUE", false));
    EXPECT_EQ(read(ConfigValue::storytelling, "1", 7.0f), 7.0f);  // the set holds integers
    // The text "1" picks an entry from the set and isn't returned itself.
    EXPECT_EQ(read(ConfigValue::magnet_force_balance, "1", std::string()), "magnet_grid_balance2");
    EXPECT_EQ(read(ConfigValue::best_move_animation, R"({"delay_sec": 5})", BestMoveParams()).DelaySec, 5);
    // JSON that can't be parsed gives the caller's fallback, but asking for the wrong type is a
    // programming error and throws.
    EXPECT_EQ(read(ConfigValue::best_move_animation, "{", BestMoveParams{.DelaySec = 8}).DelaySec, 8);
    EXPECT_THROW(read(ConfigValue::soft_hint, "{}", BestMoveParams()), std::logic_error);
    EXPECT_EQ(ConfigValueExtensions::GetDefaultValue(ConfigValue::bonus_levels_available_before_days), "0");
    EXPECT_EQ(ConfigValueExtensions::GetDefaultValue(ConfigValue::p_gs_first_time), "22");
    // The deck is described by an object type and has no default that could be given as text.
    EXPECT_EQ(ConfigValueExtensions::GetDefaultValue(ConfigValue::deck), std::nullopt);
}

TEST(AbGroupsWrapper, TheFirstOfTheHighestPriorityCounts) {
    struct Groups : IActualGroupsProvider {
        std::vector<std::string> ActualGroups() const override { return {}; }
    };
    // The providers answer alike, so the checks compare pointers to tell which one was chosen.
    std::shared_ptr<Groups> own = std::make_shared<Groups>(), first = std::make_shared<Groups>(),
                            second = std::make_shared<Groups>();
    AbGroupsWrapper groups(own);
    groups.AddGroupProvider(5, first);
    groups.AddGroupProvider(5, second);
    EXPECT_EQ(groups.GetGroupsProvider(), first);
    // Removing priority 5 leads straight back to the wrapper's own provider. The second one was
    // never queued behind the first.
    groups.RemoveGroupProvider(5);
    EXPECT_EQ(groups.GetGroupsProvider(), own);
}

TEST(VersionNumber, ComparesPartByPart) {
    auto parse = &VersionNumber::Parse;
    EXPECT_LT(*parse("4.9.0"), *parse("4.10.0"));
    // When all shared parts are equal, the version with fewer parts is the smaller one.
    EXPECT_LT(*parse("4.1"), *parse("4.1.0"));
    // One part is too few and five are too many. An empty part, a sign, a letter or a leading
    // blank makes the whole text invalid instead of being skipped.
    for (const char* text : {"", "4", "4.", "4..1", "1.2.3.4.5", "4.-1", "4.1b", " 4.1"})
        EXPECT_FALSE(parse(text)) << text;
}

}  // namespace
}  // namespace vellicor::app
