#pragma once

#include <map>

#include "liveops/events/postcardleaderboards/widget/PostcardsLeaderboardsWidget.h"
#include "liveops/events/postcards/screen/PostcardScreen.h"

namespace vellicor::postcardleaderboards {

struct PostcardsLeaderboardsEventScreenSettings : postcards::PostcardEventScreenSettings {
    std::shared_ptr<const PostcardsLeaderboardsWidgetSettingsScriptable> WidgetSettings;
    std::shared_ptr<const Crowns> CrownsScriptable;
};

// The screen of a race. Above the cards it has the leaderboard widget of the one that is shown. The server hears of a
// purchase at once, so the widget holds the player's climb back until the keys have opened the cells.
class PostcardsLeaderboardsEventScreenVc : public postcards::PostcardScreen,
                                           public ui::IOpen<PostcardsLeaderboardsEventScreenSettings> {
public:
    static void Describe(auto& fields) {
        fields.template Class<PostcardsLeaderboardsEventScreenVc, postcards::PostcardScreen>();
    }

    void Open(PostcardsLeaderboardsEventScreenSettings settings) override;

    PostcardsLeaderboardsWidget* WidgetOf(uint32_t stage) const;  // null until the stage's card has been shown

private:
    const postcards::PostcardScreenRules& Rules() const override;
    std::shared_ptr<events::ILevelPreviewController> LevelPreviewOfHost() const override;
    std::shared_ptr<events::IPostcardLeaderboardAnimationController> CardAnimationOfHost() const override;
    void OnShowing() override;
    void OnCardShown(uint32_t stage) override;
    void OnControlsChanged(bool acceptsInput) override;
    void OnPurchaseStarting() override;
    void OnPurchaseEnded(const Purchase& purchase, PurchaseEnd how) override;
    void HideLogic(Action onComplete) override;

    PostcardsLeaderboardsEvent& Race() const { return Ev().As<PostcardsLeaderboardsEvent>(); }
    PostcardsLeaderboardsWidget* CreateWidget(uint32_t stage);

    WidgetSubject _subject;  // of all widgets, but for the stage
    std::map<uint32_t, Ref<PostcardsLeaderboardsWidget>> _widgets;
};

}  // namespace vellicor::postcardleaderboards
