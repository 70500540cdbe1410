/*
 * Spends hints from the player's stock and offers an advert when there are none. StartUse first
 * lets the deck's preparation step finish, if it has one. StartUseAfterPreparation then either
 * takes a hint and starts the visual, or shows an advert, whose reward only refills the stock.
 * While a step or an advert is under way, _boosterApplyInProgress makes CanBeUsed false. Callbacks
 * may arrive after Dispose, so they check _isLeft before they touch the screen.
 */
#include "game/hints/HintBooster.h"

#include <algorithm>
#include <cstdlib>

#include "app/analytics/EventsSenders.h"
#include "app/common/OptionalService.h"
#include "app/navigation/ScreenManager.h"
#include "app/sound/ISoundManager.h"
#include "engine/tween/Tween.h"
#include "game/board/LevelData.h"
#include "game/board/LevelPlay.h"
#include "game/deck/DeckBase.h"
#include "game/deck/DeckInputDisableReasons.h"
#include "game/events/VellicorGameEvents.h"
#include "game/hints/BoosterTypeExtension.h"
#include "game/hints/BoostersInput.h"
#include "game/pieces/DraggablePiece.h"
#include "game/window/IGameWindowView.h"
#include "levels/model/LevelModel.h"
#include "platform/config/IConfigController.h"
#include "platform/utils/IJexoUtils.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::game {

using app::IAdsVellicorManager;
using app::IBoosterEventsSender;
using app::ISoundManager;
using app::MuteReasonType;
using app::OptionalService;
using app::RewardedState;
using savedata::BoosterType;

namespace {

constexpr const char* RewardedHintsKey = "rewarded_hints";
constexpr int RewardedHints = 1;
constexpr float DelayBeforeAdvert = 0.1f;

}  // namespace

// The view may be null, but the level and the game events may not, as both are used right here.
// The two listeners added below stay until Dispose.
HintBooster::HintBooster(const HintBoosterData& data, std::shared_ptr<IBoosterVisual> visual)
    : _gameEvents(data.GameEvents),
      _level(data.Level),
      _levelModel(data.Level->GetLevelData()->LevelModel),
      _playerData(data.PlayerData),
      _view(data.View) {
    Visual = std::move(visual);
    OptionalService<IAdsVellicorManager>().OnAdsStateUpdate.Add(this, &HintBooster::OnAdsStateUpdated);
    _gameEvents->OnLevelQuit.Add(this, &HintBooster::OnLevelQuit);
}

void HintBooster::Dispose() {
    OptionalService<IAdsVellicorManager>().OnAdsStateUpdate.Remove(this, &HintBooster::OnAdsStateUpdated);
    _gameEvents->OnLevelQuit.Remove(this, &HintBooster::OnLevelQuit);
    // Callbacks that hold a shared reference can outlive this call, and this flag is how they find
    // out.
    _isLeft = true;
    Booster::Dispose();
}

// ---- May it be used? ----

bool HintBooster::CanUse() const {
    const LevelGroups& groups = *_level->GetLevelData()->Groups();
    auto group = groups.CurrentLevelGroup();
    if (!group || group->DraggablePieces.empty()) return false;
    auto isMoving = [](const Ref<DraggablePiece>& piece) {
        return piece && piece->GetNode()->Active() && (piece->IsMovedInScroll() || piece->IsDragged());
    };
    // Looks through all current groups and not just the one in play, so dragging a piece of
    // another group holds back the hint too.
    return std::ranges::none_of(*groups.CurrentLevelGroups, [&](const auto& current) {
        return std::ranges::any_of(current->DraggablePieces, isMoving);
    });
}

bool HintBooster::CanBeUsed() {
    // CanUse must stay ahead of the last test: it makes sure that there is a current group to ask.
    return !_level->IsBusy() && !_boosterApplyInProgress && BoostersInput::Enabled() && CanUse() &&
           _level->GetLevelData()->Groups()->CurrentLevelGroup()->IsInitialized();
}

DraggablePiece* HintBooster::SelectPieceForHint() {
    return _level->GetLevelData()->GetHintDraggablePiece();
}

// ---- Use ----

