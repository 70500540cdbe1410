/*
 * Picks which body of the goals card is seen and keeps its height, countdown and animations in
 * step. The state comes from the data provider: a data or language change leads to
 * UpdateWidgetState and on to SetWidgetState, which stops earlier animations, shows one body and
 * starts the new ones. Initialize comes first, then Show and Subscribe; if the module isn't ready,
 * Initialize leaves a handler that makes the same three calls once it is.
 */
#include "liveops/goals/ui/TodaysGoalsWidgetController.h"

#include "liveops/goals/TodaysGoalsContext.h"
#include "liveops/goals/TodaysGoalsController.h"
#include "liveops/goals/TodaysGoalsTimeController.h"
#include "liveops/goals/TodaysGoalsTimerFormatter.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/themes/ThemedColor.h"

namespace vellicor::goals {

// ---- Life ----

void TodaysGoalsWidgetController::Initialize(std::shared_ptr<ui::cards::JexoAbstractWidgetControllerData>) {
    // Removed first, so that a second Initialize can't leave two handlers on the shared event.
    TodaysGoalsController::OnInitialized().RemoveAll(this);
    if (!TodaysGoalsController::IsInitialized()) {
        TodaysGoalsController::OnInitialized().Add(this, &TodaysGoalsWidgetController::TodaysGoalsControllerInitialize);
        return SetWidgetState(TodaysGoalsWidgetState::Hidden, false);
    }
    _uiDataProvider = TodaysGoalsContext::GetInstance<TodaysGoalsUiDataProvider>();
    _goals->Initialize(_uiDataProvider,
                       _isWinScreenVariant ? TodaysGoalsWidgetPlacement::Win : TodaysGoalsWidgetPlacement::Main);
    _secretLevel->Initialize(_uiDataProvider);
    _timer->Initialize(std::make_shared<TodaysGoalsTimerFormatter>(), ETime::Now);
    if (_isWinScreenVariant) TakeColorsOfWinScreen();
    if (!_updateWidgetPaddingsFromCode) return;
    _contentParent->SetOffsetMin({_widgetPadding, 0});
    _contentParent->SetOffsetMax({-_widgetPadding, 0});
}

void TodaysGoalsWidgetController::TodaysGoalsControllerInitialize() {
    Initialize();
    Show();
    Subscribe();
}

// The template names the gallery's keys, and each has a twin for the win screen. None of them has been applied yet.
void TodaysGoalsWidgetController::TakeColorsOfWinScreen() {
    constexpr std::string_view Main = "_main";
    for (auto* themed : GetNode()->GetAllInChildren<presentation::ThemedColorBase>(true)) {
        const std::string& key = themed->Key();
        // For example, tg_title_main becomes tg_title_win, while tg_toast_back stays. A second run
        // changes nothing, as the keys it has turned no longer end in _main.
        if (key.ends_with(Main)) themed->SetKey(key.substr(0, key.size() - Main.size()) + "_win");
    }
}

bool TodaysGoalsWidgetController::GetWidgetStateOnShow() const {
    const auto provider = TodaysGoalsContext::GetInstance<TodaysGoalsUiDataProvider>();
    return provider && provider->UpdateWidgetState(false) != TodaysGoalsWidgetState::Hidden;
}

// A widget that is hidden now still listens, so that it appears when the goals arrive.
void TodaysGoalsWidgetController::Show() {
    if (_isShown) return;
    if (!_uiDataProvider) return SetWidgetState(TodaysGoalsWidgetState::Hidden, false);
    // This has to come before the two lines below: in the Hidden state it ends in Hide, which
    // removes the DataChanged handler and clears _isShown.
    UpdateWidgetState();
    _uiDataProvider->DataChanged.Add(this, &TodaysGoalsWidgetController::UpdateWidgetState);
    _isShown = true;
}

void TodaysGoalsWidgetController::Hide() {
    if (_uiDataProvider) {
        _uiDataProvider->DataChanged.RemoveAll(this);
        // The goals' flags are dropped only if the card was shown, so changes the player has not
        // seen keep theirs for the next Show.
        if (_isShown && _uiDataProvider->IsInitialized()) {
            for (const auto& goal : _uiDataProvider->Data()->Goals) goal->IsNeedAnimation = false;
        }
    }
    _timer->StopTimer(false);
    StopAnimations();
    _rootObject->GetNode()->SetActive(false);
    _isShown = false;
    OnHide();
}

void TodaysGoalsWidgetController::Subscribe() {
    // The provider is tested first, so a call made too early leaves _isSubscribed false and a
    // later one still works.
    if (!_uiDataProvider || std::exchange(_isSubscribed, true)) return;
    _uiDataProvider->LocalizationController()->OnLanguageChange.AddCall(this, [this] {
        if (_isShown) UpdateWidgetState();
    });
    _secretLevel->Subscribe(WhileAlive(this, &TodaysGoalsWidgetController::OnPlayButtonClick));
    _goals->Subscribe();
}

void TodaysGoalsWidgetController::Unsubscribe() {
    if (!std::exchange(_isSubscribed, false) || !_uiDataProvider) return;
    _uiDataProvider->LocalizationController()->OnLanguageChange.RemoveAll(this);
    _secretLevel->Unsubscribe();
    _goals->Unsubscribe();
}

void TodaysGoalsWidgetController::OnPlayButtonClick(int buttonNumber) {
    SendBannerActionEvent(buttonNumber);
    if (_uiDataProvider->State() == TodaysGoalsWidgetState::SecretLevel) _uiDataProvider->OnPlayClick();
}

// ---- States ----

void TodaysGoalsWidgetController::UpdateWidgetState() {
    SetWidgetState(_uiDataProvider->UpdateWidgetState(false), false);
}

void TodaysGoalsWidgetController::SetWidgetState(TodaysGoalsWidgetState state, bool needShowAnimation) {
    using enum TodaysGoalsWidgetState;
    if (state < Hidden || state > Rewards) throw std::out_of_range("state");
    const TodaysGoalsWidgetState previous = std::exchange(_currentState, state);
    // Hidden is the one state that may be set while there is no provider; the steps below all need
    // it.
    if (state == Hidden) return Hide();
    StopAnimations();
    ShowRoot(needShowAnimation && state != Rewards);
    if (state == Goals) {
        SetGoalsState({});
    } else if (state != SecretLevel) {
        ShowOnly(*_completed);
    } else if (std::exchange(_uiDataProvider->Data()->IsNeedAnimation, false)) {
        // The flag is cleared as it is read, so the goals are played to their end once and the
        // secret level fades in after them. The next update goes straight to the secret level.
        SetGoalsState(WhileAlive(this, [this] { SetSecretLevelState(true); }));  // the last check mark comes first
    } else {
        SetSecretLevelState(false);
    }
    StartTimer();
    if (previous == Hidden) OnShow();
    // This comes last, when the body is in place. The provider is asked as well, so a Rewards
    // state that was merely set from outside requests nothing.
    if (state == Rewards && _uiDataProvider->State() == Rewards) _uiDataProvider->OnWindowRewardRequest();
}

void TodaysGoalsWidgetController::SetGoalsState(Action onCompleteAnimation) {
    ShowOnly(*_goals);
    const Sequence::Pointer animation = _goals->CreateGoalsAnimation(std::move(onCompleteAnimation));
    TryStartWaitingForAnimationUnlock([animation] { animation->Play(); });
}

void TodaysGoalsWidgetController::SetSecretLevelState(bool showWithFade) {
    if (!showWithFade) ShowOnly(*_secretLevel);
    _secretLevel->SetSecretState();
    TryStartWaitingForAnimationUnlock([this, showWithFade] {
        // With a fade, the goals and their height stay until the lock opens; the fade and the new
        // height then begin together.
        if (showWithFade) _crossFade = _goals->CrossFadeTo(*_secretLevel);
        _secretLevel->PlayAnimations(_uiDataProvider->Data()->UiSettings.SecretLevelFlareInterval);
        UpdateWidgetHeight(*_secretLevel);
    });
}

void TodaysGoalsWidgetController::ShowOnly(TodaysGoalsSection& body) {
    for (TodaysGoalsSection* other : std::initializer_list<TodaysGoalsSection*>{&*_goals, &*_secretLevel, &*_completed})
        other->SetActive(other == &body);
    // A cross-fade killed halfway can leave this body partly transparent.
    body.SetRootAlpha(1);
    UpdateWidgetHeight(body);
}

void TodaysGoalsWidgetController::ShowRoot(bool needShowAnimation) {
    constexpr float Duration = 0.4f, StartScale = 0.7f;
    // Visibility has to be read before the root is switched on below, or the card would never pop.
    const bool pops = needShowAnimation && !IsVisible();
    _rootObject->GetNode()->SetActive(true);
    _rootObject->SetAlpha(pops ? 0 : 1);
    if (!pops) return;
    _rootObject->GetNode()->SetScale(StartScale);
    Tween::ScaleTo(_rootObject, 1, Duration)->SetEase(Ease::OutBack);
    Tween::FadeTo(_rootObject, 1, Duration);
}

// What is still under way belongs to an earlier state, and would bring its body back.
void TodaysGoalsWidgetController::StopAnimations() {
    _waiting.Stop();
    SafeKill(std::exchange(_crossFade, nullptr));
    _goals->OnHide();
    _secretLevel->ClearSequences();
}

void TodaysGoalsWidgetController::StartTimer() {
    const DateTime end = _uiDataProvider->TimeController().Today().AddHours(_uiDataProvider->EndTimeForGoals());
    _timer->StartTimer(end, ui::CountdownEnd::TickOn);
}

void TodaysGoalsWidgetController::TryStartWaitingForAnimationUnlock(Action onComplete) {
    // On an inactive card nothing starts and onComplete is dropped, so a goals animation stays
    // paused.
    if (IsActive()) _waiting = StartRoutine(WaitForAnimationUnlock(std::move(onComplete)));
}

Routine TodaysGoalsWidgetController::WaitForAnimationUnlock(Action onComplete) {
    // One frame passes even when nothing is locked, which gives the host time to set
    // IsAnimationLocked after Show. The action is a by-value parameter, so the coroutine keeps its
    // own copy while it waits.
    co_await NextFrame();
    while (IsAnimationLocked) co_await NextFrame();
    onComplete();
}

void TodaysGoalsWidgetController::UpdateWidgetHeight(const TodaysGoalsSection& body) {
    const float height = _topContentRect->Size().y + body.Height();
    Get<LayoutElement>()->SetMinHeight(height);
    Get<LayoutElement>()->SetPreferredHeight(height);
    // GetHeight reads the rectangle, so it is set along with the layout, and UpdateHeight is
    // raised last so that listeners find the new value: 80 of title and 240 of body give 320.
    GetRectangle()->SetHeight(height);
    UpdateHeight();
}

}  // namespace vellicor::goals
