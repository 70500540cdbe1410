#pragma once

#include <deque>

#include "liveops/awards/achievements/AchievementsRecords.h"
#include "liveops/awards/achievements/EAchievement.h"
#include "platform/games/IGamesClient.h"

namespace vellicor::awards {

struct AchievementsAnalytics {
    static void SendAchievementComplete(const std::string& id, const std::string& gpgId, AchievementType type);
};

// Brings the achievements of the games service up to the values of their kinds, one kind at a time. A pass loads the
// service's steps, adds the difference and loads them again, so a report that is lost or repeated never counts twice.
class GpgsAchievements : public Object {
public:
    GpgsAchievements(AchievementsFile<AchievementsData> file, Action successAuthenticated);

    void ReportAchievement(const Ref<IEAchievement>& kind);  // does nothing while the player is signed out
    void ShowAchievementsUI();                               // signs in first if need be

private:
    using Kind = Ref<IEAchievement>;
    using Loaded = std::vector<platform::GamesAchievement>;

    void StartPass(const Kind& kind);
    void ReportAll(const Kind& kind, const Loaded& loaded);
    void ReportProgress(const platform::GamesAchievement& achievement, int value, std::function<void(bool)> answer);
    void FailPass(const Kind& kind);
    void FinishPass(const Kind& kind, const Loaded& fresh);
    bool CompareAchievements(IEAchievement& kind, const Loaded& fresh);
    void RecordCompleted(const IEAchievement& kind, const std::string& id);
    void ShowAfterSignIn(platform::SignInStatus status);

    AchievementsFile<AchievementsData> _file;
    std::deque<Kind> _queue, _failed;  // each holds a kind at most once
    std::deque<Kind> _retried;         // since the last change of a value
    bool _isBusy = false;
};

}  // namespace vellicor::awards
