/*
 * Fills the state views and brings them back to rest when they are disabled, so that a pooled view
 * carries no tween or odd scale into its next use.
 */
#include "screens/main/miniature/MiniatureStateViews.h"

#include "core/screen/ScreenUtils.h"
#include "screens/main/ThemeColor.h"

namespace vellicor::screens {

void MiniatureLevelNumberUtils::SetLevelNumber(Text& text, int indexInScroll) {
    text.GetNode()->SetActive(true);
    text.SetText(std::to_string(indexInScroll + 1));
    text.SetColor(White);
}

void MiniatureStateViewBase::PressTo(float scale) {
    // The earlier press tween is killed so that two of them never pull at the same scale.
    SafeKill(_press);
    _press = Tween::ScaleTo(this, scale, 0.1f)->SetLink(this);
}

void MiniatureStateViewBase::OnDisabled() {
    SafeKill(std::exchange(_press, nullptr));
    // A killed tween stops at any size between, so the scale is set back by hand.
    GetNode()->SetScale(1);
}

void PreviewMiniatureStateView::SetSprite(std::shared_ptr<Sprite> sprite) {
    // Without a sprite the image is switched off, as when the pool clears an idle view.
    _previewImage->SetEnabled(sprite != nullptr);
    _previewImage->SetSprite(std::move(sprite));
}

void LockedStubMiniatureStateView::SetLevelNumber(int index) {
    MiniatureLevelNumberUtils::SetLevelNumber(*_levelNumberText, index);
    // This must follow SetLevelNumber, which paints the text white.
    _levelNumberText->SetColor(ThemeColor(ScreenUtils::IsTablet() ? _levelNumberColorTablet : _levelNumberColorPhone));
}

void AvailableMiniatureStateView::OnDisabled() {
    PreviewMiniatureStateView::OnDisabled();
    if (_animations) _animations->FinishUnlockAnimation();
}

void CompletedMiniatureStateView::OnDisabled() {
    PreviewMiniatureStateView::OnDisabled();
    if (_animations) _animations->KillAnimations();
}

}  // namespace vellicor::screens
