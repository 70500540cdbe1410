/*
 * Runs the win screen as a window: it picks what to show, lets input through and puts up the
 * toast. Open hands the flow's settings to the view, after GetViewSettings has routed every button
 * through Press. Presses, zooming and the escape key all end in AcceptsPress, which holds them
 * back until the window is subscribed and the wallets card has played. Open has to come before
 * OnShow, which uses the game field from the config.
 */
#include "screens/win/WinScreenController.h"

#include "app/analytics/EventsSenders.h"
#include "app/common/OptionalService.h"
#include "app/events/IAppStateSenders.h"
#include "app/sound/ISoundManager.h"
#include "engine/Log.h"
#include "game/window/GameWindowBackgroundController.h"
#include "levels/model/MainModel.h"
#include "savedata/sync/SyncDataPoint.h"
#include "screens/win/IDailyChallengeClientAnalytics.h"
#include "screens/win/WinScreenTooltipController.h"
#include "screens/win/flows/WinScreenFlowProvider.h"

namespace vellicor::screens {

namespace {

constexpr const char* AnimationIncreaseAction = "animation_increase";
constexpr float WinToastSeconds = 5;

}  // namespace

WinScreenController::WinScreenController() {
    // After a win, the way back no longer leads to the leaderboard.
    app::OptionalService<app::ITournamentsWrapper>().SetNeedOpenLeaderboardByBackFromGame(false);
}

void WinScreenController::OnInit() {
    _tooltipController = std::make_shared<WinScreenTooltipController>(
        _view->GetTooltip(), *ProjectContext::GetInstance<savedata::SaveDataStorage>());
}

void WinScreenController::Open(WinScreenConfig config) {
    _config = std::move(config);
    const auto level = ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel;
    const auto flow = ProjectContext::GetInstance<WinScreenFlowProvider>()->GetFlow(
        {_config.GameField, level, _view, _tooltipController});
    _view->Initialize(GetViewSettings(*flow));
    // IsFirstOpen stays true until the view's ShowLogic has run, so opening a view again after its
    // first showing sends nothing.
    if (level->Data->Type == levels::LevelType::DC && _view->IsFirstOpen()) {
        app::OptionalService<IDailyChallengeClientAnalytics>().SendWinScreen();
    }
}

// Wraps the flow's button actions so that they can't be run without the checks in Press. The
// wrapper ignores the callback it is given, because Press supplies its own.
WinScreenViewSettings WinScreenController::GetViewSettings(IWinScreenShowFlow& flow) {
    WinScreenViewSettings settings = flow.GetViewSettings();
    settings.GameBackground = ProjectContext::GetInstance<game::GameBackground>();
    settings.EventWinScreenData = _config.EventWinScreenData;
    // Open can run again with other buttons, so the escape action of the former settings must not
    // stay behind.
    _onEscAction = nullptr;
    for (WinScreenButtonConfig& button : settings.ButtonConfigs) {
        button.Action = WhileAlive(
            this, [this, action = button.Action](bool playAnimation, const Action&) { Press(action, playAnimation); });
        // The first default button wins: if the second and third are both marked, escape does what
        // the second does. With none marked, escape does nothing.
        if (button.IsDefaultCall && !_onEscAction) _onEscAction = button.Action;
    }
    return settings;
}

void WinScreenController::OnShow(bool playAnimation, Action onComplete) {
    _config.GameField->GetNode()->SetActive(true);
    // The count has to rise before the view's PlayAnimations calls TryToShowTooltip, which
    // compares it with the planned showing.
    _tooltipController->RegisterWinScreenShow();
    SafeKill(std::exchange(_toastTween, nullptr));
    AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
}

void WinScreenController::OnSubscribe() {
    _manager->SetOnEscape(WhileAlive(this, &WinScreenController::OnEscape));
    _view->Subscribe(WhileAlive(this, &WinScreenController::ZoomInLevelPreview),
                     WhileAlive(this, &WinScreenController::ZoomOutLevelPreview));
    // The stored press is taken out before it runs, so it runs once, and it comes last, when the
    // view and the escape key are already connected.
    Call(std::exchange(_earlyPress, {}));
}

void WinScreenController::OnHide(bool playAnimation, Action onComplete) {
    // OnShow switches the field on again. The config holds no field if the window is hidden before
    // it was opened.
    if (_config.GameField) _config.GameField->GetNode()->SetActive(false);
    _view->KillShowAnimation();
    // A tap that was never answered must not go off at the next showing.
    _earlyPress = {};
    AbstractWindowController::OnHide(playAnimation, std::move(onComplete));
}

void WinScreenController::OnFinalize() {
    // Without this the timer could still call HideToast after the window is done with.
    SafeKill(std::exchange(_toastTween, nullptr));
    _tooltipController = nullptr;
}

// ---- Input ----

// Answers a press that counts with the click sound.
bool WinScreenController::AcceptsPress() {
    if (!IsSubscribed() || !WalletsWidgetPlayed()) return false;
    app::OptionalService<app::ISoundManager>().PlayButtonClick();
    return true;
}

void WinScreenController::Press(const WinScreenButtonAction& action, bool playAnimation) {
    if (!IsSubscribed()) {  // the button can be seen, and tapped, before the screen has faded in
        // A later early tap replaces the one before. When OnSubscribe replays it, it still has to
        // pass AcceptsPress, so it is dropped if the wallets card has yet to play.
        _earlyPress = WhileAlive(this, [this, action, playAnimation] { Press(action, playAnimation); });
        return;
    }
    // AcceptsPress is asked first, so a button without an action still clicks.
    if (!AcceptsPress() || !action) return;
    Contain(savedata::SyncDataPoint::Approach);  // the screen may have stood open for hours
    // The action decides when to call this. From then on the screen takes no more presses, and the
    // empty handler keeps escape from starting a second way out.
    action(playAnimation, WhileAlive(this, [this] {
               Unsubscribe();
               _manager->SetOnEscape([] {});
           }));
}

void WinScreenController::OnEscape() {
    // The local copy keeps the function alive while it runs, even if the action leads to a new
    // Open that resets the member.
    if (const WinScreenButtonAction action = _onEscAction) action(false, {});
}

void WinScreenController::ZoomInLevelPreview() {
    if (!AcceptsPress()) return;
    app::OptionalService<app::IScreenEventsSender>().SendAction(ScreenId(), AnimationIncreaseAction);
    // Enlarging the picture shows that the player knows the feature, so the next tooltip may be
    // put off.
    _tooltipController->RegisterShowPreview();
    _tooltipController->Hide();
    _view->Picture().ZoomInLevelPreview();
}

void WinScreenController::ZoomOutLevelPreview() {
    if (AcceptsPress()) _view->Picture().ZoomOutLevelPreview();
}

// ---- The toast ----

void WinScreenController::ShowToast(std::string title, std::string description) {
    // The running timer doubles as the sign that a toast is up, and a second notice is dropped,
    // not queued.
    if (_toastTween) return;
    ui::ToastController& toast = _view->GetToastController();
    toast.Rect()->SetAnchoredPosition({});
    toast.OnInit({std::move(title), std::move(description), WhileAlive(this, &WinScreenController::HideToast),
                  ui::ToastColors::OfTheme()});
    toast.PlayShow(WhileAlive(&toast, &ui::ToastController::OnSubscribe), true);
    _toastTween = Tween::Call(WinToastSeconds, this, &WinScreenController::HideToast)->SetUnscaled();
}

// Reached from the timer and from the toast's own callback. Clearing the timer keeps the toast
// from being hidden twice and lets ShowToast work again.
void WinScreenController::HideToast() {
    SafeKill(std::exchange(_toastTween, nullptr));
    _view->GetToastController().OnUnsubscribe();
    _view->GetToastController().PlayHide({}, true);
}

}  // namespace vellicor::screens
