#pragma once

#include "engine/Routine.h"
#include "ui/windows/core/IWindowsManager.h"

namespace vellicor::tournaments {

class TournamentsController;
struct TournamentsResponseData;

// One stay on the loading screen, for a tournament that has nothing to show before the server has answered. Meanwhile
// the answers go to this object instead of the event controller, so that the screen can leave before a finish begins.
class TournamentLoading : public Object {
public:
    static void Open(TournamentsController& controller, ui::IWindowsManager& manager, std::string from,
                     bool returnToWinScreen);

    TournamentLoading(TournamentsController& controller, std::string from, bool returnToWinScreen);
    ~TournamentLoading() override;  // a scene may go without closing its windows

private:
    void StartListening();
    void StopListening();
    void OnFailed();
    void OnResponse(const TournamentsResponseData& response);
    void Leave();
    void OnClosed();

    Ref<TournamentsController> _controller;
    const std::string _from;
    const bool _returnToWinScreen;
    RoutineHandle _request;
    bool _isListening = false;
    bool _needsClickSound = true;  // until an answer or a failure arrives, only the player can close the screen
};

}  // namespace vellicor::tournaments
