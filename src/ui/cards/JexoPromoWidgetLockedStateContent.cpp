/*
 * Shows a locked event's locker, title, text and slider, and animates its progress and its
 * unlocking. As a card's content it starts at OnInit and then LaunchAnimation; as an overlay it
 * starts at InitLockedState. That method stores _locked, which the measuring, the slider and the
 * animations read, so it has to run before them. Tweened values pass through ShowProgress, which
 * keeps the text, the slider and _shownValue in step.
 */
#include "ui/cards/JexoPromoWidgetLockedStateContent.h"

#include "ui/cards/AnimationConstants.h"
#include "ui/cards/CardTools.h"
#include "ui/cards/JexoBaseWidgetController.h"

namespace vellicor::ui::cards {

using namespace AnimationConstants;

bool JexoPromoWidgetLockedStateContent::OnInit(std::shared_ptr<JexoAbstractWidgetContentData> data) {
    _data = std::dynamic_pointer_cast<JexoPromoWidgetContentData>(data);
    if (!_data || !_data->LockedStateData) return false;
    // False makes LaunchAnimation complete at once, without touching the slider.
    _hasAnimation = _data->Type != JexoPromoWidgetType::DefaultPromo;
    MaskedContentGo->SetActive(true);
    Art.Show(*_data);
    InitLockedState(_data->LockedStateData, _data->GetTextColors());
    WidgetController->Button->GetNode()->SetActive(false);
    return _isInitialized = true;
}

void JexoPromoWidgetLockedStateContent::OnUnload() {
    if (_data) Call(_data->OnUnload);
}

void JexoPromoWidgetLockedStateContent::InitLockedState(LockedData contentData, ColorPair textColors) {
    _locked = std::move(contentData);
    LockedContent->SetActive(true);
    Group->SetAlpha(1);
    auto [icon, locker] = _locked->GetLockerIconColors();
    LockerIconImage->SetColor(icon);
    LockerBgImage->SetColor(locker);
    auto [track, fill] = _locked->GetLockerStateSliderColors();
    SliderBgImage->SetColor(track);
    SliderFillImage->SetColor(fill);
    ShowLeadingText(*TitleLocked, _locked->GetLockedStateTitle(), textColors.first);
    ShowLeadingText(*TextLocked, _locked->GetLockedStateText(_locked->StartSliderValue), textColors.second);
    // Must come before the measuring, which asks for the text that belongs to _shownValue.
    UpdateProgressBarValue(_locked->StartSliderValue);
    UpdateContentSizeLockedState();
}

// ---- Layout ----

void JexoPromoWidgetLockedStateContent::UpdateContentSizeLockedState() {
    _width = GetRectangle()->Size().x;
    // PreferredHeight below measures what the components hold, so both texts are set first.
    ShowWrappedText(*TitleLocked, _locked->GetLockedStateTitle());
    ShowWrappedText(*TextLocked, _locked->GetLockedStateText(_shownValue));
    float title = std::max(TitleLocked->PreferredHeight(), LayoutLocked.DefaultTitleHeight);
    // Unlike the promo text, this one has no upper bound; a long text makes the card higher.
    float text = std::max(TextLocked->PreferredHeight(), LayoutLocked.DefaultTextHeight);
    TitleLocked->GetRectangle()->SetHeight(title);
    TextLocked->GetRectangle()->SetInsetAndSize(Edge::Bottom, 0, text);
    Rectangle* slider = LockedSlider->GetRectangle();
    // With the default offsets and a title of 20, y becomes -(9 + 20 + 6) = -35, so the slider
    // moves along when the title needs more lines.
    slider->SetAnchoredPosition(
        {slider->AnchoredPosition().x, -(LayoutLocked.TitleTopOffset + title + AfterTitleOffset)});
    CalculatedHeight = std::max(LayoutLocked.DefaultHeight, LayoutLocked.HeightAround(title, text));
}

// The host gives the card its width only after it was initialised, and the texts may wrap differently then.
void JexoPromoWidgetLockedStateContent::OnResized() {
    // InitLockedState does not set _isInitialized, so an overlay set up through it alone stops
    // here and does not reach _data, which may then be null.
    if (!_isInitialized || Approximately(_width, GetRectangle()->Size().x)) return;
    UpdateContentSizeLockedState();
    Call(_data->ContentHeightUpdate);
}

// ---- The slider ----

void JexoPromoWidgetLockedStateContent::UpdateProgressBarValue(float value) {
    // Kept for a resize in the middle of an animation, which has to measure the text of the value
    // on screen and not that of the start.
    _shownValue = value;
    LockedSlider->SetValue(value);
    SliderFillImage->GetNode()->SetActive(value != 0);
}

// The tween's step. It does not measure again, so CalculatedHeight stays as it was while the text
// changes with the value.
void JexoPromoWidgetLockedStateContent::ShowProgress(float value) {
    ShowWrappedText(*TextLocked, _locked->GetLockedStateText(value));
    UpdateProgressBarValue(value);
}

// The movement begins at StartSliderValue, whatever value is shown at the moment of the call.
Tween::Pointer JexoPromoWidgetLockedStateContent::SlideTo(float value, float seconds) {
    return Tween::Value(_locked->StartSliderValue, value, seconds,
                        WhileAlive(this, &JexoPromoWidgetLockedStateContent::ShowProgress));
}

Sequence::Pointer JexoPromoWidgetLockedStateContent::AnimateSlider(Action onComplete) {
    constexpr float LeastVisibleChange = 0.001f;
    auto sequence = MakeTaggedSequence(this);
    // A change from 0.5 to 0.5005 is below the limit and counts as none. onComplete has then
    // already run when the caller receives the sequence, which has no steps, and OnAnimate does
    // not run.
    if (std::abs(_locked->StartSliderValue - _locked->FinalSliderValue) < LeastVisibleChange) {
        Call(onComplete);
        return sequence;
    }
    sequence->AppendInterval(WidgetDefaultStartAnimationDelay)
        ->Append(SlideTo(_locked->FinalSliderValue, WidgetProgressDuration)->SetEase(SliderAnimateEase))
        ->OnComplete(std::move(onComplete));
    Call(_locked->OnAnimate);
    return sequence;
}

// The common beginning of both unlock animations, which add their own steps to the returned
// sequence. It fills the slider to 1 and ignores FinalSliderValue.
Sequence::Pointer JexoPromoWidgetLockedStateContent::FillSlider() {
    return MakeTaggedSequence(this)
        ->AppendInterval(WidgetDefaultStartAnimationDelay)
        ->Append(SlideTo(1, WidgetStateChangeProgressDuration)->SetEase(ProgressFillEase));
}

// ---- Unlocking ----

void JexoPromoWidgetLockedStateContent::LaunchAnimation(Action onComplete) {
    // Each branch hands onComplete on: it runs at once, after the slider has moved, or after the
    // card has collapsed. AnimateChangeState is not used here, as it fades only the locked state
    // and leaves the card in place.
    if (!_hasAnimation) {
        Call(onComplete);
    } else if (_data->Type == JexoPromoWidgetType::Locked) {
        AnimateSlider(std::move(onComplete));
    } else {
        AnimateHideCard(std::move(onComplete));
    }
}

Sequence::Pointer JexoPromoWidgetLockedStateContent::AnimateChangeState() {
    constexpr float Duration = WidgetStateChangeHideAnimationDuration;
    auto sequence = FillSlider()
                        ->AppendInterval(WidgetStateChangeLockedStateStartHideDelay)
                        ->Append(Tween::FadeTo(Group, 0, Duration)->SetEase(WidgetStateChangeHideFadeEase));
    // Joined to the fade that was just added, so the locker scales during the fade and for the
    // same Duration. A step put between the two would change what it joins.
    if (_locked->AnimateToPromoState) {
        sequence->Join(Tween::ScaleTo(LockerBgImage, WidgetStateChangePromoStateLockerScale, Duration)
                           ->SetEase(WidgetStateChangeLockerScaleEase));
    }
    Call(_locked->OnAnimate);
    return sequence;
}

// Unlocks a card whose whole content is this one: the slider fills, the content and the timer
// scale and fade, and the height then shrinks until the card can be hidden.
void JexoPromoWidgetLockedStateContent::AnimateHideCard(Action onComplete) {
    constexpr float Duration = WidgetStateChangeHideAnimationDuration;
    auto sequence = FillSlider();
    // The phases are inserted at fixed delays and do not wait for the slider's end, so a change of
    // its duration does not move them. The lambda captures by reference, so it must not outlive
    // this method.
    auto swellAndVanish = [&](Node* node, CanvasGroup* group, Easing shrinking) {
        sequence
            ->Insert(WidgetHideDelayPhase1,
                     Tween::ScaleTo(node, WidgetHideScalePhase1, Duration)->SetEase(WidgetHideEase))
            ->Insert(WidgetHideDelayPhase2, Tween::ScaleTo(node, WidgetHideScalePhase2, Duration)->SetEase(shrinking))
            ->Join(Tween::FadeTo(group, 0, Duration)->SetEase(WidgetHideEase));
    };
    swellAndVanish(LockedContent.Get(), Group.Get(), WidgetHideEase);
    if (Ref<Countdown> timer = WidgetController->Timer) {
        Rectangle* pill = timer->Rect();
        // The lambda copies the old pivot before the next line moves it to the centre, and puts it
        // back at the end. Scaling works around the pivot, so the timer shrinks towards its
        // middle.
        sequence->OnComplete(pill, [pill, pivot = pill->Pivot()] { pill->SetPivotInPlace(pivot); });
        pill->SetPivotInPlace({0.5f, 0.5f});
        swellAndVanish(pill->GetNode(), pill->GetNode()->GetOrAdd<CanvasGroup>(), WidgetHideTimerScaleEase);
    }

    // The header goes too, so the content's height ends below zero.
    auto setHeight = WhileAlive(this, [this](float height) {
        // Stored before the call, because the card reads the height through GetContentHeight.
        CalculatedHeight = height;
        Call(_data->ContentHeightUpdate);
    });
    // A content of 66 under a header of 30 runs from 66 to -30, so both together go from 96 to 0.
    // The starting height is read now, while the sequence is built. Hide is registered before the
    // caller's onComplete.
    sequence
        ->Insert(WidgetHideDelayPhase3, Tween::Value(CalculatedHeight, -WidgetController->HeaderHeight,
                                                     WidgetHideChangeLayoutDuration, setHeight)
                                            ->SetEase(WidgetHideEase))
        ->OnPlay(_locked->OnAnimate)
        ->OnComplete(WidgetController, &JexoBaseWidgetController::Hide)
        ->OnComplete(std::move(onComplete));
}

}  // namespace vellicor::ui::cards
