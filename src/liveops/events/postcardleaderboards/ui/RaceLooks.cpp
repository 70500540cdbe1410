/*
 * Supplies what a leaderboard row shows from the event: a crown by medal, a theme colour by
 * prefixed name, a score text, and a name in the fitting font.
 */
#include "liveops/events/postcardleaderboards/ui/RaceLooks.h"

#include "core/extensions/TextMask.h"
#include "liveops/events/kit/ui/EventTypeUi.h"
#include "liveops/events/ui/EventThemes.h"
#include "liveops/leaderboards/RowTexts.h"

namespace vellicor::postcardleaderboards {

void RaceLooks::Bind(const Node& root) const {
    events::BindToEvent(root, Ev->Info().Id, Ev->EventId());
}

const Crowns::RankInfo* RaceLooks::CrownOf(MedalSubType medal) const {
    return CrownsScriptable->Find(static_cast<uint16_t>(medal));
}

Color RaceLooks::ColorOf(const std::string& name) const {
    const std::string key = events::EventTypeUi::Of(*Ev).Rules().ColorPrefix + name;
    return events::ThemesOfEvent(Ev->Info().Id, Ev->EventId())->FindColor(key).value_or(Clear);
}

std::string RaceLooks::FormatScore(uint32_t score, uint32_t stageGoal) const {
    const events::EventTexts& texts = Ev->Texts();
    // The order counts: the score fills the mask first and the stage's goal second.
    return FillMask(texts.Own("progress", texts.Mask), texts.Fix(std::to_string(score)),
                    texts.Fix(std::to_string(stageGoal)));
}

void RaceLooks::ShowName(Text& label, bool isPlayer, std::string_view name, presentation::ProjectFontStyle style,
                         bool isMedium) const {
    label.SetRichText(false);  // other players choose their names
    isPlayer ? leaderboards::ApplyRowFont(label, style, nullptr) : ApplyFont(label, style, isMedium);
    // The font is already set when a rival's name is cut, because the cut is made for this label
    // as it stands.
    label.SetText(isPlayer ? Ev->Texts().Own("you_pointer") : leaderboards::GetTrunkedName(name, label));
}

void RaceLooks::ApplyFont(Text& label, presentation::ProjectFontStyle style, bool isMedium) const {
    const LeaderboardsSettings& settings = Ev->Settings().Leaderboards;
    const AssetLink<Font>& font = isMedium ? settings.MediumFont : settings.RegularFont;
    // An empty link isn't resolved. It passes null on, the same value that ShowName gives for the
    // player's own label.
    leaderboards::ApplyRowFont(label, style, font.IsEmpty() ? nullptr : font.Get());
}

}  // namespace vellicor::postcardleaderboards
