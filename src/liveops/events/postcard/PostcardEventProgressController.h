#pragma once

#include "liveops/events/kit/stages/StageProgress.h"
#include "liveops/events/postcard/PostcardRecords.h"

namespace vellicor::postcard {

// The stage progress, with what only the postcard event has: avatars, the cloud's copy and the tester's shortcuts.
class PostcardEventProgressController : public events::StageProgress {
public:
    struct AvatarProgress {
        uint32_t AvatarId = 0;
        float Progress = 0;
    };

    using StageProgress::StageProgress;

    std::optional<AvatarProgress> GetCurrentAvatarProgress() const;  // nothing if no avatar is to come

    // Without `syncLevels`, only complete levels are taken. The caller saves.
    void HotOverrideBySyncData(const PostcardCurrentEventSyncData& synced, bool syncLevels);
    void HotMergeBySyncData(const PostcardCurrentEventSyncData& synced, bool syncLevels);
    void RaiseKeysTo(uint32_t keys);

    // ---- For the debug menu. None of them changes a complete event. ----
    void SetSelectedLevel(events::StageLevel level) { _selectedLevel = std::move(level); }
    void PlusOneDev();  // the selected level if it is open, else the first that is
    void MinusOneDev();
    void CompleteStageDev() { CompleteOpenLevelsBut(0); }
    void CompleteStageMinusOneDev() { CompleteOpenLevelsBut(1); }

private:
    void CompleteOpenLevelsBut(size_t spared);

    events::StageLevel _selectedLevel;
};

// These change only the record, so they also serve an event that isn't running. Its counters are left to be recounted.
void ReplaceProgress(events::StageProgressData& data, const PostcardCurrentEventSyncData& synced, bool syncLevels);
void MergeProgress(events::StageProgressData& data, const PostcardCurrentEventSyncData& synced, bool syncLevels);

}  // namespace vellicor::postcard
