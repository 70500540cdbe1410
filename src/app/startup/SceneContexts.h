#pragma once

#include "app/startup/BaseSceneContext.h"

namespace vellicor::app {

// The scene of the gallery and of everything that is reached from it.
class MenuSceneContext : public BaseSceneContext {
public:
    static void Describe(auto& fields) { fields.template Class<MenuSceneContext, BaseSceneContext>(); }
    void InitContainer() override;
};

}  // namespace vellicor::app
