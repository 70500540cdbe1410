/*
 * Holds the award catalogue in memory and renews it through the backend. The constructor fills it
 * from the saved copy, and Initialize then starts a refresh. A reply or a failure ends in
 * FinishUpdate, which raises OnUpdated and then starts the queued refresh, if there is one.
 * OnUpdated also answers the lookups that wait because an award was missing.
 */
#include "liveops/awards/backend/AwardsMetaManager.h"

#include "liveops/awards/backend/AwardsBackendController.h"
#include "liveops/awards/records/AwardsDataManager.h"

namespace vellicor::awards {

AwardsMetaManager::AwardsMetaManager(Ref<AwardsBackendController> backend, Ref<AwardsDataManager> dataManager)
    : _backend(std::move(backend)), _dataManager(std::move(dataManager)) {
    ApplyAwardsCatalog(_dataManager->GetSavedCatalog());
    // With the tag of a catalogue that was lost, the service would answer "not modified" for ever.
    if (HasAwards()) _catalogEtag = _dataManager->GetSavedCatalogEtag();
    OnUpdated.Add(this, &AwardsMetaManager::AnswerLookups);
}

void AwardsMetaManager::Initialize() {
    _backend->NeedUpdateCatalog.Add(this, &AwardsMetaManager::UpdateAwardsCatalog);
    UpdateAwardsCatalog();
}

bool AwardsMetaManager::HasAwardsToAskFor() const {
    return !_dataManager->GetRequestContent().empty();
}

void AwardsMetaManager::UpdateAwardsCatalog() {
    if (_isUpdating) {
        _requestInQueue = true;
        return OnUpdated(false);
    }
    _isUpdating = true;  // first, because the request can fail before it returns
    const bool isSent = _backend->GetAwardMetas(
        _catalogEtag, WhileAlive(this, [this](const net::Revalidation& reply) { FinishUpdate(Accept(reply)); }),
        WhileAlive(this, [this](const AwardsRequestFailedResult&) { FinishUpdate(false); }),
        WhileAlive(this, [this] { OnUpdatedAttempt(false); }));
    if (!isSent) _isUpdating = false;
    // A callback that ran before the request returned has already cleared the flag, and a start
    // raised now would come after its end.
    if (_isUpdating) CatalogUpdateStart();
}

void AwardsMetaManager::ForceLastAttemptUpdateAwardsCatalog() {
    if (_isUpdating) _backend->ForceLastAttemptGetAwardMetas();
}

void AwardsMetaManager::UpdateCatalogIfRequestInQueue() {
    if (std::exchange(_requestInQueue, false)) UpdateAwardsCatalog();
}

// Returns whether the catalogue is current. A body that cannot be read leaves the entries, the
// saved copy and the tag as they were, so the three still belong together.
bool AwardsMetaManager::Accept(const net::Revalidation& reply) {
    if (reply.Outcome == net::Revalidation::Unchanged) return true;
    std::shared_ptr<AwardsCatalogResponseModel> catalog;
    if (!AwardsSystemSerializer().TryDeserialize(reply.Body, catalog)) return false;
    _dataManager->SetSavedCatalog(*catalog, reply.ETag);
    _catalogEtag = reply.ETag.value_or("");
    ApplyAwardsCatalog(*catalog);
    return true;
}

void AwardsMetaManager::FinishUpdate(bool isCurrent) {
    // Cleared before the event, so that a handler that asks for a refresh starts one instead of
    // queueing it.
    _isUpdating = false;
    OnUpdated(isCurrent);
    UpdateCatalogIfRequestInQueue();
}

void AwardsMetaManager::ApplyAwardsCatalog(const AwardsCatalogResponseModel& catalog) {
    _cdns = catalog.Cdn;
    _entries.clear();
    for (const AwardsCatalogResponseAwardModel& entry : catalog.Content) {
        if (entry.Meta.AwardId == 0) continue;
        // For an id that comes twice, emplace keeps the first entry. Entries handed out earlier
        // survive the clear above, because their holders share them.
        _entries.emplace(entry.Meta.AwardId, std::make_shared<AwardsCatalogResponseAwardModel>(entry));
    }
}

AwardEntry AwardsMetaManager::ProvideResponseAwardModel(uint32_t awardId) const {
    auto found = _entries.find(awardId);
    return found == _entries.end() ? nullptr : found->second;
}

AwardMeta AwardsMetaManager::GetMeta(uint32_t awardId) const {
    const AwardEntry entry = ProvideResponseAwardModel(awardId);
    // Points at the Meta inside the entry but shares ownership of the whole entry, so it stays
    // valid after a newer catalogue has replaced it.
    return entry ? AwardMeta(entry, &entry->Meta) : nullptr;
}

std::vector<AwardEntry> AwardsMetaManager::ProvideMetas(const std::vector<uint32_t>& awardIds,
                                                        bool& missingMetasExist) const {
    std::vector<AwardEntry> entries;
    // The result runs parallel to the ids: for 5 and 9, of which only 5 is known, it holds the
    // entry of 5 and then null.
    for (uint32_t id : awardIds) entries.push_back(ProvideResponseAwardModel(id));
    missingMetasExist = std::ranges::count(entries, nullptr) > 0;
    return entries;
}

void AwardsMetaManager::ProvideMetas(std::vector<uint32_t> awardIds, OnEntries onSuccess,
                                     Action onInternetRequiredError, std::stop_token cancellation) {
    auto answer = [=, this](bool isCurrent) {
        if (cancellation.stop_requested()) return;
        if (!isCurrent) return Call(onInternetRequiredError);
        bool isAnyMissing = false;
        std::vector<AwardEntry> entries = ProvideMetas(awardIds, isAnyMissing);
        std::erase(entries, nullptr);
        if (onSuccess) onSuccess(entries);
    };
    bool isAnyMissing = false;
    ProvideMetas(awardIds, isAnyMissing);
    if (!isAnyMissing) return answer(true);
    _waitingLookups.push_back(answer);
    UpdateAwardsCatalog();
}

void AwardsMetaManager::AnswerLookups(bool isCurrent) {
    // The list is emptied before the walk, since an answer may start another lookup that adds to
    // it.
    for (const auto& answer : std::exchange(_waitingLookups, {})) answer(isCurrent);
}

}  // namespace vellicor::awards
