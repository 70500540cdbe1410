/*
 * Reports a shown card to its module and assembles the standard card's record.
 */
#include "ui/cards/JexoWidgetData.h"

namespace vellicor::ui::cards {

// The callback receives the whole record, id and position included. Without analytics data or a
// callback nothing happens.
void JexoAbstractWidgetControllerData::ReportShown() {
    if (AnalyticsData && AnalyticsData->WidgetShow) AnalyticsData->WidgetShow(*this);
}

// The analytics data goes to the base, whose AdditionalData keeps its defaults here.
JexoBaseWidgetData::JexoBaseWidgetData(core::JexoId id, JexoWidgetContentDataPair contentData,
                                       std::shared_ptr<JexoWidgetTimerData> timerData,
                                       std::shared_ptr<JexoWidgetButtonData> buttonData,
                                       std::shared_ptr<JexoWidgetAnalyticsData> analyticsData,
                                       std::shared_ptr<JexoBadgeData> badgeData)
    : JexoAbstractWidgetControllerData(id, std::move(analyticsData)),
      ContentData(std::move(contentData)),
      TimerData(std::move(timerData)),
      ButtonData(std::move(buttonData)),
      BadgeData(std::move(badgeData)) {}

}  // namespace vellicor::ui::cards
