/*
 * Draws one step of the row from the data it was last given, at once or with a cross-fade.
 * Configure only stores data; the update methods compare it with _lastData, and a table of states
 * then decides which graphics are seen. _sequence holds the animation of the view or of the
 * counter, and while it runs UpdateView puts redrawing off. The colouring of the pale gift runs
 * apart from it in _fillSequence.
 */
#include "liveops/events/preparation/steps/EventPreparationStepItem.h"

#include <algorithm>

#include "engine/Node.h"
#include "engine/Rectangle.h"
#include "ui/controls/Curves.h"

namespace vellicor::preparation {

namespace {

constexpr const char* LockedIconColor = "um_event_preparation_step_icon_locked";
constexpr const char* FilledIconColor = "um_event_preparation_level_progress";

}  // namespace

// ---- Drawing ----

void EventPreparationStepItem::UpdateView() {
    if (_data.State == EventPreparationStepState::Locked) StopAnimation();
    // An empty _lastData differs from any data, so a new item is drawn the first time. A redraw
    // that is put off is not lost: _lastData stays as it was, and a later call finds the
    // difference again.
    if (_lastData != _data && !(_sequence && _sequence->IsActive())) UpdateViewForce();
}

void EventPreparationStepItem::UpdateViewForce() {
    // This comes first because GraphicsToShow reads the state from _lastData.
    _lastData = _data;
    Number->SetText(_data.Text);
    // Ending the fill runs its callback, which gives the icon the filled colour. The locked colour
    // must therefore be set after it.
    SafeKill(_fillSequence, true);
    TintIcon(LockedIconColor);
    ShowGraphicsOfState();
    if (_data.State != EventPreparationStepState::Current) return;
    UpdateProgress();
    if (GiftBoxAnimation) GiftBoxAnimation->Reset(*GiftBoxAnimation);
}

void EventPreparationStepItem::UpdateViewWithAnimation() {
    if (_lastData == _data) return;
    StopAnimation();
    const bool isCurrent = _data.State == EventPreparationStepState::Current;
    // An item that has drawn nothing yet has nothing to fade from, so it is drawn at once, and a
    // current step then pops in.
    if (!_lastData) {
        UpdateViewForce();
        if (isCurrent && _additionalTransition) _sequence = _additionalTransition->GetSequence();
        return;
    }
    _lastData = _data;
    Number->SetText(_data.Text);
    // The reset gives the gift its full alphas, so it has to come before CrossFade, which sets
    // those of appearing graphics to 0.
    if (isCurrent && GiftBoxAnimation) GiftBoxAnimation->Reset(*GiftBoxAnimation);
    _sequence = CrossFade();
}

Sequence::Pointer EventPreparationStepItem::CrossFade() {
    constexpr float FadeIn = 0.4f, FadeOut = 0.2f;
    const Sequence::Pointer fade = Sequence::Make()->SetLink(this);
    for (const auto& [graphic, alpha] : GraphicsToShow()) {
        // A graphic that both states show at the same alpha is left alone, or it would blink.
        if (graphic->GetNode()->ActiveSelf() && std::abs(graphic->Alpha() - alpha) < 1e-6f) continue;
        graphic->SetAlpha(0);
        graphic->GetNode()->SetActive(true);
        fade->Insert(0, Tween::FadeTo(graphic, alpha, FadeIn));
    }
    for (const Ref<Graphic>& graphic : GraphicsToHide()) fade->Insert(0, Tween::FadeTo(graphic, 0, FadeOut));
    return fade->OnComplete(this, &EventPreparationStepItem::ShowGraphicsOfState);
}

// Needs _lastData to be set. A state without an entry in the table shows nothing, so the graphics
// of all entries are hidden.
auto EventPreparationStepItem::GraphicsToShow() const -> Graphics {
    const auto own = std::ranges::find(_statesData, _lastData->State, &EventPreparationStepItemStateData::State);
    return own == _statesData.end() ? Graphics() : own->GraphicsData;
}

std::vector<Ref<Graphic>> EventPreparationStepItem::GraphicsToHide() const {
    const Graphics shown = GraphicsToShow();
    std::vector<Ref<Graphic>> hidden;
    for (const EventPreparationStepItemStateData& state : _statesData) {
        for (const auto& [graphic, alpha] : state.GraphicsData) {
            const bool stays = std::ranges::any_of(shown, [&](const auto& own) { return own.Graphic == graphic; });
            if (!stays && graphic->GetNode()->ActiveSelf()) hidden.push_back(graphic);
        }
    }
    return hidden;
}

// Hidden graphics are only switched off and may keep a faded alpha, which is why the alpha is set
// again for those that are shown.
void EventPreparationStepItem::ShowGraphicsOfState() {
    for (const Ref<Graphic>& graphic : GraphicsToHide()) graphic->GetNode()->SetActive(false);
    for (const auto& [graphic, alpha] : GraphicsToShow()) {
        graphic->SetAlpha(alpha);
        graphic->GetNode()->SetActive(true);
    }
}

void EventPreparationStepItem::UpdateGiftScale(float scale) {
    if (GiftBoxAnimation) GiftBoxAnimation->GetNode()->SetScale(scale);
}

// ---- Progress ----

Tween::Pointer EventPreparationStepItem::GetChangeProgressSequence() {
    // The target is fixed here, so data that comes later does not change a running tween.
    if (_data.Progress <= 0.01f) return nullptr;
    const Ref<ui::ProgressRing> ring = Ring;
    return Tween::ValueTo([ring] { return ring->Progress(); }, _data.Progress, 0.4f,
                          [ring](float value) { ring->SetProgressValue(value); })
        ->SetLink(this);
}

Tween::Pointer EventPreparationStepItem::GetShowGiftSequence() const {
    return GiftBoxAnimation ? Tween::ScaleTo(GiftBoxAnimation, 1, 0.3f)->SetEase(Ease::OutBack) : nullptr;
}

// The target must not be 0. With 3 of 5 the ring stands at 0.6 and the text is "3/5".
void EventPreparationStepItem::PrepareAnimation(int value, int target) {
    Ring->SetProgressValue(static_cast<float>(value) / static_cast<float>(target));
    Number->SetText(GetProgressText(value, target));
}

// Counts ring and text together. From 2 to 5 of 10, a quarter of the way gives 2.75: the ring
// stands at 0.275 and the text reads "3/10".
Tween::Pointer EventPreparationStepItem::DoAnimationWithTextCounter(int from, int to, int target, float duration) {
    const auto show = [this, target](float value) {
        Ring->SetProgressValue(value / static_cast<float>(target));
        Number->SetText(GetProgressText(RoundToInt(value), target));
    };
    // The earlier animation jumps to its end first, so that its last values can't overwrite those
    // of this one.
    StopAnimation();
    return _sequence = Tween::Value(static_cast<float>(from), static_cast<float>(to), duration, show)
                           ->SetEase(Ease::Linear)
                           ->SetLink(this)
                           ->OnComplete(this, [=, this] { PrepareAnimation(to, target); });
}

// ---- The pale gift ----

void EventPreparationStepItem::TintIcon(const char* key) {
    const std::optional<Color> color = _colors ? _colors->FindColor(key) : std::nullopt;
    // The icon keeps its alpha, which belongs to the state's graphics and their fades.
    if (color) _lockedGiftBox->SetColor(color->WithAlpha(_lockedGiftBox->Alpha()));
}

void EventPreparationStepItem::SetFillIcon() {
    // A running fill sets this colour itself when it ends. Setting it earlier would hide the rise.
    if (!(_fillSequence && _fillSequence->IsActive())) TintIcon(FilledIconColor);
}

void EventPreparationStepItem::AnimateFillIcon(const EventPreparationWalletAnimationSettings& settings) {
    // This destroys the copy of an earlier fill, which would otherwise be copied along with the
    // icon.
    SafeKill(_fillSequence, true);
    Node* icon = _lockedGiftBox->GetNode();
    const Ref<Image> fill = icon->Copy(icon->Parent())->Get<Image>();
    // As a child of the icon, the fill turns with it.
    fill->GetNode()->SetParent(icon);
    fill->SetType(ImageType::Filled);
    fill->SetFillMethod(FillMethod::Vertical);
    fill->SetFillAmount(0);
    if (_colors) fill->SetColor(_colors->FindColor(FilledIconColor).value_or(fill->GetColor()));

    const auto rise = [fill](float amount) { fill->SetFillAmount(amount); };
    const Sequence::Pointer sequence = Sequence::Make()->SetLink(this)->Append(
        Tween::Value(0.f, 1.f, settings.StepFillIconDuration, rise)->SetEase(ui::Curves::Default()));
    // The turns follow one another once the fill is full, and the last angle is the one at which
    // the icon comes to rest.
    for (const float angle : settings.StepIconRotationAngles) {
        sequence->Append(
            Tween::RotateTo(icon, {0, 0, angle}, settings.StepIconRotationDuration)->SetEase(ui::Curves::Default()));
    }
    _fillSequence = sequence->OnComplete(this, [this, fill] {
        fill->GetNode()->Destroy();
        TintIcon(FilledIconColor);
    });
}

}  // namespace vellicor::preparation
