/*
 * Builds random trees of tweens and sequences from a seed and plays them on a clock moved by hand.
 * Make draws the tree and hands every new tween to furnish, which each test sets to add its own
 * callbacks; Step then moves time and runs the tweens. One test plays each tree in one long frame
 * and in many short ones and compares what was told. The other lets callbacks kill, restart or
 * create tweens at random and checks that each tween is killed once.
 */
#include <gtest/gtest.h>

#include <map>
#include <random>

#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Hooks.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/tween/Sequence.h"
#include "engine/tween/Tweens.h"
#include "tests/support/SteppedTime.h"

// Timelines that nobody would think of.
namespace vellicor::engine {
namespace {

class RandomTimelines : public ::testing::Test {
protected:
    // Has to be declared before app, whose initializer takes it: members are initialized in the
    // order of declaration.
    std::shared_ptr<tests::SteppedTime> time = std::make_shared<tests::SteppedTime>();
    Application app{ApplicationOptions{.Headless = true, .Time = time}};
    std::mt19937 chance;
    int made = 0;
    // What every new tween gets, and what calls on the way do.
    std::function<void(Tween&, int name)> furnish;
    // Looked up when a callback runs, not when the tween is made, since the callbacks capture
    // this.
    std::function<void(int name)> call;
    std::map<int, float> values;

    // Gives 0 to count - 1, so count has to be at least 1. Where a flag is wanted, 0 stands for
    // false.
    int Pick(int count) { return std::uniform_int_distribution<int>(0, count - 1)(chance); }

