#pragma once

#include "liveops/goals/ui/TodaysGoalsWidgetGoals.h"
#include "liveops/goals/ui/TodaysGoalsWidgetSecretLevel.h"
#include "ui/cards/AbstractWidgetController.h"
#include "ui/controls/Countdown.h"

namespace vellicor::goals {

// The card of today's goals in the gallery and on the win screen: a title with the time that is left, above the goals,
// the secret level, or a word of thanks. It may be set up before the module, and then appears by itself.
class TodaysGoalsWidgetController : public ui::cards::AbstractWidgetController {
public:
    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsWidgetController, AbstractWidgetController>();
        fields("rootObject", &TodaysGoalsWidgetController::_rootObject);
        fields("topContent", &TodaysGoalsWidgetController::_topContentRect);
        fields("contentParent", &TodaysGoalsWidgetController::_contentParent);
        fields("widgetPadding", &TodaysGoalsWidgetController::_widgetPadding);
        fields("updateWidgetPaddingsFromCode", &TodaysGoalsWidgetController::_updateWidgetPaddingsFromCode);
        fields("isWinScreenVariant", &TodaysGoalsWidgetController::_isWinScreenVariant);
        fields("timer", &TodaysGoalsWidgetController::_timer);
        fields("goals", &TodaysGoalsWidgetController::_goals);
        fields("secretLevel", &TodaysGoalsWidgetController::_secretLevel);
        fields("completed", &TodaysGoalsWidgetController::_completed);
    }

    Event<> UpdateHeight;
    bool IsAnimationLocked = false;  // a host may hold the animations back with it

    CanvasGroup* Group() const override { return Get<CanvasGroup>(); }
    Rectangle* ContentParent() const override { return _contentParent.Get(); }
    float GetHeight() const override { return GetRectangle()->Size().y; }
    bool IsVisible() const { return _rootObject->GetNode()->ActiveSelf(); }

    void Initialize(std::shared_ptr<ui::cards::JexoAbstractWidgetControllerData> = {}) override;
    bool GetWidgetStateOnShow() const override;  // counts as showing the goals, and may introduce them
    void Show() override;
    void Hide() override;
    void Subscribe() override;
    void Unsubscribe() override;
    void LaunchAnimation(Action) override {}
    void OnOrientationChanged() override {}

    void SetWidgetState(TodaysGoalsWidgetState state, bool needShowAnimation);

private:
    void TodaysGoalsControllerInitialize();
    void TakeColorsOfWinScreen();
    void UpdateWidgetState();
    void SetGoalsState(Action onCompleteAnimation);
    void SetSecretLevelState(bool showWithFade);
    void ShowOnly(TodaysGoalsSection& body);
    void ShowRoot(bool needShowAnimation);
    void StopAnimations();
    void StartTimer();
    void TryStartWaitingForAnimationUnlock(Action onComplete);
    Routine WaitForAnimationUnlock(Action onComplete);
    void UpdateWidgetHeight(const TodaysGoalsSection& body);
    void OnPlayButtonClick(int buttonNumber);

    Ref<CanvasGroup> _rootObject;  // all that is seen
    Ref<Rectangle> _topContentRect, _contentParent;
    float _widgetPadding = 16;
    bool _updateWidgetPaddingsFromCode = true;
    bool _isWinScreenVariant = false;
    Ref<ui::Countdown> _timer;
    Ref<TodaysGoalsWidgetGoals> _goals;
    Ref<TodaysGoalsWidgetSecretLevel> _secretLevel;
    Ref<TodaysGoalsSection> _completed;

    Ref<TodaysGoalsUiDataProvider> _uiDataProvider;  // null until the module is initialised
    TodaysGoalsWidgetState _currentState = TodaysGoalsWidgetState::Hidden;
    bool _isShown = false, _isSubscribed = false;
    RoutineHandle _waiting;
    Tween::Pointer _crossFade;
};

}  // namespace vellicor::goals
