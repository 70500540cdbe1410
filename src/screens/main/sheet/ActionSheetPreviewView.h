#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/tween/Tween.h"

namespace vellicor::screens {

// A level's picture above the action sheet, for callers that want one. It is invisible until it is shown.
class ActionSheetPreviewView : public Component {
public:
    static constexpr float ActionSheetBottomOffset = 16;  // of the sheet, on screens without an inset at the bottom

    static void Describe(auto& fields) {
        fields.template Class<ActionSheetPreviewView, Component>();
        fields("emptyPreview", &ActionSheetPreviewView::_emptyPreview);
        fields("image", &ActionSheetPreviewView::_image);
        fields("loader", &ActionSheetPreviewView::_loader);
        fields("actionSheet", &ActionSheetPreviewView::_actionSheet);
        fields("safeArea", &ActionSheetPreviewView::_safeArea);
        fields("canvasGroup", &ActionSheetPreviewView::_canvasGroup);
    }

    void SetPreviewSprite(std::shared_ptr<Sprite> sprite) { _image->SetSprite(std::move(sprite)); }
    void SetLoadingState(bool active);
    void ArrangePreviewPosition();  // two thirds down the room above the sheet
    void SetInitialPreviewState();
    void ShowPreviewAnimation() { AnimateTo(1); }
    void HidePreviewAnimation() { AnimateTo(0); }

    void OnCreated() override;

private:
    void AnimateTo(float value);

    std::shared_ptr<Sprite> _emptyPreview;
    Ref<Image> _image;
    Ref<Node> _loader;
    Ref<Rectangle> _actionSheet, _safeArea;
    Ref<CanvasGroup> _canvasGroup;
    Tween::Pointer _animation;
};

}  // namespace vellicor::screens
