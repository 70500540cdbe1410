/*
 * Describes the holiday preparation event as data: config checks, reminders, deeplink, awards,
 * asset names and rules for its lifetime. PreparationType() assembles the record on its first call
 * and returns the same constant object from then on; the functions before it are steps of that
 * assembly. PreparationEventType() starts from what events::LastingEventType gives and then
 * overwrites single fields, so its assignments must come after that call.
 */
#include "liveops/events/preparation/EventPreparationController.h"

namespace vellicor::preparation {

namespace {

using events::EventPackageType;

// Three rules concern the config as a whole, and the loop adds one for each package type that the
// event needs.
events::ConfigRules PreparationConfigRules() {
    using enum events::ConfigNeed;
    const auto need = [](events::ConfigNeed what, const char* message) {
        return events::ConfigRule{what, "MasterConfigEvent", message, {}, events::ExceptionReason::no_data};
    };
    events::ConfigRules config{{need(SpecificData, "Specific config data is null or empty. EventId: {0}"),
                                need(Packages, "Packages are null. EventId: {0}"),
                                need(Awards, "Awards are null. EventId: {0}")}};
    for (EventPackageType type : {EventPackageType::Banner, EventPackageType::Resources, EventPackageType::Levels}) {
        // The type's name is joined into the text here, while {0} stays in it as a placeholder for
        // the event id. If EnumName gives "Banner", the message is "event_id:{0} package:Banner -
        // package is null" and the last field is "package_Banner".
        config.Rules.push_back({Package, "MasterConfigEventPackage",
                                "event_id:{0} package:" + EnumName(type) + " - package is null", type,
                                events::ExceptionReason::no_data, "package_" + EnumName(type)});
    }
    return config;
}

// The id goes into the first string only, and the key into the title and the body: "start" with
// "1day" gives "holiday_notiffication_start_" and "um_holiday_notiffication_1day_title".
events::ReminderRow HolidayReminder(events::ReminderKind kind, const std::string& id, const std::string& key) {
    return {kind, "holiday_notiffication_" + id + "_", "um_holiday_notiffication_" + key + "_title",
            "um_holiday_notiffication_" + key + "_body"};
}

events::EventTypeInfo PreparationEventType() {
    using enum events::ReminderKind;
    events::EventTypeInfo type =
        events::LastingEventType(events::EventTypeIds::PreparationForHolidayId, "holiday", "2.12.6", "2.8.0");
    type.ModuleDirectory = "com.talvenor.event.preparation";
    type.EnableKey = "events_preparation_enabled";
    type.Config = PreparationConfigRules();
    type.Counts = events::FinishedCount::AllOnly;
    // Gradual is reached through "->", so LastingEventType must have filled it before this line.
    type.Gradual->UnlockResetsBannerReport = true;
    type.OwnLevels.NumPrefix = "pfh_";
    type.Reminders.TimeOfDay = TimeSpan(17, 58, 0);
    type.Reminders.Rows = {HolidayReminder(Start, "start", "1day"), HolidayReminder(LastDay, "1dayleft", "1left"),
                           HolidayReminder(SecondDay, "day_2", "2day"),
                           HolidayReminder(ThreeDaysLeft, "3daysleft", "3left"),
                           HolidayReminder(FiveDaysLeft, "5daysleft", "5left")};
    type.Deeplink.Target = "preparation";
    type.Deeplink.NeedsTimeLeft = true;
    type.Awards = events::AwardPick::LowestValue;
    type.Texts.Prefix = "um_holiday_";
    type.Texts.LockedWidgetMask = "widget_description";
    type.Sounds = events::SoundMarker::EventAndPart;
    return type;
}

}  // namespace

const events::LastingTypeInfo& PreparationType() {
    // A local static is built once, even if several threads call at the same time, and callers may
    // keep the reference. Designated initializers must stay in the order in which LastingTypeInfo
    // declares its members.
    static const events::LastingTypeInfo info{
        .Type = PreparationEventType(),
        .Bits = events::LastingFlagBits::Of<PreparationEventFlags>(),
        .Life = {.NewDurationMovesCompleted = true, .OutlastsLastSecond = true, .IsListedOnlyWhenLoaded = true},
        .Chain = {.ColdUpdates = {EventPackageType::Banner, EventPackageType::Resources}, .SwapsLevelsAtOnce = true},
        .Content = {.Banner = {EventPreparationBannerData::AssetName, ClassOf<EventPreparationBannerData>},
                    .Resources = {EventPreparationData::AssetName, ClassOf<EventPreparationData>},
                    .Texts = "EventPreparation_LocalizationFiles",
                    .Themes = "EventPreparation_ThemesProvider",
                    .Sounds = "EventPreparation_SoundEngineSettingsScriptable",
                    .BannerFaults = "EventPreparationUiBanner",
                    .ReportsAllMissing = false},
        .BannerPlacement = "banner"};
    return info;
}

}  // namespace vellicor::preparation
