/*
 * Sets the finished pictures and the hints of a scenario through the PlayerData of the project
 * context.
 */
#include "core/di/ProjectContext.h"
#include "desktop/Progress.h"
#include "levels/model/RegularLevelsData.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::desktop {
namespace {

// So many pictures of the gallery are finished, or "all".
const Progress Pictures("Pictures", [](const JsonValue& value) {
    // The text is tested before the number is read, so "all" never reaches To<int>(). It stands
    // for the level count of RegularLevelsData.
    const int count = value == JsonValue("all")
                          ? ProjectContext::GetInstance<levels::RegularLevelsData>()->TotalLevelsCount()
                          : value.To<int>();
    ProjectContext::GetInstance<savedata::PlayerData>()->CompleteLevel(true, true, count);
});

const Progress Hints("Hints", [](const JsonValue& count) {
    ProjectContext::GetInstance<savedata::PlayerData>()->SetBoosterValue(savedata::BoosterType::Hint, count.To<int>());
});

}  // namespace
}  // namespace vellicor::desktop
