/*
 * Holds the achievement ids as an asset and offers the game one object through which achievements
 * are shown and counted. A count goes to IncrementValue, which finds the kind by its class through
 * Get and passes the value on. Both pointers are null until Initialize, and the methods here test
 * for that, so they can be called earlier without effect.
 */
#pragma once

#include "app/achievements/IAchievementsWrapper.h"
#include "engine/assets/Asset.h"
#include "liveops/awards/achievements/EventParticipateAchievement.h"
#include "liveops/awards/achievements/JexoAchievements.h"

namespace vellicor::core {
class IContext;
}

namespace vellicor::adapters {

// The ids that the games service has given to this game's achievements, by the kind that feeds them.
class AchievementIds : public Asset {
public:
    // StartAchievements gets the asset by this name.
    static constexpr const char* Shipped = "awards/AchievementIds";

    static void Describe(auto& fields) {
        fields.template Class<AchievementIds, Asset>();
        fields("dailyCups", &AchievementIds::DailyCups);
        fields("eventRewards", &AchievementIds::EventRewards);
        fields("loginDays", &AchievementIds::LoginDays);
        fields("playtime", &AchievementIds::Playtime);
        fields("eventsParticipate", &AchievementIds::EventsParticipate);
        fields("levels", &AchievementIds::Levels);
        fields("pieces", &AchievementIds::Pieces);
    }

    std::vector<std::string> DailyCups, EventRewards, LoginDays, Playtime, EventsParticipate, Levels, Pieces;
};

// Does no counting of its own: the wrapper sets its value at the start and increments it
// afterwards.
class CompleteLevelsAchievement final : public awards::EAchievementBase {
public:
    using EAchievementBase::EAchievementBase;
    std::string TypeId() const override { return "ach_levels_complete"; }
};

// The game's seven kinds of achievement, and what feeds them. Before Initialize it counts nothing.
class AchievementsWrapper : public app::IAchievementsWrapper {
public:
    static constexpr uint8_t IncrementalModifierForPiecesPlaced = 10;

    void Initialize(IContext& services, const AchievementIds& ids);
    // For tournaments that are switched on after the start.
    void AttachTournamentsController(const Ref<awards::IParticipationTournaments>& tournaments);

    // False before Initialize, and afterwards whatever JexoAchievements answers.
    bool IsActive() override { return _achievements && _achievements->IsAchievementsActive(); }
    void ShowAchievementsUI() override;
    void IncrementCompletedLevels(int value) override { IncrementValue<CompleteLevelsAchievement>(value); }

    template <class T>
    std::shared_ptr<awards::IEAchievement> Get() const {
        return _achievements ? _achievements->Get<T>() : nullptr;
    }
    // T is the concrete class of the kind, such as PiecesPlacedAchievement. If Get returns null,
    // the value is dropped.
    template <class T>
    void IncrementValue(int value) {
        if (const auto kind = Get<T>()) kind->IncrementValue(value);
    }

private:
    // The same object is also among the kinds in _achievements. It is kept here under its own
    // class because AttachTournamentsController needs InitializeTournaments.
    std::shared_ptr<awards::EventParticipateAchievement> _participation;
    std::shared_ptr<awards::JexoAchievements> _achievements;
};

}  // namespace vellicor::adapters
