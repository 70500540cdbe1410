/*
 * Shows one wallet's reward as a badge and builds the animations that the collect screen plays on
 * it: appearing, counting up, bouncing, rising and flying to a chip. Initialize has to come before
 * UpdateLayout, which needs the formatter and the amount and is what first writes the text. The
 * sequence builders return their work for the caller to place in a larger sequence, but some
 * change the badge at once, while building. Many of them also set the end state when killed, so
 * that a skipped animation leaves the badge as a finished one would.
 */
#include "ui/cards/collect/JexoRewardBadgeBehaviour.h"

#include "ui/cards/AnimationConstants.h"
#include "ui/cards/CardTools.h"
#include "ui/cards/wallets/FragmentsSlicer.h"
#include "ui/cards/wallets/WalletTools.h"
#include "ui/controls/OneSegmentBezierTween.h"

namespace vellicor::ui::cards {

using namespace AnimationConstants;

void JexoRewardBadgeBehaviour::OnCreated() {
    Button->Clicked.Add(this, &JexoRewardBadgeBehaviour::OnClick);
}

void JexoRewardBadgeBehaviour::Initialize(std::shared_ptr<JexoWalletData> data, ClickHandler onClick,
                                          std::shared_ptr<controls::IAmountFormatter> formatter,
                                          bool isAdsButtonEnable) {
    Data = std::move(data);
    Formatter = std::move(formatter);
    _onClickAction = std::move(onClick);
    // The badge keeps its own amount from here on. Count-ups raise this copy and leave the one in
    // Data alone.
    Amount = Data->Amount;
    Icon->SetSprite(Data->Icon);
    ShadowCanvasGroup->SetAlpha(0);
    SetButtonInteractable(isAdsButtonEnable);
}

void JexoRewardBadgeBehaviour::SetButtonInteractable(bool isAdsButtonEnable) {
    // The caller's wish is not enough: the wallet must still be open to a boost. The answer is
    // taken at the time of the call, so it has to be asked for again after the wallet changes.
    Button->SetInteractable(isAdsButtonEnable && Data->CanBeBoosted());
}

void JexoRewardBadgeBehaviour::OnClick() {
    // The button is wired in OnCreated, before Initialize supplies the data and the handler, so
    // both are checked. A badge without a handler ignores taps.
    if (Data && _onClickAction) _onClickAction(*this);
}

// ---- Layout ----

void JexoRewardBadgeBehaviour::UpdateLayout(JexoWalletLayoutType layoutType) {
    // The layout is kept in ActualLayout because GetAmountWidth reads its limits there, also for
    // count-ups long after this call.
    const LayoutSettings& layout = ActualLayout = LayoutFor(LayoutSettingsList, layoutType);
    RootRect->SetSize(layout.SafeArea);
    ContentRect->SetSize(layout.RootSize);
    // Shifts the content by half of the spare height: a safe area 200 high around a root of 160
    // gives 20. The flight to the chip takes this shift back to zero.
    ContentRect->SetAnchoredPosition({0, (layout.SafeArea.y - layout.RootSize.y) / 2});
    Shadow->GetRectangle()->SetOffsetMin(layout.MainShadowOffsetMin);
    Shadow->GetRectangle()->SetOffsetMax(layout.MainShadowOffsetMax);
    Icon->GetRectangle()->SetSize(layout.IconSize);
    // The style has to be set before the width is worked out below, since GetAmountWidth measures
    // the text as it would be drawn.
    AmountFont->SetProjectFontStyle(layout.AmountFontStyle);
    AmountFont->OnFirstActivated();
    ShowAmount(Amount);
    AmountRect->SetInsetAndSize(Edge::Bottom, 0, layout.AmountHeight);
    AmountRect->SetWidth(GetAmountWidth(Amount));
    AmountBackground->SetPixelsPerUnitMultiplier(layout.AmountPixelsPerUnitMultiplier);
}

void JexoRewardBadgeBehaviour::ShowAmount(int amount) {
    AmountText->SetText(Formatter->GetAmountLocalized(amount, true));
}

float JexoRewardBadgeBehaviour::GetAmountWidth(int amount) const {
    float text = AmountText->PreferredSizeOf(Formatter->GetAmountLocalized(amount, true)).x;
    // The text plus padding on both sides, held between two limits. With limits of 60 and 140 and
    // a padding of 10, a text of 30 gives 60, one of 100 gives 120 and one of 200 gives 140. If
    // the limits ever crossed, the minimum would win.
    return std::max(ActualLayout.AmountMinWidth,
                    std::min(text + 2 * ActualLayout.AmountBadgePaddings, ActualLayout.AmountMaxWidth));
}

void JexoRewardBadgeBehaviour::ResetPose() {
    RootRect->GetNode()->SetScale(1);
    RootRect->GetNode()->SetEuler({});
}

// ---- Coming ----

Sequence::Pointer JexoRewardBadgeBehaviour::ShowItemSequence(bool needShowAdsBadge) {
    // The hidden starting pose is set while building, not when the sequence starts, so the badge
    // stays unseen during any delay that the caller puts before it.
    RootRect->GetNode()->SetScale(BadgeShowScaleMin);
    AdBadgeRect->GetNode()->SetScale(BadgeShowScaleMin);
    CanvasGroup->SetAlpha(0);
    AdBadgeCanvasGroup->SetAlpha(0);
    auto sequence = MakeTaggedSequence(this)
                        ->Append(Tween::FadeTo(CanvasGroup, 1, BadgeFadeInDuration)->SetEase(BadgeFadeInEase))
                        ->Join(Tween::ScaleTo(RootRect, 1, BadgeScaleDuration)->SetEase(BadgeScaleEase));
    // For a wallet that cannot be boosted, the ad badge simply keeps the zero alpha set above.
    if (needShowAdsBadge && Data->CanBeBoosted()) sequence->Insert(BadgeAdShowDelay, GetShowAdsBadgeSequence());
    return sequence->OnKill(this, [this] {
        CanvasGroup->SetAlpha(1);
        ResetPose();
    });
}

Sequence::Pointer JexoRewardBadgeBehaviour::GetShowAdsBadgeSequence() {
    return Sequence::Make()
        ->Append(Tween::ScaleTo(AdBadgeRect, 1, BadgeAdShowDuration)->SetEase(BadgeAdScaleEase))
        ->Join(Tween::FadeTo(AdBadgeCanvasGroup, 1, BadgeAdShowDuration)->SetEase(BadgeAdFadeEase))
        ->OnKill(this, [this] {
            // Asked again at the end, because the wallet may have been boosted since the sequence
            // was built, and the ad badge must not come back then.
            if (!Data->CanBeBoosted()) return;
            AdBadgeRect->GetNode()->SetScale(1);
            AdBadgeCanvasGroup->SetAlpha(1);
        });
}

Sequence::Pointer JexoRewardBadgeBehaviour::GetHideAdsBadgeSequence() {
    // Returns null while an earlier hide is still active, so that two do not pull at the same
    // rects. Callers have to check before adding the result to a sequence.
    if (_hideAdsBadgeSequence && _hideAdsBadgeSequence->IsActive()) return nullptr;
    _hideAdsBadgeSequence =
        Sequence::Make()
            ->Append(Tween::ScaleTo(AdBadgeRect, BadgeShowScaleMin, BadgeAdShowDuration)->SetEase(BadgeAdScaleEase))
            ->Join(Tween::FadeTo(AdBadgeCanvasGroup, 0, BadgeAdShowDuration)->SetEase(BadgeAdFadeEase))
            ->OnKill(this, &JexoRewardBadgeBehaviour::HideAdsBadgeImmediately);
    return _hideAdsBadgeSequence;
}

void JexoRewardBadgeBehaviour::HideAdsBadgeImmediately() {
    AdBadgeCanvasGroup->SetAlpha(0);
}

// ---- Boosting ----

Sequence::Pointer JexoRewardBadgeBehaviour::MultiplyAmountSequence(float multiplier, Action onComplete) {
    // Only the extra goes through floating point, as it does in the modules that credit it.
    double extra = std::ceil((multiplier - 1) * static_cast<float>(Amount));
    // The extra is rounded up in the player's favour: 5 at a multiplier of 1.5 has an extra of
    // 2.5, which becomes 3 and gives 8. The sum is a double, so it is clamped before it could
    // overflow an int.
    return ChangeAmountSequence(ClampAmount(Amount + extra), std::move(onComplete));
}

// The modifier's id plays no part in this count-up; the call just passes on to the overload below.
Sequence::Pointer JexoRewardBadgeBehaviour::ChangeAmountSequence(int resultValue, const JexoId&, Action onComplete) {
    return ChangeAmountSequence(resultValue, std::move(onComplete));
}

Sequence::Pointer JexoRewardBadgeBehaviour::ChangeAmountSequence(int resultValue, Action onComplete) {
    // The steps start from the old amount, so they have to be cut before Amount is overwritten.
    std::vector<int> fragments = FragmentsSlicer::GetFragments(Amount, resultValue, BadgeFragmentsLimit);
    // The new amount counts from now on, not from the end of the animation, so a count-up built
    // next starts from it.
    Amount = resultValue;
    float width = GetAmountWidth(resultValue);
    auto sequence = MakeTaggedSequence(this)->Append(
        Tween::WidthTo(AmountRect, width, BadgeDoubleDelay)->SetEase(BadgeSizeDeltaEase));
    for (Node* node : {ContentRect->GetNode(), RootRect->GetNode()}) {
        sequence
            ->Insert(BadgeDoubleDelay,
                     Tween::ScaleTo(node, BadgeDoubleMaxScale, BadgeDoubleDuration)->SetEase(BadgeDoubleEase))
            ->Insert(BadgeDoubleDelay + BadgeDoubleDuration + BadgeDoubleBackDelay,
                     Tween::ScaleTo(node, 1, BadgeDoubleBackDuration)->SetEase(BadgeDoubleBackEase));
    }
    // Starts early enough for the last step to fall one interval before BadgeDoubleDuration. With
    // a duration of 0.4, an interval of 0.05 and 5 steps, the text changes at 0.15, 0.20, 0.25,
    // 0.30 and 0.35.
    float time = BadgeDoubleDuration - BadgeFragmentsChangeInterval * static_cast<float>(fragments.size());
    for (int amount : fragments) {
        sequence->InsertCallback(time, this, [this, amount] { ShowAmount(amount); });
        time += BadgeFragmentsChangeInterval;
    }
    // A kill can skip steps in the middle, so scale, width and text are put right by hand. The
    // badge may be gone by then, but onComplete is still called because others wait for it.
    OnEnd(*sequence, onComplete, [badge = Ref(this), width, onComplete] {
        if (badge) {
            badge->ResetPose();
            badge->ContentRect->GetNode()->SetScale(1);
            badge->AmountRect->SetWidth(width);
            badge->ShowAmount(badge->Amount);
        }
        Call(onComplete);
    });
    return sequence;
}

Sequence::Pointer JexoRewardBadgeBehaviour::GetShineSequence() {
    constexpr float Sweep = 100;
    // The end is fixed while building, so a killed sweep stops at the same place as a full one.
    Vec2 end = ShineRect->AnchoredPosition() + Vec2{Sweep, 0};
    return Sequence::Make()
        ->Append(Tween::AnchoredTo(ShineRect, end, BadgeShineDuration)->SetEase(BadgeShineEase))
        ->OnKill(this, [this, end] { ShineRect->SetAnchoredPosition(end); });
}

// Ends at the largest scale on purpose: the callers append their own way back to 1. As they extend
// this same sequence, its kill handler also covers what they add.
Sequence::Pointer JexoRewardBadgeBehaviour::Swell() {
    return MakeTaggedSequence(this)
        ->Append(Tween::ScaleTo(RootRect, BadgeBounceScaleMin, BadgeBounceScaleDuration)->SetEase(BadgeBounceMinEase))
        ->Append(Tween::ScaleTo(RootRect, BadgeBounceScaleMax, BadgeBounceScaleDuration)->SetEase(BadgeBounceMaxEase))
        ->OnKill(this, &JexoRewardBadgeBehaviour::ResetPose);
}

Sequence::Pointer JexoRewardBadgeBehaviour::BounceItemSequence() {
    return Swell()->Append(Tween::ScaleTo(RootRect, 1, BadgeBounceScaleDuration)->SetEase(BadgeBounceBackEase));
}

Sequence::Pointer JexoRewardBadgeBehaviour::ShakeItemSequence() {
    auto sequence = Swell();
    // The closing angle of 0 brings the badge upright again before it shrinks back.
    for (float angle : {BadgeShakeAngle1, BadgeShakeAngle2, BadgeShakeAngle3, BadgeShakeAngle4, 0.f}) {
        sequence->Append(Tween::RotateTo(RootRect, {0, 0, angle}, BadgeShakeDuration)->SetEase(BadgeShakeEase));
    }
    return sequence->Append(Tween::ScaleTo(RootRect, 1, BadgeBounceScaleDuration)->SetEase(BadgeBounceBackEase));
}

// ---- Leaving ----

Sequence::Pointer JexoRewardBadgeBehaviour::MoveUpSequence() {
    constexpr float Duration = BadgeMoveUpScaleFadeDuration;
    auto sequence = MakeTaggedSequence(this);
    // Joined to an empty sequence, these tweens all start together. The shadow fades in while the
    // amount and the ad badge fade out, so the icon seems to lift off.
    for (const Tween::Pointer& tween :
         {Tween::ScaleTo(AmountRect, BadgeMoveUpAmountScaleMin, Duration),
          Tween::FadeTo(AmountCanvasGroup, 0, Duration),
          Tween::ScaleTo(AdBadgeRect, BadgeMoveUpAmountScaleMin, Duration),
          Tween::FadeTo(AdBadgeCanvasGroup, 0, Duration), Tween::ScaleTo(RootRect, BadgeMoveUpScaleMax, Duration),
          Tween::FadeTo(ShadowCanvasGroup, 1, Duration)}) {
        sequence->Join(tween->SetEase(BadgeMoveUpEase));
    }
    return sequence;
}

Sequence::Pointer JexoRewardBadgeBehaviour::MoveToTargetSequence(const JexoWalletChipsBehaviour& chips) {
    constexpr float Duration = BadgeMoveToChipsDuration;
    Node* root = RootRect->GetNode();
    // Scaling the whole badge by this ratio makes its icon land at the size of the chip's: 40
    // against 80 gives 0.5. The positions for the arc are read while building too, so build this
    // only after the rise has ended, or the flight would start from the old place.
    Vec2 landingScale = chips.Icon->GetRectangle()->Size() / Icon->GetRectangle()->Size();
    auto sequence =
        MakeTaggedSequence(this)
            ->Append(OneSegmentBezierTween::CreateArc(
                root, false, root->WorldPosition(), chips.Icon->GetNode()->WorldPosition(),
                &BadgeMoveToChipsPathCurve(), BadgeMoveToChipsArcAngle, Duration, 0))
            ->Join(Tween::AnchoredTo(ContentRect, {}, Duration)->SetEase(BadgeMoveToChipsAnchorPosEase))
            ->Join(Tween::ScaleTo(root, Vec3(landingScale, 1), Duration)->SetEase(BadgeMoveToChipsScaleEase));
    for (const auto& group : {BackgroundCanvasGroup, ShadowCanvasGroup}) {
        sequence->Insert(BadgeMoveToChipsFadeDelay,
                         Tween::FadeTo(group, 0, BadgeMoveToChipsFadeDuration)->SetEase(BadgeMoveToChipsFadeEase));
    }
    // Vanish hangs on both the last step and the kill, so the badge is gone on landing and also
    // after a flight cut short. Running it twice does no harm.
    return sequence->AppendCallback(this, &JexoRewardBadgeBehaviour::Vanish)
        ->OnKill(this, &JexoRewardBadgeBehaviour::Vanish);
}

Sequence::Pointer JexoRewardBadgeBehaviour::GetHideSequence() {
    return MakeTaggedSequence(this)
        ->Append(Tween::FadeTo(CanvasGroup, 0, BadgeMoveToChipsFadeDuration)->SetEase(BadgeHideFadeEase))
        ->OnKill(this, &JexoRewardBadgeBehaviour::Vanish);
}

void JexoRewardBadgeBehaviour::Vanish() {
    // Only the alpha changes. The node stays active and the badge stays in the screen's list, so
    // code that walks the list afterwards still finds it.
    CanvasGroup->SetAlpha(0);
}

}  // namespace vellicor::ui::cards
