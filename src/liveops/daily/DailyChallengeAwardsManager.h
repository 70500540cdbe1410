#pragma once

#include "engine/DateTime.h"
#include "engine/Object.h"

namespace vellicor::awards {
class AwardsManager;
}

namespace vellicor::daily {

class DailyChallengeDataController;
class DailyChallengeResourceManager;
struct DailyChallengeMonthDataModel;

// Keeps a cup claimed for every month whose content names one, and tells the awards how many of its days are solved.
// The awards count a cup as won when that number reaches the month's length.
class DailyChallengeAwardsManager : public Object {
public:
    DailyChallengeAwardsManager(Ref<awards::AwardsManager> awardsManager,
                                Ref<DailyChallengeDataController> dataController,
                                Ref<DailyChallengeResourceManager> resourceManager);
    void Initialize();

private:
    void AddAwardsToAwardModule();
    void OnMonthProgressChanged(const DailyChallengeMonthDataModel& month, DateTime date);

    Ref<awards::AwardsManager> _awardsManager;
    Ref<DailyChallengeDataController> _dataController;
    Ref<DailyChallengeResourceManager> _resourceManager;
};

}  // namespace vellicor::daily