    // The name is taken before any part is made, so a sequence has a lower number than its parts.
    // Its parts are furnished first, though, as furnish comes last. Depth falls by one per level
    // and at 0 a plain value tween ends the recursion.
    std::shared_ptr<Tween> Make(int depth) {
        int name = ++made;
        std::shared_ptr<Tween> tween;
        if (depth == 0 || Pick(3) == 0) {
            tween = Tween::ValueTo([=, this] { return values[name]; }, 1 + Pick(3), static_cast<float>(Pick(5)) * 0.1f,
                                   [=, this](float v) { values[name] = v; });
            tween->SetRelative(Pick(2))->SetEase(static_cast<Ease>(Pick(32)));
        } else {
            auto sequence = Sequence::Make();
            // Counts down to 0 inclusive, which gives one to six items.
            for (int i = Pick(6); i >= 0; --i) {
                switch (Pick(6)) {
                    case 0:
                        sequence->Append(Make(depth - 1));
                        break;
                    case 1:
                        sequence->Join(Make(depth - 1));
                        break;
                    case 2:
                        sequence->Insert(static_cast<float>(Pick(5)) * 0.1f, Make(depth - 1));
                        break;
                    case 3:
                        sequence->Prepend(Make(depth - 1));
                        break;
                    case 4:
                        sequence->AppendInterval(static_cast<float>(Pick(4)) * 0.1f);
                        break;
                    case 5:
                        sequence->AppendCallback([=, this] { call(name); });
                        break;
                }
            }
            tween = sequence;
        }
        tween->SetLoops(Pick(4), Pick(2) ? LoopKind::Restart : LoopKind::Incremental);
        tween->SetDelay(static_cast<float>(Pick(3)) * 0.05f);
        // Comes after the loops and the delay so that furnish can override them, as the second
        // test does with endless loops.
        furnish(*tween, name);
        return tween;
    }
    // Time has to pass before the clock begins its frame, and that before the tweens run, or they
    // would not see this step's time.
    void Step(double seconds) {
        time->Pass(seconds);
        app.GetClock().BeginFrame();
        app.GetTweens().Run();
    }
};

TEST_F(RandomTimelines, TellTheSameInFramesOfAnyLength) {
    std::string told;
    call = [&](int name) { told += std::to_string(name) + " "; };
    furnish = [&](Tween& tween, int name) {
        tween.OnPlay([&told, name] { told += std::to_string(name) + "> "; });
        tween.OnComplete([&told, name] { told += std::to_string(name) + "! "; });
    };
    for (unsigned seed = 0; seed < 300; ++seed) {
        SCOPED_TRACE(seed);
        std::string first;
        std::map<int, float> ends;
        for (double frame : {1000.0, 0.013}) {
            // The same seed, names and empty values for both frame lengths, or the two runs would
            // not be of the same tree.
            chance.seed(seed);
            made = 0;
            told.clear();
            values.clear();
            auto tween = Make(1 + static_cast<int>(seed % 3))->SetUnscaled();
            Step(0);
            // The last step is cut to what is left. The extra 0.01 takes the time surely past the
            // end despite rounding.
            for (double left = tween->Duration() + 0.01; left > 0; left -= frame) Step(std::min(left, frame));
            EXPECT_FALSE(tween->IsActive());
            if (frame == 1000) {
                first = told;
                ends = values;
                continue;
            }
            ASSERT_EQ(told, first);
            for (auto [name, value] : ends) ASSERT_NEAR(values[name], value, 1e-3) << name;
        }
    }
}

TEST_F(RandomTimelines, SurviveWhateverTheirCallsDo) {
    app.GetLog().SetQuiet(true);
    std::vector<std::shared_ptr<Tween>> known;
    Ref<Node> node;
    int kills = 0, depth = 0;
    // Complete or Kill can run callbacks that come back here. The depth check stops this at four
    // calls inside each other.
    auto meddle = [&] {
        if (depth > 3 || known.empty()) return;
        ++depth;
        // A copy, because Make adds to known through furnish and may move the vector's elements.
        std::shared_ptr<Tween> tween = known[static_cast<size_t>(Pick(static_cast<int>(known.size())))];
        switch (Pick(9)) {
            case 0:
            case 1:
                tween->Kill(Pick(2));
                break;
            case 2:
                tween->Complete();
                break;
            case 3:
                tween->Rewind();
                break;
            case 4:
                tween->Restart();
                break;
            case 5:
                tween->Pause();
                break;
            case 6:
                tween->Play();
                break;
            case 7:
                if (known.size() < 200) Make(2);
                break;
            case 8:
                if (node && Pick(10) == 0) node->Destroy();
                break;
        }
        --depth;
    };
    auto perhaps = [&](int odds) {
        // odds is captured by value, as the parameter is gone when the callback runs.
        return [&, odds] {
            if (Pick(odds) == 0) meddle();
        };
    };
    call = [&](int) { perhaps(4)(); };
    furnish = [&](Tween& tween, int) {
        if (Pick(6) == 0) tween.SetLoops(-1, static_cast<LoopKind>(Pick(3)));
        tween.SetAutoKill(Pick(4))->SetEase(static_cast<Ease>(Pick(32)));
        if (node && Pick(4) == 0) tween.SetLink(node);
        tween.OnUpdate(perhaps(50))->OnComplete(perhaps(6))->OnKill([&] { ++kills; })->OnKill(perhaps(20));
        // Killed tweens stay in the list as well, so later calls also hit tweens that have already
        // ended.
        known.push_back(std::static_pointer_cast<Tween>(tween.shared_from_this()));
    };
    for (unsigned seed = 0; seed < 200; ++seed) {
        SCOPED_TRACE(seed);
        chance.seed(seed);
        node = app.GetScenes().Root()->AddChild();
        made = kills = 0;
        for (int i = 0; i < 4; ++i) Make(3);
        for (int frame = 0; frame < 40; ++frame) {
            Step(Pick(10) ? 0.016 : 0.5);
            // Step runs just the clock and the tweens, so destructions have to be run here.
            if (frame % 10 == 0) app.GetHooks().RunDestructions();
        }
        // A kill callback may make new tweens, hence the repeated rounds, and the copy of the list
        // that they would otherwise change under the loop.
        while (app.GetTweens().Count() > 0) {
            for (const auto& tween : std::vector(known)) tween->Kill();
        }
        EXPECT_EQ(kills, made);  // each once
        known.clear();
        Step(0);
    }
}

}  // namespace
}  // namespace vellicor::engine
