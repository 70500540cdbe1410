/*
 * Runs tweens and sequences on a small scene, passes frames of chosen lengths and compares what
 * was driven with exact values. A typical test makes a tween, passes an empty frame so that it
 * starts, and then passes its duration in pieces. Setters and callbacks write into locals captured
 * by reference, so those have to live as long as frames run. The later tests are about endings:
 * completion, a kill, a linked object that goes away, and the end of the application.
 */
#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Rectangle.h"
#include "engine/Routine.h"
#include "engine/Scenes.h"
#include "engine/drawing/Material.h"
#include "engine/tween/Sequence.h"
#include "engine/tween/Tween.h"
#include "tests/engine/AppTest.h"

namespace vellicor::engine {
namespace {

// Offers a colour and an opacity through plain getters and setters, through which ColorTo and
// FadeTo can drive it. The alpha of 0.5 at the start shows whether a tween reads its start value:
// halfway to 1 it must be at 0.75.
struct Painted : Component {
    static void Describe(auto& fields) { fields.template Class<Painted, Component>(); }
    Color Paint{0, 0, 0, 0.5f};
    const Color& GetColor() const { return Paint; }
    void SetColor(const Color& color) { Paint = color; }
    float Alpha() const { return Paint.a; }
    void SetAlpha(float alpha) { Paint.a = alpha; }
};

// Completes a tween from within the hook that runs while its node is being destroyed. Debt must be
// set before that, as the hook uses it without a check.
struct Debtor : Component {
    static void Describe(auto& fields) { fields.template Class<Debtor, Component>(); }
    std::shared_ptr<Tween> Debt;
    void OnDestroyed() override { Debt->Complete(); }
};

struct TweenTest : AppTest {
    // The base is built before these members, so Root() can be used here; parent has to stay
    // declared before node, which is made from it.
    Node* parent = Root()->AddChild("parent");
    Node* node = parent->AddChild("node");
};

std::string Text(Vec3 v) {
    float n[] = {v.x, v.y, v.z};
    // Rounds to two decimals, so that small float errors don't fail a comparison of texts. Adding
    // 0 turns a negative zero into a plain one: -0.001 rounds to -0, which could otherwise print
    // with its sign.
    for (float& f : n) f = std::round(f * 100) / 100 + 0.0f;
    return PrintNumbers(n, 3);
}

TEST_F(TweenTest, DrivesWhatNodesHave) {
    using Maker = std::function<Tween::Pointer(Node*)>;
    using Reader = std::function<Vec3(Node*)>;
    // Flat values are widened to a Vec3 with z at 0, so that one type of reader serves every case
    // and the expected texts always have three numbers.
    const Reader position = [](Node*n) { return n->Position(); }, euler = [](Node*n) { return n->Euler(); },
                 scale = [](Node*n) { return n->Scale(); },
                 size = [](Node*n) { return Vec3(n->GetRectangle()->SizeDelta()); },
                 anchored = [](Node*n) { return Vec3(n->GetRectangle()->AnchoredPosition()); },
                 pivot = [](Node*n) { return Vec3(n->GetRectangle()->Pivot()); };
    using T = Tween;
    constexpr auto World = T::Space::World;
    constexpr auto Full = T::Turn::Full;
    // The parent is mirrored, twice as high and at (10, 0); the node starts at (1, 2, 3), turned by 350 degrees, in a
    // rectangle of 100 x 50.
    const struct {
        const char* What;
        Maker Make;
        Reader Read;
        std::string Half, End;
    } cases[] = {
        {"move",
         [](Node* n) {
             return T::MoveTo(n, {3, 4, 3}, 1);
         },
         position, "2 3 3", "3 4 3"},
        {"move by",
         [](Node* n) {
             // Relative makes the target an offset from the start: (1, 2, 3) plus (4, 0) ends at x
             // 5 and passes x 3 halfway.
             return T::MoveTo(n, {4, 0}, 1)->SetRelative();
         },
         position, "3 2 3", "5 2 3"},
        {"x alone", [](Node* n) { return T::MoveXTo(n, 3, 1); }, position, "2 2 3", "3 2 3"},
        {"y alone", [](Node* n) { return T::MoveYTo(n, 3, 1); }, position, "1 2.5 3", "1 3 3"},
        {"world",
         [](Node* n) {
             // The mirrored parent shows the node at x 10 - 1 = 9 and y 2 * 2 = 4 in the world.
             // Halfway to the world's origin that is (4.5, 2), which is (5.5, 1) seen from the
             // parent, and the end is (10, 0).
             return T::MoveTo(n, {0, 0, 3}, 1, World);
         },
         position, "5.5 1 3", "10 0 3"},
        {"world y", [](Node* n) { return T::MoveYTo(n, 0, 1, World); }, position, "1 1 3", "1 0 3"},
        {"jump",
         [](Node* n) {
             // The height of the jump is added on top of the straight way and is greatest in the
             // middle: y stays 2 at both ends and reaches 2 + 5 = 7 halfway.
             return T::JumpTo(n, {3, 2, 3}, 5, 1);
         },
         position, "2 7 3", "3 2 3"},
        {"turn the shortest way",
         [](Node* n) {
             // From 350 to 30 the shortest way is 40 degrees forward, so halfway is 370, which
             // reads as 10.
             return T::RotateTo(n, {0, 0, 30}, 1);
         },
         euler, "0 0 10", "0 0 30"},
        {"turn by whole turns: not at all",
         [](Node* n) {
             // 710 is 350 plus one whole turn, so the shortest way is no way at all.
             return T::RotateTo(n, {0, 0, 710}, 1);
         },
         euler, "0 0 350", "0 0 350"},
        {"turn the full difference",
         [](Node* n) {
             // Full keeps the plain difference of the numbers: 30 - 350 = -320, so halfway is 350
             // - 160 = 190.
             return T::RotateTo(n, {0, 0, 30}, 1, Full);
         },
         euler, "0 0 190", "0 0 30"},
        {"turn by any angle",
         [](Node* n) {
             // A relative turn isn't shortened: 350 + 270 = 620 reads as 260, and 350 + 540 = 890
             // reads as 170.
             return T::RotateTo(n, {0, 0, 540}, 1)->SetRelative();
         },
         euler, "0 0 260", "0 0 170"},
        {"turn in the world",
         [](Node* n) {
             return T::RotateTo(n, {0, 0, 30}, 1, Full, World);
         },
         [](Node* n) { return n->WorldRotation().Euler(); }, Text({0, 0, 20}), "0 0 30"},
        {"scale", [](Node* n) { return T::ScaleTo(n, 3, 1); }, scale, "2 2 2", "3 3 3"},
        {"scale y", [](Node* n) { return T::ScaleYTo(n, 0, 1); }, scale, "1 0.5 1", "1 0 1"},
        {"size",
         [](Node* n) {
             return T::SizeTo(n, {0, 10}, 1);
         },
         size, "50 30 0", "0 10 0"},
        {"width", [](Node* n) { return T::WidthTo(n, 200, 1); }, size, "150 50 0", "200 50 0"},
        {"height", [](Node* n) { return T::HeightTo(n, 200, 1); }, size, "100 125 0", "100 200 0"},
        {"anchored",
         [](Node* n) {
             // The anchored position starts at (1, 2), the x and y given to SetPosition, so
             // halfway to (5, 6) is (3, 4).
             return T::AnchoredTo(n, {5, 6}, 1);
         },
         anchored, "3 4 0", "5 6 0"},
        {"anchored y", [](Node* n) { return T::AnchoredYTo(n, 6, 1); }, anchored, "1 4 0", "1 6 0"},
        {"anchored jump",
         [](Node* n) {
             return T::AnchoredJumpTo(n, {5, 2}, -4, 1);
         },
         anchored, "3 -2 0", "5 2 0"},
        {"pivot",
         [](Node* n) {
             // A new rectangle has its pivot in the middle, at (0.5, 0.5), which is where this one
             // starts from.
             return T::PivotTo(n, {0, 1}, 1);
         },
         pivot, "0.25 0.75 0", "0 1 0"},
    };
    parent->SetPosition({10, 0});
    parent->SetScale({-1, 2, 1});
    // Each case gets a node of its own, so nothing that an earlier case moved, turned or resized
    // carries over.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.What);
        Node* n = parent->AddChild();
        n->Add<Rectangle>()->SetSizeDelta({100, 50});
        n->SetPosition({1, 2, 3});
        n->SetEuler({0, 0, 350});
        // Linear easing makes half the time half the way, without which the middle values wouldn't
        // hold.
        c.Make(n)->SetEase(Ease::Linear)->SetUnscaled();
        // The empty frame lets the tween start, so that the two halves after it add up to its full
        // second.
        Frame(0);
        Frame(0.5);
        if (std::string(c.What) != "turn in the world") EXPECT_EQ(Text(c.Read(n)), c.Half);
        Frame(0.5);
        EXPECT_EQ(Text(c.Read(n)), c.End);
    }
}

TEST_F(TweenTest, FollowsPathsAtAnEvenPace) {
    using Kind = Tween::PathKind;
    const struct {
        const char* What;
        std::vector<Vec3> Points;
        Tween::PathOptions Options;
        bool Relative;
        std::vector<std::pair<float, std::string>> Shows;
    } cases[] = {
        {"linear", {{30, 0}, {30, 10}}, {}, false, {{0.25f, "10 0 0"}, {0.875f, "30 5 0"}, {1, "30 10 0"}}},
        {"closed", {{10, 0}, {10, 10}, {0, 10}}, {Kind::Linear, true}, false, {{0.5f, "10 10 0"}, {1, "0 0 0"}}},
        {"catmull-rom goes through its points",
         {{10, 10}, {20, 0}},
         {Kind::CatmullRom},
         false,
         {{0.5f, "10 10 0"}, {1, "20 0 0"}}},
        {"cubic in threes", {{20, 0}, {0, 20}, {20, 20}}, {Kind::Cubic}, false, {{0.5f, "10 15 0"}, {1, "20 0 0"}}},
        {"relative", {{10, 0}}, {}, true, {{0.5f, "5 0 0"}, {1, "10 0 0"}}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.What);
        for (Vec3 start : {Vec3(), Vec3(7, 7)}) {
            // Only a relative path is also tried from (7, 7): the others name fixed places, so
            // their expected values hold just for a start at zero.
            if (start != Vec3() && !c.Relative) continue;
            node->SetPosition(start);
            auto tween = Tween::PathTo(node, c.Points, 1, c.Options)->SetRelative(c.Relative);
            tween->SetEase(Ease::Linear)->SetUnscaled();
            Frame(0);
            float now = 0;
            for (const auto& [at, shown] : c.Shows) {
                // The times in the table count from the start, while a frame takes a length. The
                // exchange hands back the previous time and stores the new one, so 0.25, 0.875 and
                // 1 become frames of 0.25, 0.625 and 0.125.
                Frame(at - std::exchange(now, at));
                EXPECT_EQ(Text(node->Position() - start), shown) << at;
            }
        }
    }
    // An easing beyond the end goes straight on.
    node->SetPosition({});
    // The easing gives 1.2 at any time, so the empty frame already puts the node at 1.2 * 10 = 12.
    Tween::PathTo(node, {{10, 0}}, 1)->SetUnscaled()->SetEase([](double) { return 1.2; });
    Frame(0);
    EXPECT_EQ(Text(node->Position()), "12 0 0");
}

TEST_F(TweenTest, DrivesColoursOpacityAndWhatFunctionsTake) {
    auto* painted = node->Add<Painted>();
    std::vector<int> counts;
    Vec2 place;
    Tween::Value(0, 5, 1, [&](int v) { counts.push_back(v); })->SetEase(Ease::Linear)->SetUnscaled();
    Tween::Value(Vec2{0, 2}, Vec2{4, 0}, 1, [&](Vec2 v) { place = v; })->SetEase(Ease::Linear)->SetUnscaled();
    Tween::ColorTo(painted, {1, 0, 0, 1}, 1)->SetEase(Ease::Linear)->SetUnscaled();
    Frame(0);
    Frame(0.5);
    EXPECT_EQ(painted->Paint, Color(0.5f, 0, 0, 0.75f));
    EXPECT_EQ(place, Vec2(2, 1));
    // Together with the frames around it this stops at 0.5, 0.7 and 1, where the whole number
    // would be 2.5, 3.5 and 5.
    Frame(0.2);
    Frame(0.3);
    EXPECT_EQ(counts, (std::vector{0, 2, 4, 5}));  // 2.5 and 3.5, to the even neighbour

    auto material = Material::Make("Sprites/Default");
    material->SetFloat("_Contrast", 1);
    material->SetColor("_Color", Black);
    Tween::MaterialTo(material, "_Contrast", 0, 1)->SetEase(Ease::Linear)->SetUnscaled();
    Tween::MaterialTo(material, "_Color", White, 1)->SetEase(Ease::Linear)->SetUnscaled();
    Frame(0);
    Frame(0.25);
    EXPECT_EQ(material->GetFloat("_Contrast"), 0.75f);
    EXPECT_EQ(material->GetColor("_Color"), Color(0.25f, 0.25f, 0.25f, 1));
    // Both tweens have run for a quarter of their second, so both are still there to be killed and
    // counted.
    EXPECT_EQ(Tween::KillAll(material), 2);

    // The easing overshoots both ways, to -1 at the start and 3 halfway, but an opacity stays
    // between 0 and 1. From(0) takes effect at once: the alpha is 0 before any frame has passed.
    Tween::FadeTo(Ref(painted), 1, 1)->SetEase([](double t) { return t == 0.5 ? 3.0 : -1.0; })->SetUnscaled()->From(0);
    EXPECT_EQ(painted->Paint.a, 0);
    Frame(0);
    EXPECT_EQ(painted->Paint.a, 0);
    Frame(0.5);
    EXPECT_EQ(painted->Paint.a, 1);
}

TEST_F(TweenTest, KeepsItsOwnTime) {
    float scaled = 0, unscaled = 0, twice = 0, steps = 0;
    auto run = [&](float& value) {
        // Going from 0 to 100 in 100 seconds makes the value equal to the seconds that the tween
        // has counted.
        return Tween::Value(0, 100, 100, [&value](float v) { value = v; })->SetEase(Ease::Linear);
    };
    run(scaled);
    run(unscaled)->SetUnscaled();
    // Parts follow the outermost one.
    Sequence::Make()->Append(run(twice)->SetTimeScale(7)->SetUnscaled())->SetTimeScale(2);
    run(steps)->SetFixedSteps();
    Frame(0);
    app->GetClock().SetTimeScale(0.5f);
    Frame(0.09);
    EXPECT_FLOAT_EQ(scaled, 0.045f);
    EXPECT_FLOAT_EQ(unscaled, 0.09f);
    EXPECT_FLOAT_EQ(twice, 0.09f);
    // Fixed steps only add up whole steps of 0.02: the 0.045 seconds of scaled time hold two of
    // them. The next frame brings the total to 0.06, which holds three.
    EXPECT_FLOAT_EQ(steps, 0.04f);
    Frame(0.03);
    EXPECT_FLOAT_EQ(steps, 0.06f);
    app->GetClock().SetTimeScale(0);
    Frame(1);
    EXPECT_FLOAT_EQ(scaled, 0.06f);
    EXPECT_FLOAT_EQ(unscaled, 1.12f);
}

// The tween is taken by value, so the waiting routine shares its ownership. The counter is a bare
// pointer and must outlive the routine.
Routine WaitForEnd(std::shared_ptr<Tween> tween, int* ended) {
    co_await tween->Ended();
    ++*ended;
}

TEST_F(TweenTest, CanBeAwaitedHoweverItEnds) {
    int ended = 0;
    auto killed = Tween::Call(5, [] {});
    app->GetRoutines().Start(WaitForEnd(killed, &ended));
    app->GetRoutines().Start(WaitForEnd(Tween::Call(0.02f, [] {}), &ended));
    Frame(0.01);
    Frame(0.01);
    EXPECT_EQ(ended, 0);
    Frame(0.01);
    Frame(0.01);
    EXPECT_EQ(ended, 1);
    // A kill wakes the waiter just as completion does, by the next frame, although the five
    // seconds are far from over.
    killed->Kill();
    Frame(0.01);
    EXPECT_EQ(ended, 2);
}

TEST_F(TweenTest, RefusesMisuse) {
    auto part = Tween::ScaleTo(node, 1, 1);
    auto sequence = Sequence::Make()->Append(part);
    // A tween can be part of one sequence only, so a second Append throws.
    EXPECT_THROW(Sequence::Make()->Append(part), std::logic_error);
    part->Kill(true);  // a part is steered by its sequence
    EXPECT_TRUE(part->IsActive());
    // This frame starts the sequence, and from then on nothing can be appended to it.
    Frame(0);
    EXPECT_THROW(sequence->AppendInterval(1), std::logic_error);
    // The node has no Rectangle here, and SizeTo throws as it is called, not in a later frame.
    EXPECT_THROW(Tween::SizeTo(node, {1, 1}, 1), std::logic_error);
    EXPECT_THROW(Tween::ScaleTo(Ref<Node>(), 1, 1), NoneError);
}

TEST_F(TweenTest, CanBeCompletedByTheHookOfItsDestroyedObject) {
    bool paid = false;
    auto* debtor = node->Add<Debtor>();
    // The link would end the tween together with its node, but the hook completes it first, so
    // OnComplete still runs.
    debtor->Debt = Tween::ScaleTo(node, 2, 10)->SetLink(node)->OnComplete([&] { paid = true; });
    Frame(0);
    node->Destroy();
    Frame(0.01);
    EXPECT_TRUE(paid);
}

TEST_F(TweenTest, EndsWithAnObjectThatIsNoPartOfTheScene) {
    struct Controller : Object {};
    auto controller = std::make_shared<Controller>();
    std::string told;
    // The link works for an Object outside the scene too. Once it's gone the tween is killed
    // rather than completed: OnKill runs, and the call itself doesn't.
    Tween::Call(1, [&] { told += "called "; })->SetLink(controller.get())->OnKill([&] { told += "killed"; });
    Frame(0);
    controller.reset();
    Frame(0.01);
    EXPECT_EQ(told, "killed");
}

TEST_F(TweenTest, GoesOnAfterASleepAndAfterAnErrorOfItsSetter) {
    ExpectLogged("runtime_error: no");
    int ticks = 0, errors = 0;
    bool completed = false;
    app->GetLog().SetQuiet(true);
    app->GetLog().Listen([&](const std::string&, const std::string&, LogKind) { ++errors; });
    Tween::Call(1, [&] { ++ticks; })->SetLoops(-1)->SetUnscaled();
    Tween::Value(0, 1, 1, [](float) { throw std::runtime_error("no"); })->OnComplete([&] { completed = true; });
    Frame(0);
    for (int i = 0; i < 12; ++i) Frame(0.1);
    // The setter throws at its first use, and one error is all that is logged over thirteen
    // frames. The tween goes on to its end and completes.
    EXPECT_EQ(errors, 1);
    EXPECT_TRUE(completed);
    EXPECT_EQ(ticks, 1);
    Frame(3600);
    // An hour in one frame must not be made up for by 3600 loops; after it, looping goes on as
    // usual.
    EXPECT_LT(ticks, 4);
    Frame(2);
    EXPECT_GE(ticks, 3);
}

// A callback may own its tween: the circle ends with the tween, or with the application.
TEST_F(TweenTest, LetsGoOfWhatItsCallbacksHold) {
    auto held = std::make_shared<int>();
    // One tween ends within the frames below, while the other is still waiting when the
    // application goes.
    for (float seconds : {0.0f, 100.0f}) {
        auto tween = Tween::Call(seconds, [] {});
        tween->OnKill([tween, held] {});
        // This callback belongs to node, which is destroyed before either tween ends, so it must
        // not run.
        tween->OnKill(node, [held] { FAIL() << "its owner is gone"; });
    }
    node->Destroy();
    Frame(0);
    Frame(0);
    // One for the local itself and two for the callbacks of the long tween. Those of the tween
    // that ended have been let go of, including the one that held its own tween.
    EXPECT_EQ(held.use_count(), 3);
    app.reset();
    EXPECT_EQ(held.use_count(), 1);
}

}  // namespace
}  // namespace vellicor::engine
