#pragma once

#include "start/BaseSceneContext.h"

namespace vellicor::start {

// The first scene, once everything has started: it decides, behind the loading window, whether a new player goes
// straight into the first level or to the gallery.
class BootstrapSceneContext : public BaseSceneContext {
public:
    static void Describe(auto& fields) { fields.template Class<BootstrapSceneContext, BaseSceneContext>(); }

    void InitContainer() override;

private:
    void Init();
    bool TryOpenFirstLevel();
};

}  // namespace vellicor::start
