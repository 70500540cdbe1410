/*
 * Describes the story book to the kit that runs lasting events: its names, config rules,
 * reminders, texts, package classes and balance behaviour. BookStoryEventType starts from the
 * common description of a lasting event and overrides what differs, using two small helpers for
 * the repeated rows. BookStoryType wraps the result together with the settings that only lasting
 * events have, and hands out the same object on each call.
 */
#include "liveops/events/bookstory/EventsBookStoryController.h"

namespace vellicor::bookstory {

namespace {

using events::EventPackageType;

events::ConfigRule NeedBookPackage(EventPackageType type, const char* subject, const char* message) {
    return {events::ConfigNeed::Package, subject, message, type, events::ExceptionReason::no_data,
            "package_" + EnumName(type)};
}

// The id and the text key name the same day in different words. For LastDay the id is
// storybook_notiffication_1dayleft_ and the texts are um_book_notiffication_1l_title and
// um_book_notiffication_1l_body.
events::ReminderRow BookReminder(events::ReminderKind kind, const std::string& id, const std::string& key) {
    return {kind, "storybook_notiffication_" + id + "_", "um_book_notiffication_" + key + "_title",
            "um_book_notiffication_" + key + "_body"};
}

events::EventTypeInfo BookStoryEventType() {
    using enum events::ReminderKind;
    // The common description comes first, since the assignments below replace parts of it and
    // would otherwise be lost.
    events::EventTypeInfo type =
        events::LastingEventType(events::EventTypeIds::StoryBookId, "book", "1.14.7", "1.12.0");
    type.ModuleDirectory = "com.talvenor.events.bookstory";
    type.EnableKey = "events_book_story_enabled";
    type.Config.Rules = {
        NeedBookPackage(EventPackageType::Banner, "EventsBookStoryBannerData", "event_id:{0}: package is null"),
        NeedBookPackage(EventPackageType::Resources, "EventsBookStoryData", "event_id:{0} - package is null"),
        NeedBookPackage(EventPackageType::Levels, "balance", "event_id:{0} - package is null")};
    type.OwnLevels = {"storybook", "storybook_"};
    type.Reminders.TimeOfDay = TimeSpan(18, 28, 0);
    type.Reminders.Rows = {BookReminder(Start, "start", "1d"), BookReminder(LastDay, "1dayleft", "1l"),
                           BookReminder(SecondDay, "day_2", "2d"), BookReminder(ThreeDaysLeft, "3daysleft", "3l"),
                           BookReminder(FiveDaysLeft, "5daysleft", "5l")};
    type.Deeplink.Target = "storybook";
    type.Awards = events::AwardPick::All;
    type.Texts.Prefix = "um_book_";
    type.Sounds = events::SoundMarker::None;
    return type;
}

}  // namespace

const events::LastingTypeInfo& BookStoryType() {
    // As a static inside the function it is built on the first call, so the static initialisation
    // of another source file cannot read it too early.
    static const events::LastingTypeInfo info{
        .Type = BookStoryEventType(),
        .Bits = events::LastingFlagBits::Of<BookStoryEventDataFlags>(),
        .Life = {.OffersBannerWhenOver = true, .KeepsProgress = true},
        .Chain = {.ColdUpdates = {EventPackageType::Resources}, .RestartsWithEachConfig = true},
        .Content = {.Banner = {EventsBookStoryBannerData::AssetName, ClassOf<EventsBookStoryBannerData>},
                    .Resources = {EventsBookStoryData::AssetName, ClassOf<EventsBookStoryData>},
                    .Texts = "EventsBookStoryLocalizationFiles",
                    .Themes = "EventsBookStoryThemesProvider"},
        .Balance = {.FallsBackToFirstBalance = true, .IndexWord = "balanceIndex"},
        .BannerPlacement = "g_event_banner_active"};
    return info;
}

}  // namespace vellicor::bookstory
