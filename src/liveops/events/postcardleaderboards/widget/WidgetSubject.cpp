/*
 * Fills the data of a race's widget from its subject: the dates, the end of the timer and the
 * colours of the button. The maintenance state is asked of the event's type at each call and isn't
 * stored.
 */
#include "liveops/events/postcardleaderboards/widget/WidgetSubject.h"

#include "core/extensions/DateTimeExtensions.h"
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsController.h"

namespace vellicor::postcardleaderboards {

bool WidgetSubject::IsOnMaintenance() const {
    return Ev().Type().MaintenanceController().IsOnMaintenance();
}

PostcardsLeaderboardsWidgetData::PostcardsLeaderboardsWidgetData(WidgetSubject subject)
    : JexoBaseWidgetData(subject.Ev().GetJexoId(), {}), Subject(std::move(subject)) {
    const PostcardsLeaderboardsEvent& race = Subject.Ev();
    AdditionalData = {race.StartDate(), race.Duration(), ui::cards::WidgetSelectionHelper::WidgetType::Progress};
    AnalyticsData = std::make_shared<ui::cards::JexoWidgetAnalyticsData>();
    TimerData = std::make_shared<ui::cards::JexoWidgetTimerData>();
    TimerData->EndDate = FromUnixTimestamp(race.FinishDate());
    ButtonData = std::make_shared<ui::cards::JexoWidgetButtonData>();
    // The lambda copies the looks, so it doesn't need this object to stay alive.
    ButtonData->Ui = {Subject.HasThemedButton, [looks = Subject.Looks] {
                          return std::pair(looks.ColorOf("screen_button_bg"), looks.ColorOf("screen_button_text"));
                      }};
}

}  // namespace vellicor::postcardleaderboards
