#pragma once

#include <cstdint>

#include "devtools/screenshots/ScreenCasterBase.h"
#include "liveops/events/core/EventPlayRequest.h"

namespace vellicor::ui {
class IWindowController;
}

// The casters of the live modules prepare the game, but the modules describe no screens for them, so their runs end
// with an empty archive. The tours of tests/tours show those screens.
namespace vellicor::devtools {

class EventScreenCaster : public ScreenCasterBase {
public:
    // Skipped elements are left out at once, so they are neither shown nor hidden.
    static Actions InstructionToActions(IterationContext& context, const IterationDescription& instruction);

protected:
    void OnInitialize() override;
    Actions CreateIterationActions(IterationContext&) override { return {}; }
};

class WaterSortScreenCaster : public EventScreenCaster {};

class TeamGoalScreenCaster : public EventScreenCaster {
public:
    // Makes a rewarded popup try for an advert by itself.
    static void OnWindowOpen(ui::IWindowController* windowController);
};

class PostcardLeaderboardScreenCaster : public EventScreenCaster {
public:
    // Returns a request for the event's very first level. Throws if its balance can't be read.
    static events::EventPlayRequest CreateSomePlayRequest(uint32_t eventId);
};

class WorldMapScreenCaster : public ScreenCasterBase {
public:
    // Every element is shown, and only then asked whether it is skipped.
    static Actions InstructionToActions(IterationContext& context, const IterationDescription& instruction);

protected:
    Actions CreateIterationActions(IterationContext& context) override;
};

// Throws at its start unless the goals' secret levels have arrived.
class TodayGoalsScreenCaster : public ScreenCasterBase {
protected:
    void OnInitialize() override;
    Actions CreateIterationActions(IterationContext&) override { return {}; }
};

// Takes a picture of each entry that the tournaments offer.
class TournamentsScreenCaster : public ScreenCasterBase {
protected:
    Actions CreateIterationActions(IterationContext& context) override;
};

}  // namespace vellicor::devtools
