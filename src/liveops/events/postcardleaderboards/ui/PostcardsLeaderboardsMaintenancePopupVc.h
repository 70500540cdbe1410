/*
 * Shows a message with one button, whose action the back key shares. Open stores the settings, and
 * the overrides read them from there: Common hands them to the base, Choices takes the action and
 * LayOut takes the label.
 */
#pragma once

#include "liveops/events/ui/popups/CommonMessagePopup.h"

namespace vellicor::postcardleaderboards {

struct PostcardsLeaderboardsMaintenancePopupSettings : events::CommonMessageSettings {
    std::string LocalizedButton;
    Action OnButtonPressed;  // also for the back key
};

// Tells the player, once in each maintenance, that the leaderboard is out of date and the race goes on.
class PostcardsLeaderboardsMaintenancePopupVc : public events::CommonMessagePopup,
                                                public ui::IOpen<PostcardsLeaderboardsMaintenancePopupSettings> {
public:
    static void Describe(auto& fields) {
        fields.template Class<PostcardsLeaderboardsMaintenancePopupVc, events::CommonMessagePopup>();
        fields("button", &PostcardsLeaderboardsMaintenancePopupVc::_buttonMain);
    }

    std::string ScreenId() const override { return ScreenIdOr("lo_maintenance_popup"); }

    void Open(PostcardsLeaderboardsMaintenancePopupSettings settings) override {
        // Stored before OpenAs, since the overrides that serve the popup read _settings and not
        // the argument.
        _settings = std::move(settings);
        OpenAs<PostcardsLeaderboardsMaintenancePopupVc>();
    }

private:
    const PostcardsLeaderboardsMaintenancePopupSettings& Common() const override { return _settings; }

    std::vector<Choice> Choices() const override {
        using enum events::ScreenActionType;
        // Both choices carry the same action and differ in what is reported, ok or back. The
        // second has no control, as the key triggers it.
        return {{.Control = _buttonMain, .Reported = ok, .OnPressed = _settings.OnButtonPressed},
                {.Reported = back, .OnPressed = _settings.OnButtonPressed, .IsBackKey = true}};
    }

    // Stacks title, content and text with a gap of 32 for each, and reserves the height of one
    // button. The optional contentHeight goes to the content holder alone.
    void LayOut(std::optional<float> contentHeight) override {
        constexpr float Gap = 32;
        SetLabel(*_buttonMain, _settings.LocalizedButton);
        _stack->ConfigureHeight(
            {{_title->GetRectangle(), Gap}, {_contentHolder, Gap, contentHeight}, {_text->GetRectangle(), Gap}},
            HeightOfOneButton);
    }

    Ref<Button> _buttonMain;
    PostcardsLeaderboardsMaintenancePopupSettings _settings;
};

}  // namespace vellicor::postcardleaderboards
