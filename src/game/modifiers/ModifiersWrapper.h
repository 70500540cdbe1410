#pragma once

#include "core/di/EInitializeBase.h"
#include "engagement/modifiers/ModifierController.h"

namespace vellicor::game {

// Owns the modifiers of what live events and tournaments pay out. No feature of this game provides any.
class ModifiersWrapper : public EInitializeBase {
public:
    // Returns null until the service is initialised.
    const std::shared_ptr<engagement::ModifierController>& ModifierController() const { return _controller; }

private:
    void OnInitialize() override {
        _controller.reset(new engagement::ModifierController({}, {}, {}));
        SetInitialized();
    }

    std::shared_ptr<engagement::ModifierController> _controller;
};

}  // namespace vellicor::game
