#pragma once

namespace vellicor::presentation {

// Tells the assets about the components and settings of this layer.
void InstallPresentationClasses();

}  // namespace vellicor::presentation
