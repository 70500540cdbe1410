#pragma once

#include "levels/catalogue/IContentPacks.h"
#include "levels/catalogue/OrvilRecords.h"
#include "liveops/daily/DailyChallengeController.h"

namespace vellicor::adapters {

// Finds the level of a date: the pack of its month holds a catalogue with one level for each day.
class DailyChallengeHelper : public levels::IDailyChallengeLevels {
public:
    explicit DailyChallengeHelper(Ref<daily::DailyChallengeController> controller)
        : _controller(std::move(controller)) {}

    // The index of 15 March 2024 is 240315. It names the days of the years 2000 to 2099.
    static int GetIndex(const DateTime& date) { return date.Year() % 100 * 10000 + date.Month() * 100 + date.Day(); }
    static DateTime FromIndex(int index) { return {index / 10000 % 100 + 2000, index / 100 % 100, index % 100}; }
    static std::string GetContentId(const DateTime& date) { return std::to_string(GetIndex(date)); }
    static uint32_t GetMonthKey(const DateTime& date);  // it keeps the time of day, so pass a date at midnight

    std::shared_ptr<levels::OrvilRegularCatalogServerData> TryGetCatalog(const DateTime& date) const;
    levels::CdnCollection GetCdnCollection(const DateTime& date) const;  // returns null without a catalogue
    levels::CdnCollection GetCdnCollection(int levelIndex) const { return GetCdnCollection(FromIndex(levelIndex)); }

    bool TryGetLevel(DateTime date, levels::LevelContentMeta& level) override;
    bool GetIsCompletedByDate(DateTime date) override;
    bool IsBonusLevelIsDc(int orvilId) override;
    int GetCompletedLevelsCount() override;

private:
    Ref<daily::DailyChallengeController> _controller;
};

}  // namespace vellicor::adapters