void HintBooster::StartUse(Action onComplete) {
    auto step = _view ? _view->Deck()->BoosterPreparationStep : nullptr;
    if (!step) {
        StartUseAfterPreparation(std::move(onComplete));
        return;
    }
    _boosterApplyInProgress = true;  // another tap meanwhile would spend another hint
    step->DoBeforeBoosterUse([self = Shared(this), onComplete] {
        // Cleared before going on, since the advert branch sets it again for its own wait.
        self->_boosterApplyInProgress = false;
        if (!self->_isLeft) self->StartUseAfterPreparation(onComplete);
    });
}

void HintBooster::StartUseAfterPreparation(Action onComplete) {
    // With adverts enabled, a stock of 0 leads to the advert and a stock of 1 is spent below.
    if (OptionalService<IAdsVellicorManager>().IsAdsEnabled() && _playerData->GetBoosterCount(Type()) < 1) {
        ShowRewarded(WhileAlive(this, [this](RewardedState state, int, const app::RewardedAdditionalData&) {
            // The states in between are dealt with in OnRewardedState; the button and the banner
            // wait for the end of the flow.
            if (state != RewardedState::FinallyDone && state != RewardedState::Error) return;
            if (_isLeft) return;  // the banner is of no use to another screen
            UpdateHintButton();
            OptionalService<IAdsVellicorManager>().ShowBannerGameScreen(platform::JexoBannerPosition::bottom,
                                                                        app::Constants::AdsPlacements::Bottom);
        }));
        return;
    }
    // Taken before the report is sent, so CurrentVolume is what remains: 2 after using one of 3.
    _playerData->RemoveBooster(Type(), 1);
    // Ids that differ only in sign share a counter: -17 and 17 both count for 17.
    _playerData->IncreaseBoosterUsageCounter(std::abs(_levelModel->Data->OrvilId), Type());
    UpdateHintButton();
    SendUse(SelectPieceForHint());
    _gameEvents->UseBooster();
    _levelModel->Data->SetWasUsedHint(true);
    Booster::StartUse(std::move(onComplete));
}

void HintBooster::SendUse(DraggablePiece* piece) {
    const LevelData& level = *_level->GetLevelData();
    app::BoosterUseParams use;
    use.Volume = 1;
    use.CurrentVolume = _playerData->GetBoosterCount(Type());
    use.CurrencyName = "hint";
    use.Type = "hint";
    if (piece) use.PieceId = piece->PieceId();
    // Counted from 1: with 5 groups in total and a LevelGroupsCount of 3, the stage is 5 - 3 + 1 =
    // 3.
    use.Stage = level.TotalGroupCount() - level.Groups()->LevelGroupsCount() + 1;
    use.LevelNum = _levelModel->Data->LevelNumForAnalytics;
    OptionalService<IBoosterEventsSender>().SendBoosterUse(_levelModel->Data.get(), use);
}

std::shared_ptr<VisualUseData> HintBooster::GetVisualUseData(Action onComplete) {
    auto data = std::make_shared<HintVisualUseData>();
    data->OnComplete = std::move(onComplete);
    // The piece is chosen when the visual asks, not now. A booster that is gone by then yields
    // null.
    data->SelectPiece = [self = Ref(this)] { return self ? self->SelectPieceForHint() : nullptr; };
    data->RequestStop = WhileAlive(this, [this] { StopUse(); });
    return data;
}

void HintBooster::Subscribe() {
    _gameEvents->OnMatchPiece.Add(this, &HintBooster::OnMatchPiece);
    _gameEvents->OnForceStopHint.Add(this, &HintBooster::OnForceStop);
}

void HintBooster::Unsubscribe() {
    _gameEvents->OnMatchPiece.Remove(this, &HintBooster::OnMatchPiece);
    _gameEvents->OnForceStopHint.Remove(this, &HintBooster::OnForceStop);
}

void HintBooster::StopUse(Action onComplete) {
    _boosterApplyInProgress = false;
    Booster::StopUse(std::move(onComplete));
}

void HintBooster::StopUse() {
    if (!IsActive()) return;  // what ends a hint may come twice
    // Stopped is raised by the completion handed to the visual, not by this call. The shared
    // reference keeps the booster alive until then.
    StopUse([self = Shared(this)] { self->OnStopped(); });
}

