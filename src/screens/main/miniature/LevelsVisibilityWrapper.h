#pragma once

#include <optional>

#include "app/features/OptionalObjectsProvider.h"
#include "screens/main/miniature/MiniatureStatePool.h"
#include "screens/main/miniature/MiniatureViewResolver.h"

namespace vellicor::screens {

// Gives locked miniatures the template with the stub art.
class LockedMiniatureTemplateProviderStub {
public:
    explicit LockedMiniatureTemplateProviderStub(Ref<app::OptionalObjectsProvider> objects) : _objects(objects) {}

    std::shared_ptr<Template> GetOverrideTemplate(MiniatureViewState state) const;  // null for the other states

private:
    Ref<app::OptionalObjectsProvider> _objects;
};

// The variant of the gallery in which locked levels hide their pictures behind a stub with their number.
class LevelsVisibilityWrapper : public Object {
public:
    void Init(MiniatureViewResolver& resolver, Ref<app::OptionalObjectsProvider> optionalObjects);

    // Returns null while the variant is off.
    const LockedMiniatureTemplateProviderStub* TemplateProvider() const {
        return _templateProvider ? &*_templateProvider : nullptr;
    }

private:
    std::optional<LockedMiniatureTemplateProviderStub> _templateProvider;
};

}  // namespace vellicor::screens
