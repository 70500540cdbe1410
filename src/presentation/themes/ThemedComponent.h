#pragma once

#include "engine/Component.h"

namespace vellicor::presentation {

// Base of the components that put theme values on the interface. They follow the theme while they are enabled, and do
// nothing for a theme that they have applied already.
class ThemedComponent : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<ThemedComponent, Component>(); }

    void Apply();

    void OnEnabled() override;
    void OnDisabled() override { Unsubscribe(); }
    void OnDestroyed() override { Unsubscribe(); }

protected:
    virtual void OnApply() = 0;     // puts the current theme's values on the target
    virtual void OnInitialize() {}  // finds the targets, once
    void Initialize();
    void Subscribe();
    void Unsubscribe();

private:
    bool _isInitialized = false;
    bool _isSubscribed = false;
    int _theme = -1;  // applied last
};

}  // namespace vellicor::presentation
