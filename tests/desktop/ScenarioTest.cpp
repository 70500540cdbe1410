/*
 * Checks how scenarios are read, merged with their base, moved to another date and handed to a
 * running game. The first tests write small scenarios into a bundle of their own; the later ones
 * use those shipped with the game, and the last two start it. A scenario's configuration is a
 * patch, laid over the shipped values rather than replacing them, so nulls and empty objects in it
 * have a meaning.
 */
#include <gmock/gmock.h>

#include "core/di/ProjectContext.h"
#include "desktop/DataFolder.h"
#include "desktop/Scenario.h"
#include "engine/assets/BundleFile.h"
#include "host/DesktopHost.h"
#include "platform/app/IJexoAppController.h"
#include "platform/config/IConfigController.h"
#include "savedata/player/PlayerData.h"
#include "services/EventsCalendar.h"
#include "tests/support/Game.h"

namespace vellicor::desktop {
namespace {

// Packs each text under the name that Scenario::Load looks for and loads the one called "wanted",
// so a test has to supply that one; others serve as its bases.
Scenario LoadFrom(const std::map<std::string, std::string>& files) {
    const DataFolder assets = DataFolder::Temporary();
    BundleWriter bundle;
    for (const auto& [name, text] : files) bundle.Add("File", "scenarios/" + name + ".json", "", text);
    bundle.Save(assets.Path() / "data.bundle");
    return Scenario::Load(assets.Path(), "wanted");
}

TEST(ScenarioTest, ChangesWhatItsBaseSays) {
    const Scenario scenario = LoadFrom({
        {"base", R"({"About": "a", "Date": "2026-05-04", "Progress": {"Pictures": 3, "Hints": 1},
                     "Configuration": {"deck": {"rows": 1, "sizes": [1, 2]}, "magnet_force": 5}})"},
        {"wanted", R"({"About": "b", "Base": "base", "Progress": {"Hints": 0},
                       "Configuration": {"deck": {"sizes": [3]}, "magnet_force": null}})"},
    });
    EXPECT_EQ(scenario.About, "b");
    EXPECT_EQ(scenario.Date, DateTime(2026, 5, 4));
    // Objects are merged key by key: Pictures comes from the base, while the hints of 0 replace
    // its 1.
    EXPECT_EQ(scenario.Progress, JsonValue::Parse(R"({"Pictures": 3, "Hints": 0})"));

    // The null has to survive the merge with the base, since only here does it take effect and
    // remove the shipped magnet_force. Lists are replaced whole, so sizes becomes [3], while the
    // shipped gap stays.
    JsonValue shipped = JsonValue::Parse(R"({"deck": {"sizes": [9], "gap": 2}, "magnet_force": 70})");
    shipped.Patch(scenario.Configuration);
    JsonValue expected = JsonValue::Parse(R"({"deck": {"rows": 1, "sizes": [3], "gap": 2}})");
    // A scenario chain that names no further base also gets the Undisturbed configuration, so the
    // expected values need it too.
    expected.Patch(Scenario::Undisturbed().Configuration);
    EXPECT_EQ(shipped, expected);
}

TEST(ScenarioTest, ANullBaseSwitchesNothingOff) {
    // Writing null differs from leaving Base out: not even the Undisturbed configuration is
    // applied.
    EXPECT_EQ(LoadFrom({{"wanted", R"({"About": "a", "Base": null})"}}).Configuration, JsonValue::Object());
}

TEST(ScenarioTest, AMistakeIsNamedWithItsFile) {
    // Misspelt names are refused instead of ignored, as they would otherwise leave a scenario
    // without the effect it was written for. A base must exist and must not lead back to the
    // scenario itself.
    const std::pair<const char*, const char*> cases[] = {
        {R"({})", "\"About\" is missing"},
        {R"({"About": "", "Config": {}})", "no \"Config\""},
        {R"({"About": "", "Answers": {"Ads": {"Second": 1}}})", "no setting \"Second\""},
        {R"({"About": "", "Progress": {"Picture": 1}})", "no progress \"Picture\""},
        {R"({"About": "", "Configuration": 5})", "an object is expected"},
        {R"({"About": "", "Base": "other"})", "no scenario 'other'"},
        {R"({"About": "", "Base": "wanted"})", "circle"},
    };
    for (const auto& mistake : cases) {
        auto load = [&] { LoadFrom({{"wanted", mistake.first}}); };
        EXPECT_THAT(load,
                    testing::ThrowsMessage<std::invalid_argument>(testing::AllOf(
                        testing::StartsWith("assets/scenarios/wanted.json"), testing::HasSubstr(mistake.second))));
    }
}