void HintBooster::UpdateHintButton() {
    if (_view) _view->UpdateHintButton();
}

// ---- The advert that refills the stock ----

void HintBooster::ShowRewarded(app::RewardCallback callback) {
    _onRewardedCallback = std::move(callback);
    // Set before the delay, so a second tap during it can't ask for another advert.
    _boosterApplyInProgress = true;
    Tween::Call(DelayBeforeAdvert, this, &HintBooster::RequestRewarded)->SetUnscaled();
}

int HintBooster::RewardedAmount() {
    const auto config = ProjectContext::GetInstance<platform::IConfigController>();
    // A configured 0 or negative number becomes 1, so a completed advert brings at least one hint.
    return std::max(config->GetConfigValue(RewardedHintsKey, RewardedHints), 1);
}

void HintBooster::RequestRewarded() {
    if (_isLeft) return;  // it would cover the way out
    OptionalService<IBoosterEventsSender>().SendBoosterWatchAd(*_levelModel, Type());
    // Starts each flow at false, so that only a CompletedAd of this flow counts as a reward.
    _isRewardApplied = false;
    OptionalService<IAdsVellicorManager>().ShowRewarded(
        BoosterTypeExtension::ToPlacement(Type()),
        [self = Shared(this)](RewardedState state, int count, const app::RewardedAdditionalData& data) {
            // Comes first, so the stock and the flags are settled when the callback refreshes the
            // button. The shared reference lets the clean-up run even if the screen has been left.
            self->OnRewardedState(state, count, data);
            if (self->_onRewardedCallback) self->_onRewardedCallback(state, count, data);
        });
}

void HintBooster::OnRewardedState(RewardedState state, int, const app::RewardedAdditionalData& data) {
    DeckInputDisableReasons& deckInput = DeckInputDisableReasons::Get();
    switch (state) {
        case RewardedState::PopupShown:
            deckInput.Add(DeckInputDisableReason::RewardedPopupShown);
            break;
        case RewardedState::ShownAd:
            OptionalService<ISoundManager>().AddSoundMuteReason(MuteReasonType::ShowingAds);
            break;
        case RewardedState::CompletedAd:
            _isRewardApplied = true;
            // Added as soon as the advert completes, so an error later in the flow doesn't take
            // the hint back.
            _playerData->AddBooster(Type(), RewardedAmount(), data.IsFreeAfter ? "no_fill" : "ad");
            break;
        case RewardedState::ClosedAd:
            OptionalService<ISoundManager>().RemoveSoundMuteReason(MuteReasonType::ShowingAds);
            break;
        case RewardedState::ClosedPopup:
            deckInput.Remove(DeckInputDisableReason::RewardedPopupShown);
            break;
        case RewardedState::FinallyDone:
        case RewardedState::Error:
            // A flow that breaks off has not closed what it had opened.
            deckInput.Remove(DeckInputDisableReason::RewardedPopupShown);
            OptionalService<ISoundManager>().RemoveSoundMuteReason(MuteReasonType::ShowingAds);
            // Reaching FinallyDone isn't enough: a flow that ends without CompletedAd is reported
            // as not available, just like an error.
            if (state == RewardedState::Error || !_isRewardApplied) {
                OptionalService<IBoosterEventsSender>().SendBoosterNotAvailable(*_levelModel, Type());
            }
            // The deck input and the sound are shared beyond this booster, so they are released
            // above in any case. What follows concerns only a screen still in play.
            if (_isLeft) break;
            OnRewardedEnded();
            if (state == RewardedState::FinallyDone) {
                ProjectContext::GetInstance<platform::IJexoUtils>()->SetActiveScreenToModule(
                    app::Constants::Windows::GameScreen, true);
                app::ScreenManager::SetActualScreenId(app::Constants::Windows::GameScreen);
            }
            break;
        case RewardedState::SceneLoaded:
        case RewardedState::SceneUnloaded:
            break;
    }
}

// Lets the next tap through. Stopped is raised although no hint was used, so its listeners must
// expect it after an advert as well.
void HintBooster::OnRewardedEnded() {
    _boosterApplyInProgress = false;
    _isRewardApplied = false;
    OnStopped();
}

}  // namespace vellicor::game
