#pragma once

#include "liveops/tournaments/TournamentsSubControllerBase.h"
#include "liveops/tournaments/records/TournamentsFiles.h"

namespace vellicor::tournaments {

// Keeps the name that the player has chosen for their own row. It never leaves the device.
class TournamentsNicknameProvider : public TournamentsSubControllerBase {
public:
    TournamentsNicknameProvider(TournamentsController& controller,
                                std::shared_ptr<CommonPersistentDataWrapper> persistentData, bool isEnabled);

    Event<> Changed;

    bool CanChangeNickname() const { return _isEnabled; }
    std::optional<std::string> TryGetNickname() const;
    void SaveNickname(const std::string& value);
    void OnChangeNicknameButtonClicked();

private:
    std::shared_ptr<CommonPersistentDataWrapper> _persistentDataWrapper;
    bool _isEnabled;
};

}  // namespace vellicor::tournaments
