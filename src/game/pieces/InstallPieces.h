#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::game {

void InstallPieceClasses();
void InstallMagnet(core::ContextBase& context);
void InstallPiecePutHandlers(core::ContextBase& context);
// Binds the animations of pieces, placing on release and the praise of best moves.
void InstallPieces(core::ContextBase& context);
void StartPieceAnimations(core::ContextBase& context);
void StartMagnet(core::ContextBase& context);
void StartPlaceOnRelease(core::ContextBase& context);
void StartBestMove(core::ContextBase& context);

}  // namespace vellicor::game
