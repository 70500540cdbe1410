#pragma once

#include "engine/Namespaces.h"

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::adapters {

void InstallTournamentsClasses();
void InstallTournaments(core::ContextBase& context);
void StartTournaments(core::ContextBase& context);  // after the player's data, the awards and the gradual conditions

}  // namespace vellicor::adapters
