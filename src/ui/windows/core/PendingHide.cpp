/*
 * Runs the two steps of a hide once each, whether the animation or Complete reaches them first.
 */
#include "ui/windows/core/PendingHide.h"

#include "ui/windows/core/Owed.h"

namespace vellicor::ui {

void PendingHide::Play(const Object& owner, IHideAnimation& animation, Action hideLogic, Action onComplete) {
    // Ends an earlier hide now, before its steps are replaced.
    Complete();
    auto steps = std::make_shared<Steps>(std::move(hideLogic), std::move(onComplete));
    _moving = _steps = steps;
    animation.PlayHide([steps] { steps->Hide(); }, Owed(&owner, [steps] {
                           // Makes up for an animation that ended without its first callback;
                           // otherwise it does nothing.
                           steps->Hide();
                           steps->End();
                       }));
}

void PendingHide::Complete() {
    if (std::shared_ptr<Steps> steps = std::exchange(_steps, nullptr)) {
        steps->Hide();
        steps->End();
    }
}

}  // namespace vellicor::ui
