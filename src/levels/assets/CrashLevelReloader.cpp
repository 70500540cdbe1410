/*
 * Writes the id of a loading level to the saved data and clears it again, so that Init can tell at
 * the next start whether loading was cut short.
 */
#include "levels/assets/CrashLevelReloader.h"

#include "app/common/EDebugUtils.h"
#include "engine/Application.h"
#include "levels/assets/AssetsManager.h"

namespace vellicor::levels {

namespace {

constexpr int NoLevel = -1;

}  // namespace

void CrashLevelReloader::Init(Ref<AssetsManager> assetsManager) {
    _assetsManager = assetsManager;
    App().Quitting.Add(this, &CrashLevelReloader::OnQuitting);
    const int id = _wrapper->Data()->OrvilId;
    if (id < 0) return;
    app::EDebugUtils::LogToLocalAndAnalytics(
        "level_bundle", "level_invalid", "Got crash while level loading. Delete level id: " + std::to_string(id),
        app::GameHandledReason::read_exception);
    // The note is cleared only after the deletion, so if that fails too, the next start tries
    // again.
    _assetsManager->RemoveDownloadedLevel(id);
    ClearLoadingLevelId();
}

void CrashLevelReloader::SetLoadingLevelId(int orvilId) {
    _wrapper->Data()->OrvilId = orvilId;
    // Written at once, since a crash leaves no later chance.
    _wrapper->Write();
}

void CrashLevelReloader::ClearLoadingLevelId() {
    SetLoadingLevelId(NoLevel);
}

// A player who leaves while a level loads has seen no crash.
void CrashLevelReloader::OnQuitting() {
    if (_wrapper->Data()->OrvilId >= 0) ClearLoadingLevelId();
}

}  // namespace vellicor::levels
