#pragma once

#include "liveops/awards/achievements/AchievementsRecords.h"
#include "liveops/awards/achievements/EAchievement.h"

namespace vellicor::platform {
class IConfigController;
}

namespace vellicor::awards {

class GpgsAchievements;

// The registry of achievement kinds. It keeps their values between runs, also for a player who is signed out, and
// reports every change to the games service.
class JexoAchievements : public Object {
public:
    JexoAchievements(const std::vector<std::shared_ptr<IEAchievement>>& kinds, storage::LocalStorage& storage,
                     platform::IConfigController& config);

    bool IsAchievementsActive() const { return _isActive; }  // if not, values are kept but not reported
    void ShowAchievementsUI();

    // Returns the kind of exactly this class, or a dummy.
    template <class T>
    std::shared_ptr<IEAchievement> Get() const {
        return Get(typeid(T));
    }

private:
    std::shared_ptr<IEAchievement> Get(const std::type_info& type) const;
    void AddAchievement(const std::shared_ptr<IEAchievement>& kind);
    float SavedValueOf(const IEAchievement& kind) const;
    void OnAchievementValueUpdated(IEAchievement& kind);

    std::vector<std::shared_ptr<IEAchievement>> _kinds;
    AchievementsFile<AchievementsData> _file;
    std::shared_ptr<GpgsAchievements> _reporter;
    bool _isActive;
};

}  // namespace vellicor::awards
