#include "devtools/events/PostcardScreenCheats.h"

#include "devtools/events/PostcardsLeaderboardsEventScreenDebug.h"
#include "engine/Scenes.h"
#include "liveops/events/kit/KitController.h"
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsEvent.h"
#include "liveops/events/postcards/screen/PostcardScreen.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::devtools {

using events::StageEvent;
using postcards::PostcardScreen;

namespace {

constexpr uint32_t KeysOfOneTap = 10;

// They count as played, so that the server hears of them.
void CompleteOpenCells(StageEvent& event, bool isAllButOne) {
    events::StageProgress& progress = event.Progress();
    events::StageLevels open = progress.GetStageLevelProgressDatas(progress.CurrentStageIndex());
    std::erase_if(open, std::mem_fn(&events::StageLevelProgress::IsComplete));
    if (open.empty()) return;
    open.resize(isAllButOne ? open.size() - 1 : 1);
    for (const events::StageLevel& level : open) {
        progress.LevelCompleted({.LevelId = level->LevelId}, {.SaveAndSend = level == open.back()});
    }
}

}  // namespace

void ShowChangedProgress(StageEvent& event) {
    const PostcardScreen* screen = App().GetScenes().Find<PostcardScreen>();
    if (!screen || !screen->IsSubscribed() || &screen->Ev() != &event) return;
    events::IEventScreens& screens = event.Controller().Screens();
    screens.Close(event, events::EventWindow::Screen);
    screens.TryOpenEventScreen(event, "pirk");
}

void RaceScreenButtons::SetOn(bool isOn) {
    if (std::exchange(_isOn, isOn) == isOn) return;
    if (isOn) {
        ui::WindowsManager::OpenWindowStatic().Add(this, &RaceScreenButtons::OnWindowOpened);
        AddTo(App().GetScenes().Find<PostcardScreen>());
    } else {
        ui::WindowsManager::OpenWindowStatic().RemoveAll(this);
        if (_column) _column->Destroy();
    }
}

void RaceScreenButtons::OnWindowOpened(ui::IWindowController* window, ui::IWindowsManager*) {
    AddTo(dynamic_cast<PostcardScreen*>(window));
}

void RaceScreenButtons::AddTo(PostcardScreen* screen) {
    if (!screen || !dynamic_cast<postcardleaderboards::PostcardsLeaderboardsEvent*>(&screen->Ev())) return;
    if (_column) _column->Destroy();
    _column = screen->Parts().SafeContent->GetNode()->AddChild("Cheats");
    auto* root = _column->Add<Rectangle>();
    root->SetAnchors({0, 0.5f}, {0, 0.5f});
    root->SetSizeDelta({60, 200});
    root->SetAnchoredPosition({32, -40});

    const auto cheat = [race = Ref(&screen->Ev())](std::function<void(StageEvent&)> change) -> Action {
        return WhileAlive(race, [race, change] {
            change(*race);
            ShowChangedProgress(*race);
        });
    };
    const Action addKeys = cheat([](StageEvent& race) { race.Wallet().Add(KeysOfOneTap, {}); });
    _buttons = std::make_shared<PostcardsLeaderboardsEventScreenDebug>(
        root, screen->Ev().EventId(), cheat([](StageEvent& race) { CompleteOpenCells(race, false); }),
        cheat([](StageEvent& race) { CompleteOpenCells(race, true); }),
        screen->Ev().IsThroughProgress() ? addKeys : Action());
    _buttons->Subscribe();
}

}  // namespace vellicor::devtools
