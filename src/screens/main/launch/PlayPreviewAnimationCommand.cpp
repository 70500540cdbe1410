/*
 * Starts the gallery's win animations if the model says that a progression level was just
 * completed for the first time: a flight on the miniatures at the current level's index, an unlock
 * on those at the next.
 */
#include "screens/main/launch/PlayPreviewAnimationCommand.h"

#include "core/di/ProjectContext.h"
#include "levels/model/LevelModel.h"
#include "levels/model/MainModel.h"

namespace vellicor::screens {

namespace {

// The flight takes 0.1 + 1 = 1.1 seconds, so at 1.25 the unlock starts once the picture has
// landed.
constexpr float UnlockAnimationDelay = 1.25f;

struct LastAnimated {
    std::optional<std::string> ContentId;
};

bool HasJustWonInGallery(const levels::MainModel& model) {
    if (!model.CurrentLevelModel || !model.LastLevelModel || !model.IsLastLaunchedLevelCompleted()) return false;
    const levels::LevelModelData &current = *model.CurrentLevelModel->Data, &last = *model.LastLevelModel->Data;
    return last.IsFirstComplete && last.Type == levels::LevelType::Progression &&
           current.Type == levels::LevelType::Progression;
}

}  // namespace

void PlayPreviewAnimationCommand::Execute(const LevelsScroll& levelsScroll, Rectangle& animationParent) {
    const levels::MainModel& model = *ProjectContext::GetInstance<levels::MainModel>();
    if (!HasJustWonInGallery(model)) return;
    const std::string& contentId = model.LastLevelModel->Data->ContentId();
    // Stores the new id and compares the old one in a single step, so a repeated call for the same
    // win ends here.
    if (std::exchange(App().Shared<LastAnimated>().ContentId, contentId) == contentId) return;

    const int index = model.CurrentLevelModel->Data->IndexInScroll;
    for (auto* won : levelsScroll.GetActiveMiniatures(index)) won->StartCompletedAnimation(animationParent);
    for (auto* next : levelsScroll.GetActiveMiniatures(index + 1)) next->StartUnlockAnimation(UnlockAnimationDelay, true);
}

}  // namespace vellicor::screens
