#pragma once

#include "liveops/events/postcardleaderboards/ui/RaceLooks.h"
#include "liveops/events/postcards/screen/StageUi.h"

namespace vellicor::postcardleaderboards {

// The screens of the postcard race. To those of any postcard event it adds the leaderboard screen, its two popups, and
// the crowns on the awards.
class PostcardsLeaderboardsUi : public postcards::StageUi {
public:
    explicit PostcardsLeaderboardsUi(PostcardsLeaderboardsController& controller);

    static PostcardsLeaderboardsUi& Of(const events::KitEvent& event) {
        return dynamic_cast<PostcardsLeaderboardsUi&>(EventTypeUi::Of(event));
    }

    events::EventUiPaths Paths(const events::KitEvent& event) const override;
    // These two return null if the package lacks the asset.
    static std::shared_ptr<const Crowns> CrownsOf(const PostcardsLeaderboardsEvent& event);
    static std::shared_ptr<const PostcardsLeaderboardsWidgetSettingsScriptable> WidgetSettingsOf(
        const PostcardsLeaderboardsEvent& event);

    using EventTypeUi::TryOpenEventScreen;
    bool TryOpenEventScreen(PostcardsLeaderboardsEvent& event, const std::string& placement, bool isFromWinScreen) {
        return TryOpenThroughOpener(event, placement, isFromWinScreen);
    }

    struct LeaderboardRequest {
        uint32_t Stage = 0;
        std::string Placement;
        bool SendRequest = true;  // the screen asks the server for a fresh board
        bool IsPopup = true;
        bool IsOpenFromWinScreen = false;
    };
    bool OpenLeaderboardScreen(PostcardsLeaderboardsEvent& event, LeaderboardRequest request);
    bool TryOpenMaintenancePopup(PostcardsLeaderboardsEvent& event, events::PopupRequest request, Action onButton = {});
    bool ShowLeaderboardUpdateFail(PostcardsLeaderboardsEvent& event);

    // The screen doesn't turn while a row is on its way.
    void SetAutorotation(bool isEnabled) const;

    postcards::StagePlace PlaceOf(events::StageEvent& event, uint32_t stage) const override;
    postcards::StagePlace PlaceOfReward(events::StageEvent& event, const events::StepRewards& rewards) const override;

private:
    bool MayOpen(const events::KitEvent& event) const override;
    bool OpenScreen(events::KitEvent& event, const ScreenRequest& request) override;
    void CloseScreen(events::EventWindow window) override;
    std::shared_ptr<Sprite> DefaultAppIcon() const override;

    PostcardsLeaderboardsController& _races;
};

}  // namespace vellicor::postcardleaderboards
