/*
 * Drives a headless application by hand for engine tests. Frame moves the stepped time first and
 * then runs one application frame, so the clock stands still between frames. Make wires the
 * options, the fixed seed and a log listener that fills a vector, and a test can call it again to
 * replace the application it has reset.
 */
#pragma once

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/drawing/Renderer.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/SteppedTime.h"

namespace vellicor::engine {

// A running application whose clock moves only with its frames.
struct AppTest : ::testing::Test {
    struct Line {
        std::string Text;
        LogKind Kind;
    };

    std::shared_ptr<tests::SteppedTime> time =
        std::make_shared<tests::SteppedTime>(DateTime(2024, 7, 3, 14), TimeSpan(2, 0, 0));
    std::vector<Line> logged;
    // Stays below time and logged: Make hands out the one and its listener writes to the other, so
    // both must exist before the application and outlive it.
    std::unique_ptr<Application> app = Make({});

    std::unique_ptr<Application> Make(ApplicationOptions options) {
        options.Headless = true;
        options.Time = time;
        options.Seed = 1;
        auto made = std::make_unique<Application>(std::move(options));
        made->GetRenderer().SetPaused(true);
        made->GetLog().SetQuiet(true);
        made->GetLog().Listen([this](const std::string& text, const std::string&, LogKind kind) {
            logged.push_back({text, kind});
        });
        return made;
    }
    void Frame(double seconds = 0.01) {
        time->Pass(seconds);
        app->Frame();
    }
    Node* Root() { return app->GetScenes().Root(); }
};

}  // namespace vellicor::engine
