/*
 * Declares the sheet's view, its button and the thin line between buttons. The view keeps one
 * template of each and copies them for its rows, so the templates' bound references decide how a
 * row looks. Init must come before the sheet is shown, since the rows are made from the stored
 * models at that moment.
 */
#pragma once

#include "engine/drawing/Image.h"
#include "engine/text/Text.h"
#include "engine/tween/Tween.h"
#include "screens/main/sheet/ActionSheetPreviewView.h"
#include "screens/main/sheet/ActionSheetSettings.h"
#include "ui/controls/JexoButton.h"
#include "ui/windows/core/AbstractWindowView.h"

namespace vellicor::screens {

// A button of the sheet whose background can be changed from outside, which lets the first and
// last rows have sprites of their own.
class ActionSheetButtonObject : public ui::JexoButton {
public:
    static void Describe(auto& fields) {
        fields.template Class<ActionSheetButtonObject, ui::JexoButton>();
        fields("buttonText", &ActionSheetButtonObject::_buttonText);
        fields("image", &ActionSheetButtonObject::_image);
        fields("icon", &ActionSheetButtonObject::_icon);
    }

    void SetText(std::string text) { _buttonText->SetText(std::move(text)); }
    void SetImage(std::shared_ptr<Sprite> background) { _image->SetSprite(std::move(background)); }
    void SetIcon(std::shared_ptr<Sprite> icon);  // null hides it

private:
    Ref<Text> _buttonText;
    Ref<Image> _image, _icon;
};

// Keeps a line exactly one pixel of the screen thick, whatever the scale of its canvas.
class ResolutionDependedScaleFixer : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<ResolutionDependedScaleFixer, Component>();
        fields("fixVertical", &ResolutionDependedScaleFixer::_fixVertical);
        fields("fixHorizontal", &ResolutionDependedScaleFixer::_fixHorizontal);
    }

    // Measures again whenever the line is enabled, so a row copied from the template gets its
    // thickness even if no resize follows.
    void OnEnabled() override { OnResized(); }
    void OnResized() override;

private:
    // By default only the height is fixed, which suits a horizontal line; a vertical one needs the
    // two flags swapped.
    bool _fixVertical = true, _fixHorizontal = false;
};

// The sheet and the dimmed screen behind it. It makes its buttons when it appears and destroys them when it has gone.
class ActionSheetView : public ui::AbstractWindowView, public ui::IShowAnimation, public ui::IHideAnimation {
public:
    static void Describe(auto& fields) {
        fields.template Class<ActionSheetView, AbstractWindowView>();
        fields("overlay", &ActionSheetView::_overlay);
        fields("overlayColor", &ActionSheetView::_overlayColor);
        fields("popUp", &ActionSheetView::_popUp);
        fields("buttonTemplate", &ActionSheetView::_buttonTemplate);
        fields("lineTemplate", &ActionSheetView::_lineTemplate);
        fields("spriteButtonTop", &ActionSheetView::_spriteButtonTop);
        fields("spriteButtonBottom", &ActionSheetView::_spriteButtonBottom);
        fields("actionSheetPreview", &ActionSheetView::_actionSheetPreview);
        fields("cancelButtons", &ActionSheetView::_cancelButtons);
    }

    using AbstractWindowView::Init;
    using AbstractWindowView::Subscribe;
    // Only stores the models. A call while the sheet is on screen changes nothing there until
    // ShowLogic runs again.
    void Init(std::vector<ActionSheetButtonModel> models) { _models = std::move(models); }
    void Subscribe(const Action& cancelAction);
    ActionSheetPreviewView& Preview() const { return *_actionSheetPreview; }

    void PlayShow(Action showLogic, Action onComplete) override;
    void PlayHide(Action hideLogic, Action onComplete) override;

protected:
    void OnUnsubscribe() override;
    void ShowLogic(Action onComplete) override;
    void HideLogic(Action onComplete) override;

private:
    void CreateButtons();
    void RemoveButtons();
    float BottomInset() const;
    // With an inset of 0 the sheet rests 16 units above the edge; with an inset of 34 it rests at
    // 0, as the safe area already keeps it off the screen's edge.
    float ShownY() const { return BottomInset() == 0 ? ActionSheetPreviewView::ActionSheetBottomOffset : 0; }
    // The inset is added because the popup stands above it: a sheet 300 high over an inset of 34
    // must go to -334, since at -300 its top would still show in the inset.
    float HiddenY() const { return -_popUp->Size().y - BottomInset(); }
    void SetY(float y) { _popUp->SetAnchoredPosition({_popUp->AnchoredPosition().x, y}); }
    void Slide(float y, float seconds, float overlayAlpha, Action onArrived);

    Ref<Image> _overlay;
    std::string _overlayColor;  // a key of the theme
    Ref<Rectangle> _popUp;      // stands on the lower edge of the safe area
    Ref<ActionSheetButtonObject> _buttonTemplate;
    Ref<ResolutionDependedScaleFixer> _lineTemplate;
    std::shared_ptr<Sprite> _spriteButtonTop, _spriteButtonBottom;
    Ref<ActionSheetPreviewView> _actionSheetPreview;
    std::vector<Ref<ui::JexoButton>> _cancelButtons;

    // Kept when the buttons are removed, so showing the sheet again without a new Init builds the
    // same rows.
    std::vector<ActionSheetButtonModel> _models;
    std::vector<Ref<Node>> _rows;  // buttons and lines
    Tween::Pointer _slide;
};

}  // namespace vellicor::screens
