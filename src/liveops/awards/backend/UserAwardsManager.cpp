/*
 * Sends flagged awards to the profile service and clears their flags as its echoes confirm them.
 * The public methods meet in OnUserClaimedAwards, which also refreshes the catalogue, and the
 * reply goes to OnSuccessPostUserClaimedAwards. The flag is IsSyncRequired in the shared records,
 * which are saved once a reply has cleared one.
 */
#include "liveops/awards/backend/UserAwardsManager.h"

#include "liveops/awards/backend/AwardsBackendController.h"
#include "liveops/awards/backend/AwardsMetaManager.h"
#include "liveops/awards/records/AwardsDataManager.h"

namespace vellicor::awards {

namespace {

// The server may keep them in another order.
bool AreSame(const AwardParams& one, const AwardParams& other) {
    // Equal sizes make the one-way check enough: {1: 3} differs from {1: 3, 2: 10}, though its
    // only value is found there.
    return one.size() == other.size() && std::ranges::all_of(one, [&](const auto& param) {
               const auto* value = other.Find(param.first);
               return value && *value == param.second;
           });
}

}  // namespace

UserAwardsManager::UserAwardsManager(Ref<AwardsBackendController> backend, Ref<AwardsMetaManager> catalog,
                                     Ref<AwardsDataManager> dataManager)
    : _backend(std::move(backend)), _catalog(std::move(catalog)), _dataManager(std::move(dataManager)) {}

void UserAwardsManager::OnUserClaimedAward(const std::shared_ptr<AbstractAwardModel>& award) {
    PostFlagged({award});
}

void UserAwardsManager::PostFlagged(AwardList<AbstractAwardModel> awards, Action onConfirmed) {
    // Unflagged awards are dropped here, since OnUserClaimedAwards would refresh the catalogue for
    // them as well.
    std::erase_if(awards, [](const auto& award) { return !award->IsSyncRequired; });
    OnUserClaimedAwards(awards, std::move(onConfirmed));
}

void UserAwardsManager::OnUserClaimedAwards(const AwardList<AbstractAwardModel>& awards, Action onConfirmed) {
    Claims claims;
    for (const auto& award : awards) {
        if (award->IsSyncRequired) claims.push_back({award->AwardId, award->ReceivedTimestamp, award->Params()});
    }
    if (!awards.empty()) _catalog->UpdateAwardsCatalog();
    if (claims.empty()) return;
    // Keeps its own copy of the claims, which are moved into the request below, so that the echoes
    // can be compared with what was posted.
    auto onSuccess = [this, claims, onConfirmed](const Claims& echoes) {
        OnSuccessPostUserClaimedAwards(claims, echoes);
        Call(onConfirmed);
    };
    _backend->PostUserClaimedAwards(std::move(claims), WhileAlive(this, onSuccess));
}

// An award may have got other parameters since it was posted, and those are not confirmed yet. An echo without any stands
// for what was posted.
void UserAwardsManager::OnSuccessPostUserClaimedAwards(const Claims& posted, const Claims& echoes) {
    const auto owned = _dataManager->GetLocalAwardsAsDictionary();
    bool isAnyCleared = false;
    for (const UserClaimedAwardModel& echo : echoes) {
        const auto* award = owned.Find(echo.Id);
        const auto claim = std::ranges::find(posted, echo.Id, &UserClaimedAwardModel::Id);
        const bool isBare = echo.AdditionalParams.size() == 0 && claim != posted.end();
        // If {1: 3} was posted and the award now has {1: 2}, a bare echo counts as {1: 3} and the
        // flag stays.
        if (!award || !AreSame((isBare ? *claim : echo).AdditionalParams, (*award)->Params())) continue;
        // The exchange returns the old flag, so an echo of an award that is already confirmed
        // causes no save.
        isAnyCleared |= std::exchange((*award)->IsSyncRequired, false);
    }
    if (isAnyCleared) _dataManager->Save();
}

}  // namespace vellicor::awards
