#include "tests/support/Game.h"

#include "app/navigation/ScreenManager.h"
#include "desktop/Launch.h"

namespace vellicor::tests {

namespace {

std::shared_ptr<desktop::Scenario> LoadScenario(const std::string& name) {
    if (name.empty()) return std::make_shared<desktop::Scenario>(desktop::Scenario::Undisturbed());
    return std::make_shared<desktop::Scenario>(desktop::Scenario::Load(Player::BuiltAssets(), name));
}

Player::Setup WithGame(Player::Setup setup, const std::shared_ptr<desktop::Scenario>& scenario) {
    if (!setup.Begin) setup.Begin = [scenario] { desktop::Launch(*scenario); };
    if (scenario->Date && setup.Date == Player::Setup().Date) setup.Date = *scenario->Date;
    return setup;
}

}  // namespace

void BeginGame() {
    desktop::Launch(desktop::Scenario::Undisturbed());
}

GamePlayer::GamePlayer(Setup setup) : GamePlayer(setup, LoadScenario(setup.Scenario)) {}

GamePlayer::GamePlayer(const Setup& setup, std::shared_ptr<desktop::Scenario> scenario)
    : Player(WithGame(setup, scenario)), _scenario(scenario) {
    if (scenario->Progress.Count() == 0 || !setup.StoredData.empty()) return;
    WaitUntil("the services to start", desktop::HaveServicesStarted, 1200);
    desktop::StoreProgress(*scenario);
    Restart();
}

// The data folders of the two devices change places, and the cloud stays with the one in use.
void GamePlayer::SwitchDevice() {
    namespace fs = std::filesystem;
    Stop();
    const fs::path inUse = DataFolder(), other = inUse.string() + "-other", putAway = inUse.string() + "-away";
    fs::create_directories(other);
    if (fs::exists(inUse / "cloud")) fs::rename(inUse / "cloud", other / "cloud");
    fs::rename(inUse, putAway);
    fs::rename(other, inUse);
    fs::rename(putAway, other);
    Skip(60);
    Start();
}

void GamePlayer::WaitForScreen(const std::string& screenId, int frames) {
    WaitUntil(
        screenId, [&] { return app::ScreenManager::ActualScreenId() == screenId; }, frames);
}

void GamePlayer::TapOnceStill(std::string_view pathOrText) {
    WaitFor(std::string(pathOrText));
    Seconds(1.5);
    Tap(pathOrText);
}

}  // namespace vellicor::tests
