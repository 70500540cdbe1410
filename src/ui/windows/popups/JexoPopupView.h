/*
 * Gives the popup's controller access to the parts that the asset binds through Describe, and
 * offers it one hook during a show. ShowLogic runs the base's logic, then the hook, then the
 * completion callback, so the controller has to set the hook before the show starts.
 */
#pragma once

#include "engine/drawing/Canvas.h"
#include "engine/text/Text.h"
#include "ui/controls/JexoAnimatedButton.h"
#include "ui/windows/core/AbstractWindowView.h"
#include "ui/windows/popups/JexoPopupLayoutBuilder.h"

namespace vellicor::ui {

// The parts of the standard popup.
class JexoPopupView : public AbstractWindowView {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoPopupView, AbstractWindowView>();
        fields("rootCanvas", &JexoPopupView::_rootCanvas);
        fields("button1", &JexoPopupView::_button1);
        fields("button2", &JexoPopupView::_button2);
        fields("customContentParent", &JexoPopupView::_customContentParent);
        fields("layoutBuilder", &JexoPopupView::_layoutBuilder);
        fields("title", &JexoPopupView::Title);
        fields("text", &JexoPopupView::Text);
    }

    // The type is written as engine::Text because the member called Text takes over that name
    // within the class.
    Ref<engine::Text> Title, Text;

    // May be null, and the controller then skips the sorting; the accessors that return references
    // need their part to be bound.
    Canvas* RootCanvas() const { return _rootCanvas.Get(); }
    JexoPopupLayoutBuilder& LayoutBuilder() const { return *_layoutBuilder; }
    Rectangle* CustomContentParent() const { return _customContentParent.Get(); }
    JexoAnimatedButton& Button1() const { return *_button1; }
    JexoAnimatedButton& Button2() const { return *_button2; }

    // Once the popup is active and can be measured, before it is seen.
    void SetAfterActivateCallback(Action action) { _afterActivateCallback = std::move(action); }

protected:
    void OnUnsubscribe() override;
    void ShowLogic(Action onComplete) override;

private:
    Ref<Canvas> _rootCanvas;
    Ref<JexoAnimatedButton> _button1, _button2;
    Ref<Rectangle> _customContentParent;
    Ref<JexoPopupLayoutBuilder> _layoutBuilder;
    // It stays set after the call, so a further ShowLogic runs it again until another one replaces
    // it.
    Action _afterActivateCallback;
};

}  // namespace vellicor::ui
