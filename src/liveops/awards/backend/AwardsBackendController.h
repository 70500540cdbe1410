#pragma once

#include <deque>
#include <functional>

#include "engine/Event.h"
#include "liveops/awards/AwardsManagerSetup.h"
#include "liveops/awards/records/AwardsMessages.h"
#include "net/http/Revalidate.h"

namespace vellicor::awards {

class AwardsDataManager;

struct AwardsRequestFailedResult {
    net::ENetworkRequestFailedReason Reason = net::ENetworkRequestFailedReason::Undefined;
    int64_t ResponseCode = 0;
};

// The client of the catalogue service and of the profile service. After a server error it leaves that service alone for
// the rest of the run. Any callback may run before its request returns.
class AwardsBackendController : public Object {
public:
    using OnFailure = std::function<void(const AwardsRequestFailedResult&)>;
    using OnConfirmed = std::function<void(const std::vector<UserClaimedAwardModel>&)>;
    using OnMigrated = std::function<void(const std::vector<AwardsMigrationResponseAwardModel>&)>;

    AwardsBackendController(const AwardsManagerSetup& setup, const AwardsManagerSettings& settings,
                            Ref<AwardsDataManager> dataManager);

    // Returns whether a request was sent. If there is no award to ask for, nothing is called.
    bool GetAwardMetas(const std::string& etag, std::function<void(const net::Revalidation&)> onSuccess,
                       OnFailure onFailed, Action onFailedAttempt);
    void ForceLastAttemptGetAwardMetas();
    void Migrate(std::vector<std::string> legacyAwardIds, OnMigrated onSuccess, Action onFailed);

    // Posts go out one at a time. A failed one calls nothing and is not repeated.
    void PostUserClaimedAwards(std::vector<UserClaimedAwardModel> userAwards, OnConfirmed onSuccess);
    // Asks for what came after the stored timestamp. The caller stores the new one once it has saved the awards.
    void GetUserAwards(std::function<void(const UserAwardsResponseModel&)> onSuccess, OnFailure onFailed,
                       Action notModified);

    bool RequestsIsAllowedToAwards() const { return _catalog.IsAllowed(); }
    bool RequestsIsAllowedToUp() const { return _profile.IsAllowed(); }

    Event<> NeedUpdateCatalog;  // the catalogue's texts are in another language than the game's

private:
    struct AwardsRequests {
        std::string ServerUrl;
        int64_t ErrorCode = 0;  // the server error that has stopped the requests

        bool IsAllowed() const { return ErrorCode == 0; }
        void StopIfServerError(int64_t code) {
            if (IsAllowed() && code >= 500 && code <= 599) ErrorCode = code;
        }
        AwardsRequestFailedResult Refusal() const {
            return {net::ENetworkRequestFailedReason::ResponseCode, ErrorCode};
        }
    };
    struct UserProfilePostRequestData {
        UserClaimedAwardsModel UserAwards;
        OnConfirmed OnSuccess;
    };

    net::RevalidateRequest RequestTo(const std::string& url) const;
    template <class Body>
    net::RevalidateRequest PostTo(const std::string& url, const Body& body) const;
    void StartNextPost();
    void OnLanguageChange();

    AwardsManagerSetup _setup;
    Ref<AwardsDataManager> _dataManager;
    AwardsRequests _catalog, _profile;

    uint64_t _getAwardMetasRequestId = 0;
    std::string _actualLocalizationCode;  // of the last catalogue request
    bool _catalogRequestInProgress = false;
    bool _catalogRequestInQueue = false;  // the language has once changed during a request

    std::deque<UserProfilePostRequestData> _requestsList;
    bool _userProfilePostInProgress = false;
};

}  // namespace vellicor::awards
