#pragma once

#include "core/di/ContextBase.h"

namespace vellicor::levels {
class LevelModel;
}

namespace vellicor::retention {

class ExtraPieceController;

// The event in which pieces of a special level hide in the regular ones. The wrapper is always bound; it stays empty
// while the feature is off.
class ExtraPiecesWrapper : public Object {
public:
    // Builds the event and registers it with the board, the gallery and the win screen.
    void Initialize(ContextBase& services);

    Ref<ExtraPieceController> Controller() const;  // null while the feature is off
    bool PresentButtonWillBeAdded(const levels::LevelModel& level) const;

private:
    std::shared_ptr<ExtraPieceController> _controller;
};

// The controller, for the components of the event's templates. Throws while the feature is off.
ExtraPieceController& ExtraPieces();

void InstallExtraPiecesClasses();
void InstallExtraPieces(ContextBase& context);
void StartExtraPieces(ContextBase& context);

}  // namespace vellicor::retention
