#include "liveops/awards/backend/UserAwardsManager.h"

#include "liveops/awards/backend/AwardsBackendController.h"
#include "liveops/awards/backend/AwardsMetaManager.h"
#include "liveops/awards/records/AwardsDataManager.h"

namespace vellicor::awards {

UserAwardsManager::UserAwardsManager(Ref<AwardsBackendController> backend, Ref<AwardsMetaManager> catalog,
                                     Ref<AwardsDataManager> dataManager)
    : _backend(std::move(backend)), _catalog(std::move(catalog)), _dataManager(std::move(dataManager)) {}

void UserAwardsManager::OnUserClaimedAward(const std::shared_ptr<AbstractAwardModel>& award) {
    PostFlagged({award});
}

void UserAwardsManager::PostFlagged(AwardList<AbstractAwardModel> awards, Action onConfirmed) {
    std::erase_if(awards, [](const auto& award) { return !award->IsSyncRequired; });
    OnUserClaimedAwards(awards, std::move(onConfirmed));
}

void UserAwardsManager::OnUserClaimedAwards(const AwardList<AbstractAwardModel>& awards, Action onConfirmed) {
    std::vector<UserClaimedAwardModel> claims;
    for (const auto& award : awards) {
        if (award->IsSyncRequired) claims.push_back({award->AwardId, award->ReceivedTimestamp, award->Params()});
    }
    if (!awards.empty()) _catalog->UpdateAwardsCatalog();
    if (claims.empty()) return;
    auto onSuccess = [this, onConfirmed](const std::vector<UserClaimedAwardModel>& echoes) {
        OnSuccessPostUserClaimedAwards(echoes);
        Call(onConfirmed);
    };
    _backend->PostUserClaimedAwards(std::move(claims), WhileAlive(this, onSuccess));
}

// An award may have gained parameters since it was posted. The echo of the poorer one doesn't confirm those.
void UserAwardsManager::OnSuccessPostUserClaimedAwards(const std::vector<UserClaimedAwardModel>& echoes) {
    const auto owned = _dataManager->GetLocalAwardsAsDictionary();
    bool isAnyCleared = false;
    for (const UserClaimedAwardModel& echo : echoes) {
        const auto* award = owned.Find(echo.Id);
        if (!award || echo.AdditionalParams.size() < (*award)->Params().size()) continue;
        isAnyCleared |= std::exchange((*award)->IsSyncRequired, false);
    }
    if (isAnyCleared) _dataManager->Save();
}

}  // namespace vellicor::awards
