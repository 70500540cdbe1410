#include "devtools/menu/PirkController.h"

namespace vellicor::devtools {

// The order is Info, General, Logs, Reflections, AbTests.
void AddBuiltInPages() {}

}  // namespace vellicor::devtools
