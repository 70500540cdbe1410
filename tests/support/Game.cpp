#include "tests/support/Game.h"

#include "app/navigation/ScreenManager.h"
#include "host/DesktopHost.h"
#include "start/Start.h"

namespace vellicor::tests {

namespace {

Player::Setup WithGame(Player::Setup setup) {
    if (!setup.Begin) setup.Begin = &BeginGame;
    return setup;
}

}  // namespace

void BeginGame() {
    host::DesktopHost::Start();
    start::Start();
}

GamePlayer::GamePlayer(Setup setup) : Player(WithGame(std::move(setup))) {}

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
