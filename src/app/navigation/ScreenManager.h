#pragma once

#include <string>
#include <vector>

#include "engine/Object.h"
#include "liveops/daily/DailyChallengeEnums.h"
#include "liveops/events/core/EventPlayRequest.h"

namespace vellicor::levels {
class LevelModel;
class LevelModelData;
}  // namespace vellicor::levels
namespace vellicor::events {
enum class OpenPlacement;
}

namespace vellicor::app {

class ILevelExits;

enum class ScreenType {
    Library = 0,
    DC = 1,
    LiveOps = 2,
    Awards = 3,
    Collections = 4,
    EventsCore = 5,
    Me = 6,
    Store = 7
};
enum class GalleryScreenType { LastActive = 0, Main = 1, Me = 2, Collections = 3, DailyChallenge = 4, Store = 5 };
using daily::ShowCalendarPlacement;

// Leads to the screens of the menu scene, which it loads if need be, and back from a level to where that was started.
// A further request of the same kind, before the scene is there, replaces the earlier one; requests of
// different kinds are opened in their order.
class ScreenManager : public Object {
public:
    explicit ScreenManager(std::shared_ptr<ILevelExits> levelExits);
    ~ScreenManager() override;

    static GalleryScreenType LastActiveGalleryScreen();
    static ScreenType CurrentScreen();
    static void SetCurrentScreen(ScreenType screen);
    // The id of the screen that the player sees.
    static const std::string& ActualScreenId();
    static void SetActualScreenId(std::string screenId);

    void LoadGalleryScreen(Action onLoaded, GalleryScreenType screen, const std::string& sourceScreenId);

    void LoadDcCalendarScreen(ShowCalendarPlacement placement, Action onLoaded, bool resetSelectedMonth);
    void LoadEventsCoreScreen(const events::EventPlayRequest& request, events::OpenPlacement placement,
                              Action onFailed, Action onLoaded);

    void LoadAwards();
    void BackFromAwards();

    void BackFromGameScreen(levels::LevelModel& level, Action onComplete);
    void BackFromWinScreen(levels::LevelModelData& level, Action onComplete);

private:
    struct GalleryRequest {
        Action OnLoaded;
        GalleryScreenType Screen = GalleryScreenType::Main;
        std::string SourceScreenId;
    };
    struct EventRequest {
        events::EventPlayRequest Request;
        events::OpenPlacement Placement{};
        Action OnFailed, OnLoaded;
    };
    struct CalendarRequest {
        ShowCalendarPlacement Placement{};
        Action OnLoaded;
        bool ResetSelectedMonth = false;
    };
    using Opening = void (ScreenManager::*)();

    void OpenWhenInMenu(ScreenType screen, Opening open);
    void OpenPending();
    void OpenGallery();
    bool TryOpenInPlaceOfGallery();
    void HideLoadingInMenu();
    void OpenDcCalendar();
    void OpenEventScreen();
    void OpenAwards();
    void LeaveLevel(const Action& exit, const Action& onComplete, const char* sourceScreenId);

    std::vector<Opening> _pending;  // until the menu scene is loaded
    GalleryRequest _gallery;
    CalendarRequest _calendar;
    EventRequest _event;
    std::shared_ptr<ILevelExits> _levelExits;
};

}  // namespace vellicor::app
