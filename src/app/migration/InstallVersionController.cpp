/*
 * Keeps the first installed version and the list of versions that have run in one save record, and
 * writes that record after each change to it. Initialisation fills in a missing first version and
 * adds the running one to the list. A record from another device can only lower the first version,
 * and its list goes through the same merging step as the running version.
 */
#include "app/migration/InstallVersionController.h"

#include <algorithm>

#include "app/common/EDebugUtils.h"
#include "core/di/ProjectContext.h"
#include "platform/app/IJexoAppController.h"

namespace vellicor::app {

ServiceTypes InstallVersionController::Dependencies() const {
    return Needs<platform::IJexoAppController>();
}

void InstallVersionController::OnInitialize() {
    const std::string& current = App().Options().Version;
    if (Data().InstallVersion.empty()) {
        // A missing record in a later session means that the player is older than the record: in
        // session 7 it becomes 4.1.0, in session 1 the running version.
        bool hasPlayedBefore = ProjectContext::GetInstance<platform::IJexoAppController>()->SessionNumber() > 1;
        Data().InstallVersion = hasPlayedBefore ? PreviousMinVersion : current;
        _wrapper->Write();
    }
    AddToHistory({current});
    SetInitialized();
}

VersionNumber InstallVersionController::InstallVersion() {
    if (auto version = VersionNumber::Parse(Data().InstallVersion)) return *version;
    EDebugUtils::LogToLocalAndAnalytics("InstallVersionController", "InstallVersion",
                                        "It seems to install version controller is not initialized at the moment we "
                                        "trying to access install version. Use minimum install version 4.1.0",
                                        GameHandledReason::invalid_value);
    return *VersionNumber::Parse(PreviousMinVersion);
}

void InstallVersionController::AddToHistory(const std::vector<std::string>& versions) {
    std::vector<std::string>& history = Data().VersionHistory;
    size_t known = history.size();
    for (const std::string& version : versions) {
        // What does not parse is left out. The count also sees what this loop has just added, so
        // duplicates within the argument are caught too.
        if (VersionNumber::Parse(version) && std::ranges::count(history, version) == 0) history.push_back(version);
    }
    if (history.size() == known) return;
    // Parsed versions are compared, because as text 4.10.0 would come before 4.9.0.
    std::ranges::sort(history, {}, &VersionNumber::Parse);
    _wrapper->Write();
}

void InstallVersionController::SetSyncData(storage::ByteView bytes) {
    std::shared_ptr<savedata::InstallVersionDataContainer> received;
    if (bytes.empty() || !savedata::BinaryDataFacadeDecorator::TryDeserialize(bytes, received)) return;
    auto version = VersionNumber::Parse(received->InstallVersion);
    if (!version) return;
    // If the own record cannot be read, this compares with 4.1.0.
    if (*version < InstallVersion()) {
        Data().InstallVersion = received->InstallVersion;
        _wrapper->Write();
    }
    AddToHistory(received->VersionHistory);
}

}  // namespace vellicor::app
