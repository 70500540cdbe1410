/*
 * Connects the buttons of the collect screen to their callbacks and fades them in and out. The
 * base class handles the collect button, and the variant with two buttons extends each step to the
 * boost button. There the boost button appears first, and the collect button stays disabled until
 * its own fade begins.
 */
#include "ui/cards/collect/JexoWalletsCollectScreenButtonsContent.h"

#include "ui/cards/AnimationConstants.h"
#include "ui/cards/CardTools.h"

namespace vellicor::ui::cards {

using namespace AnimationConstants;

namespace {

Sequence::Pointer FadeButtonIn(const Ref<CanvasGroup>& group) {
    return FadeSequence(group, 1, ButtonContentShowDuration, ButtonContentShowEase);
}

}  // namespace

void JexoWalletsCollectScreenButtonsContentBase::Subscribe(Action onCollect, Action) {
    // This call is virtual: with two buttons it also drops the boost button's callback.
    Unsubscribe();
    ButtonCollect->Clicked.AddCall(this, std::move(onCollect));
}

void JexoWalletsCollectScreenButtonsContentBase::Unsubscribe() {
    ButtonCollect->Clicked.RemoveAll(this);
}

void JexoWalletsCollectScreenButtonsContentBase::SetButtonsWidth(float buttonWidth) {
    ButtonCollect->GetRectangle()->SetWidth(buttonWidth);
}

void JexoWalletsCollectScreenButtonsContentBase::SetAlpha(float alpha) {
    CollectGroup->SetAlpha(alpha);
}

Sequence::Pointer JexoWalletsCollectScreenButtonsContentBase::HideSequence(float duration) {
    return FadeSequence(CollectGroup, 0, duration, ButtonContentHideEase);
}

Sequence::Pointer JexoWalletsCollectScreenButtonsContentOneButton::ShowSequence() {
    return FadeButtonIn(CollectGroup);
}

// ---- Two buttons ----

void JexoWalletsCollectScreenButtonsContentTwoButtons::Subscribe(Action onCollect, Action onAds) {
    // The base call must come first, since it clears both buttons; in the other order it would
    // remove the boost callback just added.
    JexoWalletsCollectScreenButtonsContentBase::Subscribe(std::move(onCollect), {});
    ButtonAds->Clicked.AddCall(this, std::move(onAds));
}

void JexoWalletsCollectScreenButtonsContentTwoButtons::Unsubscribe() {
    JexoWalletsCollectScreenButtonsContentBase::Unsubscribe();
    ButtonAds->Clicked.RemoveAll(this);
}

void JexoWalletsCollectScreenButtonsContentTwoButtons::SetButtonsWidth(float buttonWidth) {
    JexoWalletsCollectScreenButtonsContentBase::SetButtonsWidth(buttonWidth);
    ButtonAds->GetRectangle()->SetWidth(buttonWidth);
}

void JexoWalletsCollectScreenButtonsContentTwoButtons::SetAlpha(float alpha) {
    JexoWalletsCollectScreenButtonsContentBase::SetAlpha(alpha);
    ButtonAds->CanvasGroup->SetAlpha(alpha);
}

Sequence::Pointer JexoWalletsCollectScreenButtonsContentTwoButtons::ShowSequence() {
    // Taps are refused from the moment the sequence is built, not from its first frame.
    ButtonCollect->SetInteractable(false);
    Action allowCollect = WhileAlive(this, [this] { ButtonCollect->SetInteractable(true); });
    return Sequence::Make()
        ->Append(FadeButtonIn(ButtonAds->CanvasGroup))
        ->AppendInterval(CollectButtonShowDelay)
        ->AppendCallback(allowCollect)
        ->Append(FadeButtonIn(CollectGroup))
        ->OnKill(allowCollect);
}

Sequence::Pointer JexoWalletsCollectScreenButtonsContentTwoButtons::HideSequence(float duration) {
    // Both fades share the duration and start together, so the joined sequence lasts no longer
    // than one of them.
    return JexoWalletsCollectScreenButtonsContentBase::HideSequence(duration)->Join(
        FadeSequence(ButtonAds->CanvasGroup, 0, duration, ButtonContentHideEase));
}

}  // namespace vellicor::ui::cards
