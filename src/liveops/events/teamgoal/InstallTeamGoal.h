#pragma once

namespace vellicor::teamgoal {

// Registers the classes that the team goal's settings and packages name.
void InstallTeamGoalClasses();

}  // namespace vellicor::teamgoal
