/*
 * Adds affirmations and streak celebrations to the animation of a won level. A handler first
 * creates the reward sequence, which moves the board to make room, and then shows its overlay in
 * that room from OnFadeUi. The streak handler may instead hold back the end of the win animation
 * until the milestone window is answered. The combined handler passes its work to the two single
 * ones, which keep their own state.
 */
#include "retention/streak/WinHandlers.h"

#include "core/di/ProjectContext.h"
#include "game/board/GameField.h"
#include "game/board/GameRewardSequence.h"
#include "game/win/LevelBorderBase.h"
#include "game/window/GameWindowViewAbObjects.h"
#include "game/window/IGameWindowView.h"
#include "levels/model/LevelModel.h"
#include "levels/model/MainModel.h"
#include "retention/streak/AffirmationController.h"
#include "retention/streak/AffirmationOverlays.h"
#include "retention/streak/DailyStreakController.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::retention {

namespace {

constexpr float OverlayMargins = 28;

// Reads the height from the template, because the board has to move before the overlay exists.
// Without a template it is 0, and only the frame and margins ask for room.
float HeightOfOverlay(app::OptionalObjectType type) {
    const auto found = ProjectContext::GetInstance<app::OptionalObjectsProvider>()->GetOptionalObjectTemplate(type);
    return found ? found->Prototype().Get<AffirmationAnimationBase>()->Height() : 0;
}

}  // namespace

// A replay of a level completed earlier does not count, but the win that completes it does, even
// if the level is already marked as completed.
bool IsNewWin(const levels::LevelModelData& level) {
    return level.Mode == levels::LevelMode::Game && !level.IsTutorial() &&
           (!level.IsCompleted || level.IsFirstComplete);
}

// ---- Room for an overlay ----

OverlayWinHandler::OverlayWinHandler() : WinHandlerDefault(std::make_shared<game::DefaultGameWinAnimation>()) {}

// Has to run before ShowOverlay, which uses the _room stored here. Without an AffirmationHeight
// the default sequence is used, and ShowOverlay then shows nothing.
std::shared_ptr<game::GameRewardSequence> OverlayWinHandler::CreateSequenceWithRoom(float overlayHeight) {
    const game::GameWindowViewAbObjects& objects = *Data.GameWindowView->AbObjectsContainer();
    const game::AffirmationHeight* height = objects.AffirmationHeight();
    if (!height) return WinHandlerDefault::CreateGameRewardSequence();

    const float frame = Data.WinBorder ? Data.WinBorder->FrameWidth() : 0;
    // An overlay of 200 with a frame of 10 asks for 200 + 10 + 28 = 238.
    const game::BoardMoveInstruction move = height->GetBoardInstructions(overlayHeight + frame + OverlayMargins);
    // The room is the height already there plus what the move and the scaling free, less the
    // frame. With 150, 60, 38 and a frame of 10 it is 238.
    _room = height->GetHeight() + move.MoveDistanceLocal + move.FreeFromScale - frame;

    auto sequence = std::make_shared<game::GameRewardSequence>(
        game::GameRewardData{IsGame(), Data.GameField, Data.GameWindowView, height->BoardPlace()}, move);
    if (auto* shadow = objects.GameScreenShadow())
        shadow->BindToObjectWorldSpace(sequence->GetMoveInstructionsTransform());
    return sequence;
}

void OverlayWinHandler::ShowOverlay(app::OptionalObjectType type, std::string text) {
    const game::GameWindowViewAbObjects& objects = *Data.GameWindowView->AbObjectsContainer();
    game::AffirmationHeight* height = objects.AffirmationHeight();
    if (!height) return;
    height->SetSize(_room);

    const auto templates = ProjectContext::GetInstance<app::OptionalObjectsProvider>();
    auto* overlay = templates->Create<AffirmationAnimationBase>(type, height->Container());
    if (!overlay) return;
    AffirmationData data{.GameScreenShadow = objects.GameScreenShadow(), .AffirmationText = std::move(text)};
    // The rays are an extra: without a container for them the overlay still plays.
    if (Rectangle* place = objects.RaysContainer()) {
        data.Rays = templates->Create<CanvasGroup>(app::OptionalObjectType::GameScreenRays, place->GetNode());
    }
    overlay->GetNode()->SetPosition({});
    overlay->Initialize(std::move(data));
    overlay->Play();
}

// ---- Affirmations ----

AffirmationWinHandler::AffirmationWinHandler(AffirmationController& controller) : _controller(&controller) {}

