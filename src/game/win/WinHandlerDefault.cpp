/*
 * Runs the end of a level: a reward sequence plays and calls back into the handler, first to bring
 * the finished picture alive, then to go on to the interstitial and the win screen. Init must have
 * filled Data before that, since the steps read the level, its frames and its events from there.
 * Steps that derived handlers override run contained, with the version of this class as the
 * fallback. Dispose stops the sequence and empties Data, which also turns away an interstitial
 * that ends late.
 */
#include "game/win/WinHandlerDefault.h"

#include "app/analytics/IGameEventsSender.h"
#include "app/common/OptionalService.h"
#include "app/events/IEventsAdapterApi.h"
#include "app/navigation/ScreenManager.h"
#include "app/sound/ISoundManager.h"
#include "app/sound/IVibration.h"
#include "engine/Log.h"
#include "game/analytics/GamePlayAnalytics.h"
#include "game/board/GameField.h"
#include "game/board/LevelData.h"
#include "game/board/LevelInterstitials.h"
#include "game/events/PieceEvents.h"
#include "game/win/IWinScreen.h"
#include "game/win/LevelBorderBase.h"
#include "levels/model/MainModel.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::game {

using app::OptionalService;

// An exception from the show is held back until the finish of the game has been sent to analytics,
// and is then thrown on to the caller. In HandleWinLogic this means that OnLevelFinish is skipped
// after a failed show, but the analytics event is not.
void DefaultGameWinAnimation::PlayWinAnimation(const GameWinAnimationData& data) {
    std::exception_ptr failure;
    try {
        ShowCompletedLevel(data);
    } catch (...) {
        failure = std::current_exception();
    }
    GamePlayAnalytics::SendGameFinish(*data.MainModel, data.LevelData->TotalGroupCount());
    if (failure) std::rethrow_exception(failure);
}

void DefaultGameWinAnimation::ShowCompletedLevel(const GameWinAnimationData& data) {
    data.PieceEvents->CompleteEvent();
    // A failing reward is contained here, so the picture still gets its frame and decoration. The
    // CompleteEvent before it isn't contained: if it throws, the rest of the show is left out.
    Contain([&] { data.PieceEvents->RewardEvent(); });
    data.LevelData->LevelModel->Data->SetCurrentGroupProgress(0);
    OptionalService<app::ISoundManager>().PlayWin();
    if (data.WinBorder) {
        // The cast tells the two kinds of win frame apart. One that is a LevelBorderBase replaces
        // the board's frame, which is hidden, unless both are the same object; then it must stay
        // visible.
        auto* levelBorder = dynamic_cast<LevelBorderBase*>(data.WinBorder.get());
        if (levelBorder && data.GameFieldBorder && data.GameFieldBorder != levelBorder) data.GameFieldBorder->Hide();
        // While the board's frame fades away, it lies on the white one, no longer on the sand.
        if (!levelBorder && data.GameFieldBorder) data.GameFieldBorder->SetBackgroundColor(White);
        data.WinBorder->Show();
        if (data.GameFieldBorder) data.GameFieldBorder->PlayMoveOut(data.WinBorder.get());
    }
    for (const Ref<Node>& object : data.LevelData->AdditionalGroup()) {
        if (object) object->SetActive(true);
    }
    OptionalService<app::IVibration>().Vibrate(presentation::VibrationTypes::Success);
}

bool WinHandlerDefault::IsGame() const {
    return Data.MainModel->CurrentLevelModel->Data->Mode == levels::LevelMode::Game;
}

std::shared_ptr<GameRewardSequence> WinHandlerDefault::CreateGameRewardSequence() {
    return std::make_shared<game::GameRewardSequence>(GameRewardData{IsGame(), Data.GameField, Data.GameWindowView});
}

// The features that derive from this may fail, but they keep nobody from the picture and the win screen.
void WinHandlerDefault::PlayWinAnimation() {
    std::shared_ptr<game::GameRewardSequence> sequence;
    Contain([&] { sequence = CreateGameRewardSequence(); });
    // The call names the class, so it bypasses the override that has just thrown or returned null.
    if (!sequence) sequence = WinHandlerDefault::CreateGameRewardSequence();
    GameRewardSequence = sequence;
    const Ref<WinHandlerDefault> self = this;
    sequence->Play([self] { self->HandleWinLogic(); }, [self] { self->OnFadeUi(); }, [self] { self->EndAnimation(); });
}

void WinHandlerDefault::EndAnimation() {
    bool isOver = false;
    Contain([&] {
        // isOver stays false if an override throws, and the default ending then runs instead. That
        // can happen after the override has done part of its work.
        OnWinAnimationComplete();
        isOver = true;
    });
    if (!isOver) WinHandlerDefault::OnWinAnimationComplete();
}

void WinHandlerDefault::HandleWinLogic() {
    _animation->PlayWinAnimation(Data);
    OptionalService<app::IMetricsWrapper>().OnLevelFinish();
}

void WinHandlerDefault::OnWinAnimationComplete() {
    if (!IsGame()) return;  // the screen has a button of its own that leads on
    // The level may be gone when the interstitial is over, and another one may be there.
    Data.LevelInterstitials->TryToShowGameFinishInter(WhileAlive(this, [this, level = Data.LevelTransform] {
        if (level && Data.LevelTransform == level) OnInterstitialWasEnded();
    }));
}

void WinHandlerDefault::OnInterstitialWasEnded() {
    // Both the board and the windows may be gone by the end of an interstitial; then no win screen
    // is opened.
    if (Data.GameField && ProjectContext::GetInstance<ui::WindowsManager>()) OpenWinScreen();
}

void WinHandlerDefault::OpenWinScreen() {
    Contain([this] { GamePlayAnalytics::SendWinScreenDisplay(GetWinScreenPlacement()); });
    WinScreenConfig config;
    config.IsLevelCompletedJustNow = Data.MainModel->CurrentLevelModel->Data->IsFirstComplete;
    config.GameField = Data.GameField;
    Contain([&] { config.EventWinScreenData = OptionalService<app::IEventsAdapterApi>().GetWinScreenData(); });
    try {
        OptionalService<IWinScreen>().Open(std::move(config));
    } catch (...) {
        // Without a win screen the player would be stuck on the finished level, so the screen
        // manager leads back as if from one.
        LogCurrentException();
        ProjectContext::GetInstance<app::ScreenManager>()->BackFromWinScreen(*Data.MainModel->CurrentLevelModel->Data,
                                                                             {});
    }
}

void WinHandlerDefault::SkipStep() {
    // The local copy keeps the sequence alive during the call, even if a callback replaces the
    // member.
    if (const auto sequence = GameRewardSequence) sequence->SkipCurrentAnimation();
}

void WinHandlerDefault::SkipToEnd() {
    const auto sequence = GameRewardSequence;
    if (!sequence || !sequence->CanSkipFinalAnimation()) return;
    sequence->Dispose();
    EndAnimation();
}

void WinHandlerDefault::Dispose() {
    if (const auto sequence = GameRewardSequence) sequence->Dispose();
    // A pending interstitial callback compares its level with Data.LevelTransform, so clearing
    // this makes it do nothing.
    Data = {};
}

}  // namespace vellicor::game
