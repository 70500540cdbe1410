/*
 * Runs the action sheet of a level from opening to the chosen action. Execute decides whether to
 * open at once, to replace another level's sheet or to ignore the tap; Open builds the buttons,
 * whose handlers act on the level stored there. State shared by all commands holds the level of
 * the sheet and a timer that covers each slide. Every choice is reported, and Close resets the
 * state for the next tap.
 */
#include "screens/main/launch/ActionSheetCommand.h"

#include "app/analytics/IThumbnailEventsSender.h"
#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "engine/tween/Tween.h"
#include "game/window/GamePlayController.h"
#include "levels/model/LevelModel.h"
#include "screens/main/sheet/ActionSheetController.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::screens {

namespace {

constexpr float SheetSlideSeconds = 0.3f;

struct SheetState {
    int CurrentLevelId = -1;  // whose sheet is open or opening
    Tween::Pointer Sliding;

    bool IsOpening() const { return Sliding && Sliding->IsActive(); }
    void BeginSliding() {
        SafeKill(Sliding);
        // The tween does nothing but run for the length of a slide, so it serves as a timer that
        // IsOpening can ask. Starting again replaces the old one.
        Sliding = Tween::Call(SheetSlideSeconds, [] {})->SetUnscaled();
    }
};

ui::WindowsManager& SheetWindows() {
    return *ProjectContext::GetInstance<ui::WindowsManager>();
}

void SendSheetChoice(const char* action) {
    app::OptionalService<app::IThumbnailEventsSender>().SendActionList(action);
}

}  // namespace

void ActionSheetCommand::Execute(const Level& level, ActionSheetType type, Ref<LibraryScrollController> scroll) {
    auto& sheet = App().Shared<SheetState>();
    const bool isOpen = SheetWindows().IsOpened<ActionSheetController>();
    // With level 7's sheet open, a tap on 7 is ignored, while a tap on 9 goes on to replace it.
    // During a slide both are ignored.
    if (sheet.IsOpening() || (isOpen && sheet.CurrentLevelId == level->Data->OrvilId)) return;
    sheet.CurrentLevelId = level->Data->OrvilId;
    if (!isOpen) return Open(type, level, scroll);
    SheetWindows().Back();
    sheet.BeginSliding();
    // Waits until the old sheet has slid out. The timer started above blocks other taps meanwhile,
    // and the lambda holds its own copy of the level pointer.
    Tween::Call(SheetSlideSeconds, this, [=, this] { Open(type, level, scroll); })->SetUnscaled();
}

void ActionSheetCommand::Open(ActionSheetType type, const Level& level, Ref<LibraryScrollController> scroll) {
    // Stored before the buttons exist, because their handlers read the level from here.
    _levelModel = level;
    App().Shared<SheetState>().BeginSliding();
    // One handler serves the cancel button, the sheet itself and the escape key.
    const Action onCancel = WhileAlive(this, &ActionSheetCommand::OnCancel);
    auto buttons = ActionSheetButtonsConstructor()
                       .CreateFirstButton(type, WhileAlive(this, &ActionSheetCommand::OnView),
                                          WhileAlive(this, &ActionSheetCommand::OnContinue))
                       .CreateRestartButton(WhileAlive(this, &ActionSheetCommand::OnRestart))
                       .CreateCancelButton(onCancel)
                       .GetResult();
    SheetWindows().Open<ActionSheetController>(ActionSheetSettings{std::move(buttons), scroll, onCancel}, true);
    SheetWindows().SetOnEscape(onCancel);
}

void ActionSheetCommand::OnView() {
    Close();
    SendSheetChoice("view");
    ProjectContext::GetInstance<game::GamePlayController>()->OpenWin(_levelModel,
                                                                     app::Constants::Windows::GalleryScreen);
}

// The saved progress goes only once the level really starts, which a modifier may still refuse.
void ActionSheetCommand::Play(bool isRestart) {
    game::LevelOpeningCallbacks callbacks;
    // The lambda copies the level and calls only static or free functions, so it needs neither
    // this command nor its current _levelModel. The sheet stays open until the start is confirmed.
    callbacks.OnStartClick = [level = _levelModel, isRestart] {
        Close();
        SendSheetChoice("play");
        if (isRestart) level->Data->Clear();
    };
    ProjectContext::GetInstance<game::GamePlayController>()->OpenGame(
        _levelModel, isRestart, app::Constants::Windows::GalleryScreen, std::move(callbacks));
}

// The back key arrives here twice, through this command and through the sheet. Only a sheet that takes input can be
// cancelled: one that still slides in could not close, and one that slides out is cancelled already.
void ActionSheetCommand::OnCancel() {
    const auto* sheet = dynamic_cast<ActionSheetController*>(SheetWindows().GetTop());
    if (!sheet || !sheet->IsSubscribed()) return;
    SendSheetChoice("cancel");
    Close();
}

void ActionSheetCommand::Close() {
    auto& sheet = App().Shared<SheetState>();
    // No level owns the sheet now, so the same one can be tapped again once the slide is over.
    sheet.CurrentLevelId = -1;
    sheet.BeginSliding();
    SheetWindows().Close<ActionSheetController>(true);
}

}  // namespace vellicor::screens
