#pragma once

#include "engine/Event.h"
#include "engine/Rectangle.h"
#include "engine/drawing/CanvasGroup.h"

namespace vellicor::ui::elements {

enum class WidgetAnimationType : uint8_t { Isolated = 0, Shared = 1 };

// The older contract of a screen's widget, which the win-screen widgets of events still follow. Cards have their own,
// in ui/cards.
class AbstractWidgetController : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<AbstractWidgetController, Component>(); }

    elements::WidgetAnimationType WidgetAnimationType{};
    bool HasAnimation = false;
    bool IsNeedFocusForAnimation = false;
    Event<> OnShow, OnHide;

    virtual CanvasGroup* Group() const = 0;
    virtual Rectangle* ContentParent() const = 0;
    virtual void Subscribe() = 0;
    virtual void Unsubscribe() = 0;
    virtual void Show() = 0;
    virtual void Hide() = 0;

    virtual void OnOrientationChanged() {}
    virtual void Init() {}
    virtual void Initialize(std::shared_ptr<Object> data) { Init(); }  // the data is for derived classes
    virtual void LaunchAnimation(Action onComplete) { Call(onComplete); }
    virtual bool GetWidgetStateOnShow() const { return true; }
};

}  // namespace vellicor::ui::elements
