#pragma once

#include <functional>
#include <string>

#include "liveops/events/core/common/CommonEventPackagesController.h"
#include "liveops/events/core/common/CommonEventsProcessorBase.h"

namespace vellicor::events {

// Opens an event's screen if the event is ready. Otherwise it waits behind the loading screen, restarting downloads that
// have stopped, or says in an alert why it can't. The event first checks whether it may be opened at all.
class CommonEventScreenOpener : public Object {
public:
    struct Alert {
        EventsAlertPopupType Type = EventsAlertPopupType::SomethingWrong;
        Action OnClick;  // for either button; may be empty
        std::string Placement;
        bool UseBack = true;  // the buttons close the alert by going back
    };

    // The first three return whether something opened.
    struct Screens {
        std::function<bool(const std::string& placement)> OpenEventScreen;
        std::function<bool(Action onClosed)> OpenLoadingScreen;
        std::function<bool(const Alert&)> ShowAlertPopup;
        Action OpenStartScreen;
    };

    // Without `checksDiskSpace`, downloads that have stopped are restarted however full the disk is.
    CommonEventScreenOpener(Ref<ICommonEventInstance> event, Ref<CommonEventPackagesController> packages,
                            bool checksDiskSpace);

    // Returns whether anything opened: the event's screen, the loading screen or an alert.
    bool TryOpen(Screens screens, std::string placement);
    void OnTerminated();  // a player who waits is taken to the start screen

private:
    bool ShowAlert(EventsAlertPopupType type);
    bool ListenDownload(bool requestDownload);
    bool StopWaiting();  // returns whether it was waiting
    void OnCanShowFullUi();
    void OnDownloadFail(PackageCallbackReason reason);
    void OnValidationFail();
    void FailWaiting(EventsAlertPopupType type);

    Ref<ICommonEventInstance> _event;
    Ref<CommonEventPackagesController> _packages;
    const bool _checksDiskSpace;
    Screens _screens;
    std::string _placement;
    bool _isWaiting = false;
};

}  // namespace vellicor::events
