#pragma once

namespace vellicor::variants {

enum class StageCelebrationVariant { Base = 0, Balls = 1, Fanfare = 2 };

// With escalation the celebrations grow over a level. Stages count from 1, and the last one is never celebrated.
struct StageCelebrationVariantSelector {
    static int GetCelebratingStagesCount(int totalStages) { return totalStages - 1; }
    static int GetFanfareStage(int totalStages) { return GetCelebratingStagesCount(totalStages); }
    static int GetBallsStage(int totalStages) { return (GetCelebratingStagesCount(totalStages) + 1) / 2; }

    static StageCelebrationVariant Select(int stage, int totalStages, bool escalationEnabled) {
        using enum StageCelebrationVariant;
        if (!escalationEnabled) return Base;
        if (stage == GetFanfareStage(totalStages)) return Fanfare;
        return stage == GetBallsStage(totalStages) ? Balls : Base;
    }
};

}  // namespace vellicor::variants
