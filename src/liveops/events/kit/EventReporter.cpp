/*
 * Sends the analytics of one event, adding to each report what the caller shouldn't have to
 * repeat. The identity is taken from the configuration once, at construction, while the segment,
 * the stage and the additions are asked of the event at each report and so follow its changes.
 * Reports about packages take two routes: broken rules go out as validation errors, unusable
 * content through the type's ReportFailure.
 */
#include "liveops/events/kit/EventReporter.h"

#include <fmt/format.h>

#include "liveops/events/core/common/EventsTimerBehaviour.h"
#include "liveops/events/kit/KitEvent.h"

namespace vellicor::events {

EventReporter::EventReporter(KitEvent& event)
    : _event(event), _meta(AnalyticsEventMeta::Of(*event.Config().Meta, event.Info().Name, event.Info().Version)) {}

uint32_t EventReporter::SecondsSinceStart() const {
    // Capping the start at the present gives 0 instead of a negative difference, which the
    // unsigned result can't hold. A start at 1000 gives 90 at 1090, and 0 at 940.
    return LocalNowUnix() - std::min(LocalNowUnix(), _event.StartDate());  // the clock may have been set back
}

void EventReporter::State(Word state, const std::string& message) const {
    // These additions come from the type's own function, which knows nothing of the single event;
    // the event's Additions are not asked.
    EventsCoreAnalytics::EventStateChanged(_meta, _event.Segment(), state, message, _event.Info().StateAdditions());
}

void EventReporter::Start() const {
    EventsCoreAnalytics::EventStart(_meta, _event.Segment(), _event.Additions(ReportKind::Start));
}

void EventReporter::Finish(Word reason) const {
    // The stage is asked for by the kind of report, so an event can give another one here than for
    // its levels.
    EventsCoreAnalytics::EventFinish(_meta, _event.Segment(), reason, _event.ReportedStage(ReportKind::Finish),
                                     _event.Additions(ReportKind::Finish));
}

void EventReporter::StageFinish(uint32_t stage) const {
    EventsCoreAnalytics::StageFinish(_meta, _event.Segment(), stage, SecondsSinceStart());
}

void EventReporter::RewardClaim(const EventsCoreAnalytics::Claimed& claimed) const {
    EventsCoreAnalytics::RewardClaim(_meta, _event.Segment(), SecondsSinceStart(), claimed,
                                     _event.Additions(ReportKind::RewardClaim));
}

void EventReporter::Onboarding(const std::string& step, uint16_t totalSteps) const {
    // Carries no segment, and neither does Deeplink; a type that needs it there has to put it
    // among its additions.
    EventsCoreAnalytics::Onboarding(_meta, step, totalSteps, _event.Additions(ReportKind::Onboarding));
}

void EventReporter::Deeplink(const std::string& url, bool isOpened) const {
    EventsCoreAnalytics::Deeplink(_meta, url, isOpened, _event.Additions(ReportKind::Deeplink));
}

void EventReporter::BannerClick(const std::string& bannerType) const {
    // The state is fixed as ready, whatever the event's own state is at the click.
    EventsCoreAnalytics::ClickBanner(_meta, _event.Segment(), EventShowState::ready, bannerType,
                                     _event.BannerClickAdditions());
}

void EventReporter::Screen(Word type, Word placement) const {
    EventsCoreAnalytics::Screen(_meta, _event.Segment(), type, placement, _event.ScreenShowAdditions());
}

void EventReporter::ScreenAction(Word type, Word action) const {
    EventsCoreAnalytics::ScreenAction(_meta, _event.Segment(), type, action, _event.Additions(ReportKind::Screen));
}

void EventReporter::LevelStart(const EventPlayRequest& request, const std::optional<Args>& additions) const {
    // Given additions replace the event's own and are not merged with them; even an empty set
    // does. The argument of value_or is evaluated in either case, so the event's Additions are
    // called even when their result is dropped.
    EventsCoreAnalytics::LevelStart(request, _meta, _event.Segment(), _event.ReportedStage(ReportKind::Level),
                                    additions.value_or(_event.Additions(ReportKind::Level)));
}

void EventReporter::LevelFinish(const EventPlayRequest& request, const EventLevelResult& result,
                                const std::optional<Args>& additions) const {
    // Additions follow the same rule as in LevelStart; boosters and time come from the result, not
    // from the event.
    EventsCoreAnalytics::LevelFinish(request, _meta, _event.Segment(), _event.ReportedStage(ReportKind::Level),
                                     result.Boosters, result.TimeSec,
                                     additions.value_or(_event.Additions(ReportKind::Level)));
}

void EventReporter::LevelLose(const EventPlayRequest& request, const EventLevelResult& result,
                              const std::optional<Args>& additions) const {
    EventsCoreAnalytics::LevelLose(request, _meta, _event.Segment(), _event.ReportedStage(ReportKind::Level),
                                   result.Boosters, result.TimeSec,
                                   additions.value_or(_event.Additions(ReportKind::Level)));
}

void EventReporter::PackageInvalid(EventPackageType package, const std::string& message) const {
    EventsCoreAnalytics::ValidationError(_meta, "package_" + PackageName(package), message);
}

void EventReporter::PackageException(EventPackageType package, ExceptionReason reason,
                                     const std::string& message) const {
    // For event 7 and package 42 of the kind Banner the subject is "ev_7_banner_42".
    _event.Info().ReportFailure("packages", reason, fmt::format("ev_{}_{}", _meta.EventId, PackageName(package)),
                                message);
}

std::string EventReporter::PackageName(EventPackageType type) const {
    std::string name = EnumName(type);
    // Lowers the first letter and leaves the rest of the enumerator's name as it is: Banner
    // becomes "banner".
    name[0] = static_cast<char>(std::tolower(name[0]));
    // If the event has no package of this kind, the id of a default one is used, so that the
    // report can still be sent.
    return fmt::format("{}_{}", name, _event.Package(type).value_or(MasterConfigEventPackage{}).PackageId);
}

// The words keep this fixed order. With the banner and the levels missing the message is
// "download_banner,download_levels"; with nothing missing it is empty.
std::string EventReporter::MissingDownloadsMessage(bool waitsForConditions, bool hasBanner, bool hasResources,
                                                   bool hasLevels) {
    std::vector<std::string_view> words;
    if (waitsForConditions) words.push_back("wait_condition");
    if (!hasBanner) words.push_back("download_banner");
    if (!hasResources) words.push_back("download_packs");
    if (!hasLevels) words.push_back("download_levels");
    return fmt::format("{}", fmt::join(words, ","));
}

}  // namespace vellicor::events
