#pragma once

#include "engine/Component.h"

namespace vellicor::ui {

// Reports when the device's back key is pressed.
class IBackButtonListener {
public:
    virtual ~IBackButtonListener() = default;
    Action BackClick;
};

class DefaultBackButtonListener : public Component, public IBackButtonListener {
public:
    static void Describe(auto& fields) { fields.template Class<DefaultBackButtonListener, Component>(); }

    void OnUpdate() override;
};

}  // namespace vellicor::ui
