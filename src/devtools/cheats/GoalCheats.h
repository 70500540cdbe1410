#pragma once

namespace vellicor::devtools {

class PirkFastMenu;

// Adds a row for each thing that today's goals may count, with its count of today. There are none while they are off.
void AddGoalRows(PirkFastMenu& menu);

}  // namespace vellicor::devtools
