#pragma once

#include "app/events/IAppStateSenders.h"
#include "liveops/goals/TodaysGoalsHost.h"

namespace vellicor::adapters {

// Stands between the goals and the game's levels: it opens the secret level, and passes on what happens in levels.
class TodaysGoalsAppStateSender : public app::ITodaysGoalsAppStateSender, public goals::ITodaysGoalsAppStateSender {
public:
    // ---- Called by the game ----

    void OnAnyLevelCompleted() override { ActivityChanged(1); }
    void OnLevelProgressChanged(float progress) override { LevelProgressChanged(_levelId, progress); }
    void OnLevelCompleted(int seconds) override { LevelCompleted(_levelId, seconds, Difficulty); }
    void OnEventHandled(const std::string& id, int value) override { EventHandled(id, value); }

    // ---- Called by the goals ----

    int LevelsComplete() override;
    void RequestLevelStart(const std::string& levelId, const std::string& packId, float progress) override;
    void RequestErrorPopup(const std::shared_ptr<goals::TodaysGoalsPopupData>& popupData) override;
    void RequestWhatsNewPopup() override;
    void RequestClickSound() override;
    std::vector<std::string> GetClientGoalsForDebugMenu() override;
    int SecretLevelsPerDayCount() override { return 1; }
    int GetSecretLevelTicketsCount() override { return 0; }
    int CompletedSecretLevelsCountForToday(float) override { return 0; }

private:
    static constexpr const char* Difficulty = "default";

    void OnLevelStarted() { LevelStarted(_levelId, Difficulty); }

    std::string _levelId;  // of the secret level that was requested last
};

}  // namespace vellicor::adapters
