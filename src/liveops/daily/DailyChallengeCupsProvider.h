#pragma once

#include "engine/DateTime.h"
#include "engine/Event.h"
#include "liveops/awards/records/AwardModels.h"

namespace vellicor::engine {
class Sprite;
}
namespace vellicor::awards {
class AwardsManager;
}

namespace vellicor::daily {

class DailyChallengeDataController;
class DailyChallengeResourceManager;

// The pictures of the months' cups, which the awards keep.
class DailyChallengeCupsProvider : public Object {
public:
    using OnCup = std::function<void(const std::shared_ptr<Sprite>& sprite, DateTime date)>;
    using OnNoCup = std::function<void(bool isLoadingError)>;  // false if the month has no cup

    DailyChallengeCupsProvider(Ref<DailyChallengeDataController> dataController,
                               Ref<DailyChallengeResourceManager> resourceManager,
                               Ref<awards::AwardsManager> awardsManager);

    // A callback may run before this returns. A caller that receives a picture owes one UnloadSprite.
    void LoadCupSprite(DateTime date, OnCup onSuccess, OnNoCup onFailed, awards::AwardResourceType resourceType);
    void UnloadSprite(const std::shared_ptr<Sprite>& sprite);

    void CacheHResCupForMonth(DateTime date);
    // Waits for the awards and for this month's content if need be.
    void TryCacheCupsForCurrentMonth();
    void UpdateAwardsCatalog();  // only if the awards have none

    Event<bool> CatalogUpdated;  // true if the awards' catalogue is current

private:
    void OnCatalogUpdated(bool success) { CatalogUpdated(success); }
    void CacheCup(DateTime date, awards::AwardResourceType resourceType);

    Ref<DailyChallengeDataController> _dataController;
    Ref<DailyChallengeResourceManager> _resourceManager;
    Ref<awards::AwardsManager> _awardsManager;
};

}  // namespace vellicor::daily
