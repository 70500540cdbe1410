#pragma once

#include "ui/cards/AbstractWidgetController.h"

namespace vellicor::ui::cards {

class JexoBaseWidgetController;

// What the standard card shows below its header. The card creates it and passes the host's calls on to it.
class JexoAbstractWidgetContent : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<JexoAbstractWidgetContent, Component>(); }

    Ref<JexoBaseWidgetController> WidgetController;  // set before OnInit
    Event<> Hide;                                    // the card hides itself

    virtual bool IsInitialized() const { return _isInitialized; }
    virtual WidgetAnimationType GetWidgetAnimationType() const { return WidgetAnimationType::Isolated; }
    virtual bool HasAnimation() const { return _hasAnimation; }
    virtual bool IsNeedFocusForAnimation() const { return _isNeedFocusForAnimation; }
    virtual float GetContentHeight() const = 0;

    // Returns whether the data was accepted.
    virtual bool OnInit(std::shared_ptr<JexoAbstractWidgetContentData> data) = 0;
    virtual void OnSubscribe() {}
    virtual void OnUnsubscribe() {}
    virtual void ShowLogic() {}
    virtual void HideLogic() {}
    virtual void OnScreenShow() {}
    virtual void OnScreenHide() {}
    virtual void OnOrientationChanged() {}
    virtual void LaunchAnimation(Action onComplete) { Call(onComplete); }
    virtual void OnHide() { Hide(); }
    // Runs when the card is destroyed.
    virtual void OnUnload() {}

protected:
    bool _isInitialized = false;
    bool _hasAnimation = false;
    bool _isNeedFocusForAnimation = false;
};

}  // namespace vellicor::ui::cards
