/*
 * Drives a whole game to check that values set for A/B parameters in the developer menu reach the
 * game's code. State goes in through the preferences or through taps on the menu, and comes out
 * through the config controller, so each check covers the way from storage or editor to the value
 * in force. Restarts and a kill in between tell what is merely in memory from what has been
 * stored. The last test needs no game: it applies a group straight to a record and compares the
 * JSON.
 */
#include "app/config/VellicorAbController.h"
#include "app/config/params/DeckParamsValues.h"
#include "app/config/params/IapEconomyParams.h"
#include "devtools/ab/AbParamsOverrider.h"
#include "devtools/ab/DebugAbTests.h"
#include "engine/Preferences.h"
#include "tests/devtools/game/TesterGame.h"

namespace vellicor::devtools {
namespace {

using app::ConfigValue;

// Looks the controller up at each call instead of keeping it, so the same call can be used before
// and after a restart. T has to fit the key: int for plain values, a params class for deck or
// iap_economy.
template <class T = int>
T ValueInForce(ConfigValue key) {
    return TesterGame::Service<app::VellicorAbController>().GetConfigValue<T>(key);
}

void OpenOverrides(TesterGame& game) {
    game.OpenPage("Cheats");
    game.Push("Override A/B params");
}

// Uses the wheel, since a drag that begins on one of the many sliders would move that instead of the list.
void WheelDownTo(TesterGame& game, const std::string& what) {
    Node* row = game.Await(what);
    game.WaitUntil(what + " to come into view", [&] {
        // Turning the wheel down raises the row, and it counts as in view once its y passes a
        // quarter of the screen height. A row already above that is not scrolled back to, so rows
        // must be visited from the top of the list down.
        if (game.Place(row).y > game.ScreenSize().y / 4) return true;
        game.Scroll(game.ScreenSize() / 2, -1);
        return false;
    });
}

void CloseOverrides(TesterGame& game) {
    game.Take({"tap=Panel/Done", "wait=0.5", "screen=gallery_screen", "for=Play"});
}

TEST(AbOverridesTest, StoredOverridesHoldOnlyInARunWithTheMenu) {
    // With 70 from the server, 20 as the default and 33 in the record, the value read tells which
    // source has won.
    constexpr int Remote = 70, PlatformDefault = 20;
    // Mode 2 takes the record, where a value that cannot be read, such as "strong", gives the
    // default 20 and not the remote 70. Mode 0 gives 70 and mode 1 gives 20. A record of version 2
    // or one that is cut short is dropped together with the mode.
    const struct {
        int Mode;
        const char* Record;
        bool HasMenu;
        int MagnetForce;
        // A run without the menu ignores the record but keeps it, so this can be true while the
        // remote value holds.
        bool IsKept;
    } cases[] = {
        {2, R"({"Version": 1, "ConfigParams": {"magnet_force": "33", "a_key_of_old": "1"}})", true, 33, true},
        {2, R"({"Version": 1, "ConfigParams": {"magnet_force": "33"}})", false, Remote, true},
        {0, R"({"Version": 1, "ConfigParams": {"magnet_force": "33"}})", true, Remote, true},
        {1, R"({"Version": 1, "ConfigParams": {}})", true, PlatformDefault, true},
        {2, R"({"Version": 1, "ConfigParams": {"magnet_force": "strong", "deck": "{"}})", true, PlatformDefault, true},
        {2, R"({"Version": 2, "ConfigParams": {"magnet_force": "33"}})", true, Remote, false},
        {2, R"({"Version": 1, "Conf)", true, Remote, false},
    };
    TesterGame game;
    for (const auto& [mode, record, hasMenu, magnetForce, isKept] : cases) {
        // One game serves all the rows, so both keys are written afresh for each, also where the
        // row before had them removed. They have to be there before the restart that reads them.
        App().GetPreferences().Set(AbParamsOverrider::SelectedKey, mode);
        App().GetPreferences().Set(AbParamsOverrider::RecordKey, record);
        game.GetScenario().Configuration["pirk_enabled"] = hasMenu;
        game.GetScenario().Configuration["magnet_force"] = Remote;
        game.Restart();
        game.AwaitGallery();
        EXPECT_EQ(ValueInForce(ConfigValue::magnet_force), magnetForce) << record;
        EXPECT_EQ(App().GetPreferences().Has(AbParamsOverrider::SelectedKey), isKept) << record;
        EXPECT_EQ(App().GetPreferences().Has(AbParamsOverrider::RecordKey), isKept) << record;
    }
}

TEST(AbOverridesTest, EditsHoldAtOnceAndAfterARestartUntilTheDefaultTabIsChosen) {
    TesterGame game;
    const int remote = ValueInForce(ConfigValue::magnet_force);
    OpenOverrides(game);
    game.Push("storytelling/Next");  // any change leads to the editors
    game.Push("storytelling/Previous");
    game.Fill("magnet_force", "55");
    WheelDownTo(game, "deck/dual_row_mode");
    game.Fill("deck/dual_row_mode", "1");
    WheelDownTo(game, "phone/height/Slider");
    // The value depends on where the tap lands on the track, hence the margin in the check below:
    // 240, give or take 5.
    game.Push("phone/height/Slider");
    WheelDownTo(game, "iap_economy/starting_coins");
    game.Fill("iap_economy/starting_coins", "777");
    CloseOverrides(game);

    // The first pass reads the values as edited, the second reads them after a restart.
    for (bool isRestarted : {false, true}) {
        SCOPED_TRACE(isRestarted);
        EXPECT_EQ(ValueInForce(ConfigValue::storytelling), 3);
        EXPECT_EQ(ValueInForce(ConfigValue::magnet_force), 55);
        EXPECT_EQ(ValueInForce<app::IapEconomyParams>(ConfigValue::iap_economy).StartingCoins, 777);
        const auto deck = ValueInForce<app::DeckParamsValues>(ConfigValue::deck);
        EXPECT_EQ(deck.DualRowMode, 1);
        EXPECT_NEAR(deck.Phone->Height, 240, 5);
        // This field was not edited, so it shows that changing its neighbours leaves the rest of
        // the deck's values whole.
        EXPECT_EQ(deck.Phone->ItemSizeX, 90);
        game.Restart();
        game.AwaitGallery();
    }

    OpenOverrides(game);
    // The tab alone switches the source at once. The edits are kept meanwhile, which is why going
    // back to Params brings 55 again.
    game.Push("Default");
    EXPECT_EQ(ValueInForce(ConfigValue::magnet_force), remote);
    game.Push("Params");
    EXPECT_EQ(ValueInForce(ConfigValue::magnet_force), 55);
}

TEST(AbOverridesTest, AGroupIsAppliedWhenChosenAndAtTheFirstLook) {
    TesterGame game;
    App().GetPreferences().Set("ab_custom_deck_2_new", 99);
    const auto deck = [] { return ValueInForce<app::DeckParamsValues>(ConfigValue::deck); };
    game.OpenLevel();
    OpenOverrides(game);
    // The stored 99 comes out as the group _allin, and its height of 162 is in force as soon as
    // the tab is open, before any group is tapped.
    game.Take({"tap=Groups", "reads=ab_custom_deck_2_new:_allin"});
    EXPECT_EQ(deck().Phone->Height, 162);

    game.Take({"tap=ab_custom_deck_2_new", "tap=_small"});
    EXPECT_EQ(ValueInForce(ConfigValue::deck_params), 1);
    EXPECT_EQ(deck().Phone->ItemSizeX, 60);

    // The editor steps from 1 to 0 while the group keeps its name. Opening Groups again must not
    // apply _small over this later edit.
    game.Take({"tap=Params", "tap=deck_params/Next", "tap=Groups", "reads=ab_custom_deck_2_new:_small"});
    EXPECT_EQ(ValueInForce(ConfigValue::deck_params), 0);
    CloseOverrides(game);  // also from a level
    game.OpenLevel();
}

TEST(AbOverridesTest, AKillLeavesTheValuesOfTheGroupThatIsShown) {
    TesterGame game;
    OpenOverrides(game);
    game.Take({"tap=Groups", "tap=ab_custom_deck_2_new", "tap=_small"});
    game.Seconds(10);  // the preferences are written now and then
    game.KillAndRestart();
    game.AwaitGallery();
    // Both the value and the name shown below are checked, since a kill that saved just one of
    // them would leave the two at odds.
    EXPECT_EQ(ValueInForce<app::DeckParamsValues>(ConfigValue::deck).Phone->ItemSizeX, 60);
    OpenOverrides(game);
    game.Take({"reads=ab_custom_deck_2_new:_small"});
}

TEST(AbOverridesTest, AGroupWritesEachKindOfKeyAsTheGameReadsIt) {
    OverriddenAbParams record(nullptr);
    const DebugGroupBase group{"group",
                               {{ConfigValue::bonus_levels_available_before_days, 5},
                                {ConfigValue::magnet_force_balance, "magnet_grid_balance2"},
                                {ConfigValue::offer_type, 9},
                                {ConfigValue::magnet_force, 12},
                                {ConfigValue::deck, JsonValue::Object{{"endless", 1}}}}};
    group.ApplyValues(record);
    // Both sides are parsed, so the layout of the text does not matter, except inside "deck",
    // which is stored as a string of JSON. Some values change on the way: 5 becomes "2", 9 becomes
    // "-1" and the name of a balance becomes "1", while a plain 12 stays "12".
    EXPECT_EQ(JsonValue::Parse(record.ToJson()), JsonValue::Parse(R"({"Version": 1, "ConfigParams": {
        "bonus_levels_available_before_days": "2", "magnet_force_balance": "1", "offer_type": "-1",
        "magnet_force": "12", "deck": "{\"endless\":1}"}})"));
}

}  // namespace
}  // namespace vellicor::devtools
