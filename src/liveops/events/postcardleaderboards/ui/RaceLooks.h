#pragma once

#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsEvent.h"
#include "liveops/events/postcards/popups/AwardCrown.h"
#include "presentation/localization/ProjectFontStyle.h"

// What the widget and the leaderboard screen show in the same way.
namespace vellicor::postcardleaderboards {

using Crowns = postcards::PostcardsLeaderboardsEventCrownsScriptable;

// The event and the crowns of its package. Neither is null.
struct RaceLooks {
    std::shared_ptr<PostcardsLeaderboardsEvent> Ev;
    std::shared_ptr<const Crowns> CrownsScriptable;

    void Bind(const Node& root) const;                          // gives a tree the event's texts and colours
    const Crowns::RankInfo* CrownOf(MedalSubType medal) const;  // may return null
    // The name follows the type's prefix. A colour that the theme lacks is transparent.
    Color ColorOf(const std::string& name) const;

    std::string FormatScore(uint32_t score, uint32_t stageGoal) const;
    // Shows "You" in the font of the language, or the rival's name in the given one, cut to the label's width.
    void ShowName(Text& label, bool isPlayer, std::string_view name, presentation::ProjectFontStyle style,
                  bool isMedium) const;
    void ApplyFont(Text& label, presentation::ProjectFontStyle style, bool isMedium) const;
};

}  // namespace vellicor::postcardleaderboards
