#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::game {

// Tells the assets about the components and settings of pieces.
void InstallPieceClasses();

// Binds what pieces are moved, matched and praised with.
void InstallPieces(core::ContextBase& context);

// Once the player's data and the configuration are there, and before the first level.
void StartPieces(core::ContextBase& context);

}  // namespace vellicor::game
