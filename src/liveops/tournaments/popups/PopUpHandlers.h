#pragma once

#include "liveops/tournaments/popups/PopUpTypeHandlerBase.h"

namespace vellicor::ui {
struct JexoPopupData;
}

// The handlers of the popups that only tell the player something.
namespace vellicor::tournaments {

struct CalibrationFinishedPopUpShowConditions {
    static bool CanShowPopup(const TournamentEvent* currentEvent);  // false for null
};

// Shows its popup once for a tournament. The caller only hears of the OK button, not of any other closing.
class CalibrationFinishedPopUpHandler : public PopUpTypeHandlerBase {
public:
    using PopUpTypeHandlerBase::PopUpTypeHandlerBase;
    bool ProceedPopUp(const std::shared_ptr<TournamentEvent>& currentEvent, Action onClosed) override;
};

// The base of the handlers that use the game's standard popup.
class StandardPopUpHandler : public PopUpTypeHandlerBase {
public:
    using PopUpTypeHandlerBase::PopUpTypeHandlerBase;

protected:
    bool Open(const std::shared_ptr<ui::JexoPopupData>& data) const;
    // Returns `onClosed`, which then has to close the popup itself, or else an action that closes it.
    Action LeaveBy(Action onClosed) const;
};

// Closes its popup before it calls back.
class NoInternetPopUpHandler : public StandardPopUpHandler {
public:
    using StandardPopUpHandler::StandardPopUpHandler;
    bool ProceedPopUp(const std::shared_ptr<TournamentEvent>& currentEvent, Action onClosed) override;

private:
    virtual std::string TextKey() const { return "tournaments_no_internet_description"; }
};

class LeaderboardUpdateFailPopUpHandler : public NoInternetPopUpHandler {
public:
    using NoInternetPopUpHandler::NoInternetPopUpHandler;

private:
    std::string TextKey() const override { return "tournaments_no_internet_description_leaderboards"; }
};

// A caller of these two that passes `onClosed` closes the popup itself.
class SmthWrongPopUpHandler : public StandardPopUpHandler {
public:
    using StandardPopUpHandler::StandardPopUpHandler;
    bool ProceedPopUp(const std::shared_ptr<TournamentEvent>& currentEvent, Action onClosed) override;
};

class MaintenancePopupHandler : public StandardPopUpHandler {
public:
    using StandardPopUpHandler::StandardPopUpHandler;
    bool ProceedPopUp(const std::shared_ptr<TournamentEvent>& currentEvent, Action onClosed) override;
};

}  // namespace vellicor::tournaments
