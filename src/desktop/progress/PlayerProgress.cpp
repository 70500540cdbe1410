#include "core/di/ProjectContext.h"
#include "desktop/Progress.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::desktop {
namespace {

// So many pictures of the gallery are finished.
const Progress Pictures("Pictures", [](const JsonValue& count) {
    ProjectContext::GetInstance<savedata::PlayerData>()->CompleteLevel(true, true, count.To<int>());
});

const Progress Hints("Hints", [](const JsonValue& count) {
    ProjectContext::GetInstance<savedata::PlayerData>()->SetBoosterValue(savedata::BoosterType::Hint, count.To<int>());
});

}  // namespace
}  // namespace vellicor::desktop
