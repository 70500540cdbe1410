/*
 * Fills one card of the ranking with a member's medal, count and name. Cards are reused for other
 * members, so Init sets colours, font and visibility anew each time.
 */
#include "liveops/events/teamgoal/screen/TeamGoalEventScreenLeaderboardWidgetItem.h"

#include "liveops/events/teamgoal/TeamGoalController.h"

namespace vellicor::teamgoal {

void TeamGoalEventScreenFieldMedal::Initialize(const TeamGoalEventPlayerDataModel& member,
                                               const TeamGoalPlacePalette& palette) {
    const bool hasPlace = member.PlaceRuntime != TeamGoalPlayerPlace::Default;
    // A member without a place has no medal, and one without jewels has none if the setting says
    // so.
    GetNode()->SetActive(hasPlace && (member.JewelsFound > 0 || !_hideMedalsForEmptyScore));
    const TeamGoalPlacePaletteItem& colors = palette.GetItem(member.PlaceRuntime);
    _medalBack->SetColor(colors.ColorInnerBase);
    _medalTop->SetColor(colors.ColorInnerGradient);
    _text->SetColor(colors.ColorText);
    // The number of the enumerator is the text on the medal, so the values of the places must
    // match what players should read.
    _text->SetText(std::to_string(static_cast<int>(member.PlaceRuntime)));
}

void TeamGoalEventScreenLeaderboardWidgetItem::Init(TeamGoalEvent& event, const TeamGoalEventPlayerDataModel& member,
                                                    const TeamGoalPlacePalette& palette) {
    // UpdatePlayerName reads this copy, so it has to be stored first.
    _playerData = member;
    _playerBackground->SetActive(member.IsPlayer);
    _medal->Initialize(member, palette);
    // The widget lays the cards out before it fills them, so the width is already that of the
    // slot.
    _score->MaxWidth = GetRectangle()->Size().x;
    _score->SetText(event.Texts().Amount(member.JewelsFound));
    UpdatePlayerName(event);
    for (const auto& text : {_name, _score->Label}) text->SetColor(member.IsPlayer ? _playerTextColor : _textColor);
}

// Team-mates have Latin names in every language, and so a font of their own.
void TeamGoalEventScreenLeaderboardWidgetItem::UpdatePlayerName(TeamGoalEvent& event) {
    ui::PrepareFont(*_name);
    // The font is kept on the first call, before it can be replaced by the one for names. A card
    // that later shows the player needs it back.
    if (!_fontOfLanguage) _fontOfLanguage = _name->GetFont();
    const auto& fontOfNames = event.TeamGoal().Settings().MediumFont;
    // The player's own card has a translated text, and so keeps the font of the language. The
    // others fall back to it if no font for names is set.
    _name->SetFont(_playerData.IsPlayer || !fontOfNames ? _fontOfLanguage : fontOfNames);
    _name->SetText(_playerData.IsPlayer ? event.Texts().Own("me") : _playerData.Name);
}

}  // namespace vellicor::teamgoal
