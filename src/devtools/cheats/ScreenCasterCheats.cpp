/*
 * Keeps the runs in one shared map by name, where a later registration replaces an earlier one.
 */
#include "devtools/cheats/ScreenCasterCheats.h"

#include <map>

#include "engine/Application.h"

namespace vellicor::devtools {

namespace {

struct ScreenCasterRuns {
    std::map<std::string, Action> ByName;
};

}  // namespace

void ScreenCasterCheats::SetRun(const std::string& name, Action start) {
    App().Shared<ScreenCasterRuns>().ByName[name] = std::move(start);
}

bool ScreenCasterCheats::HasRun(const std::string& name) {
    return App().Shared<ScreenCasterRuns>().ByName.contains(name);
}

void ScreenCasterCheats::Start(const std::string& name) const {
    Close();
    // Indexing an unknown name would insert an empty action, and HasRun would then report it as
    // present.
    if (HasRun(name)) Call(App().Shared<ScreenCasterRuns>().ByName[name]);
}

}  // namespace vellicor::devtools
