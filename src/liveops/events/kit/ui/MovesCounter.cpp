/*
 * Keeps a number and a badge up to date, with a short blink when the number changes. A change
 * first jumps a running blink to its end, so it starts from a settled text, scale and width.
 */
#include "liveops/events/kit/ui/MovesCounter.h"

namespace vellicor::events {

void MovesCounter::Configure(std::string formattedCount) {
    KillSequence();
    SetText(std::move(formattedCount));
}

void MovesCounter::UpdateCurrencyAnimated(const std::string& formattedCount) {
    constexpr float Half = 0.15f, Shrunk = 0.75f, Pale = 0.5f;
    KillSequence();  // first, since a running change may be about to replace the text
    if (Label->GetText() == formattedCount) return;

    // Read after the kill has restored the full scale; read in the middle of a blink, it would
    // leave the label smaller for good.
    const Vec3 whole = Label->GetNode()->Scale();  // it is mirrored in Arabic
    const auto showCount = [this, formattedCount] {
        const float width = Width();
        SetText(formattedCount);
        Rect()->SetWidth(width);  // the tween brings it to the new width
    };
    // The text is swapped at 0.15 seconds, when the label is smallest and palest, while the width
    // moves over all 0.3.
    _sequence = Sequence::Make()
                    ->Append(Tween::ScaleTo(Label, whole * Shrunk, Half)->SetEase(_defaultCurve))
                    ->Join(Tween::FadeTo(Label, Pale, Half)->SetEase(_defaultCurve))
                    ->AppendCallback(this, showCount)
                    ->Append(Tween::ScaleTo(Label, whole, Half)->SetEase(_defaultCurve))
                    ->Join(Tween::FadeTo(Label, 1, Half)->SetEase(_defaultCurve))
                    ->Insert(0, Tween::WidthTo(Rect(), WidthFor(formattedCount), 2 * Half)->SetEase(_defaultCurve))
                    ->OnComplete(this, [this, formattedCount] { SetText(formattedCount); })
                    ->SetLink(this);
}

void MovesCounter::SetAdsBadgeState(bool isEnabled) {
    if (_adsBadge->ActiveSelf() == isEnabled) return;
    KillSequence();
    _adsBadge->SetActive(isEnabled);
    UpdateSize();
}

void MovesCounter::Subscribe(Action onClick) {
    // A second subscription replaces the first, so one tap makes one call.
    Unsubscribe();
    _button->Clicked.AddCall(this, std::move(onClick));
}

}  // namespace vellicor::events
