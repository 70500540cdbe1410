/*
 * Drives a result screen from its settings to its closing. Configure stores the settings,
 * ShowLogic builds the cards on the first show and brings the same ones back later, and PlayShow
 * starts their entrance, whose end arrives in OnWidgetsDone. Until then
 * _isWidgetAnimationInProgress holds back the cards' input and the back key. A press goes through
 * NextLevel, which sets _isOkButtonClicked before hiding, and the hiding steps read that flag to
 * decide on the animation, the calendar and the rotation lock. Meanwhile OnUpdate derives the
 * gradients, the picture's scale and the rays from the scroll position.
 */
#include "liveops/daily/ui/results/DailyChallengeGameResultScreen.h"

#include "engine/drawing/Camera.h"
#include "liveops/daily/AnimationConstants.h"
#include "liveops/daily/DailyChallengeController.h"
#include "liveops/daily/DailyChallengeSoundController.h"
#include "liveops/daily/ui/DailyChallengeUiUtils.h"
#include "ui/cards/wallets/JexoWalletsWidgetData.h"

namespace vellicor::daily {

namespace {

// An empty callback counts as an empty list, because calling an empty std::function would throw.
template <class Pair>
std::vector<Pair> ListedBy(const std::function<std::vector<Pair>()>& host) {
    return host ? host() : std::vector<Pair>();
}

}  // namespace

void DailyChallengeGameResultScreen::Configure(DailyChallengeGameResultScreenSettings settings) {
    // This must come before the settings are replaced, so that the host that was subscribed is
    // released through its own InternalUnsubscribe.
    RouteTerminations(false);
    _settings = std::move(settings);
    // _isBuilt and _isWidgetAnimationStarted are left as they are, so a screen that is configured
    // again keeps its cards and does not repeat their entrance.
    _isOpeningReported = _isOkButtonClicked = false;
    const auto sort = [&](Canvas* canvas, int offset) {
        if (!canvas) return;
        canvas->SetOverrideSorting(_settings.Ui.OverrideSorting);
        canvas->SetSortingOrder(_settings.Ui.SortingIndex + offset);
    };
    // With a SortingIndex of 10 and the default offsets the screen lies at 10, the fade and the
    // gradients at 13 and the buttons at 14.
    sort(Get<Canvas>(), 0);
    for (const Ref<Canvas>& canvas : _canvasesFade) sort(canvas.Get(), _fadeSortingIndexOffset);
    sort(_canvasButtons.Get(), _buttonsSortingIndexOffset);
}

void DailyChallengeGameResultScreen::RouteTerminations(bool isOn) {
    // A repeated call with the same value ends here, so the host gets its two calls strictly in
    // turn. The flag changes even if the host gave no callback.
    if (std::exchange(_routesTerminations, isOn) == isOn) return;
    const auto& tellHost = isOn ? _settings.InternalSubscribe : _settings.InternalUnsubscribe;
    if (!tellHost) return;
    // The delegate holds its own reference to the list instead of the screen, and tests it at each
    // call.
    tellHost([widgets = _widgets](const JexoId& id) {
        if (widgets) widgets->WidgetTerminationRequest(id);
    });
}

// ---- Showing ----

void DailyChallengeGameResultScreen::ShowLogic(Action onComplete) {
    // The base gets an empty action, since onComplete has to wait until the cards exist and the
    // opening is reported.
    AbstractWindowViewController::ShowLogic({});
    for (const Ref<ui::SafeAreaBase>& area : _safeAreas) area->Apply();
    // An earlier PlayHide may have faded these elements and groups to 0.
    for (const Ref<Graphic>& element : _hiddenElements) element->SetAlpha(1);
    for (const Ref<CanvasGroup>& group : _hiddenCanvasGroups) group->SetAlpha(1);
    // The button stays inert until OnSubscribe enables it.
    _buttonCollect->SetInteractable(false);
    // The delta is the missing share of the width as a negative number: a progress of 0.25 on a
    // bar 200 wide gives -150, and a progress of 1 or more gives 0.
    _progressBar->SetSizeDelta({0, (Clamp01(_settings.Ui.Progress) - 1) * _progressBar->Size().x});
    RouteTerminations(true);
    // Later shows pass the host's current list, so that cards it no longer names can be hidden.
    std::exchange(_isBuilt, true) ? _widgets->ShowAgain(ListedBy(_settings.Widgets)) : ShowFirstTime();
    // The report comes after the building because it reads the cards' names. Only Configure clears
    // the flag, so showing the screen again without it reports nothing.
    if (!std::exchange(_isOpeningReported, true)) ReportOpening();
    Call(onComplete);
}

void DailyChallengeGameResultScreen::ShowFirstTime() {
    _showSequence = Sequence::Make()->SetLink(this);
    // Without NeedFadeOnStart the image starts at 0, and the fade below changes nothing visible.
    _foregroundFadeImage->SetAlpha(_settings.Ui.NeedFadeOnStart ? 1 : 0);
    _showSequence->Join(Tween::FadeTo(_foregroundFadeImage, 0, AnimationConstants::WinScreenShowFadeDuration)
                            ->SetEase(AnimationConstants::WinScreenShowFadeEase));
    if (_settings.Ui.NeedParticles) {
        Service<DailyChallengeSoundController>().PlaySound(DailyChallengeSoundType::CupScreenAnimation);
        _particles->Play();
    }
    // ShowRays joins its fade to _showSequence, which therefore has to exist by now.
    ShowRays();
    BuildWidgets();
}

void DailyChallengeGameResultScreen::ShowRays() {
    _raysCanvasGroup->GetNode()->SetActive(_settings.Ui.NeedShowRays);
    if (!_settings.Ui.NeedShowRays) return;
    const Color color = ThemeColor(DailyThemeColorKey::win_screen_rays_color);
    // _rays is filled only when rays are wanted; UpdateRays takes an empty list as its sign to do
    // nothing.
    for (Graphic* ray : _raysCanvasGroup->GetNode()->GetAllInChildren<Graphic>())
        _rays.emplace_back(ray)->SetColor(color);
    // The theme colour's alpha is the end value for the whole group. UpdateRays changes the alpha
    // of the single rays instead, so the two fades do not overwrite each other.
    _showSequence->Join(Tween::FadeTo(_raysCanvasGroup, color.a, AnimationConstants::WinScreenHidePauseDuration)
                            ->From(0.f)
                            ->SetEase(AnimationConstants::WinScreenHidePauseEase));
}

// The wallets card opens a screen of its own, for which the buttons make way.
void DailyChallengeGameResultScreen::BuildWidgets() {
    // The list is fetched once, and the wallets' data is changed before UpdateWidgets hands that
    // same data to the new cards.
    const std::vector<DailyChallengeWidgetPair> widgets = ListedBy(_settings.Widgets);
    for (const DailyChallengeWidgetPair& pair : widgets) {
        // The cast gives null for other kinds of data and for a pair without data, and both are
        // skipped.
        auto* wallets = dynamic_cast<ui::cards::JexoWalletsWidgetData*>(pair.Data.get());
        if (!wallets) continue;
        if (_settings.Ui.OverrideWidgetSorting) {
            // This reads the order that Configure has set: 10 on the screen's canvas gives 15 with
            // the default offset, one above the buttons.
            wallets->SortingIndex = Get<Canvas>()->SortingOrder() + _walletWidgetSortingIndexOffset;
            wallets->IsOverrideSorting = Get<Canvas>()->OverridesSorting();
        }
        // The data is shared and may outlive the screen, hence WhileAlive around both callbacks.
        wallets->HideWinScreenButtons =
            WhileAlive(this, [this](float duration, const Curve& curve) { FadeButtons(0, duration, curve); });
        wallets->ShowWinScreenButtons =
            WhileAlive(this, [this](float duration, const Curve& curve) { FadeButtons(1, duration, curve); });
    }
    _widgets->UpdateWidgets(widgets, ListedBy(_settings.WidgetsLegacy));
}

void DailyChallengeGameResultScreen::FadeButtons(float alpha, float duration, const Curve& curve) {
    Tween::FadeTo(_buttonsCanvasGroup, alpha, duration)->SetEase(curve);
}

void DailyChallengeGameResultScreen::PlayShow(Action showLogic, Action onComplete) {
    // showLogic comes first because the entrance works on cards that must already be in the list.
    Call(showLogic);
    // The entrance plays once for each screen object; a later show completes at once.
    if (std::exchange(_isWidgetAnimationStarted, true)) return Call(onComplete);
    _isWidgetAnimationInProgress = true;
    // Rotation stays locked until OnWidgetsDone, or until HideLogic if the screen goes earlier.
    // After a press neither of them unlocks it.
    Service<DailyChallengeController>().DisableAutorotation();
    const auto onSubscribe = [this, onComplete] {
        // SubscribeOnWidgetAnimationComplete chooses who reports onComplete: this early call,
        // while isolated animations may still be running, or OnWidgetsDone.
        if (!_settings.SubscribeOnWidgetAnimationComplete && _manager->GetTop() == this) Call(onComplete);
    };
    _widgets->ShowWidgetsAnimation(
        {.OnSubscribe = WhileAlive(this, onSubscribe),
         .OnFinallyDone = WhileAlive(this, [this, onComplete] { OnWidgetsDone(onComplete); })});
}

void DailyChallengeGameResultScreen::OnWidgetsDone(const Action& onShown) {
    // The flag is cleared before onShown is called, since OnSubscribe may refuse input as long as
    // it is set.
    _isWidgetAnimationInProgress = false;
    if (_settings.SubscribeOnWidgetAnimationComplete) Call(onShown);
    // After a press the screen is on its way out, so the cards get no input, the rotation stays
    // locked and the host is not told.
    if (_isOkButtonClicked) return;
    // OnSubscribe leaves the cards out during the entrance, so they are caught up here. If onShown
    // has already led to it, SubscribeWidgets ignores the second call.
    if (IsSubscribed()) _widgets->SubscribeWidgets();
    Service<DailyChallengeController>().EnableAutorotation();
    Call(_settings.WidgetAnimationComplete);
}

void DailyChallengeGameResultScreen::ApplyLocalization(const std::string& languageCode) {
    AbstractWindowViewController::ApplyLocalization(languageCode);
    ShowTexts();
}

void DailyChallengeGameResultScreen::OnOrientationChanged(ui::JexoScreenOrientation orientation) {
    AbstractWindowViewController::OnOrientationChanged(orientation);
    for (const Ref<ui::SafeAreaBase>& area : _safeAreas) area->OnRotate(orientation);
    _widgets->OnOrientationChanged();
    _particles->Hide();
}

// ---- Following the scroll view ----

void DailyChallengeGameResultScreen::OnUpdate() {
    CalculateScrollGradientsAlpha();
    CalculateLevelPreviewScale();
    UpdateRays();
}

void DailyChallengeGameResultScreen::CalculateScrollGradientsAlpha() {
    constexpr float AlphaStep = 100;
    ScrollView& scroll = _widgets->Scroll();
    const float height = scroll.Content()->Size().y, position = scroll.Position().y;
    const bool scrolls = height > scroll.Viewport()->Size().y;
    if (scrolls != scroll.Vertical()) scroll.SetDirections(false, scrolls);
    // Position 1 is the top and 0 the bottom. With a content height of 2000, position 0.98 gives
    // the top gradient 0.02 * 2000 / 100 = 0.4, while the bottom one is clamped to 1.
    _topGradient->SetAlpha(scrolls ? Clamp01((1 - position) * height / AlphaStep) : 0);
    _bottomGradient->SetAlpha(scrolls ? Clamp01(position * height / AlphaStep) : 0);
}

// The picture shrinks as it leaves at the top. These are the world's units.
void DailyChallengeGameResultScreen::CalculateLevelPreviewScale() {
    const Area frame = _levelPreviewFrame->WorldBounds();
    // Measures from the screen's top edge down to the point two thirds of the frame's height above
    // frame.y. With the top at 5 and a frame 1.5 high, a frame.y of 3 gives 1, 3.5 gives 0.5, and
    // 3.8 gives 0.2, which is raised to 0.4.
    const float scale = std::clamp(GetRectangle()->WorldBounds().MaxY() - frame.y - 2 * frame.height / 3, 0.4f, 1.f);
    if (scale != _levelPreview->Scale().x) _levelPreview->SetScale({scale, scale, 1});
}

// Returns the star's height in the world while nothing is scrolled.
float DailyChallengeGameResultScreen::StarHeightAtTop() const {
    const ScrollView& scroll = _widgets->Scroll();
    // Scrolling down moves the content's top edge above the viewport's, and the star rises by the
    // same distance.
    const float scrolled = scroll.Content()->WorldBounds().MaxY() - scroll.Viewport()->WorldBounds().MaxY();
    return _progressBarRect->WorldBounds().Center().y - scrolled;
}

// The rays stay behind the star, and fade as it is scrolled away.
void DailyChallengeGameResultScreen::UpdateRays() {
    if (_rays.empty()) return;
    Node& rays = *_raysCanvasGroup->GetNode();
    const Vec2 star = _progressBarRect->WorldBounds().Center();
    if (!Approximately(rays.WorldPosition().y, star.y)) rays.SetWorldPosition({star, rays.WorldPosition().z});
    // The difference is the scrolled distance: 0.3 units leave an alpha of 0.7, and from one unit
    // on the rays are gone.
    const float alpha = 1 - std::min(std::abs(StarHeightAtTop() - star.y), 1.f);
    // Smaller changes are skipped, so that a resting list does not cause writes to each ray in
    // every frame.
    if (std::abs(alpha - _cachedRaysAlpha) <= 0.01f) return;
    _cachedRaysAlpha = alpha;
    for (const Ref<Graphic>& ray : _rays) ray->SetAlpha(alpha);
}

// ---- Input ----

void DailyChallengeGameResultScreen::OnSubscribe() {
    // The screen gives its subscription back while the host wants it to wait, and an empty escape
    // action keeps the back key from doing anything meanwhile.
    if (_isWidgetAnimationInProgress && _settings.SubscribeOnWidgetAnimationComplete) {
        Unsubscribe();
        return _manager->SetOnEscape([] {});
    }
    _manager->SetOnEscape(WhileAlive(this, &DailyChallengeGameResultScreen::OnBack));
    _buttonCollect->SetInteractable(true);
    _buttonCollect->Clicked.Add(this, &DailyChallengeGameResultScreen::NextLevel);
    if (!_isWidgetAnimationInProgress) _widgets->SubscribeWidgets();
}

void DailyChallengeGameResultScreen::OnUnsubscribe() {
    if (IsDestroyed()) return;
    _buttonCollect->SetInteractable(false);
    _buttonCollect->Clicked.RemoveAll(this);
    _widgets->UnsubscribeWidgets();
}

void DailyChallengeGameResultScreen::OnBack() {
    // The back key acts like the button, but is ignored during the entrance even where the button
    // already works.
    if (IsSubscribed() && IsShown() && !_isWidgetAnimationInProgress) NextLevel();
}

// The calendar unlocks the screen's rotation again, once the star has landed.
void DailyChallengeGameResultScreen::NextLevel() {
    Service<DailyChallengeController>().DisableAutorotation();
    // This has to be set before Hide, since PlayHide and HideLogic read it.
    _isOkButtonClicked = true;
    PlayClick();
    Unsubscribe();
    Hide(false, true, {});
}

// ---- Hiding ----

void DailyChallengeGameResultScreen::PlayHide(Action hideLogic, Action onComplete) {
    using namespace AnimationConstants;
    const auto finish = [this, hideLogic, onComplete] {
        // The star's corners and the host's callback are copied before hideLogic runs, so that no
        // member of the screen is read after it.
        const Corners star = DailyChallengeUiUtils::GetRectCorners(*_progressBarRect, Camera::Main(), false);
        const auto openCalendar = _isOkButtonClicked ? _settings.OpenDailyChallengeCalendar : nullptr;
        Call(hideLogic);
        if (openCalendar) openCalendar(star);
        Call(onComplete);
    };
    // A hide without a press, such as a restart, skips the animation and also opens no calendar.
    if (!_isOkButtonClicked || !_settings.Ui.NeedHideAnimation) return finish();

    // The show sequence may still be fading the rays' group, and would work against the fade
    // below.
    SafeKill(_showSequence, true);
    Rectangle* column = _widgets->Scroll().Content();
    // Dividing the distance by a speed keeps the pace equal for long and short lists; an
    // unscrolled list takes no time.
    const float scrollBack = column->AnchoredPosition().Length() / WinScreenWidgetsHideSpeed;
    _hideSequence = Sequence::Make()->SetLink(this);
    _hideSequence->Append(Tween::AnchoredTo(column, {}, scrollBack)->SetEase(WinScreenWidgetsHideEase));
    const auto fadeOut = [&](const auto& element) {
        // The fades start once the column is back at its unscrolled place.
        _hideSequence->Insert(scrollBack, Tween::FadeTo(element, 0, WinScreenHideDuration)->SetEase(WinScreenHideEase));
    };
    std::ranges::for_each(_hiddenElements, fadeOut);
    std::ranges::for_each(_hiddenCanvasGroups, fadeOut);
    std::ranges::for_each(_widgets->Groups(), fadeOut);
    if (_settings.Ui.NeedShowRays) fadeOut(_raysCanvasGroup);
    _hideSequence->InsertCallback(WinScreenHidePauseDuration + WinScreenHideDuration, this, finish);
}

void DailyChallengeGameResultScreen::HideLogic(Action onComplete) {
    SafeKill(_showSequence, true);
    SafeKill(_hideSequence);
    // The controller is looked up in a way that may give null, because the screen can be hidden
    // after it has gone.
    const auto controller = DailyChallengeContext::GetInstance<DailyChallengeController>();
    // If the entrance is cut short, HideWithScreen drops its final callback and OnWidgetsDone does
    // not run, so the rotation is unlocked here.
    if (std::exchange(_isWidgetAnimationInProgress, false) && !_isOkButtonClicked && controller) {
        controller->EnableAutorotation();
    }
    RouteTerminations(false);
    _widgets->HideWithScreen();
    _particles->Clear();
    AbstractWindowViewController::HideLogic(std::move(onComplete));
}

void DailyChallengeGameResultScreen::OnDestroyed() {
    // Releases the host if the screen is destroyed without being hidden; after HideLogic this call
    // does nothing.
    RouteTerminations(false);
    AbstractWindowViewController::OnDestroyed();
}

}  // namespace vellicor::daily
