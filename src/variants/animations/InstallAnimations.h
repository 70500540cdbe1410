#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::variants {

// Binds the animations of a matched piece, of the lines and of the finished picture.
void InstallPieceAnimations(core::ContextBase& context);
void StartPieceAnimations(core::ContextBase& context);

}  // namespace vellicor::variants
