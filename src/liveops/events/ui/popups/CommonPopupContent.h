#pragma once

#include "engine/Rectangle.h"
#include "engine/assets/Template.h"

namespace vellicor::events {

// What an event puts into a common popup, usually a picture. It is a component on the root of its template.
class CommonPopupContentBase : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<CommonPopupContentBase, Component>(); }

    virtual void SetEventId(uint32_t eventId) { EventId = eventId; }
    virtual float ShowAndGetHeight() = 0;
    virtual void AfterHide() {}  // the popup has closed

protected:
    uint32_t EventId = 0;
};

// A content that is complete in its template.
class FixedHeightContent : public CommonPopupContentBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<FixedHeightContent, CommonPopupContentBase>();
        fields("height", &FixedHeightContent::_height);
    }

    float ShowAndGetHeight() override { return _height; }

private:
    float _height = 156;
};

}  // namespace vellicor::events
