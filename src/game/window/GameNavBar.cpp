/*
 * Passes the state of the game screen on to the parts of the bar and skips those that aren't
 * there. The progress has logic of its own: its width is fitted to the room beside a present, and
 * its value is tweened towards a remembered goal, so that a stage that ends in the middle of a
 * tween is still seen to fill up.
 */
#include "game/window/GameNavBar.h"

#include "app/common/Constants.h"
#include "engine/tween/Sequence.h"
#include "levels/model/MainModel.h"

namespace vellicor::game {

namespace {

constexpr float SliderSeconds = 0.3f, FullSeconds = 0.15f;

template <class T>
void SetNodeActive(const Ref<T>& part, bool active) {
    if (part) part->GetNode()->SetActive(active);
}

}  // namespace

void GameNavBar::Initialize(levels::MainModel& mainModel, app::IAdsVellicorManager& ads,
                            savedata::PlayerData& playerData) {
    if (_hintView) _hintView->Initialize(ads, playerData);
    SetNodeActive(_secretLevelTitle, mainModel.CurrentLevelModel->Data->Type == levels::LevelType::TodaysGoals);
}

void GameNavBar::Subscribe(const Action& onBack, std::function<void(HintButtonPlacement)> onBoosterButton,
                           bool isTutorial) {
    // A tutorial hides the hint view, but its callback is subscribed all the same.
    if (isTutorial) SetActiveHintView(false);
    if (_hintView) _hintView->Subscribe(std::move(onBoosterButton));
    if (_backButton) _backButton->Subscribe(onBack);
    if (_raycaster) _raycaster->SetRaycasts(true);
}

void GameNavBar::Unsubscribe() {
    if (_backButton) _backButton->UnsubscribeAll();
    if (_hintView) _hintView->UnsubscribeAll();
    if (_raycaster) _raycaster->SetRaycasts(false);
}

void GameNavBar::SetActive(bool active) {
    SetActiveBackButton(active);
    SetUIVisibility(active);
    SetNodeActive(_background, active);
    SetActiveHintView(active);
    SetNodeActive(_presentContainer, active);
    SetNodeActive(_secretLevelTitle, active);
    if (_raycaster) _raycaster->SetRaycasts(active);
}

void GameNavBar::SetActiveBackButton(bool active) {
    SetNodeActive(_backButton, active);
    SetNodeActive(_button, active);
}

void GameNavBar::SetBackButtonInteractable(bool interactable) {
    if (_backButton) _backButton->SetInteractable(interactable);
    if (_button) _button->SetInteractable(interactable);
}

void GameNavBar::SetActiveHintView(bool active) {
    if (_hintView) _hintView->SetActive(active);
}

void GameNavBar::SetHintInteractable(bool interactable) {
    if (_hintView) _hintView->SetInteractable(interactable);
}

void GameNavBar::SetUIVisibility(bool visible) {
    SetNodeActive(_slider, visible);
}

void GameNavBar::SetProgressBarSize(float size) {
    if (_expandLayout) {
        // With an expanding layout, the width is that component's business, and the fitting here
        // stays unused because _preferredBarWidth remains 0.
        _expandLayout->SetPreferredBarWidth(size);
    } else {
        _preferredBarWidth = size;
        FitProgressBar();
    }
}

void GameNavBar::FitProgressBar() {
    // A width of 0 means that none has been set yet, which happens if a resize comes first.
    if (!_sliderPlace || _preferredBarWidth <= 0) return;
    float width = _preferredBarWidth;
    if (_presentGap > 0 && _presentContainer && _presentContainer->GetNode()->ChildCount() > 0) {
        const Vec3 edge = _presentContainer->GetNode()->ToWorld(_presentContainer->Local().Min());
        // The bar grows equally to both sides of its local origin, hence the factor 2. With a
        // preferred width of 600 and a gap of 20, an edge at 250 gives 460; one at 400 would give
        // 760 and is cut to 600; one at 10 gives 0.
        width = std::clamp(2 * (_sliderPlace->GetNode()->ToLocal(edge).x - _presentGap), 0.0f, width);
    }
    _sliderPlace->SetWidth(width);
}

void GameNavBar::SetProgressBarSliderColor(const Color& color) {
    if (_sliderBackground) _sliderBackground->SetColor(color);
}

void GameNavBar::SetProgressBarBackColor(const Color& color) {
    if (_background) _background->SetColor(color);
}

std::shared_ptr<Tween> GameNavBar::MakeSliderTween(float progress) const {
    Slider* slider = _slider.Get();
    // The start is given as a getter, because the second tween of a sequence is built before the
    // first has moved the slider.
    return Tween::ValueTo([slider] { return slider->Value(); }, progress, SliderSeconds,
                          [slider](float value) { slider->SetValue(value); })
        ->SetEase(app::Constants::Curves::InOutSine());
}

void GameNavBar::UpdateSliderValue(float progress, bool animate) {
    if (!_slider) return;
    // Must be read before the tween is killed and the goal replaced. Example: the bar is at 0.8 on
    // its way to 1 when 0 arrives, so it fills to 1, waits and then falls to 0. During that
    // sequence the goal is already 0, so a further update cuts it short and goes straight to its
    // own value.
    const bool isRising = _sliderTween && _sliderTween->IsActive() && _sliderGoal > _slider->Value();
    SafeKill(_sliderTween);
    const float before = std::exchange(_sliderGoal, progress);
    if (!animate) {
        _slider->SetValue(progress);
    } else if (isRising && progress < before) {
        // The last piece of a stage fills the bar, though the next stage begins at once.
        _sliderTween = Sequence::Make()
                           ->Append(MakeSliderTween(before))
                           ->AppendInterval(FullSeconds)
                           ->Append(MakeSliderTween(progress))
                           ->SetLink(_slider);
    } else {
        _sliderTween = MakeSliderTween(progress)->SetLink(_slider);
    }
}

void GameNavBar::UpdateHintButton() {
    if (_hintView) _hintView->UpdateHintView();
}

}  // namespace vellicor::game
