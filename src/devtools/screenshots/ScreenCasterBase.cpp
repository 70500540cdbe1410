/*
 * Turns a caster's hooks into an IterationInfo, and a list of CastStep into the actions that it
 * carries. The actions and the run talk through a shared IterationContext, where each step leaves
 * its picture's name and its wait.
 */
#include "devtools/screenshots/ScreenCasterBase.h"

#include "devtools/screenshots/IterationPresets.h"

namespace vellicor::devtools {

std::shared_ptr<IterationInfo> ScreenCasterBase::CreateIterationInfo() {
    const auto context = std::make_shared<IterationContext>();
    // OnInitialize comes before CreateIterationActions, so the actions can be built on what it has
    // prepared. If it throws, no info is returned.
    OnInitialize();
    auto info = std::make_shared<IterationInfo>(context);
    info->IterationActions = CreateIterationActions(*context);

    // Each callback holds the caster by a shared pointer, which keeps it alive as long as the
    // info. The two delays for start and finish are asked once, here, while EachStartAction and
    // EachFinishAction are asked at each call.
    const auto self = Shared(this);
    info->ReplaceStart([self] { self->IterationStartAction(DefaultIterationPresets::DefaultIterationStart); },
                       DelayAfterStartIteration());
    info->ReplaceFinish([self] { self->IterationFinishAction(LiveOpsIterationPresets::LiveOpsIterationFinish); },
                        DelayAfterFinishIteration());
    info->OnEachActionStart = [self] { return self->EachStartAction(); };
    info->OnEachActionFinish = [self] { return self->EachFinishAction(); };
    return info;
}

ScreenCasterBase::Actions ScreenCasterBase::ToActions(IterationContext& context, const std::vector<CastStep>& steps) {
    Actions actions;
    for (const CastStep& step : steps) {
        // The step is copied, so the list may be a temporary, but the context is held by reference
        // and must outlive the actions. The name and the wait are set before Do runs, so Do can
        // still replace them, as StageCelebrationScreenCaster does with the name.
        actions.push_back([&context, step] {
            context.SetName(step.Name);
            if (step.Delay) context.SetDelay(*step.Delay);
            Call(step.Do);
        });
    }
    return actions;
}

}  // namespace vellicor::devtools
