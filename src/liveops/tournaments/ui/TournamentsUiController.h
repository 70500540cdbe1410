#pragma once

#include "liveops/tournaments/TournamentsAnalytics.h"
#include "liveops/tournaments/TournamentsSubControllerBase.h"
#include "liveops/tournaments/records/TournamentsFiles.h"
#include "ui/windows/core/IWindowsManager.h"

namespace vellicor::tournaments {

class TournamentEvent;
class TournamentsBundleData;
class TournamentsResourceLoader;
struct TournamentsAvatarInfo;
struct TournamentsLeaderboardScreenSettings;

// The icon that stands beside a score.
enum class SpecialIconType : int32_t { None = 0, Star = 1, Cup = 2 };

struct SpecialIcon {
    SpecialIconType Type = SpecialIconType::None;
    std::shared_ptr<engine::Sprite> Sprite = {};  // null for None
};

// Opens the tournament's screens and what stands over them, as its state calls for, and answers clicks on its banner
// and its cards.
class TournamentsUiController : public TournamentsSubControllerBase {
public:
    using Transition = ui::IWindowsManager::Transition;
    using OpenCallback = std::function<void(const std::string& tournamentName)>;

    explicit TournamentsUiController(TournamentsController& controller);

    Event<> OnBannerHasBeenShown;  // raised for the player's first banner ever

    // Returns the host's manager, which then knows the windows of the loaded bundle, or null.
    ui::IWindowsManager* WindowsManager() const;
    std::string TopScreenId() const;  // empty without a window

    TournamentsResourceLoader& Resources() const;
    std::shared_ptr<TournamentsBundleData> Bundle() const;  // null unless one is loaded

    bool CanShowUi() const;
    bool CanShowUiGradual() const;
    bool CanOpenLeaderboardFromDeeplink() const;
    bool IsBannerShown() const;
    bool IsTutorialPopUpShown() const;
    bool IsOnTournamentsScreen() const { return _isOnTournamentsScreen; }

    // ---- Screens ----

    // Opens what the tournament's state calls for. Returns whether a screen or a popup was started.
    bool OpenCurrentTournamentInfoScreen(const OpenCallback& callback, const std::string& from, bool sendRequest,
                                         bool returnToWinScreen, Transition transition = nullptr);
    void OpenLeaderboardWithClientTransition(Transition transition, bool returnToWinScreen);
    void OpenLeaderboardsScreen(TournamentsLeaderboardScreenSettings settings, bool isModalWindow,
                                Transition transition = nullptr);
    void ReturnToPreviousScreen(bool returnToWinScreen, Transition transition = nullptr);
    void CloseTournamentsScreen() { _isOnTournamentsScreen = false; }  // a screen's view calls it when it hides

    void DisableAutorotation();
    void EnableAutorotation();

    // ---- Over the leaderboards ----

    void ShowTutorialPopUp();
    bool CanShowPromotionPopup(LeaderboardType leaderboardType) const;
    void ShowPromotionPopup(LeaderboardType leaderboardType, const TournamentsAvatarInfo& avatarInfo,
                            Action onCloseClicked);
    void OpenChangeNicknamePopup();
    bool IsShowingPromotionPopup() const;

    // ---- Banner and cards ----

    std::shared_ptr<Template> GetBannerTemplate() const;
    static bool ShouldLoadBannerFromList(const std::string& bannerType) { return !bannerType.empty(); }
    void OnBannerShown();
    void OnBannerClicked();
    void OnBannerFocusChanged(bool isFocus);

    void OnWidgetClicked(TournamentWidgetType widgetType);

    SpecialIcon GetSpecialIconSprite(bool withBorder) const;

private:
    using Tournament = std::shared_ptr<TournamentEvent>;

    Tournament VisibleTournament() const;  // null if there is none, or if it is silent
    bool StopsForInternet(const TournamentEvent& current);

    void OpenActiveTournamentInfoScreen(const Tournament& current, const OpenCallback& callback,
                                        const std::string& from, bool sendRequest, bool returnToWinScreen,
                                        Transition transition);
    void OpenFinishedTournamentInfoScreen(const Tournament& current, const std::string& from, bool returnToWinScreen);
    void OpenCalibrationScreen(const Tournament& current, const std::string& from, bool returnToWinScreen,
                               Transition transition = nullptr);
    void OpenLoadingScreen(const std::string& from, bool returnToWinScreen);
    void OpenScreen(const std::function<ui::IWindowController*(ui::IWindowsManager&)>& open);

    std::shared_ptr<TournamentsUiDataWrapper> _uiDataWrapper;
    bool _isOnTournamentsScreen = false;
};

}  // namespace vellicor::tournaments
