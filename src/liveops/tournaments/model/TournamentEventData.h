#pragma once

#include "liveops/tournaments/records/TournamentsFiles.h"

namespace vellicor::tournaments {

class TournamentEvent;
class TournamentsController;

// What must survive a restart of one tournament: what the player has seen, and what was reported and paid. The file
// holds one tournament at a time. Every setter writes it if something has changed.
class TournamentEventData {
public:
    TournamentEventData(const TournamentEvent& currentEvent, TournamentsController& controller);

    TournamentsEventProgressData& Progress() const { return *_progress; }
    void OnProgressChanged();  // writes the record
    // Screens that are still closing may go on using the record, but it is never written again.
    void DeleteProgress();

    bool IsCustomValue(const std::string& key) const { return _progress->IsCustomValue(key); }
    bool TrySetCustomValue(const std::string& key, const std::string& value);  // returns whether it changed
    std::optional<std::string> TryGetCustomValue(const std::string& key) const;

    // These six are only ever set.
    bool IsBannerShown() const { return IsCustomValue(Keys::BannerShowed); }
    void SetBannerShown() { SetMark(Keys::BannerShowed); }
    bool IsParticipant() const { return IsCustomValue(Keys::IsParticipant); }
    void SetParticipant() { SetMark(Keys::IsParticipant); }
    bool AchievementsApplied() const { return IsCustomValue(Keys::RewardsApplied); }
    void SetAchievementsApplied() { SetMark(Keys::RewardsApplied); }
    bool IsPromotionShownTotal() const { return IsCustomValue(Keys::IsPromotionShownTotal); }
    void SetPromotionShownTotal() { SetMark(Keys::IsPromotionShownTotal); }
    bool IsPromotionShownMax() const { return IsCustomValue(Keys::IsPromotionShownMax); }
    void SetPromotionShownMax() { SetMark(Keys::IsPromotionShownMax); }
    bool IsPromoPopupShown() const { return IsCustomValue(Keys::IsPromoPopupShown); }
    void SetPromoPopupShown() { SetMark(Keys::IsPromoPopupShown); }

    bool NeedShowCalibration() const;  // the popup that tells of the finished calibration is due
    void SetNeedShowCalibration(bool isNeeded);
    bool WasCalibrationShown() const { return _progress->WasCalibrationFinishedPopupShown; }
    void SetWasCalibrationShown(bool wasShown);
    bool VisitedTournamentScreen() const { return _progress->VisitedTournamentScreen; }
    void SetVisitedTournamentScreen(bool isVisited);
    bool VisitedLeaderboards() const { return _progress->VisitedLeaderboards; }
    void SetVisitedLeaderboards(bool isVisited);
    void SetSeen(int index, int rank, int score);  // of one leaderboard; a negative value changes nothing

    void AddCalibrationScore(int score);

private:
    struct Keys {
        static constexpr const char* NeedShowCalibration = "NeedShowCalibration";
        static constexpr const char* BannerShowed = "BannerShowed";
        static constexpr const char* IsParticipant = "IsParticipant";
        static constexpr const char* RewardsApplied = "RewardsApplied";
        static constexpr const char* IsPromotionShownTotal = "IsPromotionShownTotal";
        static constexpr const char* IsPromotionShownMax = "IsPromotionShownMax";
        static constexpr const char* IsPromoPopupShown = "IsPromoPopupShown";
    };
    void SetMark(const char* key) { TrySetCustomValue(key, "True"); }
    void EnsureSeenData();

    const TournamentEvent& _currentEvent;
    std::shared_ptr<TournamentsEventProgressDataWrapper> _progressDataWrapper;  // null once the file is deleted
    std::shared_ptr<TournamentsEventProgressData> _progress;
};

}  // namespace vellicor::tournaments
