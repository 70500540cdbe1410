/*
 * Feeds parameter objects as remote JSON through the configuration controller and compares what
 * comes out as JSON. The validated read judges an object field by field: good values stay, and
 * missing or unacceptable ones take their defaults. Some types do this silently and others also
 * send a report, which the tests read with Reports. The deck is read without validation and shows
 * the other behaviour, where a remote object is taken as it is.
 */
#include <gmock/gmock.h>

#include "app/config/VellicorAbController.h"
#include "app/config/params/AnalyticsFlagsParams.h"
#include "app/config/params/DeckParamsValues.h"
#include "app/config/params/ExtraPieceConfigParams.h"
#include "app/config/params/GsAnimationsParams.h"
#include "app/config/params/IapEconomyParams.h"
#include "app/config/params/LevelsVisibilityParams.h"
#include "app/config/params/SoftHintConfigParams.h"
#include "app/config/params/SoftPiecesParams.h"
#include "app/config/params/StageCelebrationParams.h"
#include "tests/app/config/JsonParams.h"
#include "tests/savedata/SaveDataTest.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::app {
namespace {

using testing::ElementsAre;

struct ConfigObjectsTest : savedata::SaveDataTest {
    // What becomes of an object that the remote configuration holds.
    template <class T>
    static void Expect(ConfigValue key, const char* remote, const char* expected) {
        auto source = std::make_shared<JsonParams>();
        // The source is looked up by the enumerator's name, so renaming an enumerator changes the
        // remote key it reads.
        source->Values[EnumName(key)] = JsonValue::Parse(remote);
        EXPECT_EQ(JsonValue::From(AbControllerOver(source)->GetValidatedConfigValue<T>(key)).ToText(),
                  JsonValue::Parse(expected).ToText());
    }
};

TEST_F(ConfigObjectsTest, TakeDefaultsForWhatIsMissingOrOutOfRange) {
    using enum ConfigValue;
    // The stage1 value 3, the position "left" and the delay 0 are refused and become 1, "top" and
    // 3.0. The accepted stage2 stays 2, and tip_repeat_days, which is missing, becomes 7.
    Expect<SoftHintConfigParams>(
        soft_hint, R"({"enabled":1,"stage1":3,"stage2":2,"button_position":"left","tip_hide_delay":0})",
        R"({"enabled":1,"stage1":1,"stage2":2,"button_position":"top","tip_hide_delay":3.0,"tip_repeat_days":7})");
    // Only the second threshold is refused, and 2900 becomes 2700. That puts it below the third,
    // which stays at 2800: a replacement doesn't bring the thresholds back into order.
    Expect<LevelsVisibilityParams>(
        levels_visibility, R"({"levels_visibility":2,"levels_segmentation":1,"segment_threshold_1":3000,
                               "segment_threshold_2":2900,"segment_threshold_3":2800,"segmentation":["s1:7"]})",
        R"({"levels_visibility":0,"levels_segmentation":1,"segment_threshold_1":3000,"segment_threshold_2":2700,
            "segment_threshold_3":2800,"segment_threshold_4":4200,"segmentation":["s1:7"]})");
    Expect<ExtraPieceConfigParams>(
        special_levels, R"({"special_levels_count":0,"special_levels_unlock":-1,"segmentation":2})",
        R"({"levels_availability":1,"special_levels_count":10,"special_levels_unlock":12,"event_start_date":1772409600,
            "segmentation":2})");
    // Three fields fall back here: 10001 coins become 75, -1 skipits become 1 and start session 0
    // becomes 2. The 9 in iap_economy is accepted as it stands.
    Expect<IapEconomyParams>(
        iap_economy,
        R"({"iap_economy":9,"coins_per_level":10001,"starting_skipits":-1,"starter_pack_start_session":0})",
        R"({"iap_economy":9,"coins_per_level":75,"starting_coins":0,"starting_skipits":1,"starting_focus_pass":0,
            "starter_pack_duration_hours":24,"starter_pack_start_session":2,"hints_only_shop":0,
            "hints_shop_new_design":0,"shop_activation_delay_hours":0,"focus_mode_enabled":1})");
    // The types above replace bad values without a report, unlike the switches in the next test.
    EXPECT_THAT(Reports(), testing::IsEmpty());
}

TEST_F(ConfigObjectsTest, SwitchesOutOfRangeAreReportedOnce) {
    ExpectLogged("(invalid_value)");
    using enum ConfigValue;
    // The second round repeats the same bad values through new sources. The results must be the
    // same again, but no report may be added, so the memory of what was reported has to outlast a
    // single source.
    for (int i = 0; i < 2; ++i) {
        Expect<GsAnimationsParams>(gs_animations, R"({"level_open":7,"best_move":1})",
                                   R"({"level_open":0,"best_move":1,"wrong_place":0,"piece_placed":0,"stage_change":0,
                                       "win_transition":0})");
        Expect<StageCelebrationParams>(stage_celebration, R"({"enabled":-1})", R"({"enabled":0,"escalation":0})");
        // The fallback need not be 0: a magnet value of 99 is refused and becomes 100, while
        // freeplace keeps its remote 1.
        Expect<SoftPiecesParams>(soft_pieces, R"({"contourless_magnet":99,"freeplace":1})",
                                 R"({"contourless":0,"contourless_magnet":100,"freeplace":1})");
        Expect<AnalyticsFlagsParams>(analytics_flags, R"({"g_animation_enabled":2})",
                                     R"({"g_animation_enabled":0,"g_stage_celebration_animation_enabled":0})");
    }
    // Eight bad reads leave four reports, in the order of the first round. Each one names the key,
    // the reason, the type with its field, and the refused value.
    EXPECT_THAT(Reports(),
                ElementsAre("gs_animations/invalid_value/GsAnimationsParams.level_open/value=7",
                            "stage_celebration/invalid_value/StageCelebrationParams.enabled/value=-1",
                            "soft_pieces/invalid_value/SoftPiecesParams.contourless_magnet/value=99",
                            "analytics_flags/invalid_value/AnalyticsFlagsParams.g_animation_enabled/value=2"));
}

TEST_F(ConfigObjectsTest, ADeckFromTheConfigurationReplacesTheDefaultAsAWhole) {
    auto values =
        AbControllerOver(std::make_shared<JsonParams>(R"({"deck": {"endless": 1, "phone": {"height": 99}}})"));
    // GetConfigValue doesn't fill gaps from the default deck: the phone part has its height of 99
    // but no item spacing, and the tablet part stays unset.
    auto deck = values->GetConfigValue<DeckParamsValues>(ConfigValue::deck);
    EXPECT_EQ(deck.Endless, 1);
    EXPECT_EQ(deck.Bounce, -1);
    EXPECT_EQ(deck.Phone.value().Height, 99);
    EXPECT_FALSE(deck.Phone->ItemSpacing || deck.TabletPortrait);
    // On iOS the default deck has two rows from version 4.2.0 on. The texts must be valid
    // versions, since the parse result is read without a check.
    for (auto [installed, isDual] : {std::pair{"4.1.9", 0}, {"4.2.0", 1}}) {
        DefaultValueProvider ios(ConfigPlatform::Ios, *VersionNumber::Parse(installed));
        EXPECT_EQ(ios.GetDefaultValue<DeckParamsValues>(ConfigValue::deck).DualRowMode, isDual) << installed;
    }
}

}  // namespace
}  // namespace vellicor::app
