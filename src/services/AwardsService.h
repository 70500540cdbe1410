#pragma once

#include <functional>

#include "services/AwardsCatalogue.h"

namespace vellicor::services {

class Server;

// http://awards.localhost/: the descriptions of awards and their pictures.
// http://profile.localhost/api/v2/awards: the awards that each player has claimed.
// The catalogue is read when it is first asked for.
void AddAwardsService(Server& server, std::function<AwardsCatalogue()> readCatalogue = &AwardsCatalogue::Shipped);

}  // namespace vellicor::services
