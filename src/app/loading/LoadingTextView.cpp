/*
 * Shows a title and a description in one timed run and tells the caller when it is over. Play()
 * places the labels, fills them, makes them transparent through Reset() and then starts a sequence
 * that fades them in. At most one sequence is held, and Reset() ends it.
 */
#include "app/loading/LoadingTextView.h"

#include "engine/tween/Tween.h"
#include "presentation/localization/ShowText.h"

namespace vellicor::app {

namespace {

void Place(Rectangle* label, float side, float bottom) {
    label->SetAnchoredPosition({label->AnchoredPosition().x, bottom});
    // Side 40 gives offsets of 40 and -40, the same inset on both sides. The vertical parts are
    // read after the position is set, so they are written back as that step left them.
    label->SetOffsetMin({side, label->OffsetMin().y});
    label->SetOffsetMax({-side, label->OffsetMax().y});
}

}  // namespace

void LoadingTextView::Reset() {
    SafeKill(std::exchange(_sequence, nullptr));
    _titleLabel->SetAlpha(0);
    _descriptionLabel->SetAlpha(0);
}

void LoadingTextView::Play(const std::string& title, const std::string& description, Action onComplete) {
    ApplyOffsets();
    presentation::ShowText(*_titleLabel, title);
    presentation::ShowText(*_descriptionLabel, description);
    // An earlier run would go on fading the same labels, so it has to end before the next begins.
    Reset();
    _sequence = Sequence::Make()
                    ->AppendInterval(InitialDelay)
                    ->Append(Tween::FadeTo(_titleLabel, 1, FadeInDuration)->SetEase(Ease::Linear))
                    ->Append(Tween::FadeTo(_descriptionLabel, 1, FadeInDuration)->SetEase(Ease::Linear))
                    ->AppendInterval(IdleDuration)
                    ->SetLink(this);
    if (onComplete) _sequence->OnComplete(std::move(onComplete));
}

void LoadingTextView::ApplyOffsets() {
    if (!_offsets) return;
    const LoadingTextOffsetValues& offsets = _offsets->Value();
    Place(_titleLabel->GetRectangle(), offsets.SideOffset, offsets.TitleBottomOffset);
    Place(_descriptionLabel->GetRectangle(), offsets.SideOffset, offsets.DescriptionBottomOffset);
}

}  // namespace vellicor::app
