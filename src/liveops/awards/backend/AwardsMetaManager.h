#pragma once

#include <functional>
#include <map>
#include <stop_token>

#include "engine/Event.h"
#include "liveops/awards/records/AwardsMessages.h"

namespace vellicor::net {
struct Revalidation;
}

namespace vellicor::awards {

class AwardsBackendController;
class AwardsDataManager;

using AwardEntry = std::shared_ptr<const AwardsCatalogResponseAwardModel>;
using AwardMeta = std::shared_ptr<const AwardsCatalogAwardMetaModel>;

// What layouts and the handlers of a custom tab may know of the catalogue.
class IAwardsMetaProvider {
public:
    virtual ~IAwardsMetaProvider() = default;
    virtual AwardMeta GetMeta(uint32_t awardId) const = 0;  // returns null for an award that the catalogue lacks
};

// The catalogue: it describes the awards that the player owns or may soon own. It starts from the saved copy, and has
// at most one refresh in flight and one waiting.
class AwardsMetaManager : public Object, public IAwardsMetaProvider {
public:
    using OnEntries = std::function<void(const std::vector<AwardEntry>&)>;

    AwardsMetaManager(Ref<AwardsBackendController> backend, Ref<AwardsDataManager> dataManager);
    void Initialize();

    // During a refresh this queues another and raises OnUpdated(false) at once. If there is no award to ask for, nothing
    // happens at all; HasAwardsToAskFor tells that beforehand.
    void UpdateAwardsCatalog();
    bool HasAwardsToAskFor() const;
    void ForceLastAttemptUpdateAwardsCatalog();
    void UpdateCatalogIfRequestInQueue();
    bool IsUpdating() const { return _isUpdating; }

    bool HasAwards() const { return !_entries.empty(); }
    const std::vector<std::string>& ProvideCdns() const { return _cdns; }
    AwardEntry ProvideResponseAwardModel(uint32_t awardId) const;
    AwardMeta GetMeta(uint32_t awardId) const override;
    std::vector<AwardEntry> ProvideMetas(const std::vector<uint32_t>& awardIds, bool& missingMetasExist) const;
    // Refreshes the catalogue if it lacks one of the awards, and leaves out those that it lacks even then.
    void ProvideMetas(std::vector<uint32_t> awardIds, OnEntries onSuccess, Action onInternetRequiredError,
                      std::stop_token cancellation = {});

    Event<> CatalogUpdateStart;
    Event<bool> OnUpdatedAttempt;  // an attempt has failed, so the argument is always false
    Event<bool> OnUpdated;         // true if the catalogue is current

private:
    void ApplyAwardsCatalog(const AwardsCatalogResponseModel& catalog);
    bool Accept(const net::Revalidation& reply);
    void FinishUpdate(bool isCurrent);
    void AnswerLookups(bool isCurrent);

    Ref<AwardsBackendController> _backend;
    Ref<AwardsDataManager> _dataManager;
    std::map<uint32_t, AwardEntry> _entries;
    std::vector<std::string> _cdns;
    std::string _catalogEtag;
    bool _isUpdating = false;
    bool _requestInQueue = false;
    std::vector<std::function<void(bool isCurrent)>> _waitingLookups;
};

}  // namespace vellicor::awards
