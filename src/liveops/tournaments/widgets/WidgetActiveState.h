#pragma once

#include "liveops/tournaments/widgets/WidgetStates.h"
#include "ui/controls/TextPill.h"

namespace vellicor::tournaments {

// A pill that says how many places the player has won or lost.
class WidgetPositionIndicator : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<WidgetPositionIndicator, Component>();
        fields("background", &WidgetPositionIndicator::_background);
        fields("delta", &WidgetPositionIndicator::_delta);
        fields("up", &WidgetPositionIndicator::_up);
        fields("down", &WidgetPositionIndicator::_down);
    }

    void SetDelta(int delta);  // positive is upwards; 0 hides it

private:
    Ref<Image> _background;
    Ref<ui::TextPill> _delta;
    Ref<Node> _up, _down;
};

// Two rows: the player's place on each of two leaderboards, or the place and the score on a single one.
class WidgetActiveStateMainContent : public Component {
public:
    struct Row {
        static void Describe(auto& fields) {
            fields.template Class<Row>();
            fields("name", &Row::Name);
            fields("value", &Row::Value);
            fields("indicator", &Row::Indicator);
            fields("icon", &Row::Icon);
        }
        Ref<Text> Name;
        Ref<ui::TextPill> Value;
        Ref<WidgetPositionIndicator> Indicator;
        Ref<Image> Icon;  // only the second row has one, for the score
    };

    static void Describe(auto& fields) {
        using Self = WidgetActiveStateMainContent;
        fields.template Class<Self, Component>();
        fields("height", &Self::_height);
        fields("row1", &Self::_row1);
        fields("row2", &Self::_row2);
    }

    // Each change of place is shown once. The maintenance leaderboards stand in for those that the server can't send.
    void UpdateState(TournamentEvent& tournament, bool showMaintenanceLeaderboards);
    float GetHeight() const { return _height; }

private:
    struct Standing {
        int Rank = 0, Delta = 0;
    };

    static void ShowRow(const Row& row, const std::string& nameKey, const std::string& value, int delta);
    static void ShowPlace(const Row& row, const std::string& nameKey, Standing standing);
    void ShowTwoBoards(Standing total, Standing best);
    void ShowOneBoard(bool isTotal, Standing standing, int64_t score);

    float _height = 88;
    Row _row1, _row2;
};

// The player's standing, and below it a notice while the server is under maintenance.
class WidgetActiveState : public TournamentsWidgetState {
public:
    static void Describe(auto& fields) {
        fields.template Class<WidgetActiveState, TournamentsWidgetState>();
        fields("mainContent", &WidgetActiveState::_mainContent);
        fields("maintenanceContent", &WidgetActiveState::_maintenanceContent);
        fields("emptySpaceBetweenContents", &WidgetActiveState::_emptySpaceBetweenContents);
    }

    TournamentsWidgetStateId Id() const override { return TournamentsWidgetStateId::Active; }
    void UpdateState(TournamentEvent& tournament) override;
    void UpdateButton() override;
    float UpdateLayout() override;

private:
    Ref<WidgetActiveStateMainContent> _mainContent;
    Ref<WidgetMessage> _maintenanceContent;
    float _emptySpaceBetweenContents = 8;
    bool _showsMaintenance = false;
};

}  // namespace vellicor::tournaments
