/*
 * Checks how a sequence of lanes and steps is laid out in time, what it does to its targets while
 * playing, and which mistakes it reports. The first test feeds the timeline calculation plain
 * numbers, while the others build lanes with the fixture's helpers, play them on a box and compare
 * it at chosen seconds. Most steps are linear and one second long, so positions can be worked out
 * by hand. Nested sequences, placeholders and paths are filled before Play, since playing is what
 * builds them into tweens.
 */
#include <gtest/gtest.h>

#include "engine/Rectangle.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/drawing/SpriteRenderer.h"
#include "tests/engine/AppTest.h"
#include "tests/support/ExpectLogged.h"
#include "ui/controls/tween/JexoTweenSequence.h"
#include "ui/controls/tween/JexoTweenStepKinds.h"

namespace vellicor::ui {
namespace {

using Act = JexoTweenStepAction;
using TargetKind = JexoTweenTargetKind;
using Waypoint = JexoTweenWaypoint;

// ---- The timeline ----

TEST(TweenTimelineTest, PlacesLanesByTheirModes) {
    using enum JexoTweenMode;
    // Only the numbers that matter are set. A disabled step has a length too, because it can still
    // take up time.
    const TweenTimelineInput one{.Duration = 1}, off{.Enabled = false, .Duration = 3};
    // An Insert lane carries its start time third. The next flag makes it wait its turn like an
    // appended one, so it starts at 1 instead of 5, and the last skips the lane: its slots are
    // still placed, but the length is 0. A lane with nothing enabled is passed over by Join, which
    // lines up with the lane at 2 instead. A disabled step beside an enabled one keeps its time,
    // so the total there is 1 + 3.
    const struct {
        const char* Name;
        std::vector<TweenTimelineLane> Lanes;
        TweenTimelineSlot Last;
        float Length;
    } cases[] = {
        {"a delay", {{Append, {one, {.Delay = 0.5f, .Duration = 1}}}}, {true, 1.5f, 2.5f}, 2.5f},
        {"join the last step", {{Append, {one, one}}, {Join, {{.Duration = 0.5f}}}}, {true, 1, 1.5f}, 2},
        {"append to an insert", {{Insert, {one}, 3}, {Append, {one}}}, {true, 4, 5}, 5},
        {"insert before 0", {{Insert, {one}, -2}}, {true, 0, 1}, 1},
        {"waits append", {{Append, {one}}, {Insert, {one}, 5, true}}, {true, 1, 2}, 2},
        {"join past a silent lane", {{Insert, {one}, 2}, {Append, {off}}, {Join, {one}}}, {true, 2, 3}, 3},
        {"a skipped lane", {{Insert, {one, one}, 1, false, true}}, {false, 2, 3}, 0},
        {"a disabled last step", {{Join, {one, off}}}, {false, 1, 4}, 4},
        {"loops", {{Append, {{.Duration = 1, .Loops = 3}}}}, {true, 0, 3}, 3},
    };
    for (const auto& c : cases) {
        TweenTimeline timeline = TweenTimeline::Calculate(c.Lanes);
        // The slot of the last step in the last lane, as enabled, start and end. A delay comes
        // before the start: after a step of 1 second, a delay of 0.5 gives 1.5 to 2.5.
        EXPECT_EQ(timeline.Slots.back(), c.Last) << c.Name;
        EXPECT_EQ(timeline.Length, c.Length) << c.Name;
    }
}

struct SequencerTest : AppTest {
    Node* box = AddNode("Box");
    // The node's name "Owner" turns up in the complaints that later tests look for.
    JexoTweenSequence* sequence = AddSequence("Owner");

