/*
 * Runs a bar of multiplier parts under a sweeping arrow and highlights the part it ends on.
 * Initialize fills the parts from the settings, measures their span and puts the arrow at its
 * right end. StartAnimation then sweeps the arrow, and on each update TryUpdateMultiplier looks
 * for the part under it and raises OnMultiplierChanged when the value differs. StopAnimation ends
 * the sweep but keeps the selected part, which Multiplier, SelectSequence and CompleteSelection go
 * on using.
 */
#include "ui/cards/collect/JexoWalletsRewardedMultiplierSelector.h"

#include <fmt/format.h>

#include "ui/cards/AnimationConstants.h"
#include "ui/cards/CardTools.h"

namespace vellicor::ui::cards {

using namespace AnimationConstants;

// ---- A part ----

void JexoWalletsRewardedMultiplierSelectorPart::Initialize(float multiplier, Color gradientColorTop,
                                                           Color gradientColorBottom) {
    _multiplier = multiplier;
    _text->SetText(fmt::format("{:.1f}", multiplier));
    _backgroundGradient->Color1 = gradientColorTop;
    _backgroundGradient->Color2 = gradientColorBottom;
    _backgroundGradient->ManualUpdate();
    // An interrupted highlight leaves the shine in the middle of the part.
    if (!_shineStart) _shineStart = _shine->AnchoredPosition().x;
    _shine->SetAnchoredPosition({*_shineStart, _shine->AnchoredPosition().y});
}

// Takes the anchored position as the middle of the part: at 100 with a width of 60 it spans 70 to
// 130.
float JexoWalletsRewardedMultiplierSelectorPart::MinX() const {
    return GetRectangle()->AnchoredPosition().x - GetRectangle()->Size().x / 2;
}

float JexoWalletsRewardedMultiplierSelectorPart::MaxX() const {
    return GetRectangle()->AnchoredPosition().x + GetRectangle()->Size().x / 2;
}

// The shine sweeps to the mirror image of its present place, say from -80 to 80, so Initialize has
// to put it back before the next highlight.
Sequence::Pointer JexoWalletsRewardedMultiplierSelectorPart::SelectSequence() {
    constexpr float Blink = MultiplierSelectorPartBorderShowDuration;
    // Drawn last, the part covers its neighbours while it is enlarged. The order of `_parts`
    // doesn't change.
    GetNode()->SetAsLastSibling();
    auto sequence =
        Sequence::Make()
            ->Append(Tween::FadeTo(_border, 1, Blink)->SetEase(MultiplierSelectorPartBorderShowEase))
            ->Append(Tween::FadeTo(_glow, 1, Blink)->SetEase(MultiplierSelectorPartBorderShowEase))
            ->AppendInterval(MultiplierSelectorPartInterval)
            ->Insert(MultiplierSelectorPartShineDelay,
                     Tween::AnchoredXTo(_shine, -_shine->AnchoredPosition().x, MultiplierSelectorPartShineDuration)
                         ->SetEase(MultiplierSelectorPartShineEase))
            ->Insert(0, Tween::ScaleTo(this, MultiplierSelectorPartScaleMax, SpringCurveDuration)
                            ->SetEase(MultiplierSelectorPartSpringEase))
            ->Append(Tween::ScaleTo(this, 1, MultiplierSelectorPartScaleBackDuration)
                         ->SetEase(MultiplierSelectorPartScaleBackEase));
    // The length is read before the fades go in, so they end with the scaling back instead of
    // making the sequence longer.
    return sequence
        ->Insert(sequence->Duration() - Blink,
                 Tween::FadeTo(_border, 0, Blink)->SetEase(MultiplierSelectorPartBorderFadeEase))
        ->Join(Tween::FadeTo(_glow, 0, Blink)->SetEase(MultiplierSelectorPartBorderFadeEase));
}

void JexoWalletsRewardedMultiplierSelectorPart::CompleteSelection() {
    _border->SetAlpha(0);
    _glow->SetAlpha(0);
    GetNode()->SetScale(1);
}

// ---- The bar ----

void JexoWalletsRewardedMultiplierSelector::Initialize(const JexoWidgetsRewardedMultipliersSettings& settings) {
    SafeKill(_sequence);
    _isStoped = false;
    // Without an old part to compare with, TryUpdateMultiplier below reports the value under the
    // arrow even if it equals the last one.
    _selectedPart = nullptr;
    // Starting at 0 keeps the anchor point inside the span even if the parts in use all lie on one
    // side of it.
    _minX = _maxX = 0;
    Ref<JexoWalletsRewardedMultiplierSelectorPart> last;
    for (size_t i = 0; i < _parts.size(); ++i) {
        bool isUsed = i < settings.SelectorSequence.size();
        _parts[i]->GetNode()->SetActive(isUsed);
        if (!isUsed) continue;
        float value = settings.SelectorSequence[i];
        const auto* look = settings.Find(value);
        last = _parts[i];
        last->Initialize(value, look ? look->GradientColorTop : White, look ? look->GradientColorBottom : White);
        _minX = std::min(_minX, last->MinX());
        _maxX = std::max(_maxX, last->MaxX());
    }
    _arrow->SetAnchoredPosition({_maxX, _arrow->AnchoredPosition().y});
    TryUpdateMultiplier();
    if (!_selectedPart) _selectedPart = last;  // a short sequence ends before the arrow's place
}

void JexoWalletsRewardedMultiplierSelector::TryUpdateMultiplier() {
    float x = _arrow->AnchoredPosition().x;
    auto found = std::ranges::find_if(
        _parts, [&](const auto& part) { return part->GetNode()->ActiveSelf() && part->IsInside(x); });
    // In a gap the last part stays selected. On a shared edge both parts contain the arrow, and
    // the one earlier in `_parts` is found.
    if (found == _parts.end()) return;
    // Crossing between neighbours of equal value raises no event.
    if (_selectedPart && Approximately(Multiplier(), (*found)->Multiplier())) return;
    _selectedPart = *found;
    OnMultiplierChanged(Multiplier());
}

void JexoWalletsRewardedMultiplierSelector::StartAnimation() {
    SafeKill(_sequence);
    _isStoped = false;
    // One loop goes left and then right and ends at `_maxX`, where Initialize put the arrow, so
    // the sweep repeats without a jump.
    _sequence = MakeTaggedSequence(this)->SetLoops(-1)->OnUpdate(
        this, &JexoWalletsRewardedMultiplierSelector::TryUpdateMultiplier);
    for (float end : {_minX, _maxX}) {
        _sequence->Append(
            Tween::AnchoredXTo(_arrow, end, MultiplierSelectorMoveDuration)->SetEase(MultiplierSelectorMoveEase));
    }
}

void JexoWalletsRewardedMultiplierSelector::StopAnimation() {
    _isStoped = true;
    SafeKill(std::exchange(_sequence, nullptr));
}

Sequence::Pointer JexoWalletsRewardedMultiplierSelector::ShowSequence() {
    return FadeSequence(_canvasGroup, 1, MultiplierSelectorShowDuration, MultiplierSelectorShowEase);
}

Sequence::Pointer JexoWalletsRewardedMultiplierSelector::HideSequence(float duration) {
    return FadeSequence(_canvasGroup, 0, duration, MultiplierSelectorHideEase);
}

void JexoWalletsRewardedMultiplierSelector::CompleteSelection() {
    if (_selectedPart) _selectedPart->CompleteSelection();
}

}  // namespace vellicor::ui::cards
