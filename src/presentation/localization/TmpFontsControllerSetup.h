#pragma once

#include <memory>

#include "engine/Object.h"

namespace vellicor::net {
class ResourcesProvider;
}

namespace vellicor::presentation {

class DynamicMaterials;

// What downloading fonts takes. Without a resources provider only the shipped fonts are used.
struct TmpFontsControllerSetup {
    Ref<net::ResourcesProvider> ResourcesProvider;
    std::shared_ptr<presentation::DynamicMaterials> DynamicMaterials;
};

}  // namespace vellicor::presentation
