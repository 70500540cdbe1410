#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/ui/LayoutElement.h"
#include "ui/cards/JexoAbstractWidgetContent.h"
#include "ui/cards/JexoWidgetButton.h"
#include "ui/controls/Countdown.h"
#include "ui/controls/JexoBadge.h"

namespace vellicor::ui::cards {

// The standard card ("cards/Card"): a header with a countdown, a button and a badge, all optional, and below it one
// content, which is created from the template that the data names.
class JexoBaseWidgetController : public AbstractWidgetController {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoBaseWidgetController, AbstractWidgetController>();
        fields("group", &JexoBaseWidgetController::_group);
        fields("contentParent", &JexoBaseWidgetController::ContentParentRect);
        fields("root", &JexoBaseWidgetController::RootRect);
        fields("internalContentParent", &JexoBaseWidgetController::InternalContentParentRect);
        fields("button", &JexoBaseWidgetController::Button);
        fields("timer", &JexoBaseWidgetController::Timer);
        fields("badge", &JexoBaseWidgetController::Badge);
        fields("layoutElement", &JexoBaseWidgetController::_layoutElement);
        fields("headerHeight", &JexoBaseWidgetController::HeaderHeight);
        fields("updateRectHeight", &JexoBaseWidgetController::UpdateRectHeight);
    }

    Ref<Rectangle> ContentParentRect;
    Ref<Rectangle> RootRect;
    Ref<Rectangle> InternalContentParentRect;  // the content is created here
    Ref<JexoWidgetButton> Button;
    Ref<Countdown> Timer;  // may be null
    Ref<JexoBadge> Badge;  // may be null
    float HeaderHeight = 36;
    bool UpdateRectHeight = false;  // also resizes the root, for hosts without a layout group

    std::shared_ptr<JexoBaseWidgetData> Data;
    Ref<JexoAbstractWidgetContent> Content;

    CanvasGroup* Group() const override { return _group.Get(); }
    Rectangle* ContentParent() const override { return ContentParentRect.Get(); }
    float GetHeight() const override;
    bool HasAnimation() const override { return Content && Content->HasAnimation(); }
    bool IsNeedFocusForAnimation() const override { return Content && Content->IsNeedFocusForAnimation(); }
    bool GetWidgetStateOnShow() const override { return Data && Content && Content->IsInitialized(); }

    void Initialize(std::shared_ptr<JexoAbstractWidgetControllerData> data) override;
    void Subscribe() override;
    void Unsubscribe() override;
    void Show() override;
    void Hide() override;
    void LaunchAnimation(Action onComplete) override;
    void OnScreenShow() override;
    void OnScreenHide() override;
    void OnOrientationChanged() override;
    void OnWidgetTerminationRequest(const JexoId& id) override;
    void OnDestroyed() override;

    // Takes the content's height.
    virtual void UpdateLayout();
    // Does the same and tells the host.
    virtual void ContentHeightUpdate();

protected:
    // Derived cards add the listeners that they need while the host screen is shown.
    virtual void InternalSubscribe() { IsInternalSubscribed = true; }
    virtual void InternalUnsubscribe() { IsInternalSubscribed = false; }
    virtual JexoAbstractWidgetContent* CreateContent(const Template& prefab,
                                                     std::shared_ptr<JexoAbstractWidgetContentData> data);
    virtual void OnContentHideRequest() { Hide(); }

    bool IsInternalSubscribed = false;
    bool UpdateBadgeContent = false;  // the screen has been away, so the badge may be out of date

private:
    void InitializeHeader();

    Ref<CanvasGroup> _group;
    Ref<LayoutElement> _layoutElement;
    // The content hangs below the card, so a Ref to it is already null when the card hears of its own end.
    std::shared_ptr<JexoAbstractWidgetContent> _contentToUnload;
};

}  // namespace vellicor::ui::cards