    Node* AddNode(const char* name) {
        Node* node = Root()->AddChild(name);
        node->Add<Rectangle>();
        return node;
    }
    JexoTweenSequence* AddSequence(const char* name) { return AddNode(name)->Add<JexoTweenSequence>(); }
    static JexoTweenTrack LaneOf(Act action, Node* target, std::vector<JexoTweenStep> steps = {{}},
                                 TargetKind kind = TargetKind::Transform) {
        // Left out, the steps are one default step, whereas an explicit {} makes a lane with none.
        JexoTweenTrack lane;
        lane.Action = action, lane.Target = target, lane.AuthoredTargetKind = kind, lane.Steps = std::move(steps);
        // Lanes follow one another unless a test changes the mode, so their start times are simply
        // the sums of the lengths before them.
        lane.Mode = JexoTweenMode::Append;
        return lane;
    }
    static JexoTweenTrack Placeholder(const char* key, JexoTweenStep step = {}) {
        // It has no target. What it plays is handed to the sequence later under the key.
        JexoTweenTrack lane = LaneOf(Act::SequenceWithPlaceholder, nullptr, {step});
        lane.Key = key;
        return lane;
    }
    static JexoTweenStep To(Vec3 value, float seconds = 1, bool relative = false) {
        JexoTweenStep step;
        // Linear, so half the time is half the way, which the expected positions rely on.
        step.Vector3Value = value, step.Duration = seconds, step.Relative = relative, step.Ease = Ease::Linear;
        return step;
    }
    static JexoTweenStep Looped(JexoTweenStep step, int loops, LoopKind kind) {
        step.LoopCount = loops, step.LoopType = kind;
        return step;
    }
    static JexoTweenStep Along(JexoTweenWaypoints rows, JexoTweenPathType type = {}, const char* key = "") {
        JexoTweenStep step = To({});
        step.Route = JexoTweenRoute::Path, step.PathPoints = std::move(rows), step.PathType = type, step.PathKey = key;
        return step;
    }
    // Plays, and shows the moment so many seconds in.
    void PlayTo(double seconds) {
        sequence->Play();
        // A frame without time comes first, so the seconds that follow are counted from the start
        // of the play.
        Frame(0);
        Pass(seconds);
    }
    void Pass(double seconds) {
        // The last frame takes only what is left: 1.125 is 22 frames of 0.05 and one of 0.025. The
        // small bound stops a rounding error from adding a frame.
        for (; seconds > 1e-6; seconds -= 0.05) Frame(std::min(seconds, 0.05));
    }
    void ExpectBoxAt(Vec3 place) {
        EXPECT_LT(Distance(box->Position(), place), 0.01f) << TextForm<Vec3>::Print(box->Position());
    }
};

// ---- Lanes and steps ----

TEST_F(SequencerTest, PlaysGroupedLanesInOrderAndStaysAtItsEnd) {
    auto* group = box->Add<CanvasGroup>();
    // The blink has no length, so it takes effect all at once when the spin has ended. The order
    // is scale from 0 to 1, spin to 2, blink at 2 and wait to 4.
    JexoTweenStep blink = To({}, 0), spin = To({0, 0, 720}, 1, true);
    blink.FloatValue = 0.25f;
    JexoTweenTrack folder;
    folder.Kind = JexoTweenTrackKind::Group;
    folder.Children = {LaneOf(Act::Rotate, box, {spin}), LaneOf(Act::Fade, box, {blink})};
    sequence->Tracks = {LaneOf(Act::Scale, box, {To({3, 3, 3}, 1, true)}), folder, LaneOf(Act::Wait, {}, {To({}, 2)})};
    EXPECT_EQ(sequence->CalculateLength(), 4);
    // A lane directly inside a top-level group is at depth 2, and its parent is the group in
    // Tracks itself.
    EXPECT_EQ(JexoTweenTrackTree::Depth(sequence->Tracks, *sequence->LastLayout().Lanes[2]), 2);
    EXPECT_EQ(JexoTweenTrackTree::Parent(sequence->Tracks, *sequence->LastLayout().Lanes[2]), &sequence->Tracks[1]);

    // An eighth of a second into the spin, 720 * 0.125 is 90 degrees. Were the scale relative, it
    // would be 4.
    PlayTo(1.125);
    EXPECT_EQ(box->Scale().x, 3) << "a scale is never relative";
    EXPECT_NEAR(box->Euler().z, 90, 0.1);
    // 1.975 seconds, just before the blink. The next 0.025 reach it exactly.
    Pass(0.85);
    EXPECT_EQ(group->Alpha(), 1);
    Pass(0.025);
    EXPECT_EQ(group->Alpha(), 0.25f);
    // 3.9 seconds: the wait lane keeps the sequence playing although nothing changes any more. The
    // next step passes 4.
    Pass(1.9);
    EXPECT_TRUE(sequence->IsPlaying());
    Pass(0.2);
    EXPECT_FALSE(sequence->IsPlaying());
    // Rewinding returns every target to its state from before the play, including what the
    // zero-length step has set.
    sequence->Rewind();
    EXPECT_EQ(box->Scale().x, 1);
    EXPECT_EQ(group->Alpha(), 1);
}

TEST_F(SequencerTest, RewindingUndoesASwitchAndDeactivatingEndsThePlay) {
    Node* hidden = AddNode("Hidden");
    hidden->SetActive(false);
    JexoTweenStep off;
    off.SetActiveState = false, off.Delay = 0.5f;
    sequence->Tracks = {LaneOf(Act::SetActive, nullptr, {off}, TargetKind::SceneObjectList)};
    // The empty entry must be passed over. The node that was inactive already shows that a rewind
    // restores each target's own state and doesn't just switch all of them on.
    sequence->Tracks[0].Targets = {box, nullptr, hidden};
    int completions = 0;
    sequence->Play([&] { ++completions; });
    sequence->Complete();
    EXPECT_FALSE(box->Active());
    sequence->Rewind();
    EXPECT_TRUE(box->Active());
    EXPECT_FALSE(hidden->Active());
    // Rewinding after the completion must not report it again.
    EXPECT_EQ(completions, 1);

    sequence->Loop = sequence->PlayOnEnable = true;
    std::shared_ptr<Sequence> first = sequence->Play();
    // Deactivating ends the running play for good. Switching the node on starts a new one, because
    // PlayOnEnable is set.
    sequence->GetNode()->SetActive(false);
    EXPECT_FALSE(first->IsActive());
    sequence->GetNode()->SetActive(true);
    // Far longer than one round of half a second, so only the loop can keep it playing.
    Pass(3);
    EXPECT_TRUE(sequence->IsPlaying());
}

TEST_F(SequencerTest, FindsTheIssuesOfLanes) {
    using enum JexoTweenLaneIssue;
    box->Add<Image>();
    box->Add<CanvasGroup>();
    Node* sprite = AddNode("Sprite");
    sprite->Add<SpriteRenderer>();
    auto material = [](Act action, Node* target, TargetKind kind, const char* property, int index = 0) {
        JexoTweenTrack lane = LaneOf(action, target, {{}}, kind);
        lane.MaterialProperty = property, lane.MaterialIndex = index;
        return lane;
    };
    // Disabled lanes are compared as well, so this one clashes with the enabled fade of the same
    // box.
    JexoTweenTrack disabled = LaneOf(Act::Fade, box);
    disabled.Enabled = false;
    // Lanes clash when they change the same property of the same target, so Move through Transform
    // and through RectTransform do. A material Color without a name means "_Color" and clashes
    // with a vector on that name, but not with the colour of the graphic itself. A float has no
    // such default, so an empty name is an issue, like a name the material doesn't have. For
    // placeholders the key is compared, and an empty key counts as a missing target.
    const struct {
        JexoTweenTracks Lanes;
        std::vector<JexoTweenLaneIssue> Issues;
    } cases[] = {
        {{LaneOf(Act::Fade, box), disabled, LaneOf(Act::Scale, box)}, {DuplicateProperty, DuplicateProperty, None}},
        {{LaneOf(Act::Move, box), LaneOf(Act::Move, box, {}, TargetKind::RectTransform)},
         {DuplicateProperty, DuplicateProperty}},
        {{LaneOf(Act::Fade, sprite), LaneOf(Act::Fade, nullptr), LaneOf(Act::Wait, nullptr)},
         {MissingTarget, MissingTarget, None}},
        {{material(Act::Color, box, TargetKind::GraphicMaterial, ""), LaneOf(Act::Color, box),
          material(Act::MaterialVector, box, TargetKind::GraphicMaterial, "_Color")},
         {DuplicateProperty, None, DuplicateProperty}},
        {{material(Act::MaterialFloat, box, TargetKind::GraphicMaterial, ""),
          material(Act::MaterialFloat, sprite, TargetKind::RendererMaterial, "_Nothing"),
          material(Act::Color, sprite, TargetKind::RendererMaterial, "", 2)},
         {MissingMaterialProperty, MissingMaterialProperty, MaterialIndexOutOfRange}},
        {{Placeholder("a"), Placeholder("b"), Placeholder("a"), Placeholder("")},
         {DuplicateProperty, None, DuplicateProperty, MissingTarget}},
        {{LaneOf(Act::SequenceWithPlaceholder, AddSequence("Empty")->GetNode()),
          LaneOf(Act::SequenceWithPlaceholder, sequence->GetNode())},
         {EmptyChild, Cycle}},
    };
    for (const auto& c : cases) {
        sequence->Tracks = c.Lanes;
        // The issues are found while the layout is calculated. Without this call LastLayout would
        // still describe the case before.
        sequence->CalculateLength();
        EXPECT_EQ(sequence->LastLayout().LaneIssues, c.Issues) << "case " << &c - cases;
    }
}

TEST_F(SequencerTest, ChangesACopyOfAGraphicsMaterialAndGivesTheOriginalBack) {
    auto* image = box->Add<Image>();
    // Taken before the play, to compare with the copy that the play puts in its place.
    std::shared_ptr<Material> shared = image->MaterialInUse();
    JexoTweenStep redden = To({});
    redden.ColorValue = {1, 0, 0, 1};
    sequence->Tracks = {LaneOf(Act::Color, box, {redden}, TargetKind::GraphicMaterial)};
    PlayTo(1);
    EXPECT_EQ(image->MaterialInUse()->GetColor("_Color"), redden.ColorValue);
    EXPECT_EQ(shared->GetColor("_Color"), White);
    // The sequence is destroyed and not the box, so it's the sequence that has to take its copy
    // off the image. The image had no material of its own, hence null.
    sequence->GetNode()->DestroyNow();
    EXPECT_FALSE(image->SharedMaterial());
}

TEST_F(SequencerTest, PosesAnAnimatorUntilThePlayIsStopped) {
    box->Add<Animator>();
    JexoTweenStep clip = Looped({}, 2, LoopKind::Incremental);  // which clips can't, so it restarts
    clip.Clip = std::make_shared<AnimationClip>();
    // x runs from 10 at second 0 to 30 at second 2.
    clip.Clip->Tracks = {{"", "x", LinearCurve(0, 10, 2, 30)}};
    sequence->Tracks = {LaneOf(Act::PlayClip, box, {clip, {}})};
    // Two rounds of the 2-second clip. The second step has no clip, so it adds an issue but no
    // time.
    EXPECT_EQ(sequence->CalculateLength(), 4);
    EXPECT_EQ(sequence->LastLayout().StepIssues.back(), JexoTweenStepIssue::MissingClip);
    EXPECT_EQ(JexoTweenStepKinds::CollectTargets(sequence->Tracks[0], clip).at(0).Clip, clip.Clip);
    // Half a second into the second round, a quarter of the way from 10 to 30. An incremental loop
    // would have added the first round's distance.
    PlayTo(2.5);
    ExpectBoxAt({15, 0});
    // Stopping gives the box back the place it had before the clip, not the clip's first value.
    sequence->Stop();
    ExpectBoxAt({0, 0});
}

// ---- Paths ----

TEST_F(SequencerTest, KnowsWhereEarlierStepsLeaveTheTarget) {
    const JexoTweenStep right = To({1, 0, 0}, 1, true);
    JexoTweenStep disabled = right, closed = Along({Waypoint::Point({9, 9})});
    disabled.Enabled = false, closed.ClosedPath = true;
    // The first step leaves the box at (1, 2), and each number is the x after the second. Three
    // incremental moves of 1 give 4. A yoyo of two rounds, a closed path, a disabled step and a
    // path whose object is missing all leave it at 1. On the curve only the first point is a
    // destination, the other two are control points, so it ends at 7.
    const std::pair<JexoTweenStep, float> cases[] = {
        {right, 2},
        {disabled, 1},
        {Looped(right, 3, LoopKind::Incremental), 4},
        {Looped(right, 2, LoopKind::Yoyo), 1},
        {closed, 1},
        {Along({Waypoint::Object(nullptr)}), 1},
        {Along({Waypoint::Point({7, 2}), {}, {}}, JexoTweenPathType::CubicBezier), 7},
    };
    for (const auto& [second, x] : cases) {
        JexoTweenTrack lane = LaneOf(Act::Move, box, {To({1, 2}), second, Along({{}})});
        EXPECT_EQ(JexoTweenPathChain::StartOf(lane, lane.Steps[2], {}), Vec3(x, 2));
    }

    // An anchored position counts from the anchors, wherever they are.
    box->SetParent(AddNode("Frame"));
    // The anchor is the frame's upper right corner, 50 from its centre in both directions, so an
    // anchored (20, 5) is (70, 55) in the frame.
    box->GetRectangle()->SetAnchors({1, 1}, {1, 1});
    JexoTweenStep anchored = To({});
    anchored.Vector2Value = {20, 5};
    JexoTweenTrack lane = LaneOf(Act::Move, box, {anchored, anchored}, TargetKind::RectTransform);
    EXPECT_EQ(JexoTweenPathChain::StartOf(lane, lane.Steps[1], {}), Vec3(70, 55));
    // Paths are drawn from where the target is now.
    box->GetRectangle()->SetAnchoredPosition({3, 4});
    // An absolute path counts from the anchor at (50, 50), a relative one from the target, which
    // is (3, 4) further.
    EXPECT_EQ(lane.Steps[1].PathOrigin(lane), Vec3(50, 50));
    lane.Steps[1].Relative = true;
    EXPECT_EQ(lane.Steps[1].PathOrigin(lane), Vec3(53, 54));
}

TEST_F(SequencerTest, ControlPointsCountFromTheirOwnPointsAndNodesMakeAPathAbsolute) {
    Node* goal = AddNode("Goal");
    goal->SetPosition({100, 50});
    // Rows come in threes: a destination, then two control points. The first control point counts
    // from where the piece starts and the second from its destination. From (20, 20) the first
    // piece goes to (30, 20), with controls at (20, 21) and (30, 22). The node is taken at its own
    // place, (100, 50), and its controls count from (30, 20) and (100, 50).
    JexoTweenStep curve = Along({Waypoint::Point({10, 0}), Waypoint::Point({0, 1}), Waypoint::Point({0, 2}),
                                 Waypoint::Object(goal), Waypoint::Point({3, 0}), Waypoint::Point({-4, 0})},
                                JexoTweenPathType::CubicBezier);
    curve.Relative = true;
    sequence->Tracks = {LaneOf(Act::Move, box, {To({20, 20}), curve})};
    const JexoTweenTrack& lane = sequence->Tracks[0];
    EXPECT_EQ(JexoTweenPathChain::PointsOf(lane, lane.Steps[1], {}),
              (std::vector<Vec3>{{30, 20}, {20, 21}, {30, 22}, {100, 50}, {33, 20}, {96, 50}}));
    PlayTo(2);
    ExpectBoxAt({100, 50});

    // Keeps only the first piece, so the box ends at 20 + 10.
    sequence->Tracks[0].Steps[1].PathPoints.resize(3);
    PlayTo(2);
    ExpectBoxAt({30, 20});
}

TEST_F(SequencerTest, RefusesWaypointsThatCantBeTravelled) {
    // Mistakes now throw instead of only being logged, so that each complaint can be caught and
    // read here.
    JexoTweenFail::Throws() = true;
    sequence->Tracks = {LaneOf(Act::Move, box, {Along({{}, {}}, JexoTweenPathType::CubicBezier, "way")}),
                        Placeholder("slot")};
    const Waypoint point, node = Waypoint::Object(box);
    const struct {
        const char* Key;
        // An empty row leaves that waypoint to the one authored in the step, which has two rows
        // here. Row 2 therefore has nothing to fall back on.
        JexoTweenFilledRows Rows;
        const char* Complaint;
    } cases[] = {
        {"way",
         {point, point},
         "A CubicBezier path needs at least 3 waypoint(s), and the list handed to FillPath holds 2."},
        {"way",
         {point, std::nullopt, std::nullopt},
         "left waypoint 2 to the prefab, but the Path Step has only 2 row(s)"},
        {"way", {point, point, point, point}, "the merged list holds 4, which leaves rows over"},
        {"way", {node, point, point, node, node, point}, "Waypoint 4 of the merged path is a Control point"},
        {"way", {Waypoint::Object(nullptr), point, point}, "Waypoint 0 of the merged path names no object"},
        {"slot", {point}, "No Path Step of 'Owner' carries the Key 'slot'"},
    };
    for (const auto& c : cases) {
        try {
            sequence->FillPath(c.Key, c.Rows);
            ADD_FAILURE() << "not refused: " << c.Complaint;
        } catch (const std::invalid_argument& error) {
            EXPECT_TRUE(std::strstr(error.what(), c.Complaint)) << error.what();
        }
    }
}

TEST_F(SequencerTest, AFilledPathTakesItsGapsFromTheTemplateAndIsSkippedOnceItsNodeIsGone) {
    Node* goal = AddNode("Goal");
    goal->SetPosition({10, 10});
    // The second step is relative, so its result shows where the path has left the box.
    sequence->Tracks = {LaneOf(Act::Move, box, {Along({Waypoint::Point({10, 0})}, {}, "way"), To({0, 4}, 1, true)})};
    // Row 0 stays the authored (10, 0) and the node is added after it. Both pieces are 10 long, so
    // half a second in the box is at the corner between them.
    sequence->FillPath("way", {std::nullopt, Waypoint::Object(goal)});
    PlayTo(0.5);
    ExpectBoxAt({10, 0});

    goal->DestroyNow();
    ExpectLogged("Step 0 of Lane 0 travels a path with the Key 'way' whose waypoints are not ready");
    // The skipped path keeps its second, so at 1.5 the relative move is only half done: y is 2. If
    // the path took no time, y would already be 4.
    PlayTo(1.5);
    ExpectBoxAt({10, 2});
}

// ---- Nesting and fills ----

TEST_F(SequencerTest, ANestedSequenceTakesItsLoopsFromItsStep) {
    JexoTweenSequence* child = AddSequence("Child");
    // The child's own endless loop has to be ignored inside another sequence, or the length would
    // not be 2.
    child->Loop = true;
    child->Tracks = {LaneOf(Act::Move, box, {To({10, 0})})};
    sequence->Tracks = {LaneOf(Act::SequenceWithPlaceholder, child->GetNode(), {Looped(To({}), 2, LoopKind::Yoyo)})};
    EXPECT_EQ(sequence->Play()->Duration(), 2);
    // A quarter of the way back in the second round: 10 - 2.5.
    PlayTo(1.25);
    ExpectBoxAt({7.5f, 0});
}

TEST_F(SequencerTest, AFactoryRunsOnceForEachPlayAndMayPlayOtherSequences) {
    JexoTweenSequence *middle = AddSequence("Middle"), *other = AddSequence("Other");
    other->Tracks = {LaneOf(Act::Wait, nullptr)};
    middle->Tracks = {Placeholder("move", Looped(To({}, 5), 2, LoopKind::Incremental))};
    sequence->Tracks = {LaneOf(Act::SequenceWithPlaceholder, middle->GetNode(), {To({})})};
    // While nothing is filled in, the placeholder's own step stands for it with 2 rounds of 5
    // seconds. Passing false leaves that out.
    EXPECT_EQ(sequence->CalculateLength(), 10);
    EXPECT_EQ(sequence->CalculateLength(false), 0);

    int runs = 0;
    middle->FillPlaceholder("move", [&] {
        ++runs;
        // Playing and measuring other sequences from here happens while the outer one is still
        // being built, and must neither disturb it nor run this factory again.
        other->Play();
        sequence->CalculateLength();
        // The endless loop set here gives way to the step's two rounds, so the length is 2 * 0.5.
        // Being incremental, they carry the box to 20.
        return Tween::MoveXTo(box, 10, 0.5f)->SetLoops(-1);
    });
    EXPECT_EQ(sequence->Play()->Duration(), 1);
    EXPECT_EQ(runs, 1);
    Pass(1.1);
    ExpectBoxAt({20, 0});

    middle->Tracks[0].Enabled = false;  // its fill is made all the same, and must not play by itself
    PlayTo(1);
    EXPECT_EQ(runs, 2);
    ExpectBoxAt({20, 0});
}

TEST_F(SequencerTest, MistakenFillsAreReportedAndTheRestPlays) {
    sequence->Tracks = {Placeholder("slot"), LaneOf(Act::Move, box, {To({10, 0})})};
    // The complaints have to be announced before the calls that cause them.
    for (const char* complaint : {"No Lane of 'Owner' carries the Key 'other'", "'Owner' carries no Key of its own",
                                  "Filling 'Owner' here closes a cycle", "for the Key 'slot' returned no tween",
                                  "Lane 0 is a Placeholder with the Key 'slot' and nothing was Filled into it"}) {
        ExpectLogged(complaint);
    }
    sequence->FillPlaceholder("other", sequence);
    sequence->FillPlaceholder(sequence);
    sequence->FillPlaceholder("slot", sequence);
    // A placeholder that got nothing usable takes no time, so the move starts at 0 and is halfway
    // after half a second.
    PlayTo(0.5);
    ExpectBoxAt({5, 0});

    JexoTweenSequence* child = AddSequence("Child");
    // With a key of its own the child finds the lane to fill, so the call below needs none.
    child->Key = "slot";
    // The first lane leads back to the outer sequence. It is reported as a cycle and left out, so
    // the length is the child's wait of 2 plus the move of 1.
    child->Tracks = {LaneOf(Act::SequenceWithPlaceholder, sequence->GetNode()), LaneOf(Act::Wait, {}, {To({}, 2)})};
    sequence->FillPlaceholder(child);
    EXPECT_EQ(sequence->Play()->Duration(), 3);
    EXPECT_EQ(child->LastLayout().LaneIssues[0], JexoTweenLaneIssue::Cycle);
}

}  // namespace
}  // namespace vellicor::ui
