#pragma once

#include "liveops/tournaments/TournamentsSubControllerBase.h"

namespace vellicor::tournaments {

// Opens the current tournament for a link with the target "tournaments" or "universal".
class TournamentsDeepLinkController : public TournamentsSubControllerBase {
public:
    using TournamentsSubControllerBase::TournamentsSubControllerBase;

    bool OpenTournamentsScreenFromDeeplink(const std::string& deeplink);  // returns whether the link was handled
};

}  // namespace vellicor::tournaments
