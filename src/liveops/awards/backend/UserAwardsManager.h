#pragma once

#include "liveops/awards/records/AwardsMessages.h"

namespace vellicor::awards {

class AwardsBackendController;
class AwardsDataManager;
class AwardsMetaManager;

// Posts awards to the profile service. An award stays flagged until the service has echoed it, so what a failed post
// leaves behind goes out again with the next sync.
class UserAwardsManager : public Object {
public:
    UserAwardsManager(Ref<AwardsBackendController> backend, Ref<AwardsMetaManager> catalog,
                      Ref<AwardsDataManager> dataManager);

    void OnUserClaimedAward(const std::shared_ptr<AbstractAwardModel>& award);  // ignores one that is not flagged
    // Refreshes the catalogue for all of these awards, and posts the flagged ones.
    void OnUserClaimedAwards(const AwardList<AbstractAwardModel>& awards, Action onConfirmed = {});
    void PostFlagged(AwardList<AbstractAwardModel> awards, Action onConfirmed = {});  // ignores the others

private:
    using Claims = std::vector<UserClaimedAwardModel>;
    void OnSuccessPostUserClaimedAwards(const Claims& posted, const Claims& echoes);

    Ref<AwardsBackendController> _backend;
    Ref<AwardsMetaManager> _catalog;
    Ref<AwardsDataManager> _dataManager;
};

}  // namespace vellicor::awards
