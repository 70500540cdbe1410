#pragma once

#include "levels/model/LevelModel.h"
#include "levels/model/RegularLevelsData.h"

namespace vellicor::savedata {
class PlayerData;
}

namespace vellicor::levels {

// The gallery's levels by their place: the regular ones in their order, and between them the bonus levels that were
// issued, a batch at a time, whenever the player had completed everything. A bonus level keeps its place when the
// catalogue grows.
class Levels : public Object {
public:
    static constexpr int DefaultAdditionalLevels = 10;  // in a batch
    static constexpr int MaxAdditionalLevels = 1000;    // at once, however far another device may be

    Levels(std::shared_ptr<RegularLevelsData> regularLevelsData, Ref<savedata::PlayerData> playerData)
        : _regularLevelsData(std::move(regularLevelsData)), _playerData(playerData) {}

    int TotalRegularLevels() const { return _regularLevelsData->TotalLevelsCount(); }
    int TotalAdditionalLevels() const;
    int TotalLevels() const { return TotalRegularLevels() + TotalAdditionalLevels(); }

    // None only when a bonus level can't be had any more, nor another in its place.
    std::shared_ptr<LevelModel> TryGetLevelModelByGeneralIndex(int indexInScroll) const;
    // After every completion.
    void AppendAdditionalLevelIfNeeded();
    // What was begun on this device and finished on another one isn't played again, but would look so for ever.
    void ForgetBegunLevelsThatAreFinished();
    void SendIssueBonusLevelsException(const std::string& reason) const;

    // For how many days a bonus level has to have been available.
    static int AvailableBeforeDays();

private:
    bool TryToIssueAdditionalLevels(int count);

    std::shared_ptr<RegularLevelsData> _regularLevelsData;
    Ref<savedata::PlayerData> _playerData;
};

}  // namespace vellicor::levels
