#pragma once

#include <string>

#include "liveops/events/core/EventsCoreAnalytics.h"

namespace vellicor::events {

class KitEvent;

// The reports to which a type may add parameters of its own.
enum class ReportKind { Start, Finish, RewardClaim, Banner, Screen, Alert, LockedPopup, Onboarding, Deeplink, Level };

// The analytics of one event: the framework's senders, with the event's identity, segment and additions filled in.
class EventReporter {
public:
    using Word = const AnalyticsWord&;
    using Args = platform::EventArgs;

    explicit EventReporter(KitEvent& event);

    const AnalyticsEventMeta& Meta() const { return _meta; }
    uint32_t SecondsSinceStart() const;

    void State(Word state, const std::string& message = {}) const;
    void Start() const;
    void Finish(Word reason) const;
    void StageFinish(uint32_t stage) const;
    void RewardClaim(const EventsCoreAnalytics::Claimed& claimed) const;
    void Onboarding(const std::string& step, uint16_t totalSteps) const;
    void Deeplink(const std::string& url, bool isOpened) const;

    void BannerClick(const std::string& bannerType = {}) const;
    void Screen(Word type, Word placement) const;
    void ScreenAction(Word type, Word action) const;
    // The parameters of widgets differ from type to type, so the caller gives them all.
    void WidgetShow(const Args& widget) const { EventsCoreAnalytics::WidgetShow(_meta, widget); }
    void WidgetAction(Word action, const Args& widget) const {
        EventsCoreAnalytics::WidgetAction(_meta, action, widget);
    }

    // Of the event's own levels. A type that adds more than its usual parameters gives all of them.
    void LevelStart(const EventPlayRequest& request, const std::optional<Args>& additions = {}) const;
    void LevelFinish(const EventPlayRequest& request, const EventLevelResult& result,
                     const std::optional<Args>& additions = {}) const;
    void LevelLose(const EventPlayRequest& request, const EventLevelResult& result,
                   const std::optional<Args>& additions = {}) const;

    // The first is for content that breaks a rule, the second for content that can't be read or used.
    void PackageInvalid(EventPackageType package, const std::string& message) const;
    void PackageException(EventPackageType package, ExceptionReason reason, const std::string& message) const;

    // The message of the "wait" state for an event that downloads three packages, one after the other.
    static std::string MissingDownloadsMessage(bool waitsForConditions, bool hasBanner, bool hasResources,
                                               bool hasLevels);

private:
    std::string PackageName(EventPackageType type) const;  // as in "levels_42"

    KitEvent& _event;
    AnalyticsEventMeta _meta;
};

}  // namespace vellicor::events
