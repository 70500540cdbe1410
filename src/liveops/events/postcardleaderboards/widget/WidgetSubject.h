#pragma once

#include "liveops/events/postcardleaderboards/ui/RaceLooks.h"
#include "ui/cards/JexoWidgetData.h"

namespace vellicor::postcardleaderboards {

enum class WidgetPlacement { win, eventscreen };  // analytics sends the names

enum class WidgetState { None, NotStartedState, NoInternetState, ConnectionState, GeneralState, FinishedState };

// Whose leaderboard a widget shows, and where.
struct WidgetSubject {
    RaceLooks Looks;
    std::shared_ptr<const PostcardsLeaderboardsWidgetSettingsScriptable> Settings;
    uint32_t Stage = 0;
    WidgetPlacement Placement = WidgetPlacement::win;
    bool IsFromWinScreen = false;
    bool HasThemedButton = false;  // otherwise the button has the game's colours

    PostcardsLeaderboardsEvent& Ev() const { return *Looks.Ev; }
    bool IsOnMaintenance() const;
    // On the win screen, a note takes the place of the button during a maintenance.
    bool ShowsMaintenanceNote() const { return Placement == WidgetPlacement::win && IsOnMaintenance(); }
};

struct PostcardsLeaderboardsWidgetContentData : ui::cards::JexoAbstractWidgetContentData {
    explicit PostcardsLeaderboardsWidgetContentData(WidgetSubject subject)
        : JexoAbstractWidgetContentData(subject.Ev().GetJexoId()), Subject(std::move(subject)) {}

    WidgetSubject Subject;
};

struct PostcardsLeaderboardsWidgetData : ui::cards::JexoBaseWidgetData {
    explicit PostcardsLeaderboardsWidgetData(WidgetSubject subject);

    WidgetSubject Subject;
};

}  // namespace vellicor::postcardleaderboards
