#pragma once

#include <gmock/gmock.h>

#include <list>

#include "liveops/events/core/HostServices.h"
#include "liveops/events/kit/TimedController.h"
#include "tests/liveops/events/ReportValues.h"
#include "tests/liveops/events/kit/SampleTypes.h"
#include "tests/support/CountedGate.h"
#include "tests/support/Game.h"

namespace vellicor::events {

// A gradual launch whose banner shows from two won levels on, and which unlocks at five.
struct SampleGate : tests::CountedGate {
    SampleGate() : CountedGate(0, 5, 2) {}
};

// The game as a sample type sees it, and all that the type has asked of it.
struct SampleHost : IEventsAdapterLevels, engagement::IGradualController {
    uint32_t WonLevels = 0;
    int Segment = 0;
    std::shared_ptr<SampleGate> Gate;  // without one there is no gradual launch

    // These steer the hooks of the type's events.
    bool IsComplete = false, CanShowLocked = true, LaunchesWithBanner = false;
    bool FailsToTakeBalance = false;
    FinishReason TimeoutReason = FinishReason::Timeout;
    std::function<void(TimedEvent&)> BeforeFinish;

    std::string Log;  // "banner+", "offer", "close-Screen", … with spaces between
    Action ClosePopup;

    void Note(const std::string& word) { Log += (Log.empty() ? "" : " ") + word; }
    std::string TakeLog() { return std::exchange(Log, {}); }

    uint32_t CompletedLevelsCount() override { return WonLevels; }
    int GetSegment() override { return 0; }
    int GetSegmentationParameter(uint32_t) override { return Segment; }
    uint32_t GetActiveVariant(uint32_t) override { return 0; }
    void RequestLevelStart(const EventPlayRequest& request) override { Note("level"); }
    bool IsControllerActive() const override { return Gate != nullptr; }
    Ref<engagement::IGradualPersonalController> TryGetGradualPersonalController(uint32_t, uint32_t) override {
        return Gate;
    }
};

// Runs sample types on the real framework. A type gets its configuration from the test, and its packages from the
// content server. The first three need a file "ok"; the levels need "balance0", or whatever the segment is.
class KitTest : public testing::Test {
protected:
    static constexpr uint32_t Day = 24 * 3600, Id = 7;
    static inline const DateTime Monday{2026, 3, 9};

    KitTest();
    ~KitTest() override;

    // Begins anew on Monday noon, with a type that has never run. Returns whether it asks for a fresh configuration.
    bool Install(TimedTypeInfo type);
    bool Restart();  // the type, as the next start of the game would; the events are not configured yet
    void Close() { Controller.reset(); }

    // An event of seven days from Monday on.
    MasterConfigEvent Config(uint32_t id = Id);
    MasterConfigEventPackage Package(EventPackageType type, const Words& files);
    MasterConfigEventPackage Serve(EventPackageType type, storage::ByteView content);
    void Configure(std::vector<MasterConfigEvent> configs);  // and waits for their downloads
    void Reconfigure() { Configure(_configs); }
    // Installs the type and launches an event; the host's log and the reports are empty afterwards.
    std::shared_ptr<TimedEvent> Launch(TimedTypeInfo type, const Action& prepare = {});
    void SetDay(double daysSinceMonday);
    // Plays a scene once for each of cards, race, moves, team and map, and returns what it says of them.
    Words ForEachType(const std::function<std::string(TimedTypeInfo)>& scene);

    std::shared_ptr<TimedEvent> Current(uint32_t id = Id) const { return Controller->Processor().GetEvent(id); }
    std::string Standing(uint32_t id = Id) const;  // by its record: "Cached Active", "Finished Timeout", …
    bool HasFile(const std::string& path) const;
    int DownloadedCount(const MasterConfigEvent& config) const;
    Words Reports(const std::string& prefix, const Words& parameters) {
        return TakeReportValues(Sent, Type->Type.Name, prefix, parameters);
    }

    tests::GamePlayer Player{{.Scenario = "five-pictures", .Scale = 0.25f}};
    tests::SentEvents Sent{Player};
    std::shared_ptr<SampleHost> Host;
    TimedTypeInfo* Type = nullptr;  // a change holds from the next Restart
    KitSetup Setup;
    std::shared_ptr<TimedController> Controller;

private:
    std::list<TimedTypeInfo> _types;
    std::vector<MasterConfigEvent> _configs;
    std::shared_ptr<SubControllerClient> _client;
    std::shared_ptr<SubControllerStartConditions> _conditions;
    uint32_t _packageCount = 0;
};

}  // namespace vellicor::events
