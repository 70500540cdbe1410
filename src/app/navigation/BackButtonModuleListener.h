#pragma once

#include "engine/Application.h"
#include "ui/windows/core/BackButtonListener.h"

namespace vellicor::app {

// The back key for modules with windows of their own, which the game can make deaf to it, all at once.
class BackButtonModuleListener : public ui::DefaultBackButtonListener {
public:
    static void Describe(auto& fields) {
        fields.template Class<BackButtonModuleListener, ui::DefaultBackButtonListener>();
    }

    static bool& IsActive() {
        struct Switch {
            bool IsOn = true;
        };
        return App().Shared<Switch>().IsOn;
    }
    void OnUpdate() override {
        if (IsActive()) DefaultBackButtonListener::OnUpdate();
    }
};

}  // namespace vellicor::app
