/*
 * Sizes, places and fades the picture above the sheet. Creation makes it a transparent square
 * scaled to zero, and AnimateTo then drives alpha and scale together to 1 or back to 0.
 */
#include "screens/main/sheet/ActionSheetPreviewView.h"

#include "core/screen/ScreenUtils.h"
#include "engine/tween/Sequence.h"

namespace vellicor::screens {

void ActionSheetPreviewView::OnCreated() {
    constexpr float PreviewSizePhone = 250, PreviewSizeTablet = 300;
    const float side = ScreenUtils::IsTablet() ? PreviewSizeTablet : PreviewSizePhone;
    GetRectangle()->SetSize({side, side});
    SetInitialPreviewState();
}

void ActionSheetPreviewView::SetLoadingState(bool active) {
    constexpr float PixelsPerUnitMultiplierForGrain = 0.75f;
    _image->SetType(active ? ImageType::Tiled : ImageType::Simple);
    _loader->SetActive(active);
    // Switching off restores the image type and hides the loader, but the empty sprite stays until
    // SetPreviewSprite replaces it.
    if (!active) return;
    _image->SetSprite(_emptyPreview);
    _image->SetPixelsPerUnitMultiplier(PixelsPerUnitMultiplierForGrain);
}

void ActionSheetPreviewView::ArrangePreviewPosition() {
    const float height = GetRectangle()->Size().y;
    const float belowSheet = ScreenUtils::SafeArea().y == 0 ? ActionSheetBottomOffset : 0;
    // With a safe area 800 high, a sheet of 300, a picture of 250 and an offset of 16, the room is
    // 234 and y becomes -(125 + 155.8), about -280.8.
    const float room = _safeArea->Size().y - _actionSheet->Size().y - height - belowSheet;
    GetRectangle()->SetAnchoredPosition({0, -(height / 2 + room * 0.666f)});
}

void ActionSheetPreviewView::SetInitialPreviewState() {
    SafeKill(_animation);
    _canvasGroup->SetAlpha(0);
    GetNode()->SetScale(0);
}

void ActionSheetPreviewView::AnimateTo(float value) {
    constexpr float Seconds = 0.3f;
    SafeKill(_animation);
    _animation = Sequence::Make()
                     ->Append(Tween::FadeTo(_canvasGroup, value, Seconds)->SetEase(Ease::OutQuad))
                     ->Join(Tween::ScaleTo(this, value, Seconds)->SetEase(Ease::OutQuad))
                     ->SetLink(this);
}

}  // namespace vellicor::screens
