/*
 * Changes the progress of stage events on a tester's behalf and gets the open screen to show it.
 * ActionsOn wraps each change so that it runs only while the event lives and is followed by
 * ShowChangedProgress. PostcardScreenButtons listens for opened windows while it is on, and hangs
 * these actions on each postcard screen it is told of.
 */
#include "devtools/events/PostcardScreenCheats.h"

#include "engine/Application.h"
#include "engine/Scenes.h"
#include "liveops/events/kit/KitController.h"
#include "liveops/events/postcard/PostcardEvent.h"
#include "liveops/events/postcard/PostcardEventProgressController.h"
#include "liveops/events/postcards/screen/PostcardEventScreenDebug.h"
#include "liveops/events/postcards/screen/PostcardScreen.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::devtools {

using events::StageEvent;
using postcards::PostcardEventScreenDebug;
using postcards::PostcardScreen;

namespace {

// A race counts them as played, so that its server hears of them.
void CompleteOpenCells(StageEvent& event, bool isAllButOne) {
    events::StageProgress& progress = event.Progress();
    events::StageLevels open = progress.GetStageLevelProgressDatas(progress.CurrentStageIndex());
    std::erase_if(open, std::mem_fn(&events::StageLevelProgress::IsComplete));
    if (open.empty()) return;
    // With five open cells this keeps four for all but one, or otherwise the first alone. A single
    // open cell leaves nothing in the first case, so the loop does not run.
    open.resize(isAllButOne ? open.size() - 1 : 1);
    for (const events::StageLevel& level : open) {
        // Only the last cell asks for saving and sending, so a batch is saved and sent once.
        progress.LevelCompleted({.LevelId = level->LevelId}, {.SaveAndSend = level == open.back()});
    }
}

PostcardEventScreenDebug::Actions ActionsOn(StageEvent& event) {
    constexpr uint32_t KeysOfOneTap = 10;
    const auto cheat = [event = Ref(&event)](std::function<void(StageEvent&)> change) -> Action {
        return WhileAlive(event, [event, change] {
            change(*event);
            ShowChangedProgress(*event);
        });
    };
    PostcardEventScreenDebug::Actions actions;
    if (auto* postcard = dynamic_cast<postcard::PostcardEvent*>(&event)) {
        // The actions hold a plain reference to this controller, so they depend on the check of
        // the event that cheat puts around them.
        postcard::PostcardEventProgressController& progress = postcard->Progress();
        actions.PlusOne = cheat([&progress](StageEvent&) { progress.PlusOneDev(); });
        actions.MinusOne = cheat([&progress](StageEvent&) { progress.MinusOneDev(); });
        actions.CompleteAllMinusOne = cheat([&progress](StageEvent&) { progress.CompleteStageMinusOneDev(); });
    } else {
        // A race gets no MinusOne action, so that one stays empty.
        actions.PlusOne = cheat([](StageEvent& race) { CompleteOpenCells(race, false); });
        actions.CompleteAllMinusOne = cheat([](StageEvent& race) { CompleteOpenCells(race, true); });
    }
    if (event.IsThroughProgress()) {
        actions.AddCurrency = cheat([](StageEvent& withKeys) { withKeys.Wallet().Add(KeysOfOneTap, {}); });
    }
    return actions;
}

}  // namespace

void ShowChangedProgress(StageEvent& event) {
    const PostcardScreen* screen = App().GetScenes().Find<PostcardScreen>();
    // A screen that shows another event is left alone, as is one that is not subscribed.
    if (!screen || !screen->IsSubscribed() || &screen->Ev() != &event) return;
    events::IEventScreens& screens = event.Controller().Screens();
    screens.Close(event, events::EventWindow::Screen);
    screens.TryOpenEventScreen(event, "pirk");
}

void PostcardScreenButtons::SetOn(bool isOn) {
    // Setting the same state again does nothing, which prevents a second subscription and a second
    // column.
    if (std::exchange(_isOn, isOn) == isOn) return;
    if (isOn) {
        ui::WindowsManager::OpenWindowStatic().Add(this, &PostcardScreenButtons::OnWindowOpened);
        // The subscription only reports windows opened from now on, so a screen that is already
        // open is served here.
        AddTo(App().GetScenes().Find<PostcardScreen>());
    } else {
        ui::WindowsManager::OpenWindowStatic().RemoveAll(this);
        if (_column) _column->Destroy();
    }
}

void PostcardScreenButtons::OnWindowOpened(ui::IWindowController* window, ui::IWindowsManager*) {
    // For a window of another kind the cast gives null, which AddTo ignores.
    AddTo(dynamic_cast<PostcardScreen*>(window));
}

void PostcardScreenButtons::AddTo(PostcardScreen* screen) {
    if (!screen) return;
    Rectangle* root = screen->Parts().DebugRoot.Get();
    _buttons = std::make_shared<PostcardEventScreenDebug>(root, screen->Ev().EventId(), ActionsOn(screen->Ev()));
    // The column is found as the root's last child, so this must directly follow the construction
    // that appends it.
    _column = root->GetNode()->Children().back();
    _buttons->Subscribe();
}

}  // namespace vellicor::devtools
