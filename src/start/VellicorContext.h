#pragma once

#include "core/di/ProjectContext.h"
#include "engine/Routine.h"

namespace vellicor::start {

// The game's composition root: it brings up every service in the order of StartOrder, and then the first scene. What
// is needed first is bound in the first frame; everything else follows, spread over frames, once the player's groups
// in the A/B tests are known.
class VellicorContext : public ProjectContext {
public:
    static void Describe(auto& fields) { fields.template Class<VellicorContext, ProjectContext>(); }

    void InitContainer() override;

private:
    Routine Start();
    Routine GoOnWithoutAnswers();
};

}  // namespace vellicor::start
