#pragma once

#include "liveops/awards/AwardsManager.h"

namespace vellicor::savedata {
class SaveDataStorage;
}

namespace vellicor::adapters {

// Opens the calendar of the daily challenge at the month of a cup.
class AwardsAdapterChallenges : public awards::IAwardsAdapterChallenges {
public:
    bool OpenCalendar(int year, int month) override;
};

// Old versions of the game named their awards without the prefixes that the catalogue service expects.
struct AwardsMigration {
    static void Migrate(IDataProvider& preferences, savedata::SaveDataStorage& storage);  // once in an installation
};

// The game's side of the awards.
class AwardsWrapper : public Object {
public:
    // The setup's challenges adapter is filled in here.
    void Init(awards::AwardsManagerSetup setup, std::shared_ptr<awards::AwardsManagerSettings> settings,
              savedata::SaveDataStorage& storage);

    const std::shared_ptr<awards::AwardsManager> Manager = std::make_shared<awards::AwardsManager>();
    const std::shared_ptr<AwardsAdapterChallenges> Challenges = std::make_shared<AwardsAdapterChallenges>();
};

}  // namespace vellicor::adapters
