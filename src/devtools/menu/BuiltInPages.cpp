/*
 * Hands the menu's built-in pages to the controller, which lists them in the order of these calls;
 * its one-time set-up runs this before the menu becomes active, so pages added earlier by the
 * application come first.
 */
#include "devtools/ab/PirkAbTestsItem.h"
#include "devtools/menu/PirkController.h"
#include "devtools/menu/pages/PirkInfoItem.h"
#include "devtools/menu/pages/general/PirkGeneralItem.h"
#include "devtools/menu/pages/logs/PirkLog.h"
#include "devtools/menu/pages/reflections/PirkReflectionsView.h"

namespace vellicor::devtools {

// The order is Info, General, Logs, Reflections, AbTests.
void AddBuiltInPages() {
    PirkController::Add(std::make_shared<PirkInfoItem>());
    PirkController::Add(std::make_shared<PirkGeneralItem>());
    PirkController::Add(std::make_shared<PirkLog>());
    PirkController::Add(std::make_shared<PirkReflectionsItem>());
    PirkController::Add(std::make_shared<PirkAbTestsItem>());
}

}  // namespace vellicor::devtools
