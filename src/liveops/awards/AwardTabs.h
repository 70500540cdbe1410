#pragma once

#include "liveops/awards/CustomTab.h"

namespace vellicor::presentation {
class LocalizationControllerBase;
}

namespace vellicor::awards {

enum class AwardsTabType : int32_t { None, Challenges, Events, Custom };

struct AwardsWeightFilter {
    // Returns the heaviest award of each set, the earlier one on a tie, and then the awards without a set. Awards that
    // the catalogue lacks are left out.
    template <class T>
    static AwardList<T> KeepHighestWeight(const AwardList<T>& awards, const IAwardsMetaProvider& catalog) {
        OrderedMap<uint32_t, std::pair<std::shared_ptr<T>, int16_t>> heaviest;
        AwardList<T> kept, withoutSet;
        for (const auto& award : awards) {
            const AwardMeta meta = catalog.GetMeta(award->AwardId);
            if (!meta) continue;
            if (meta->SetId == 0) {
                withoutSet.push_back(award);
            } else if (auto& best = heaviest[meta->SetId]; !best.first || meta->Weight > best.second) {
                best = {award, meta->Weight};
            }
        }
        for (const auto& [set, best] : heaviest) kept.push_back(best.first);
        kept.insert(kept.end(), withoutSet.begin(), withoutSet.end());
        return kept;
    }
};

// Sorts the player's awards into the tabs of the awards screen, and counts them. It changes nothing. An award that the
// catalogue doesn't know yet is on no tab and counts nowhere.
class AwardTabs : public Object {
public:
    AwardTabs(Ref<AwardsDataManager> dataManager, Ref<AwardsMetaManager> catalog, Ref<ICustomTabConfig> customTab,
              Ref<presentation::LocalizationControllerBase> localization);

    std::vector<AwardsTabType> GetAllTabs() const;
    ICustomTabConfig* CustomTabConfig() const { return _customTab.Get(); }
    bool IsCustomTabActive() const;
    bool IsCustomAwardType(const AwardsCatalogAwardMetaModel& meta) const;
    AwardsTabType ResolveAwardTab(const AwardsCatalogAwardMetaModel& meta) const;  // of an event award
    bool TryHandleAwardClick(const AwardEventModel& award) const;

    AwardList<AwardChallengeModel> GetChallengesAwards() const;  // in any state
    AwardList<AwardEventModel> GetTabAwards(AwardsTabType tab) const;
    AwardList<AbstractAwardModel> GetAwardsForTab(AwardsTabType tab) const;
    std::vector<AwardsGroup> GetTabAwardsGroups(AwardsTabType tab) const;  // by year, the newest first

    bool HasCollectedDailyChallengesAwards() const;
    bool HasCollectedAwards(AwardsTabType tab) const;
    bool HasCollectedEventAwards() const { return HasCollectedAwards(AwardsTabType::Events); }
    int GetAwardsCountByType(const std::function<bool(const std::string& type)>& isCounted) const;
    int GetAwardsCountByType(const std::string& type) const;
    int GetAwardsCountByType(AwardBackendType type) const { return GetAwardsCountByType(EnumName(type)); }

    // These return the month and the year of a cup, or -1.
    int GetMonthParam(uint32_t awardId) const;
    int GetYearParam(uint32_t awardId) const;

private:
    // Returns null unless the tab is the active custom one and its configuration implements the interface.
    template <class Handler>
    Handler* HandlerOf(AwardsTabType tab) const {
        return tab == AwardsTabType::Custom && IsCustomTabActive() ? dynamic_cast<Handler*>(_customTab.Get()) : nullptr;
    }
    AwardsTabType TabOf(const AwardEventModel& award) const;
    AwardList<AwardEventModel> AcceptedOn(AwardsTabType tab) const;
    int GetIntParam(uint32_t awardId, const std::string& key) const;

    Ref<AwardsDataManager> _dataManager;
    Ref<AwardsMetaManager> _catalog;
    Ref<ICustomTabConfig> _customTab;
    Ref<presentation::LocalizationControllerBase> _localization;
};

}  // namespace vellicor::awards
