/*
 * Builds and sends the world map's reports on tickets gained, tickets spent and a changed segment.
 * The two ticket reports start from the same helper, which sets the event's id, type and segment
 * and the amount, and then add their own parameters. The segment report belongs to no single event
 * and is built separately.
 */
#include "liveops/events/worldmap/WorldMapAnalytics.h"

#include <fmt/format.h>

#include "liveops/events/worldmap/WorldMapEvent.h"

namespace vellicor::worldmap::Analytics {

namespace {

// The report comes back unsent, so the caller has to finish it with Send.
platform::TalvenorAnalytics& TicketsReport(const char* name, const WorldMapEvent& event, uint32_t value) {
    return platform::TalvenorAnalytics::Create(name)
        .AddParam("uid", event.EventId())
        .AddParam("lo_type", event.Info().Name)
        .AddParam("segment_id", event.Segment())
        .AddParam("value", value);
}

}  // namespace

void CurrencyGot(const WorldMapEvent& event, uint32_t value, const events::IncomeSource& source) {
    // The win screen names the game mode as the source of a boost, which the world map doesn't tell apart.
    const bool isBoost = !source.Boosters.empty();
    // The balance is read during this call, so the caller's order decides whether it already
    // includes the value.
    auto& report = TicketsReport("lo_currency_got", event, value)
                       .AddParam("source", isBoost ? EnumName(TicketSource::game_finish) : source.Source)
                       .AddParam("currency_count", event.Wallet().Balance())
                       .AddParam("module_ver", event.Info().Version);
    if (isBoost) report.AddParam("boosters", source.Boosters);
    report.Send();
}

// The destination joins the event type's name and the level number, so level 12 ends in "_12".
void CurrencySpent(const WorldMapEvent& event, uint32_t value, const std::string& levelId, uint32_t levelNum) {
    TicketsReport("lo_currency_spent", event, value)
        .AddParam("level_id", levelId)
        .AddParam("destination", fmt::format("{}_{}", event.Info().Name, levelNum))
        .AddParam("currency_count", event.Wallet().Balance())
        .AddParam("module_ver", event.Info().Version)
        .Send();
}

void SegmentChanged(uint32_t segment) {
    platform::TalvenorAnalytics::Create("g_segment_change")
        .AddParam("new_value", std::to_string(segment))
        .AddParam("name", std::string("World Map"))
        .Send();
}

}  // namespace vellicor::worldmap::Analytics
