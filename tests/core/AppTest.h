/*
 * Gives tests an application whose frames, time and log they control. The fixture builds a
 * headless one, and Frame moves the clock before it runs a frame, so that the frame sees the new
 * time. What the application logs is collected in a list that tests can read and clear.
 */
#pragma once

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/DateTime.h"
#include "engine/Log.h"
#include "engine/Scenes.h"

namespace vellicor::core {

// A running application whose clock moves only with its frames.
struct AppTest : ::testing::Test {
    // Frame advances Now alone; Utc stands still until a test changes it. Local time is two hours
    // ahead, whatever the machine's zone.
    struct Time : ClockSource {
        double Now = 0;
        DateTime Utc{2024, 7, 3, 12};
        double Seconds() override { return Now; }
        int64_t UtcTicks() override { return Utc.Ticks(); }
        int64_t LocalOffsetTicks(int64_t) override { return 2 * TimeSpan::TicksPerHour; }
    };
    struct Line {
        std::string Text;
        LogKind Kind;
    };

    // The order of these three members matters: Make, called to initialize app, needs time, and
    // its log listener writes to logged, which must be built before app and destroyed after it.
    std::shared_ptr<Time> time = std::make_shared<Time>();
    std::vector<Line> logged;
    std::unique_ptr<Application> app = Make({});

    // Headless, Time and Seed override the caller's values; the other options pass through. A test
    // that replaces app thus keeps the same clock and log list.
    std::unique_ptr<Application> Make(ApplicationOptions options) {
        options.Headless = true;
        options.Time = time;
        options.Seed = 1;
        auto made = std::make_unique<Application>(std::move(options));
        made->GetLog().SetQuiet(true);
        made->GetLog().Listen(
            [this](const std::string& text, const std::string&, LogKind kind) { logged.push_back({text, kind}); });
        return made;
    }
    void Frame(double seconds = 0.01) {
        time->Now += seconds;
        app->Frame();
    }
    Node* Root() { return app->GetScenes().Root(); }
};

}  // namespace vellicor::core
