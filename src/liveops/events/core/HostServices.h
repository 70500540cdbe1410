#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/Event.h"
#include "liveops/awards/records/AwardModels.h"
#include "liveops/events/core/IntegrationInterfaces.h"
#include "liveops/events/core/records/MasterConfig.h"

namespace vellicor::awards {
class AwardsManager;
struct AwardIconViewDataPair;
}  // namespace vellicor::awards
namespace vellicor::engine {
class Sprite;
}

namespace vellicor::events {

// Tells the event types which segment and which A/B variant the player belongs to.
class SubControllerClient : public Object {
public:
    void Initialize(Ref<IEventsAdapterLevels> adapterLevels);

    Event<> ActiveVariantChanged;

    int GetSegment() const { return _adapterLevels->GetSegment(); }
    int GetSegmentationParameter(uint32_t typeId) const { return _adapterLevels->GetSegmentationParameter(typeId); }
    uint32_t GetActiveVariant(uint32_t typeId) const { return _adapterLevels->GetActiveVariant(typeId); }

private:
    Ref<IEventsAdapterLevels> _adapterLevels;
};

// Claims the awards of events, and fetches their thumbnails.
class SubControllerAwards : public Object {
public:
    using Picture = std::shared_ptr<Sprite>;

    void Initialize(Ref<awards::AwardsManager> awardsManager) { _awardsManager = std::move(awardsManager); }

    void CacheAward(uint32_t award);
    void CacheAwards(const std::vector<MasterConfigEventAward>& awards);
    void ClaimAward(uint32_t award, bool isSyncRequired, const awards::AwardParams& additionalParams = {});

    // The callback receives null if the picture can't be had. Whoever receives one owes a ReleaseAwardSprite.
    void GetAwardSprite(uint32_t award, std::function<void(const Picture&)> callback);
    void ReleaseAwardSprite(const Picture& picture);

    awards::AwardIconViewDataPair GetAwardIconDataPair(uint32_t award, awards::AwardType type,
                                                       awards::AwardParams additionalParams = {});

    Ref<awards::AwardsManager> Manager() const { return _awardsManager; }

private:
    Ref<awards::AwardsManager> _awardsManager;
};

}  // namespace vellicor::events
