#pragma once

#include <any>

#include "engine/Component.h"

namespace vellicor::ui {

// A page inside a window, on the root of its template. Its window makes it on first use and keeps it. On tablets, show
// and hide animations beside it are played when the page is changed.
class AbstractWindowContent : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<AbstractWindowContent, Component>(); }

    virtual void OnInit(const std::any& data) = 0;
    virtual void OnSubscribe() = 0;
    virtual void OnUnsubscribe() = 0;
    virtual void ShowLogic() = 0;
    virtual void HideLogic() = 0;
    virtual void OnUnload() = 0;
    virtual void OnOrientationChanged() = 0;
};

}  // namespace vellicor::ui
