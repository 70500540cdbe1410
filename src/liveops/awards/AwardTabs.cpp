/*
 * Decides on which tab each award appears by joining the player's records with the catalogue's
 * metas. Event awards pass through a chain: AcceptedOn picks those of a tab, GetTabAwards thins
 * them by set and weight, and GetTabAwardsGroups splits the rest into years. Challenge awards take
 * a shorter way, through the weight filter alone. When the custom tab is active, its configuration
 * can replace or extend single steps by implementing the handler interfaces that HandlerOf looks
 * for. Nothing is cached, so every call reflects the records of that moment.
 */
#include "liveops/awards/AwardTabs.h"

#include <map>

#include "core/extensions/ParseWhole.h"
#include "liveops/awards/AwardTexts.h"
#include "liveops/awards/AwardTime.h"
#include "liveops/awards/Constants.h"
#include "liveops/awards/records/AwardsDataManager.h"

namespace vellicor::awards {

AwardTabs::AwardTabs(Ref<AwardsDataManager> dataManager, Ref<AwardsMetaManager> catalog,
                     Ref<ICustomTabConfig> customTab, Ref<presentation::LocalizationControllerBase> localization)
    : _dataManager(std::move(dataManager)),
      _catalog(std::move(catalog)),
      _customTab(std::move(customTab)),
      _localization(std::move(localization)) {}

std::vector<AwardsTabType> AwardTabs::GetAllTabs() const {
    const ActiveOptions options = _dataManager->Data().Options;
    std::vector<AwardsTabType> tabs;
    if (HasOption(options, ActiveOptions::Challenges)) tabs.push_back(AwardsTabType::Challenges);
    if (HasOption(options, ActiveOptions::Events)) tabs.push_back(AwardsTabType::Events);
    if (IsCustomTabActive()) {
        // The position counts the tabs already in the list, and clamping keeps the insertion
        // within it. With two tabs, -1 puts the custom tab first, 1 between them and 5 last.
        const int position = std::clamp(_customTab->TabPosition(), 0, static_cast<int>(tabs.size()));
        tabs.insert(tabs.begin() + position, AwardsTabType::Custom);
    }
    return tabs;
}

bool AwardTabs::IsCustomTabActive() const {
    // The tab needs both a configuration, which may be null, and the option in the player's data.
    return _customTab && HasOption(_dataManager->Data().Options, ActiveOptions::Custom);
}

bool AwardTabs::IsCustomAwardType(const AwardsCatalogAwardMetaModel& meta) const {
    // This ignores the option on purpose of the result below: ResolveAwardTab must still recognise
    // a custom type while its tab is switched off.
    return _customTab && std::ranges::count(_customTab->AwardTypes(), meta.Type) > 0;
}

AwardsTabType AwardTabs::ResolveAwardTab(const AwardsCatalogAwardMetaModel& meta) const {
    if (!IsCustomAwardType(meta)) return AwardsTabType::Events;
    // With the custom tab off, its awards are hidden and don't fall back to the events tab.
    return IsCustomTabActive() ? AwardsTabType::Custom : AwardsTabType::None;
}

AwardsTabType AwardTabs::TabOf(const AwardEventModel& award) const {
    const AwardMeta meta = _catalog->GetMeta(award.AwardId);
    return meta ? ResolveAwardTab(*meta) : AwardsTabType::None;
}

bool AwardTabs::TryHandleAwardClick(const AwardEventModel& award) const {
    auto* handler = HandlerOf<IAwardsTabClickHandler>(TabOf(award));
    // False means that nobody handled the click: the award isn't on the active custom tab, its
    // configuration takes no clicks, or the handler declined.
    return handler && handler->HandleAwardClick(award, *_catalog);
}

AwardList<AwardChallengeModel> AwardTabs::GetChallengesAwards() const {
    return AwardsWeightFilter::KeepHighestWeight(_dataManager->Data().ChallengeModels, *_catalog);
}

AwardList<AwardEventModel> AwardTabs::AcceptedOn(AwardsTabType tab) const {
    AwardList<AwardEventModel> awards;
    for (const auto& award : _dataManager->Data().EventModels) {
        // TabOf gives None for hidden and uncatalogued awards, so asking for None must be refused
        // or it would list them. Challenges yields an empty list, because no event award resolves
        // to that tab.
        if (tab != AwardsTabType::None && award->IsAccepted() && TabOf(*award) == tab) awards.push_back(award);
    }
    return awards;
}

AwardList<AwardEventModel> AwardTabs::GetTabAwards(AwardsTabType tab) const {
    // Acceptance is checked before the weights. If a set has an accepted award of weight 3 and an
    // unaccepted one of weight 5, the first is shown; once both are accepted, only the second. The
    // custom filter sees just these survivors.
    const AwardList<AwardEventModel> awards = AwardsWeightFilter::KeepHighestWeight(AcceptedOn(tab), *_catalog);
    auto* filter = HandlerOf<IAwardsTabFilter>(tab);
    return filter ? filter->FilterAwards(awards, *_catalog) : awards;
}

AwardList<AbstractAwardModel> AwardTabs::GetAwardsForTab(AwardsTabType tab) const {
    // Both lists are copied into one of the base type, since lists of different award types don't
    // convert by themselves.
    auto asAwards = [](const auto& list) { return AwardList<AbstractAwardModel>(list.begin(), list.end()); };
    return tab == AwardsTabType::Challenges ? asAwards(GetChallengesAwards()) : asAwards(GetTabAwards(tab));
}

std::vector<AwardsGroup> AwardTabs::GetTabAwardsGroups(AwardsTabType tab) const {
    const AwardList<AwardEventModel> awards = GetTabAwards(tab);
    // A custom sorter takes over both the grouping and the order, so the years below don't apply
    // to its tab.
    if (auto* sorter = HandlerOf<IAwardsTabSorter>(tab)) return sorter->GroupAndSortAwards(awards, *_catalog);

    // A multimap keeps awards received at the same moment, which stay in the order of the list.
    std::multimap<DateTime, std::shared_ptr<AwardEventModel>, std::greater<>> newestFirst;
    for (const auto& award : awards) newestFirst.emplace(ToDateTimeFromUnix(award->ReceivedTimestamp), award);
    std::vector<AwardsGroup> groups;
    int lastYear = 0;
    for (const auto& [date, award] : newestFirst) {
        const int year = date.Year();
        // A year that differs from the one before opens a group, so 2024, 2024, 2023 give two. The
        // first award always opens one, as no Unix date falls in year 0, and so back() below has a
        // group to return.
        if (std::exchange(lastYear, year) != year)
            groups.push_back({AwardsTextFormatter::FixArabic(_localization.Get(), std::to_string(year)), {}});
        groups.back().Awards.push_back(award);
    }
    return groups;
}

bool AwardTabs::HasCollectedDailyChallengesAwards() const {
    // A locked cup counts here as well as an accepted one, though GetAwardsCountByType counts only
    // accepted awards.
    return std::ranges::any_of(_dataManager->Data().ChallengeModels, [this](const auto& cup) {
        return (cup->IsAccepted() || cup->State == AwardState::Locked) && _catalog->GetMeta(cup->AwardId);
    });
}

bool AwardTabs::HasCollectedAwards(AwardsTabType tab) const {
    // The whole chain of filters runs, so a tab whose awards are all dropped by the custom filter
    // counts as empty.
    return !GetTabAwards(tab).empty();
}

int AwardTabs::GetAwardsCountByType(const std::function<bool(const std::string&)>& isCounted) const {
    // No weight filter applies here: two accepted awards of one set count as two, although a tab
    // shows only one of them.
    return static_cast<int>(std::ranges::count_if(_dataManager->Data().AllAwards(), [&](const auto& award) {
        const AwardMeta meta = _catalog->GetMeta(award->AwardId);
        return award->IsAccepted() && meta && isCounted(meta->Type);
    }));
}

int AwardTabs::GetAwardsCountByType(const std::string& type) const {
    return GetAwardsCountByType([&](const std::string& other) { return other == type; });
}

int AwardTabs::GetMonthParam(uint32_t awardId) const {
    return GetIntParam(awardId, Constants::DcMonth);
}

int AwardTabs::GetYearParam(uint32_t awardId) const {
    return GetIntParam(awardId, Constants::DcYear);
}

int AwardTabs::GetIntParam(uint32_t awardId, const std::string& key) const {
    const AwardMeta meta = _catalog->GetMeta(awardId);
    const std::string* text = meta ? meta->UiParams.Find(key) : nullptr;
    // An award without a catalogue entry and one without this parameter give the same answer.
    if (!text) return -1;
    int value = -1;
    ParseWhole(*text, value);
    return value;
}

}  // namespace vellicor::awards
