/*
 * Fits the finish line to the device, then fits its two rules around the caption and colours all
 * three from the event's themes. Initialize runs the steps in order: the caption's text has to be
 * set before its preferred width is measured.
 */
#include "liveops/events/postcards/views/LeaderboardFinishLineView.h"

#include "core/screen/ScreenUtils.h"
#include "liveops/events/kit/KitEvent.h"
#include "liveops/events/ui/BindToEvent.h"
#include "liveops/events/ui/EventThemes.h"
#include "liveops/events/ui/popups/CommonEventCorePopupVcBase.h"

namespace vellicor::postcards {

void LeaderboardFinishLineView::Initialize(events::KitEvent& event) {
    constexpr float TabletWidth = 376;
    events::ShowEventText(*_text, event.Texts().Own("leaderboard_finishline"));
    const bool isTablet = ScreenUtils::IsTablet();
    GetRectangle()->SetAnchors({isTablet ? 0.5f : 0, 1}, {isTablet ? 0.5f : 1, 1});
    GetRectangle()->SetSizeDelta({isTablet ? TabletWidth : 0, Height});
    SetImagesWidth(_text->PreferredWidth());
    SetColors(event);
}

void LeaderboardFinishLineView::SetImagesWidth(float textWidth) {
    constexpr float Spacing = 19;
    _text->GetRectangle()->SetWidth(textWidth);
    for (const Ref<Image>& rule : {_leftImage, _rightImage}) {
        // The negative size cuts the rule short of its half. On a tablet a caption 100 wide gives
        // -50 - 19 = -69, which leaves 119 of the 188.
        rule->GetRectangle()->SetSizeDelta({-textWidth / 2 - Spacing, rule->GetRectangle()->SizeDelta().y});
    }
}

void LeaderboardFinishLineView::SetColors(const events::KitEvent& event) {
    const auto themes = events::ThemesOfEvent(event.Info().Id, event.EventId());
    const std::optional<Color> rules = themes->FindColor("um_ev_postcards_leaderboards_finish_line_image");
    const std::optional<Color> caption = themes->FindColor("um_ev_postcards_leaderboards_finish_line_text");
    // If either colour is missing, neither is applied, so rules and caption do not mix two themes.
    if (!rules || !caption) return;
    _leftImage->SetColor(*rules);
    _rightImage->SetColor(*rules);
    _text->SetColor(*caption);
}

}  // namespace vellicor::postcards
