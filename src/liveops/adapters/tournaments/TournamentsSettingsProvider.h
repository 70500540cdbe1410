#pragma once

#include "liveops/tournaments/TournamentsSettings.h"

namespace vellicor::adapters {

// Names the settings with which this game runs its tournaments.
class TournamentsSettingsProvider : public Asset {
public:
    static constexpr const char* Shipped = "tournaments/SettingsProvider";

    static void Describe(auto& fields) {
        fields.template Class<TournamentsSettingsProvider, Asset>();
        fields("tournamentsSettingsAndroid", &TournamentsSettingsProvider::CurrentTournamentsSettings);
    }

    std::shared_ptr<tournaments::TournamentsSettings> CurrentTournamentsSettings;
};

}  // namespace vellicor::adapters
