/*
 * Starts the whole game in a test player, in the state that a scenario describes. WithGame
 * completes the setup before the Player base is constructed, since that constructor already starts
 * the game. If the scenario has progress and no stored data was found, the first start only serves
 * to write that progress, and a second one is what the test sees. PreparedGames keeps the written
 * folder, so later players with an equal setup need one start.
 */
#include "tests/support/Game.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <map>

#include "app/navigation/ScreenManager.h"
#include "desktop/Launch.h"
#include "tests/support/Kill.h"
#include "tests/support/TemporaryFolder.h"

namespace vellicor::tests {

namespace {

std::shared_ptr<desktop::Scenario> LoadScenario(const std::string& name) {
    if (name.empty()) return std::make_shared<desktop::Scenario>(desktop::Scenario::Undisturbed());
    return std::make_shared<desktop::Scenario>(desktop::Scenario::Load(Player::BuiltAssets(), name));
}

// Coming as far as a scenario says takes a start of its own. What that start leaves on the disk is kept until the
// process ends, for the next players who begin alike.
class PreparedGames {
public:
    static PreparedGames& OfThisProcess() {
        static PreparedGames games;
        return games;
    }

    // Lets the first start go on where the kept one has stopped.
    void Continue(Player::Setup& setup) const {
        // The key is made before the date below changes, so it equals the one that Keep used. A
        // setup with stored data of its own is left alone.
        const auto found = _games.find(KeyOf(setup));
        if (found == _games.end() || !setup.StoredData.empty()) return;
        setup.StoredData = found->second.Data.Path();
        setup.Date = found->second.Date;
    }
    void Keep(const Player::Setup& setup, const std::filesystem::path& data, DateTime date) {
        Game& kept = _games[KeyOf(setup)];
        CopyAsFound(data, kept.Data.Path());
        kept.Date = date;
    }

private:
    struct Game {
        TemporaryFolder Data;
        DateTime Date;
    };

    // Begin and StoredData are not part of the key, because setups that bring either of them are
    // never kept.
    static std::string KeyOf(const Player::Setup& setup) {
        return fmt::format("{} {} {} {} {} {} {} {} {}", setup.Scenario, setup.Device, setup.Scale,
                           fmt::join(setup.Languages, ","), setup.Date.Ticks(), setup.UtcOffset.Ticks, setup.Seed,
                           fmt::join(setup.Arguments, ","), setup.AssetsFolder.string());
    }

    std::map<std::string, Game> _games;
};

Player::Setup WithGame(Player::Setup setup, const std::shared_ptr<desktop::Scenario>& scenario) {
    // A date equal to the default counts as not named, and then the scenario's date, if it has
    // one, is taken.
    if (setup.Date != Player::Setup().Date) scenario->MoveTo(setup.Date);
    if (scenario->Date) setup.Date = *scenario->Date;
    if (setup.Begin) return setup;
    // The lambda shares the scenario with the player, so Launch sees changes made through
    // GetScenario at the next start.
    setup.Begin = [scenario] { desktop::Launch(*scenario); };
    // Filled in here and not left to Player, since the folder is part of the key and must be the
    // same when the game is looked up and when it is kept.
    if (setup.AssetsFolder.empty()) setup.AssetsFolder = Player::BuiltAssets();
    PreparedGames::OfThisProcess().Continue(setup);
    return setup;
}

}  // namespace

void BeginGame() {
    desktop::Launch(desktop::Scenario::Undisturbed());
}

GamePlayer::GamePlayer(Setup setup) : GamePlayer(setup, LoadScenario(setup.Scenario)) {}

GamePlayer::GamePlayer(const Setup& setup, std::shared_ptr<desktop::Scenario> scenario)
    : Player(WithGame(setup, scenario)), _scenario(scenario) {
    if (scenario->Progress.Count() == 0 || !NextStart().StoredData.empty()) return;
    WaitUntil("the services to start", desktop::HaveServicesStarted, 1200);
    desktop::StoreProgress(*scenario);
    // Taken while the game still runs. Players who continue from the kept data begin at this date,
    // not at the scenario's.
    const DateTime now = DateTime::Now();
    Stop();
    if (!setup.Begin) PreparedGames::OfThisProcess().Keep(NextStart(), DataFolder(), now);
    Start();
}

// The data folders of the two devices change places, and the cloud stays with the one in use.
void GamePlayer::SwitchDevice() {
    namespace fs = std::filesystem;
    Stop();
    const fs::path inUse = DataFolder(), other = inUse.string() + "-other", putAway = inUse.string() + "-away";
    fs::create_directories(other);
    // The cloud moves first, into the folder that is about to come into use, so it ends up under
    // the same path as before.
    if (fs::exists(inUse / "cloud")) fs::rename(inUse / "cloud", other / "cloud");
    fs::rename(inUse, putAway);
    fs::rename(other, inUse);
    fs::rename(putAway, other);
    // A minute passes between closing one device and opening the other.
    Skip(60);
    Start();
}

void GamePlayer::WaitForScreen(const std::string& screenId, int frames) {
    WaitUntil(
        screenId, [&] { return app::ScreenManager::ActualScreenId() == screenId; }, frames);
}

void GamePlayer::TapOnceStill(std::string_view pathOrText) {
    WaitFor(std::string(pathOrText));
    // This is a fixed wait of 90 frames after the node appears; its movement is not measured.
    Seconds(1.5);
    Tap(pathOrText);
}

}  // namespace vellicor::tests
