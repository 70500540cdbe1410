/*
 * Draws the day's progress and moves it from the value last shown to the present one. Goals come
 * in, the calculator turns them into a fraction, and the widget data controller keeps it, so
 * Initialize has to come before progress is read or stored. Animations are handed back for the
 * caller to chain. After a hide, SetInitialState and ConfigureSeparators together bring the bar
 * back.
 */
#include "liveops/goals/ui/TodaysGoalsProgressBar.h"

#include "core/extensions/ComponentExtensions.h"
#include "core/screen/ScreenUtils.h"
#include "liveops/goals/uidata/TodaysGoalsProgressCalculator.h"
#include "liveops/goals/uidata/TodaysGoalsWidgetDataController.h"

namespace vellicor::goals {

namespace {

constexpr float PopOverFadeDuration = 0.2f, PopOverShownDuration = 5;
constexpr float BarFillDuration = 0.75f, BarHideDuration = 0.3f;
constexpr float GiftPulseScale = 1.3f, GiftPulseDuration = 0.5f;
constexpr Color VanishingBarColor{1, 0.92156863f, 0.015686275f, 1};

}  // namespace

// ---- The pop-over ----

void TodaysGoalsProgressBarPopOver::Show() {
    // The close button becomes a square of twice the largest screen dimension, so that it still
    // covers the screen when the pop-over stands near an edge: for 1920 its sides are 3840.
    const auto reach = static_cast<float>(2 * ScreenUtils::MaxDimension());
    _closeButton->GetRectangle()->SetSize({reach, reach});
    // The five seconds count from the start of the fade. The callback belongs to the same
    // sequence, so closing early kills it too, and it can't close a pop-over that was opened
    // again.
    FadeTo(true)->InsertCallback(PopOverShownDuration, this, &TodaysGoalsProgressBarPopOver::Hide);
}

void TodaysGoalsProgressBarPopOver::Hide() {
    FadeTo(false);
}

Sequence::Pointer TodaysGoalsProgressBarPopOver::FadeTo(bool isShown) {
    _isShown = isShown;
    CanvasGroup* group = Get<CanvasGroup>();
    group->SetInteractable(isShown);
    group->SetBlocksInput(isShown);
    SafeKill(_animation);
    _animation = Sequence::Make()->Append(Tween::FadeTo(group, isShown ? 1 : 0, PopOverFadeDuration));
    return _animation->SetUnscaled()->SetLink(this);
}

// ---- The bar ----

void TodaysGoalsProgressBar::Initialize(Ref<TodaysGoalsWidgetDataController> widgetDataController) {
    _widgetDataController = std::move(widgetDataController);
}

void TodaysGoalsProgressBar::Subscribe() {
    for (int i = 0; i < std::ssize(_popOverButtons); ++i)
        _popOverButtons[i]->Clicked.AddCall(this, [this, i] { TogglePopOver(i + 1); });
    if (_eventHandler) _eventHandler->DragStarted.AddCall(this, [this] { TogglePopOver({}); });
}

void TodaysGoalsProgressBar::Unsubscribe() {
    for (const Ref<Button>& button : _popOverButtons) button->Clicked.RemoveAll(this);
    if (_eventHandler) _eventHandler->DragStarted.RemoveAll(this);
}

void TodaysGoalsProgressBar::TogglePopOver(std::optional<int> buttonNumber) {
    if (_popOver->IsShown()) return _popOver->Hide();
    _popOver->Show();
    if (buttonNumber) SendBannerActionEvent(*buttonNumber);
}

void TodaysGoalsProgressBar::SetInitialState() {
    _bar->GetRectangle()->Stretch();
    _bar->Fill->Get<Graphic>()->SetEnabled(true);
    _giftBox->SetScale(1);
    if (_progressParentInitialColor) _bar->Get<Graphic>()->SetColor(*std::exchange(_progressParentInitialColor, {}));
}

// The last block ends where the bar does, so it needs no separator.
void TodaysGoalsProgressBar::ConfigureSeparators(const std::vector<float>& percents) {
    while (_separators.size() + 1 < percents.size())
        _separators.push_back(GetInstanceSameParent(&*_separatorTemplate, true));
    float end = 0;
    // A list of n blocks needs n - 1 separators, each at the running sum: {20, 30, 50} puts two at
    // 0.2 and 0.5. Those left over from a longer list are switched off and kept for reuse.
    for (size_t i = 0; i < _separators.size(); ++i) {
        const bool isUsed = i + 1 < percents.size();
        _separators[i]->GetNode()->SetActive(isUsed);
        if (!isUsed) continue;
        end += 0.01f * percents[i];
        _separators[i]->SetAnchors({end, 0.5f}, {end, 0.5f});
    }
}

void TodaysGoalsProgressBar::SetActualValue() {
    SetValue(_widgetDataController->GetProgress());
}

void TodaysGoalsProgressBar::SetValue(float progress) {
    _bar->SetFraction(progress);
    // The cast rounds down, so 0.996 still reads 99%. The text is rewritten only when the whole
    // percent changes, and the initial -1 gets the first value written.
    const int percent = static_cast<int>(_bar->Fraction() * 100);
    if (std::exchange(_cachedProgressForText, percent) != percent)
        _progressText->SetText(std::to_string(percent) + "%");
}

void TodaysGoalsProgressBar::SaveProgressFromGoals(const TodaysGoalsUiGoals& goals) {
    _widgetDataController->SetProgress(TodaysGoalsProgressCalculator::CalculateGoalsProgress(goals));
}

// The last step to a full bar may be too small to be stored, and still the label must not stop at 99%.
Tween::Pointer TodaysGoalsProgressBar::CreateFullProgressBarAnimation(const TodaysGoalsUiGoals& goals) {
    const float previous = _widgetDataController->GetProgress();
    const float current = TodaysGoalsProgressCalculator::CalculateGoalsProgress(goals);
    const bool hasGrown = TodaysGoalsProgressCalculator::IsProgressChanged(previous, current);
    SetValue(hasGrown ? previous : current);
    // Because the new value is stored before the tween has run, a killed animation is not played
    // again: after a step from 0.4 to 0.6, the next call already starts at 0.6.
    _widgetDataController->SetProgress(current);
    return hasGrown ? CreateProgressBarAnimation(previous, current) : nullptr;
}

Tween::Pointer TodaysGoalsProgressBar::CreateProgressBarAnimation(float from, float to) {
    return Tween::Value(from, to, BarFillDuration, [this](float now) { SetValue(now); })->SetLink(this);
}

Sequence::Pointer TodaysGoalsProgressBar::CreateGiftBoxAnimation() {
    _giftBox->SetScale(1);
    return Sequence::Make()
        ->Append(Tween::ScaleTo(_giftBox, GiftPulseScale, GiftPulseDuration))
        ->Append(Tween::ScaleTo(_giftBox, 1, GiftPulseDuration));
}

Sequence::Pointer TodaysGoalsProgressBar::CreateBarHideAnimation() {
    Rectangle* track = _bar->GetRectangle();
    // This runs when the sequence starts, not when it is built, so it saves the colour shown at
    // that moment. SetInitialState has to run between two hides, or the second would save the
    // vanishing colour as the initial one.
    const auto clear = [this] {
        _progressParentInitialColor = _bar->Get<Graphic>()->GetColor();
        _bar->Fill->Get<Graphic>()->SetEnabled(false);
        ConfigureSeparators({});
    };
    // The left edge moves by the width measured at creation: for a track 300 wide, from 0 to 300,
    // where it meets the right edge.
    const auto shrink = [track](float left) { track->SetOffsetMin({left, 0}); };
    return Sequence::Make()
        ->AppendCallback(this, clear)
        ->Append(Tween::ColorTo(_bar->Get<Graphic>(), VanishingBarColor, BarHideDuration))
        ->Join(Tween::Value(0.0f, track->Size().x, BarHideDuration, shrink)->SetLink(track));
}

}  // namespace vellicor::goals
