/*
 * Links the live events to two services of the game. One object answers questions about segments
 * and variants from the levels adapter and passes its change signal on; the other sends claims and
 * picture requests to the awards manager. Both need Initialize first, because the getters and the
 * award requests go straight through the stored reference.
 */
#include "liveops/events/core/HostServices.h"

#include "liveops/awards/AwardPictures.h"
#include "liveops/awards/AwardsManager.h"

namespace vellicor::events {

void SubControllerClient::Initialize(Ref<IEventsAdapterLevels> adapterLevels) {
    _adapterLevels = std::move(adapterLevels);
    // The member is used here because the parameter has just been moved from. Listeners of this
    // object need not know the adapter.
    _adapterLevels->ActiveVariantsChanged.AddCall(this, [this] { ActiveVariantChanged(); });
}

void SubControllerAwards::CacheAward(uint32_t award) {
    _awardsManager->Pictures().CacheSprite(award, awards::AwardResourceType::Thumbnail, true);
}

void SubControllerAwards::CacheAwards(const std::vector<MasterConfigEventAward>& awards) {
    for (const MasterConfigEventAward& award : awards) CacheAward(award.AwardId);
}

void SubControllerAwards::ClaimAward(uint32_t award, bool isSyncRequired, const awards::AwardParams& additionalParams) {
    _awardsManager->ClaimAward({.AwardId = award,
                                .Type = awards::AwardType::Event,
                                .IsSyncRequired = isSyncRequired,
                                .AdditionalParams = additionalParams});
}

void SubControllerAwards::GetAwardSprite(uint32_t award, std::function<void(const Picture&)> callback) {
    _awardsManager->Pictures().ProvideSprite(award, awards::AwardResourceType::Thumbnail, std::move(callback));
}

awards::AwardIconViewDataPair SubControllerAwards::GetAwardIconDataPair(uint32_t award, awards::AwardType type,
                                                                        awards::AwardParams additionalParams) {
    return _awardsManager->Icons().GetAwardIconDataPair(award, type, std::move(additionalParams));
}

void SubControllerAwards::ReleaseAwardSprite(const Picture& picture) {
    // Without a manager the release does nothing, whereas the requests above need one.
    if (_awardsManager) _awardsManager->Pictures().ReleaseSprite(picture);
}

}  // namespace vellicor::events
