#pragma once

#include <string>
#include <vector>

#include "liveops/events/kit/EventTypeInfo.h"

namespace vellicor::events {

// The bits among the flags of an event's progress record that the kit reads.
struct LastingFlagBits {
    uint64_t PromoPopupShown = 0, WidgetShown = 0;
    uint64_t GradualConditionsPassed = 0, GradualAnimationShown = 0, GradualBannerAnimationShown = 0;

    template <class Flags>
    static LastingFlagBits Of() {
        return {uint64_t(Flags::IsPromoPopupShown), uint64_t(Flags::IsWidgetShown),
                uint64_t(Flags::GradualConditionsPassed), uint64_t(Flags::GradualAnimationShown),
                uint64_t(Flags::GradualBannerAnimationShown)};
    }
};

struct LastingLifeRules {
    bool NewDurationMovesCompleted = false;  // otherwise only an active event takes a new duration
    bool OffersBannerWhenOver = false;       // on being completed or finished
    bool OutlastsLastSecond = false;         // it counts as finished for good only after the two days, not at their end
    bool KeepsProgress = false;              // its record, once it is fully finished
    bool IsListedOnlyWhenLoaded = false;     // among the playable events; otherwise a valid balance is enough
};

struct ChainRules {
    std::vector<EventPackageType> ColdUpdates;  // another version of these that is in place stays until the next start
    bool SwapsLevelsAtOnce = false;             // if the configuration names another package of levels
    bool RestartsWithEachConfig = false;        // otherwise only for a new event, and when the player asks
};

// The names by which a type finds its way into its bundles.
struct ContentRules {
    struct Entry {
        std::string Name;
        const ClassInfo& (*Class)() = nullptr;
    };

    Entry Banner;     // a LastingBannerData
    Entry Resources;  // a LastingResourcesData
    std::string Texts, Themes;
    std::string Sounds;             // is empty if the events bring none
    std::string BannerFaults;       // the subject of one report of all that a banner lacks; empty if there is none
    bool ReportsAllMissing = true;  // of the assets that the resources list; otherwise only the first
};

struct BalanceRules {
    bool FallsBackToFirstBalance = false;  // for a missing segment; otherwise to segment 0 of the same balance
    std::string IndexWord = "variant";     // what the reports about a broken segment call the balance's index
};

// The description of a type whose events are LastingEvents.
struct LastingTypeInfo {
    EventTypeInfo Type;
    LastingFlagBits Bits;
    LastingLifeRules Life;
    ChainRules Chain;
    ContentRules Content;
    BalanceRules Balance;
    std::string BannerPlacement;  // of the screen and the alerts that a tap on the banner opens
};

// Returns what the descriptions of all lasting types have in common.
EventTypeInfo LastingEventType(uint32_t id, std::string name, std::string version, std::string oldestCompatible);

}  // namespace vellicor::events
