#pragma once

#include "liveops/tournaments/popups/AwardPages.h"

namespace vellicor::tournaments {

// Shows the trophies that the current tournament gives on its main leaderboard. A step stays empty until its picture
// has loaded, and for good if the tournament has no such trophy.
class TournamentsPodium : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<TournamentsPodium, Component>();
        fields("gold", &TournamentsPodium::_gold);
        fields("silver", &TournamentsPodium::_silver);
        fields("bronze", &TournamentsPodium::_bronze);
    }

    void OnEnabled() override;

private:
    Ref<TournamentsAwardPageMedalView> _gold, _silver, _bronze;
};

}  // namespace vellicor::tournaments
