/*
 * Declares the components that show one team member on the leaderboard: a card, and the medal that
 * the card refers to. Their nodes and options come from a template through Describe, while the
 * member arrives later through Init and Initialize. Both calls take the member's data and the
 * palette of medal colours, and the card's also takes the event. The card has a data model of its
 * own, which PlayerData hands out to whoever needs to know the member behind a card.
 */
#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "liveops/events/teamgoal/TeamGoalEvent.h"
#include "liveops/events/teamgoal/screen/TeamGoalEventScreenScriptableData.h"
#include "ui/controls/TextPill.h"

namespace vellicor::teamgoal {

// The place of a member of the team, on a medal in that place's colours.
class TeamGoalEventScreenFieldMedal : public Component {
public:
    static void Describe(auto& fields) {
        using Self = TeamGoalEventScreenFieldMedal;
        fields.template Class<Self, Component>();
        fields("back", &Self::_medalBack);
        fields("top", &Self::_medalTop);
        fields("text", &Self::_text);
        fields("hideMedalsForEmptyScore", &Self::_hideMedalsForEmptyScore);
    }

    void Initialize(const TeamGoalEventPlayerDataModel& member, const TeamGoalPlacePalette& palette);

private:
    Ref<Image> _medalBack, _medalTop;
    Ref<Text> _text;
    bool _hideMedalsForEmptyScore = false;
};

// The card of one member on the leaderboard: medal, name and jewels.
class TeamGoalEventScreenLeaderboardWidgetItem : public Component {
public:
    static void Describe(auto& fields) {
        using Self = TeamGoalEventScreenLeaderboardWidgetItem;
        fields.template Class<Self, Component>();
        fields("group", &Self::Group);
        fields("medal", &Self::_medal);
        fields("playerBackground", &Self::_playerBackground);
        fields("name", &Self::_name);
        fields("score", &Self::_score);
        fields("textColor", &Self::_textColor);
        fields("playerTextColor", &Self::_playerTextColor);
    }

    Ref<CanvasGroup> Group;

    void Init(TeamGoalEvent& event, const TeamGoalEventPlayerDataModel& member, const TeamGoalPlacePalette& palette);
    // The reference points into this card, so copy the data if it has to outlive the card.
    const TeamGoalEventPlayerDataModel& PlayerData() const { return _playerData; }

private:
    void UpdatePlayerName(TeamGoalEvent& event);

    Ref<TeamGoalEventScreenFieldMedal> _medal;
    Ref<Node> _playerBackground;
    Ref<Text> _name;
    Ref<ui::TextPill> _score;  // it keeps the icon and the number centred together
    Color _textColor = Black, _playerTextColor = White;

    // An object of the card's own, default-built until a member is assigned to it.
    TeamGoalEventPlayerDataModel _playerData;
    // Shared ownership keeps the font alive for as long as the card holds it.
    std::shared_ptr<Font> _fontOfLanguage;
};

}  // namespace vellicor::teamgoal
