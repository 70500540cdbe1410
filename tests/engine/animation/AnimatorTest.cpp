/*
 * Runs Animator, SkeletonGraphic and the authored tweens through simulated frames and compares
 * positions, angles and alphas with values worked out by hand. The fixture builds a body with an
 * arm and four clips of one second; a test starts a clip, lets time go by with Pass and reads the
 * nodes. The first frame after a start shows time 0, so many tests spend it on a tiny step before
 * they count. The last test plays the shipped hand without the fixture.
 */
#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/animation/AuthoredTween.h"
#include "engine/animation/BoundCall.h"
#include "engine/animation/SkeletonGraphic.h"
#include "engine/assets/Assets.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Particles.h"
#include "engine/tween/Tween.h"
#include "tests/engine/AppTest.h"
#include "tests/support/Player.h"

namespace vellicor::engine {
namespace {

std::shared_ptr<AnimationClip> Clip(const std::string& name, std::vector<AnimationTrack> tracks,
                                    ClipWrap wrap = ClipWrap::Once) {
    auto clip = std::make_shared<AnimationClip>();
    clip->SetName("clips/" + name);
    clip->Tracks = std::move(tracks);
    clip->Wrap = wrap;
    return clip;
}

struct AnimatorTest : AppTest {
    Node* node = Root()->AddChild("body");
    Node* arm = node->AddChild("arm");
    Animator* animator = node->Add<Animator>();

    void SetUp() override {
        arm->Add<Rectangle>();
        arm->SetPosition({5, 0});
        // Ten per second: a value shown is ten times the clip's time, so 4 means 0.4 seconds.
        Curve line = LinearCurve(0, 0, 1, 10);
        animator->SetClips({Clip("wave", {{"arm", "y", line}}), Clip("turn", {{"arm", "angle", line}}),
                            Clip("walk", {{"", "x", line}}, ClipWrap::Loop),
                            Clip("swing", {{"", "x", line}}, ClipWrap::PingPong)});
    }
    // Goes in frames of at most 0.1 seconds; 2.3 makes 23 of them. The bound of 1e-6 drops what
    // rounding leaves over, which would otherwise be one more frame.
    void Pass(double seconds) {
        for (; seconds > 1e-6; seconds -= 0.1) Frame(std::min(seconds, 0.1));
    }

    // Its clips hold it at the heights 10 and -10.
    SkeletonGraphic* AddFigure() {
        auto data = std::make_shared<SkeletonData>();
        data->Parts = std::make_shared<Template>(Node::Make("parts"));
        data->Clips = {Clip("up", {{"", "y", LinearCurve(0, 10, 1, 10)}}),
                       Clip("down", {{"", "y", LinearCurve(0, -10, 1, -10)}})};
        auto* figure = Root()->AddChild("figure")->Add<SkeletonGraphic>();
        figure->SetData(data);
        return figure;
    }
    // The clips move the root of the parts, the figure's first child, and not the figure's own
    // node. With no child at() throws.
    static float HeightOf(const SkeletonGraphic* figure) { return figure->GetNode()->Children().at(0)->Position().y; }
};

struct Listener : Component, ICallTarget {
    static void Describe(auto& fields) { fields.template Class<Listener, Component>(); }

