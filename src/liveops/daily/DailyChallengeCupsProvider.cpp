/*
 * Finds the cup of a month and gets its picture from the awards module. The link from date to
 * award id comes from the data controller, and the awards manager's Pictures does the loading,
 * caching and releasing. Pictures for the current month are cached ahead of time, starting from
 * the constructor. As the awards or the content may not be ready by then, the attempt subscribes
 * itself to the events it waits for and starts over when one arrives.
 */
#include "liveops/daily/DailyChallengeCupsProvider.h"

#include "liveops/awards/AwardPictures.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/daily/DailyChallengeAnalytics.h"
#include "liveops/daily/DailyChallengeTime.h"
#include "liveops/daily/content/DailyChallengeResourceManager.h"
#include "liveops/daily/data/DailyChallengeDataController.h"

namespace vellicor::daily {

using awards::AwardResourceType;

DailyChallengeCupsProvider::DailyChallengeCupsProvider(Ref<DailyChallengeDataController> dataController,
                                                       Ref<DailyChallengeResourceManager> resourceManager,
                                                       Ref<awards::AwardsManager> awardsManager)
    : _dataController(std::move(dataController)),
      _resourceManager(std::move(resourceManager)),
      _awardsManager(std::move(awardsManager)) {
    _awardsManager->OnCatalogUpdated.Add(this, &DailyChallengeCupsProvider::OnCatalogUpdated);
    // The first attempt is made during construction, so the data controller must be initialized
    // before this object is created.
    TryCacheCupsForCurrentMonth();
}

// The flag given to onFailed tells the failures apart: false means that there is no cup to load,
// true that its picture couldn't be provided.
void DailyChallengeCupsProvider::LoadCupSprite(DateTime date, OnCup onSuccess, OnNoCup onFailed,
                                               AwardResourceType resourceType) {
    const auto content = _dataController->GetContentByDate(date);
    // Only missing content is reported as an error. A month whose content has award id 0 simply
    // has no cup, and it fails below without a report.
    if (!content) {
        DailyChallengeAnalytics::DailyChallengeError(ErrorCode::NoExpectedData, std::to_string(date.Month()),
                                                     ErrorType::cup);
    }
    if (!content || content->AwardId == 0) return onFailed(false);
    // The lambda copies the date and both callbacks, so it stays valid if the picture arrives
    // after this method has returned.
    _awardsManager->Pictures().ProvideSprite(content->AwardId, resourceType,
                                             [date, onSuccess, onFailed](const std::shared_ptr<Sprite>& sprite) {
                                                 sprite ? onSuccess(sprite, date) : onFailed(true);
                                             });
}

void DailyChallengeCupsProvider::UnloadSprite(const std::shared_ptr<Sprite>& sprite) {
    _awardsManager->Pictures().ReleaseSprite(sprite);
}

void DailyChallengeCupsProvider::CacheHResCupForMonth(DateTime date) {
    // If the awards aren't initialized, the request is dropped and not repeated later, unlike the
    // caching for the current month.
    if (_awardsManager->IsInitialized()) CacheCup(date, AwardResourceType::Fullscreen);
}

void DailyChallengeCupsProvider::TryCacheCupsForCurrentMonth() {
    constexpr auto Retry = &DailyChallengeCupsProvider::TryCacheCupsForCurrentMonth;
    // Old subscriptions are removed first, because two events may be awaited and either can come
    // first. If OnInitialized fires while the data isn't actualized, both are removed and added
    // again, so neither is ever held twice.
    _awardsManager->OnInitialized.Remove(this, Retry);
    _awardsManager->OnDataActualized.Remove(this, Retry);
    _resourceManager->OnContentUpdated.Remove(this, Retry);

    // The day is read on each attempt, so a retry after the turn of the month caches the new
    // month's cup.
    const DateTime today = DailyChallengeTimeManager::Today();
    if (!_awardsManager->IsInitialized() || !_awardsManager->DataActualized()) {
        _awardsManager->OnInitialized.Add(this, Retry);
        _awardsManager->OnDataActualized.Add(this, Retry);
    } else if (!_dataController->GetContentByDate(today)) {
        // The awards are ready here and only the content is missing, so one event is enough to
        // wait for.
        _resourceManager->OnContentUpdated.Add(this, Retry);
    } else {
        CacheCup(today, AwardResourceType::Thumbnail);
        CacheCup(today, AwardResourceType::Fullscreen);
    }
}

void DailyChallengeCupsProvider::UpdateAwardsCatalog() {
    _awardsManager->UpdateAwardsCatalog();
}

void DailyChallengeCupsProvider::CacheCup(DateTime date, AwardResourceType resourceType) {
    const auto content = _dataController->GetContentByDate(date);
    // A month without a cup is passed over silently, and the attempt for the current month then
    // counts as done.
    if (content && content->AwardId != 0) _awardsManager->Pictures().CacheSprite(content->AwardId, resourceType, true);
}

}  // namespace vellicor::daily
