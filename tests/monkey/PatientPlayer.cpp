#include "tests/monkey/PatientPlayer.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>

#include "app/common/Constants.h"
#include "app/loading/LoadingWindow.h"
#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "engine/Scenes.h"
#include "engine/platform/Window.h"
#include "levels/model/MainModel.h"
#include "savedata/player/PlayerData.h"
#include "screens/main/MainWindowController.h"
#include "screens/main/miniature/LevelMiniatureView.h"
#include "tests/support/Buttons.h"
#include "tests/support/Puzzler.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::tests {

using app::ScreenManager;

namespace {

constexpr int Patience = 100;        // things to try before a screen counts as a trap
constexpr int LoadingPatience = 40;  // looks at a loading screen before he takes it for one to leave
constexpr int Persistence = 3;       // times to press a button before another's turn; a tutorial has as many pages
constexpr const char* BackKey = "the back key";

bool IsInLevel() {
    return ScreenManager::ActualScreenId() == app::Constants::Windows::GameScreen;
}

bool IsLoading() {
    const auto loading = ProjectContext::TryGetInstance<app::LoadingWindow>();
    return loading && loading->IsShow();
}

bool IsInGallery() {
    const auto windows = ProjectContext::TryGetInstance<ui::WindowsManager>();
    return windows && dynamic_cast<screens::MainWindowController*>(windows->GetTop()) && !IsLoading();
}

int FinishedPictures() {
    return ProjectContext::GetInstance<savedata::PlayerData>()->TotalCompletedLevelsCount();
}

Node* FindNextPicture(const Player& player) {
    const int next = ProjectContext::GetInstance<levels::MainModel>()->NextLevelIndex();
    for (auto* view : App().GetScenes().FindAll<screens::LevelMiniatureView>()) {
        const auto& picture = view->GetLevelMiniatureData();
        const bool isNext = view->IsActive() && picture && picture->IndexInScroll == next;
        if (isNext && IsTouchable(player, view->GetNode())) return view->GetNode();
    }
    return nullptr;
}

}  // namespace

void PatientPlayer::GoToGallery() {
    TryUntil("back to the gallery", IsInGallery, [] { return std::string(); });
}

void PatientPlayer::PlayNextPicture() {
    const int finished = FinishedPictures();
    auto hasFinished = [finished] { return FinishedPictures() > finished; };
    TryUntil("to the next picture and through it", hasFinished, [this]() -> std::string {
        if (const std::string pieces = IsInLevel() ? PlayOn() : ""; !pieces.empty()) return pieces;
        Node* picture = IsInGallery() ? FindNextPicture(_player) : nullptr;
        if (!picture) return {};
        _player.Tap(_player.Place(picture));
        return "the next picture";
    });
    GoToGallery();
}

// The player does what he knows, which answers what that was, and otherwise tries something.
void PatientPlayer::TryUntil(const std::string& where, const std::function<bool()>& isThere,
                             const std::function<std::string()>& doWhatIsKnown) {
    _tried.clear();
    std::string way;
    for (int tries = 0; tries < Patience; ++tries) {
        _player.Seconds(1.5);
        for (int looks = 0; looks < LoadingPatience && IsLoading(); ++looks) _player.Seconds(1.5);
        if (isThere()) return;
        way += "\n" + ScreenManager::ActualScreenId() + ": ";
        const std::string known = doWhatIsKnown();
        way += known.empty() ? TrySomething() : known;
    }
    _player.Keep("no-way-out");
    throw std::runtime_error(fmt::format("there is no way {} from {}, which reads '{}'; tried were{}", where,
                                         ScreenManager::ActualScreenId(), fmt::join(_player.Texts(), "' '"), way));
}

// Returns what that was.
std::string PatientPlayer::TrySomething() {
    std::vector<std::pair<std::string, Node*>> choices = {{BackKey, nullptr}};
    for (Node* button : FindButtons(_player)) choices.emplace_back(button->Path(), button);
    std::map<std::string, int>& tried = _tried[ScreenManager::ActualScreenId()];
    const auto [path, node] =
        *std::ranges::min_element(choices, {}, [&](const auto& choice) { return tried[choice.first] / Persistence; });
    // The very first picture can't be left, so it has to be finished.
    const std::string pieces = tried[path]++ > 0 && !node && IsInLevel() ? PlayOn() + ", " : "";
    node ? _player.Tap(_player.Place(node)) : PressBack();
    return pieces + path;
}

// Returns an empty text if there is nothing to play.
std::string PatientPlayer::PlayOn() {
    try {
        Puzzler puzzler(_player);
        int pieces = puzzler.PlayLevel();
        // A picture that is put together again counts as won from its start.
        for (; puzzler.FindPiece(); ++pieces) puzzler.PlacePiece();
        return pieces > 0 ? fmt::format("{} pieces", pieces) : "";
    } catch (const std::runtime_error& error) {
        return error.what();
    }
}

void PatientPlayer::PressBack() {
    _player.Back();
    const Vec2 size = _player.ScreenSize();
    if (App().GetWindow().IsMinimised()) _player.Resize(static_cast<int>(size.x), static_cast<int>(size.y));
}

}  // namespace vellicor::tests