TEST(ScenarioTest, EveryShippedOneCanBeRead) {
    const std::string assets = tests::Player::BuiltAssets();
    const std::vector<std::string> names = Scenario::Names(assets);
    EXPECT_THAT(names, testing::Contains("new-player"));
    // Loading alone finds misspelt keys and broken bases in the shipped files, as Load throws on
    // them.
    for (const std::string& name : names) EXPECT_NE(Scenario::Load(assets, name).About, "");
}

TEST(ScenarioTest, ItKeepsItsTimeOfDayUnlessTheOtherDateHasOne) {
    Scenario scenario;
    scenario.Date = DateTime(2026, 3, 15, 14);
    // A date at midnight counts as one without a time, so the 14:00 stays; the 18:00 of the next
    // one replaces it.
    scenario.MoveTo(DateTime(2026, 12, 24));
    EXPECT_EQ(scenario.Date, DateTime(2026, 12, 24, 14));
    scenario.MoveTo(DateTime(2026, 12, 24, 18));
    EXPECT_EQ(scenario.Date, DateTime(2026, 12, 24, 18));
}

TEST(ScenarioTest, ItsLiveEventComesAlongToAnotherDate) {
    tests::GamePlayer player({.Scenario = "preparation-winter", .Scale = 0.25f, .Date = {2026, 12, 24, 9}});
    // Asks for the events around the game's clock, which the scenario has set, so the event is
    // found only if it moved along with the date.
    const auto around = services::EventsCalendar::Shipped().EventsAround(DateTime::UtcNow());
    std::vector<std::string> names;
    for (const auto& event : around) names.push_back(event.Meta->AnalyticsId);
    EXPECT_THAT(names, testing::Contains("winter-feast"));
    EXPECT_EQ(DateTime::Now().Date(), DateTime(2026, 12, 24));
}

TEST(ScenarioTest, TheGameFindsItsProgressAnswersAndConfiguration) {
    tests::GamePlayer player({.Scenario = "no-hints", .Scale = 0.25f});
    player.WaitForScreen("gallery_screen");
    // These two ask the context anew at each call. Restart begins another run of the game, and an
    // instance kept from before would not show its values.
    auto playerData = [] { return ProjectContext::GetInstance<savedata::PlayerData>(); };
    auto magnetForce = [] {
        return ProjectContext::GetInstance<platform::IConfigController>()->GetConfigValue("magnet_force", 0);
    };
    auto application = ProjectContext::GetInstance<platform::IJexoAppController>();
    EXPECT_EQ(playerData()->CompletedLevelsCount(), 5);
    EXPECT_EQ(playerData()->GetBoosterCount(savedata::BoosterType::Hint), 0);
    EXPECT_EQ(application->SessionNumber(), 4);
    EXPECT_EQ((DateTime::UtcNow() - application->InstallDate()).Days(), 2);
    EXPECT_FALSE(host::DesktopHost::Running().GetDevice().Settings().Ads.RewardedVideos);
    // The fallback passed above is 0, so 70 must come from the configuration the game has loaded.
    EXPECT_EQ(magnetForce(), 70);

    // A changed configuration is read at the next start, hence the restart. The progress is
    // checked again because it has to be the same five levels afterwards, neither lost nor added
    // twice.
    player.GetScenario().Configuration["magnet_force"] = 33;
    player.Restart();
    player.WaitForScreen("gallery_screen");
    EXPECT_EQ(playerData()->CompletedLevelsCount(), 5);
    EXPECT_EQ(magnetForce(), 33);
}

}  // namespace
}  // namespace vellicor::desktop