bool AffirmationWinHandler::IsActive() {
    return _controller->NeedToShowGsAffirmation();
}

std::shared_ptr<game::GameRewardSequence> AffirmationWinHandler::CreateGameRewardSequence() {
    return CreateSequenceWithRoom(HeightOfOverlay(_controller->OverlayType()));
}

void AffirmationWinHandler::OnFadeUi() {
    const int index = _controller->Data().GsScreenAffirmationIndex();
    ShowOverlay(_controller->OverlayType(), _controller->GetGsAffirmationTextLocalized(index));
    // Advanced after the text has been fetched, so this win uses the old index. It advances even
    // if ShowOverlay found no place for the overlay.
    _controller->IncreaseGsAffirmationIndex();
}

// ---- The streak ----

DailyStreakWinHandler::DailyStreakWinHandler(DailyStreakController& controller) : _controller(&controller) {}

bool DailyStreakWinHandler::IsActive() {
    return _controller->NeedToShowSomething();
}

std::shared_ptr<game::GameRewardSequence> DailyStreakWinHandler::CreateGameRewardSequence() {
    // The fullscreen form needs no space beside the board, so the board is not moved for an
    // overlay.
    if (_controller->IsFullscreenDailyStreak()) return WinHandlerDefault::CreateGameRewardSequence();
    return CreateSequenceWithRoom(HeightOfOverlay(app::OptionalObjectType::DailyStreakAffirmation));
}

void DailyStreakWinHandler::OnFadeUi() {
    const levels::LevelModel& level = *Data.MainModel->CurrentLevelModel;
    // Cleared for each win, so that an earlier milestone does not affect this win screen's
    // placement.
    _milestoneWindowWasShown = false;
    _showMilestoneBeforeWinScreen = _controller->NeedToShowDailyStreakMilestone(level);
    // The milestone window takes precedence, and the small overlay is shown only when no window
    // will follow.
    if (!_showMilestoneBeforeWinScreen && _controller->NeedToShowDailyStreakAffirmation(level)) {
        ShowOverlay(app::OptionalObjectType::DailyStreakAffirmation, _controller->GetStreakText());
    }
}

void DailyStreakWinHandler::OnWinAnimationComplete() {
    // Taking the flag out makes it count for one win only.
    if (!std::exchange(_showMilestoneBeforeWinScreen, false)) return WinHandlerDefault::OnWinAnimationComplete();
    MilestoneWindowSettings settings = _controller->GetMilestoneWindowSettings();
    // The rest of the win now waits for the continue button. WhileAlive ties the callback to this
    // handler's lifetime.
    settings.OnContinueClick = WhileAlive(this, [this] { WinHandlerDefault::OnWinAnimationComplete(); });
    const auto windows = ProjectContext::GetInstance<ui::WindowsManager>();
    _milestoneWindowWasShown = windows->Open<MilestoneWindowController>(std::move(settings), false);
    // If the window did not open, nobody can press continue, so the win has to go on from here.
    if (!_milestoneWindowWasShown) WinHandlerDefault::OnWinAnimationComplete();
}

std::string DailyStreakWinHandler::GetWinScreenPlacement() {
    return _milestoneWindowWasShown ? MilestoneWindowController::Id : WinHandlerDefault::GetWinScreenPlacement();
}

// ---- Both ----

StreakAffirmationWinHandler::StreakAffirmationWinHandler(DailyStreakController& controller,
                                                         AffirmationController& affirmations)
    : _controller(&controller), _affirmation(affirmations.WinHandler()), _streak(controller.WinHandler()) {}

// The inner handlers are not registered through this one, so they need the win data passed on
// before their other methods are called.
void StreakAffirmationWinHandler::Init(const game::GameWinAnimationData& data) {
    WinHandlerDefault::Init(data);
    _affirmation->Init(data);
    _streak->Init(data);
}

bool StreakAffirmationWinHandler::IsActive() {
    return _affirmation->IsActive() && _controller->NeedToShowMilestoneWindow();
}

std::shared_ptr<game::GameRewardSequence> StreakAffirmationWinHandler::CreateGameRewardSequence() {
    // The sequence has to come from the affirmation handler, since that is where the room for its
    // overlay gets stored.
    return _affirmation->CreateGameRewardSequence();
}

void StreakAffirmationWinHandler::OnFadeUi() {
    _affirmation->OnFadeUi();
    // Lets the streak handler choose between its window and its overlay. When it chooses the
    // window, it adds no second overlay to the affirmation.
    _streak->OnFadeUi();
}

}  // namespace vellicor::retention
