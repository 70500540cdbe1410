/*
 * Hides the pictures of locked levels behind a stub, unless the LevelsVisibility feature is
 * disabled. Init sets up two halves that must go together: the provider makes a locked cell call
 * ShowLockedStubArt, and the template provider makes the pool build the stub type which that call
 * casts to.
 */
#include "screens/main/miniature/LevelsVisibilityWrapper.h"

#include "app/features/FeatureExtensions.h"
#include "screens/main/miniature/LevelMiniatureView.h"

namespace vellicor::screens {

namespace {

class LevelsVisibilityMiniatureProvider : public IMiniatureViewProvider {
public:
    bool TryResolve(LevelMiniatureView& view, const MiniatureResolveContext& context) override {
        if (context.IsLockedLevel) view.ShowLockedStubArt(context.IndexInScroll);
        // False leaves an unlocked level to the other providers or the default state.
        return context.IsLockedLevel;
    }
};

}  // namespace

std::shared_ptr<Template> LockedMiniatureTemplateProviderStub::GetOverrideTemplate(MiniatureViewState state) const {
    if (state != MiniatureViewState::Locked) return nullptr;
    return _objects->GetOptionalObjectTemplate(app::OptionalObjectType::LevelsVisibilityLockedStub);
}

void LevelsVisibilityWrapper::Init(MiniatureViewResolver& resolver, Ref<app::OptionalObjectsProvider> optionalObjects) {
    if (app::FeatureExtensions::Disabled(app::Feature::LevelsVisibility)) return;
    resolver.AddProvider(std::make_shared<LevelsVisibilityMiniatureProvider>());
    _templateProvider.emplace(optionalObjects);
}

}  // namespace vellicor::screens