    std::string Heard;
    bool OnCall(std::string_view method, const std::string& argument) override {
        if (method == "Say") Heard += argument;
        return method == "Say";
    }
};

TEST_F(AnimatorTest, AClipsEventsReachTheNearestListenerOnceInEveryPass) {
    Node* owner = Root()->AddChild("owner");
    node->SetParent(owner);
    auto* listener = owner->Add<Listener>();
    // The 23 frames show the times 0 to 2.2. The event at 9 lies beyond the clip's one second and
    // is heard at the end of each pass, hence abc, abc and the a of the third pass.
    animator->Find("walk")->Events = {{0, "Say", "a"}, {0.55f, "Say", "b"}, {9, "Say", "c"}};
    // Both events fall into the frame from 0.2 to 0.3. The first starts another clip, which drops
    // the second.
    animator->Find("wave")->Events = {{0.25f, "Play", "turn"}, {0.26f, "Say", "cut short"}};

    animator->Play("walk");
    Pass(2.3);
    EXPECT_EQ(listener->Heard, "abcabca");
    animator->Play("wave");
    Pass(0.5);
    EXPECT_TRUE(animator->IsPlaying("turn"));
    EXPECT_EQ(listener->Heard, "abcabca");
}

TEST_F(AnimatorTest, BoundCallsSkipWhatIsGoneAndReportWhatNobodyAnswers) {
    auto* listener = arm->Add<Listener>();
    ExpectLogged("body can't answer the call Say(b)");
    // The listener sits on the arm, so Say to its parent body finds nobody and is logged. The call
    // without a node is skipped in silence, and the calls after both still run.
    InvokeAll({{arm, "Say", "a"},
               {node, "Say", "b"},
               {nullptr, "Say", "c"},
               {node, "Play", "walk"},
               {arm, "SetActive", "false"}});
    EXPECT_EQ(listener->Heard, "a");
    EXPECT_TRUE(animator->IsPlaying("walk"));
    EXPECT_FALSE(arm->Active());
}

TEST_F(AnimatorTest, AClipBlendsInFromThePoseBeforeItOnlyOnce) {
    animator->SetMix(0.4f);
    animator->Play("wave");
    Pass(1.2);
    animator->Play("walk");
    EXPECT_FLOAT_EQ(arm->Position().y, 10);
    // Frames at 0, 0.1 and 0.2 bring the mix of 0.4 seconds to one half: y is between 10 and its
    // rest at 0, x between 0 and the 2 that walk has reached.
    Pass(0.3);  // the first frame shows time 0
    EXPECT_NEAR(arm->Position().y, 5, 1e-3) << "what the new clip doesn't move goes back to rest";
    EXPECT_NEAR(node->Position().x, 1, 1e-3);
    // The clip's time is now 1.2, in its second pass, and x is the full 2: starting over doesn't
    // begin the mix again.
    Pass(1);
    EXPECT_EQ(arm->Position().y, 0);
    EXPECT_NEAR(node->Position().x, 2, 1e-3);
}

TEST_F(AnimatorTest, BoundCallsPlayAndStopFiguresAndParticles) {
    auto* figure = AddFigure();
    auto* sparks = arm->Add<Particles>();
    sparks->StopAndClear();
    InvokeAll({{figure->GetNode(), "Play", "up"}, {arm, "Play", ""}});
    Pass(0.3);
    EXPECT_TRUE(sparks->IsPlaying());
    EXPECT_EQ(HeightOf(figure), 10);
    InvokeAll({{figure->GetNode(), "Stop", ""}, {arm, "Stop", ""}});
    EXPECT_FALSE(sparks->IsPlaying());
    EXPECT_EQ(HeightOf(figure), 0);
}

TEST_F(AnimatorTest, AFiguresOwnMixCountsForThatOneChange) {
    auto* figure = AddFigure();
    figure->SetAnimation("up", true);
    Pass(0.3);
    figure->SetAnimation("down", true, 0.4f);
    Pass(0.2);  // the first frame shows time 0
    // The two frames reach 0.1 of the 0.4 seconds, a quarter of the way from 10 down to -10: 10 -
    // 20 * 0.25 = 5. The next change has no mix of its own and is complete after one frame.
    EXPECT_NEAR(HeightOf(figure), 5, 1e-3);
    figure->SetAnimation("up", true);
    Pass(0.1);
    EXPECT_EQ(HeightOf(figure), 10);
}

TEST_F(AnimatorTest, PlaysClipsByNameAndWrapMode) {
    // At 1.3 seconds walk has wrapped to 0.3 and shows 3, swing is on its way back and shows 10 -
    // 3 = 7, and a clip played once holds its last 10. A wrap mode given to Play replaces the
    // clip's own.
    const struct {
        const char* Clip;
        std::optional<ClipWrap> Wrap;
        float At1, At2, At3;  // x of the body or y of the arm, after 0.5, 1.3 and 2.4 seconds
    } cases[] = {
        {"walk", {}, 5, 3, 4},
        {"swing", {}, 5, 7, 4},
        {"walk", ClipWrap::Once, 5, 10, 10},
        {"wave", {}, 5, 10, 10},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Clip);
        ASSERT_TRUE(animator->Play(c.Clip, c.Wrap));
        auto shown = [&] { return node->Position().x + arm->Position().y; };
        Pass(0.001);
        Pass(0.5);
        EXPECT_NEAR(shown(), c.At1, 0.02);
        Pass(0.8);
        EXPECT_NEAR(shown(), c.At2, 0.02);
        Pass(1.1);
        EXPECT_NEAR(shown(), c.At3, 0.02);
        animator->Reset();
        EXPECT_EQ(shown(), 0);
    }
    EXPECT_FALSE(animator->Play("dance"));
}

TEST_F(AnimatorTest, QueuesAndLeavesNothingBehind) {
    animator->Play("wave");
    animator->Queue("turn");
    EXPECT_TRUE(animator->IsPlaying("wave"));
    Pass(0.001);
    Pass(0.9);
    EXPECT_NEAR(arm->Position().y, 9, 0.01);
    // Wave ends at 1 and turn begins within this stretch, so turn is half done here. It ends at 2
    // with nothing queued behind it, and the arm keeps its last angle.
    Pass(0.6);
    EXPECT_TRUE(animator->IsPlaying("turn"));
    EXPECT_EQ(arm->Position(), Vec3(5, 0));  // the new clip doesn't move it
    Pass(1);
    EXPECT_FALSE(animator->IsPlaying());
    EXPECT_NEAR(arm->Euler().z, 10, 0.01);
}

struct Wilful : Component {
    static void Describe(auto& fields) { fields.template Class<Wilful, Component>(); }
    // Runs while the Animator is still applying the clip that switched this node on, so Play is
    // called from inside its own pass over the tracks.
    void OnEnabled() override { GetInParents<Animator>()->Play("dance"); }
};

TEST_F(AnimatorTest, WhatItSwitchesOnMayBeginAnotherClip) {
    Curve line = LinearCurve(0, 0, 1, 10);
    std::vector<AnimationTrack> dance;
    for (const char* property : {"y", "z", "angle", "scaleX", "scaleY"}) dance.push_back({"", property, line});
    for (float from : {0.0f, 1.0f}) {  // in the first moment, and on the way
        // From 1 the arm is switched on at time 0, from 0 only once the curve has risen. The
        // active track stands before x, so the rest of show must not be applied after dance takes
        // over.
        animator->SetClips(
            {Clip("show", {{"arm", "active", LinearCurve(0, from, 1, 1)}, {"", "x", line}}), Clip("dance", dance)});
        arm->SetActive(false);
        auto* wilful = arm->Add<Wilful>();
        animator->Play("show");
        Pass(0.001);
        Pass(0.8);
        EXPECT_TRUE(animator->IsPlaying("dance"));
        Pass(0.5);
        EXPECT_GT(node->Position().y, 5);
        EXPECT_EQ(node->Position().x, 0);  // as it stood before
        Pass(1);
        EXPECT_FALSE(animator->IsPlaying());
        wilful->Destroy();
        animator->Reset();
        Pass(0.1);
    }
}

TEST_F(AnimatorTest, RestsWhileItsNodeIsInactive) {
    animator->Play("wave");
    Pass(0.001);
    Pass(0.4);
    node->SetActive(false);
    // These five seconds don't count: wave goes on from 4 afterwards, not from its end.
    Pass(5);
    node->SetActive(true);
    EXPECT_NEAR(arm->Position().y, 4, 0.01);
    Pass(0.2);
    EXPECT_NEAR(arm->Position().y, 6, 0.01);
    node->Destroy();
    Pass(0.2);
}

TEST_F(AnimatorTest, IsPosedUntilItIsReleased) {
    animator->Play("wave");
    Pass(0.001);
    // Half way from 5 to 105 is 55. The pose hides wave but doesn't halt it: Release shows y at 5
    // without a frame, for the half second that passed meanwhile.
    animator->Pose(Clip("other", {{"arm", "x", LinearCurve(0, 5, 1, 105)}}), 0.5f);
    Pass(0.5);
    EXPECT_EQ(arm->Position(), Vec3(55, 0));
    animator->Release();
    EXPECT_EQ(arm->Position().x, 5);
    EXPECT_NEAR(arm->Position().y, 5, 0.01);
}

TEST_F(AnimatorTest, DrivesPropertiesByName) {
    auto* image = arm->Add<Image>();
    auto shared = Material::Make("Sprites/Default");
    image->SetSharedMaterial(shared);
    for (const char* name : {"x", "y", "z", "angle", "scale", "scaleX", "scaleY", "width", "height", "alpha", "red",
                             "green", "blue", "fill", "active", "material._Own"}) {
        auto property = NodeProperty::Find(arm, name);
        ASSERT_TRUE(property) << name;
        for (float value : {0.0f, 1.0f}) {
            property->Set(value);
            EXPECT_NEAR(property->Get(), value, 1e-4) << name;
        }
    }
    EXPECT_EQ(shared->GetFloat("_Own"), 0);  // it got a material of its own
    EXPECT_EQ(NodeProperty::Find(node, "width"), nullptr);
    // One track without a target is reported and left out; the other still moves the body.
    animator->SetClips({Clip("odd", {{"leg", "x", LinearCurve(0, 0, 1, 1)}, {"", "y", LinearCurve(0, 0, 1, 1)}})});
    animator->Play("odd");
    ASSERT_EQ(logged.size(), 1u);
    EXPECT_NE(logged[0].Text.find("clips/odd finds no x of 'leg'"), std::string::npos);
    Pass(0.001);
    Pass(0.5);
    EXPECT_NEAR(node->Position().y, 0.5, 0.01);
}

TEST_F(AnimatorTest, EasesFromKeyToKey) {
    AnimationTrack track{"", "x", Curve({{0, 0}, {1, 10}, {2, 0}}), Ease::InQuad};
    // The ease applies between each pair of keys: 0.5 squared is 0.25, which gives 2.5 on the way
    // up to 10, and 10 - 2.5 = 7.5 on the way down. Outside the keys the nearest one holds.
    EXPECT_FLOAT_EQ(track.At(0.5f), 2.5f);
    EXPECT_FLOAT_EQ(track.At(1.5f), 7.5f);
    EXPECT_FLOAT_EQ(track.At(-1), 0);
    EXPECT_FLOAT_EQ(track.At(3), 0);
}

TEST_F(AnimatorTest, SkeletonWithoutDataDoesNothing) {
    auto* skeleton = node->Add<SkeletonGraphic>();
    EXPECT_FALSE(skeleton->SetAnimation("0CursorStatic", false));
    skeleton->SetAlpha(0.5f);
    skeleton->ClearAnimation();
    Pass(0.1);
}

TEST_F(AnimatorTest, AuthoredTweensPlayOnRequest) {
    auto* path = node->Add<PathAnimation>();
    EXPECT_TRUE(path->IsPlaying());
    // It begins to play by itself when added, so it is ended before its fields are changed.
    path->Kill();
    path->Kind = Tween::PathKind::Linear;
    path->Points = {{10, 0}};
    path->Easing = Ease::Linear;
    path->Delay = 0.5f;
    path->Loops = -1;
    path->Play();
    auto* fade = node->Add<TweenAnimation>();
    fade->AutoPlay = false;
    fade->What = TweenAnimation::Property::Fade;
    EXPECT_EQ(fade->Play(), nullptr);  // there is nothing to fade
    auto* group = node->Add<CanvasGroup>();
    fade->EaseCurve = LinearCurve(0, 0, 1, 1);
    fade->Play();
    Pass(0.001);
    Pass(0.7);
    // The delay of 0.5 leaves 0.2 seconds of movement, hence 2, and the group has faded from 1 to
    // 0.3. A second later the path is again 0.2 into a loop: the delay isn't repeated.
    EXPECT_NEAR(node->Position().x, 2, 0.01);
    EXPECT_NEAR(group->Alpha(), 0.3, 0.01);
    Pass(1);
    EXPECT_NEAR(node->Position().x, 2, 0.01);
    path->Kill();
    Pass(1);
    EXPECT_NEAR(node->Position().x, 2, 0.01);
}

// The shipped hand has the clips that the tutorial names.
TEST(HandTest, ShowsEveryClip) {
    tests::Player player;
    player.Frame();
    auto data = App().GetAssets().Get<SkeletonData>("hand/Hand");
    auto* hand = App().GetScenes().Root()->AddChild()->Add<SkeletonGraphic>();
    hand->SetData(data);
    for (const char* clip : {"0CursorStatic", "2CursorDoubletap", "3CursorPressToTheScreenV1Glow",
                             "4CursorOnTheScreenSstaticV1Glow", "5CursorRemovedFromTheScreenV1Glow"}) {
        ASSERT_TRUE(data->Find(clip)) << clip;
        EXPECT_TRUE(hand->SetAnimation(clip, false)) << clip;
        player.Seconds(data->Find(clip)->Length() / 2);
        // Summed in the middle of each clip: two hands shown at once, or parts left over from the
        // clip before, would bring it near 2, and an empty picture near 0.
        float seen = 0;
        for (Image* part : hand->GetNode()->GetAllInChildren<Image>()) {
            if (part->GetNode()->Name() != "Ring") seen += part->Alpha();
        }
        EXPECT_NEAR(seen, 1, 0.3) << clip;  // one hand at a time
    }
    Tween::FadeTo(hand, 0, 0.1f);
    player.Seconds(0.2);
    for (Image* part : hand->GetNode()->GetAllInChildren<Image>()) EXPECT_EQ(part->FadedColor().a, 0);
}

}  // namespace
}  // namespace vellicor::engine
