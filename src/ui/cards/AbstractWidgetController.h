#pragma once

#include "engine/Event.h"
#include "engine/Rectangle.h"
#include "ui/cards/JexoWidgetData.h"
#include "ui/windows/core/IWindowController.h"

namespace vellicor::engine {
class CanvasGroup;
}

namespace vellicor::ui::cards {

enum class WidgetAnimationType : uint8_t { Isolated = 0, Shared = 1 };

// A card as its host screen sees it. The host creates it from its template and calls, in this order: Initialize,
// Subscribe, Show, LaunchAnimation if it has one, OnScreenShow and OnScreenHide as the screen comes and goes, and at
// the end Hide and Unsubscribe.
class AbstractWidgetController : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<AbstractWidgetController, Component>(); }

    Event<> OnShow;
    Event<> OnHide;
    Event<> HeightChanged;  // the host lays out its column again

    virtual CanvasGroup* Group() const = 0;
    virtual Rectangle* ContentParent() const = 0;
    virtual float GetHeight() const { return Ref(ContentParent())->Size().y; }

    virtual WidgetAnimationType GetWidgetAnimationType() const { return _animationType; }
    void SetWidgetAnimationType(WidgetAnimationType type) { _animationType = type; }
    // Whether the card has an entrance animation, for which the host waits.
    virtual bool HasAnimation() const { return _hasAnimation; }
    void SetHasAnimation(bool has) { _hasAnimation = has; }
    // Whether the host should scroll the card into view before that animation.
    virtual bool IsNeedFocusForAnimation() const { return false; }

    virtual void Initialize(std::shared_ptr<JexoAbstractWidgetControllerData> data) = 0;
    // Whether the card has anything to show.
    virtual bool GetWidgetStateOnShow() const = 0;
    virtual void Subscribe() = 0;
    virtual void Unsubscribe() = 0;
    virtual void Show() = 0;
    virtual void Hide() = 0;
    virtual void LaunchAnimation(Action onComplete) = 0;
    virtual void OnScreenShow() {}
    virtual void OnScreenHide() {}
    virtual void OnOrientationChanged() = 0;
    // Removes the parts of the card that show this id.
    virtual void OnWidgetTerminationRequest(const JexoId& id) {}

private:
    WidgetAnimationType _animationType = WidgetAnimationType::Isolated;
    bool _hasAnimation = false;
};

}  // namespace vellicor::ui::cards
