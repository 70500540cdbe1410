#pragma once

#include "liveops/tournaments/TournamentsHost.h"

namespace vellicor::tournaments {

class TournamentsController;

// A part of the module. The controller owns it, and it reaches the other parts only through the controller's fields.
class TournamentsSubControllerBase : public Object {
public:
    explicit TournamentsSubControllerBase(TournamentsController& controller);

protected:
    TournamentsController& Controller;
    const TournamentsInitializationData& Data;
};

}  // namespace vellicor::tournaments
