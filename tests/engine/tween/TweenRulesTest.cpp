/*
 * Plays a table of small timelines and checks, at given moments, the value that shows and the
 * calls made since the moment before. Each Timeline builds its tweens on a fresh Stage, whose X
 * and Told they write to, and lists its Moments. HoldInLongAndShortFrames runs the whole table
 * once per frame length, always landing a frame exactly on each moment, then checks and afterwards
 * runs the moment's Then. Whatever is left is killed before the next timeline begins.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/tween/Sequence.h"
#include "engine/tween/Tweens.h"
#include "tests/engine/AppTest.h"

// When things happen: each case builds a timeline and says what shows and what was called at which moments. It is
// played twice, in one long frame from moment to moment and in many short ones, and must tell the same story.
namespace vellicor::engine {
namespace {

constexpr float Any = -12345;  // whatever shows

// What one timeline acts on. The callbacks made here capture this, so a Stage must not be copied
// or moved once it has handed them out, and has to outlive the tweens; the test kills them all
// before it goes. Root is the tween that the moments steer.
struct Stage {
    Ref<Node> Actor;
    float X = 0, Y = 0;
    std::string Told;
    std::shared_ptr<Tween> Root, Part;

    // X to a value, at an even pace.
    Tween::Pointer To(float x, float seconds) {
        return Tween::ValueTo([this] { return X; }, x, seconds, [this](float v) { X = v; })->SetEase(Ease::Linear);
    }
    Tween::Pointer YTo(float y, float seconds) {
        return Tween::ValueTo([this] { return Y; }, y, seconds, [this](float v) { Y = v; })->SetEase(Ease::Linear);
    }
    // The text is captured by value because the call comes long after Say has returned.
    TweenCall Say(std::string what) {
        return [this, what] { Told += what + " "; };
    }
    // Also the values of the moment.
    TweenCall SayX(std::string what) {
        // X is told in rounded tenths: SayX("a") with X at 1.4 adds "a14 ".
        return [this, what] { Told += what + std::to_string(static_cast<int>(std::lround(X * 10))) + " "; };
    }
    // Root is set before anything is added, so calls inside the sequence can reach it through the
    // stage. Starting again replaces Root and leaves the earlier sequence alone.
    Sequence::Pointer Start() {
        auto sequence = Sequence::Make();
        Root = sequence;
        return sequence;
    }
    template <class T>
    std::shared_ptr<T> WithEnds(const std::shared_ptr<T>& tween, const std::string& name) {
        // Marks completion with "!" and the kill with "~", so a normal end reads "t! t~ " and a
        // kill without completion just "t~ ". The tween comes back with its own type, so that
        // sequence methods can follow.
        tween->OnComplete(Say(name + "!"));
        tween->OnKill(Say(name + "~"));
        return tween;
    }
};

using Deed = std::function<void(Stage&)>;

// At counts from the start of the timeline. Then runs after the checks, so what it causes is told
// at the next moment. Two moments may share one At: the second is then reached by a frame of no
// length and shows what Then has done.
struct Moment {
    double At;
    float X;
    std::string Told;  // since the last moment
    Deed Then = {};
};

// Build runs once for each frame length, so it must not keep anything outside its Stage. The times
// in Shows may repeat but not go back, as the clock goes just forward.
struct Timeline {
    const char* Rule;
    Deed Build;
    std::vector<Moment> Shows;
};

const std::vector<Timeline>& Timelines() {
    static const std::vector<Timeline> timelines = {
        // ---- Placing ----
        {"starts by itself; nothing is called while it is built",
         [](Stage& s) {
             s.Start()->AppendCallback(s.Say("a"))->AppendInterval(1)->AppendCallback(s.Say("b"));
             EXPECT_EQ(s.Told, "");
         },
         {{0, Any, "a "}, {0.99, Any, ""}, {1, Any, "b "}}},
        {"paused at birth it waits for Play",
         [](Stage& s) { s.Root = s.To(1, 1)->OnPlay(s.Say("play"))->OnPause(s.Say("pause"))->Pause(); },
         {{0, 0, ""},
          {5, 0, "", [](Stage& s) { s.Root->Play(); }},
          {5, 0, "play "},
          {5.5, 0.5, "", [](Stage& s) { s.Root->Pause(); }},
          {8, 0.5, "pause ", [](Stage& s) { s.Root->Play(); }},
          {8.5, 1, "play "}}},
        {"append follows the latest end, join the item placed last",
         [](Stage& s) {
             auto sequence = s.Start();
             // The tween joins the interval at 0 and ends at 6, later than the interval's end at
             // 1, so the append goes to 6.
             sequence->AppendInterval(1)->Join(s.To(6, 6))->AppendCallback(s.Say("6"));
             // The two intervals fill 6 to 6.3 and 6.3 to 6.6. The join takes the start of the
             // second, as that was placed last.
             sequence->AppendInterval(0.3f)->AppendInterval(0.3f)->JoinCallback(s.Say("6.3"));
             // Inserting counts as placing too, so the joined call lands at 2 and not at 6.3.
             sequence->InsertCallback(2, s.Say("2"))->JoinCallback(s.Say("2 too"));
             sequence->Insert(1, s.YTo(1, 0.5f))->Join(s.YTo(2, 0.5f)->OnPlay(s.Say("1")));
             EXPECT_FLOAT_EQ(sequence->Duration(), 6.6f);
         },
         {{0, 0, ""},
          {1, 1, "1 "},
          {1.9, 1.9f, ""},
          {2, 2, "2 2 too "},
          {6, 6, "6 "},
          {6.29, 6, ""},
          {6.3, 6, "6.3 "}}},
        {"join in an empty sequence starts at 0; no tween is no item",
         [](Stage& s) { s.Start()->Append(nullptr)->Join(s.To(1, 1)); },
         {{0, 0, ""}, {0.5, 0.5, ""}}},
        {"what lies before 0 has happened at 0",
         [](Stage& s) { s.Start()->Insert(-0.0001f, s.To(7, 0.0001f))->AppendInterval(1); },
         {{0, 7, ""}, {1, 7, ""}}},
        {"intervals: appended adds time, prepended delays all, a negative one is none",
         [](Stage& s) {
             // The negative interval leaves the end at 0. Prepending moves the call to 1, and the
             // last interval then ends at 2.
             s.Start()->AppendCallback(s.Say("a"))->AppendInterval(-3)->PrependInterval(1)->AppendInterval(1);
             s.Root->OnComplete(s.Say("end"));
         },
         {{0, Any, ""}, {1, Any, "a "}, {1.9, Any, ""}, {2, Any, "end "}}},
        {"a call past the end makes the sequence longer",
         [](Stage& s) {
             s.Start()->Append(s.To(1, 2))->InsertCallback(5, s.Say("5"))->OnComplete(s.Say("end"));
             EXPECT_FLOAT_EQ(s.Root->Duration(), 5);
         },
         {{0, 0, ""}, {4.9, 1, ""}, {5, 1, "5 end "}}},
        {"a part's delay lies inside its place",
         [](Stage& s) { s.Start()->AppendInterval(0.2f)->Join(s.To(3, 0.3f)->SetDelay(0.2f)); },
         {{0, 0, ""}, {0.2, 0, ""}, {0.3, 1, ""}, {0.5, 3, ""}}},
        {"length is delay and all passes",
         [](Stage& s) {
             // One delay and three passes: 0.5 + 3 * 2 = 6.5. At 3.5 the tween is 3 seconds into
             // its passes, halfway through the second, so X is 0.5.
             s.Root = s.To(1, 2)->SetDelay(0.5f)->SetLoops(3)->OnComplete(s.Say("end"));
             EXPECT_FLOAT_EQ(s.Root->Duration(), 6.5f);
         },
         {{0, 0, ""}, {0.5, 0, ""}, {1.5, 0.5, ""}, {3.5, 0.5, ""}, {6.4, Any, ""}, {6.5, 1, "end "}}},
        {"prepending delays what is there",
         [](Stage& s) { s.Start()->Append(s.To(2, 1))->Prepend(s.To(1, 1)); },
         {{0, 0, ""}, {1, 1, ""}, {1.5, 1.5, ""}, {2, 2, ""}}},

        // ---- Values ----
        {"a start value is read when its time comes, also in a long frame",
         [](Stage& s) { s.Start()->Append(s.To(2, 1))->Append(s.To(0, 1)); },
         {{0, 0, ""}, {1.5, 1, ""}, {2, 0, ""}}},
        {"a from value shows at once",
         [](Stage& s) {
             // The value is set while building, a second before the tween begins. Halfway, at 1.5,
             // it is 3, between 5 and 1.
             s.Start()->AppendInterval(1)->Append(s.To(1, 1)->From(5));
             EXPECT_EQ(s.X, 5);
         },
         {{0, 5, ""}, {1, 5, ""}, {1.5, 3, ""}}},
        {"of two on one value the one placed later shows, whatever starts first",
         [](Stage& s) { s.Start()->Insert(0.5f, s.To(10, 2))->Insert(0, s.To(1, 1)); },
         {{0, 0, ""}, {0.75, 0.75f, ""}, {1, 1, ""}, {1.5, 5.25f, ""}}},
        {"no length: the end value in the step that reaches it",
         [](Stage& s) { s.Start()->AppendInterval(1)->Append(s.To(4, 0))->AppendInterval(1); },
         {{0, 0, ""}, {0.9, 0, ""}, {1, 4, ""}}},
        {"a relative end is fixed when it begins",
         [](Stage& s) { s.Start()->Append(s.To(3, 1))->Append(s.To(2, 1)->SetRelative()); },
         {{0, 0, ""}, {1.5, 4, ""}, {2, 5, ""}}},
        {"values change in flight: it starts over",
         [](Stage& s) { s.Root = s.To(10, 10)->OnComplete(s.Say("end")); },
         {{0, 0, ""},
          {5, 5, "", [](Stage& s) { s.Root->Change(2, 4, 2); }},
          {6, 3, "", [](Stage& s) { s.Root->Change(0); }},
          {7, 2, ""},
          {8, 4, "end "}}},

        // ---- Loops, eases, time ----
        {"restart ends at the end",
         [](Stage& s) { s.Root = s.To(1, 1)->SetRelative()->SetLoops(3)->OnLoop(s.Say("loop")); },
         {{0, 0, ""}, {1.5, 0.5, "loop "}, {3, 1, "loop loop "}}},
        {"yoyo comes back",
         [](Stage& s) { s.Root = s.To(1, 1)->SetLoops(2, LoopKind::Yoyo); },
         {{0, 0, ""}, {0.75, 0.75, ""}, {1.25, 0.75, ""}, {2, 0, ""}}},
        {"incremental goes on",
         [](Stage& s) { s.Root = s.To(1, 1)->SetLoops(3, LoopKind::Incremental); },
         {{0, 0, ""}, {1.5, 1.5, ""}, {3, 3, ""}}},
        {"0 loops play once, -1 for ever",
         [](Stage& s) {
             s.Root = s.To(1, 1)->SetLoops(0)->OnComplete(s.Say("once"));
             // Loops end at 0.5, 1, 1.5 and 2. At 1 both tweens have something to tell, and the
             // one made first comes first.
             s.YTo(1, 0.5f)->SetLoops(-1)->OnLoop(s.Say("-"));
         },
         {{0, 0, ""}, {0.9, 0.9f, "- "}, {1, 1, "once - "}, {2.1, 1, "- - "}}},
        {"a looping sequence repeats waits and calls from its first values",
         [](Stage& s) {
             auto sequence = s.Start();
             // A pass lasts 3 seconds. The second pass puts X back to 0 before its first call, so
             // at 3 the calls tell "b30 a0 " and not "a30".
             sequence->AppendCallback(s.SayX("a"))->AppendInterval(1)->Append(s.To(1, 1))->Append(s.To(3, 1));
             sequence->AppendCallback(s.SayX("b"))->SetLoops(2);
         },
         {{0, 0, "a0 "}, {2.5, 2, ""}, {3.5, 0, "b30 a0 "}, {4.5, 0.5, ""}, {6, 3, "b30 "}}},
        {"a yoyo sequence runs its calls on the way back too",
         [](Stage& s) {
             auto sequence = s.Start();
             sequence->Append(s.To(1, 1))->AppendCallback(s.SayX("a"))->Append(s.To(3, 1))->SetLoops(2, LoopKind::Yoyo);
             // The call at 1.5 is passed at 1.5 and, on the way back, at 4 - 1.5 = 2.5, both with
             // X at 2. So the moment 2.5 tells "b20 " twice, and the call at 1 comes again at 3.
             sequence->InsertCallback(1.5f, s.SayX("b"));
         },
         {{0, 0, ""}, {1.2, 1.4f, "a10 "}, {2.5, 2, "b20 b20 "}, {3.5, 0.5, "a10 "}, {4, 0, ""}}},
        {"an incremental sequence goes on from where its parts have got to",
         [](Stage& s) { s.Start()->Append(s.To(1, 1))->Append(s.To(3, 1))->SetLoops(2, LoopKind::Incremental); },
         {{0, 0, ""}, {2.5, 3.5, ""}, {3, 4, ""}, {4, 6, ""}}},
        {"a tween slows down unless told otherwise",
         [](Stage& s) { s.Root = s.To(1, 2)->SetEase(Ease::Unset); },
         {{0, 0, ""}, {1, 0.75, ""}, {2, 1, ""}}},
        {"an ease bends a sequence's whole timeline",
         [](Stage& s) {
             // At 0.6 of 2 seconds the progress is 0.3 and the ease makes it 1 - 0.7^2 = 0.51.
             // That is 1.02 on the timeline: just past the call, and X is 0.02.
             s.Start()->AppendInterval(1)->AppendCallback(s.Say("1"))->Append(s.To(1, 1))->SetEase(Ease::OutQuad);
         },
         {{0, 0, ""}, {0.5, 0, ""}, {0.6, 0.02f, "1 "}, {1, 0.5, ""}, {2, 1, ""}}},
        {"an ease that swings back runs each call once",
         [](Stage& s) {
             // At 0.35 the ease gives 0.926 and the call at 0.9 is due. Then it falls to 0.75 and
             // passes 0.9 again, but the call must not repeat. The tween's completion is told at
             // 1, although the ease touches its top before.
             s.Start()->Append(s.To(1, 1)->OnComplete(s.Say("end")))->InsertCallback(0.9f, s.Say("0.9"));
             s.Root->SetEase(Ease::OutBounce);
         },
         {{0, 0, ""}, {0.35, 0.926f, "0.9 "}, {0.5454, 0.75f, ""}, {0.7, 0.93f, ""}, {1, 1, "end "}}},
        {"progress may leave 0 to 1",
         [](Stage& s) { s.Root = s.To(1, 1)->SetEase(Ease::OutBack); },
         {{0, 0, ""}, {0.5, 1.0877f, ""}, {1, 1, ""}}},

        // ---- Callbacks and endings ----
        {"the end: value, update, completion, kill",
         [](Stage& s) { s.WithEnds(s.Root = s.To(1, 1), "t")->OnUpdate([&s] { s.Told += s.X == 1 ? "u " : ""; }); },
         {{0, 0, ""}, {1, 1, "u t! t~ "}, {1.1, 1, ""}}},
        {"calls run in the order of time, then of placing, each in the values of its moment",
         [](Stage& s) {
             auto inner = Sequence::Make();
             // These times lie inside inner, which is placed at 0, so they are the same on the
             // outer timeline.
             inner->InsertCallback(0.2f, s.SayX("i"))->InsertCallback(0.6f, s.SayX("i"));
             auto sequence = s.Start();
             // Both calls are placed before the tween of X, yet tell 4: in a long frame the values
             // have to be brought to 0.4 before the calls of that time run.
             sequence->InsertCallback(0.4f, s.SayX("c"))->InsertCallback(0.4f, s.SayX("d"));
             sequence->InsertCallback(0.1f, s.SayX("a"))->Insert(0, s.To(1, 1))->Insert(0, inner);
             // Ends at 0.4 + 0.1 = 0.5, so its completion falls between the calls at 0.4 and the
             // inner one at 0.6.
             sequence->Insert(0.4f, s.YTo(1, 0.1f)->OnComplete(s.SayX("y")));
         },
         {{0, 0, ""}, {0.9, 0.9f, "a1 i2 c4 d4 y5 i6 "}}},
        {"Kill leaves everything as it is; the parent's callback before its parts'",
         [](Stage& s) {
             auto inner = s.WithEnds(Sequence::Make()->Append(s.WithEnds(s.To(1, 1), "tween")), "inner");
             s.WithEnds(s.Start()->Append(inner)->AppendCallback(s.Say("never")), "outer");
         },
         {{0, 0, ""},
          {0.5, 0.5, "",
           [](Stage& s) {
               s.Root->Kill();
               // Checked with no frame in between: Kill makes its calls before it returns.
               EXPECT_EQ(s.Told, "outer~ inner~ tween~ ");
               // Killing what is already killed does nothing, even with completion: the moment at
               // 2 finds the same text and X still at 0.5.
               s.Root->Kill(true);
           }},
          {2, 0.5, "outer~ inner~ tween~ "}}},
        {"Kill with completion skips the calls on the way",
         [](Stage& s) {
             // The values jump to their end, X to 1, while both appended calls stay silent.
             // Completions go from the inside out, the kills from the outside in.
             auto inner = s.WithEnds(Sequence::Make()->Append(s.To(1, 1))->AppendCallback(s.Say("never")), "inner");
             s.WithEnds(s.Start()->Append(inner)->AppendCallback(s.Say("never")), "outer");
         },
         {{0, 0, ""}, {0.5, 0.5, "", [](Stage& s) { s.Root->Kill(true); }}, {2, 1, "inner! outer! outer~ inner~ "}}},
        {"Complete runs them, in order",
         [](Stage& s) {
             // From 0.5 on, Complete still passes the call at 0.6 with X at 0 and the last one
             // with X at 1, which gives "a0 b10 ".
             auto sequence = s.Start()->AppendInterval(0.6f)->AppendCallback(s.SayX("a"))->Append(s.To(1, 1));
             s.WithEnds(sequence->AppendCallback(s.SayX("b")), "s");
         },
         {{0, 0, ""}, {0.5, 0, "", [](Stage& s) { s.Root->Complete(); }}, {0.5, 1, "a0 b10 s! s~ "}}},
        {"an endless one completes with its pass",
         [](Stage& s) { s.WithEnds(s.Root = s.To(1, 1)->SetLoops(-1), "t"); },
         {{0, 0, ""}, {2.5, 0.5, "", [](Stage& s) { s.Root->Complete(); }}, {5, 1, "t! t~ "}}},
        {"a part completes in passing and is killed with its parent",
         [](Stage& s) {
             auto inner = s.WithEnds(Sequence::Make()->Append(s.To(1, 1)), "inner");
             s.WithEnds(s.Start()->Append(inner)->AppendInterval(1), "outer");
             // Kept to look at inner after its completion at 1: it has to stay active until the
             // outer sequence ends at 2.
             s.Part = inner;
         },
         {{0, 0, ""},
          {1.5, 1, "inner! ", [](Stage& s) { EXPECT_TRUE(s.Part->IsActive()); }},
          {2, 1, "outer! outer~ inner~ "}}},
        {"an ended one can stay: Restart",
         [](Stage& s) { s.WithEnds(s.Root = s.To(1, 1)->SetAutoKill(false), "t"); },
         {{0, 0, ""}, {2, 1, "t! ", [](Stage& s) { s.Root->Restart(); }}, {2, 0, ""}, {3, 1, "t! "}}},
        {"Rewind: values restored without a word, paused before the delay",
         [](Stage& s) { s.Start()->Append(s.To(1, 1))->AppendCallback(s.Say("c"))->Append(s.To(9, 1))->SetDelay(1); },
         {{0, 0, ""},
          {2.5, 5, "c ", [](Stage& s) { s.Root->Rewind(); }},
          {3, 0, "", [](Stage& s) { s.Root->Play(); }},
          {3, 0, ""},
          {4.5, 0.5, ""},
          {5.5, 5, "c "}}},
        {"an empty sequence completes in its first step",
         [](Stage& s) { s.WithEnds(s.Start()->AppendCallback(s.Say("a")), "s"); },
         {{0, Any, "a s! s~ "}}},
        {"calls may kill their own sequence",
         [](Stage& s) {
             auto sequence = s.WithEnds(s.Start(), "s")->Append(s.To(1, 1));
             // Both calls are due at 0.5. The first kills the sequence, so the second must not
             // run, and X stays at 0.5 even if the frame reaches to 2.
             sequence->InsertCallback(0.5f, [&s] { s.Root->Kill(); })->InsertCallback(0.5f, s.Say("never"));
         },
         {{0, 0, ""}, {2, 0.5, "s~ "}}},
        {"calls may complete their own sequence",
         [](Stage& s) {
             auto sequence = s.WithEnds(s.Start(), "s")->Append(s.To(1, 1));
             sequence->InsertCallback(0.5f, [&s] { s.Root->Complete(); })->InsertCallback(0.5f, s.Say("a"));
             // OnUpdate asks for completion in the very first step. On the way the call at 0.5
             // asks for it again, from inside. Still each call, the completion and the kill are
             // told once, all at the moment 0.
             sequence->AppendCallback(s.Say("b"))->OnUpdate([&s] { s.Root->Complete(); });
         },
         {{0, 1, "a b s! s~ "}}},
        {"calls may replace their own sequence",
         [](Stage& s) {
             s.Start()->AppendInterval(1)->AppendCallback([&s] {
                 // This kills the sequence whose call is running, and Start then overwrites the
                 // stage's pointer to it. The new one tells its call in the next frame, hence the
                 // second moment at 1.
                 s.Root->Kill();
                 s.Start()->AppendCallback(s.Say("new"));
             });
             s.Root->OnComplete(s.Say("never"));
         },
         {{0, Any, ""}, {1, Any, ""}, {1, Any, "new "}}},
        {"an error in a call ends that call alone",
         [](Stage& s) {
             auto sequence = s.Start()->AppendCallback([] { throw std::runtime_error("oh"); });
             // The completion throws as well, and the one added next still runs: OnComplete adds a
             // callback and doesn't replace the one before.
             sequence->AppendCallback(s.Say("a"))->OnComplete([] { throw std::runtime_error("oh"); });
             sequence->OnComplete(s.Say("end"));
         },
         {{0, Any, "a end "}}},
        {"delayed calls, once or again and again",
         [](Stage& s) {
             Tween::Call(1, s.Say("once"));
             // A delay of 0 still waits for the first frame; nothing is told while building, as
             // checked below.
             Tween::Call(0, s.Say("soon"));
             // The delay belongs to each pass, so the ticks come at 0.8 and 1.6.
             Tween::Call(0.8f, s.Say("tick"))->SetLoops(2);
             EXPECT_EQ(s.Told, "");
         },
         {{0, Any, "soon "}, {0.9, Any, "tick "}, {1.3, Any, "once "}, {3, Any, "tick "}}},

        // ---- Objects ----
        {"a destroyed link kills without completing, after the object's own hook; the callback finds it gone",
         [](Stage& s) {
             s.WithEnds(s.Start()->Append(s.To(1, 1))->SetLink(s.Actor), "s");
             // A second kill callback beside the one from WithEnds. Its own copy of the reference
             // turns false once the actor is destroyed.
             s.Root->OnKill([&s, actor = s.Actor] { s.Told += actor ? "there " : "gone "; });
         },
         {{0, 0, ""}, {0.5, 0.5, "", [](Stage& s) { s.Actor->Destroy(); }}, {0.6, 0.5, "s~ gone "}}},
        {"a call may destroy the linked object: its step still ends",
         [](Stage& s) {
             // The actor is destroyed in the middle of the step that ends the sequence. The call
             // after it and the completion still come, and the kill last.
             auto sequence = s.Start()->AppendInterval(1)->AppendCallback([&s] { s.Actor->Destroy(); });
             s.WithEnds(sequence->AppendCallback(s.Say("a"))->SetLink(s.Actor), "s");
         },
         {{0, Any, ""}, {1, Any, "a s! s~ "}}},
        {"a link may end with the object's activity; others go on",
         [](Stage& s) {
             s.WithEnds(s.To(1, 1), "linked")->SetLinkUntilDisabled(s.Actor.Get());
             s.WithEnds(s.YTo(1, 1), "other")->SetLink(s.Actor);
         },
         {{0, 0, ""},
          {0.5, 0.5, "",
           [](Stage& s) {
               s.Actor->SetActive(false);
               // The kill comes within SetActive, without waiting for a frame. The other tween,
               // linked with SetLink, runs on to its end.
               EXPECT_EQ(s.Told, "linked~ ");
           }},
          {1, 0.5, "linked~ other! other~ "}}},
        {"a tween on a destroyed object ends; a part is skipped and keeps its time",
         [](Stage& s) {
             // Stands alone and is killed without completing once its actor is gone.
             s.WithEnds(Tween::MoveTo(s.Actor, {1, 1}, 1), "move");
             auto inner = Sequence::Make()->AppendCallback(s.Say("never"))->SetLink(s.Actor);
             // The scaling fills 1 to 2 and the actor is gone at 0.5. If its second were dropped
             // as well, "after" would be told at 1 instead of 2.
             auto sequence = s.Start()->AppendInterval(1)->Append(Tween::ScaleTo(s.Actor, 2, 1))->Join(inner);
             sequence->AppendCallback(s.Say("after"));
         },
         {{0, Any, ""},
          {0.5, Any, "", [](Stage& s) { s.Actor->Destroy(); }},
          {1.9, Any, "move~ "},
          {2, Any, "after "}}},
        {"by id or by target",
         [](Stage& s) {
             s.WithEnds(s.To(1, 1), "id")->SetId(s.Actor);
             s.WithEnds(s.To(1, 1), "text")->SetId("text");
             s.WithEnds(Tween::ScaleTo(s.Actor, 2, 1), "target");
         },
         {{0, Any, ""},
          {0.5, Any, "",
           [](Stage& s) {
               // Finds both the tween that has the actor as its id and the one that scales it. The
               // second call finds none, so killed tweens no longer count.
               EXPECT_EQ(Tween::KillAll(s.Actor), 2);
               EXPECT_EQ(Tween::KillAll(s.Actor), 0);
               EXPECT_EQ(Tween::CompleteAll("text"), 1);
           }},
          {2, Any, "id~ target~ text! text~ "}}},
    };
    return timelines;
}

struct TweenRules : AppTest {
    // Turns a moment of the clock into the length of the next frame. Measured from the clock's own
    // time, the rounding of earlier frames doesn't add up.
    void FrameAt(double seconds) { Frame(seconds - time->Seconds()); }
};

TEST_F(TweenRules, HoldInLongAndShortFrames) {
    // The text of the exceptions thrown on purpose by the timeline about errors in calls.
    ExpectLogged("runtime_error: oh");
    // 1000 is longer than every gap between moments, so each is crossed in a single frame; the
    // other two divide it.
    for (double longest : {1000.0, 0.1, 0.007}) {
        for (const Timeline& timeline : Timelines()) {
            SCOPED_TRACE(std::string(timeline.Rule) + ", frames of " + std::to_string(longest));
            Stage stage;
            // A new actor each time, as some timelines destroy theirs.
            stage.Actor = app->GetScenes().Root()->AddChild("actor");
            // The clock runs on from one timeline to the next, so the moments are counted from
            // here.
            double start = time->Seconds(), now = 0;
            timeline.Build(stage);
            // Scaled time takes no long frames.
            for (const auto& tween : app->GetTweens().All()) tween->SetUnscaled();
            for (const Moment& moment : timeline.Shows) {
                while (now + longest < moment.At - 1e-6) FrameAt(start + (now += longest));
                // The last frame is cut to land on the moment itself. For a moment at the same
                // time as the one before it has no length.
                FrameAt(start + (now = moment.At));
                // Comparing floats exactly is enough here, as the marker is copied and never
                // computed.
                if (moment.X != Any) {
                    EXPECT_NEAR(stage.X, moment.X, 0.002) << "at " << moment.At;
                }
                // Takes the text and empties it in one go, before Then runs, so that each moment
                // sees just what came after the one before.
                EXPECT_EQ(std::exchange(stage.Told, {}), moment.Told) << "at " << moment.At;
                if (moment.Then) moment.Then(stage);
            }
            // Goes through a list of its own while the kills change the tweens in play. The
            // callbacks still write to stage, so this has to happen before it goes out of scope.
            for (auto tweens = app->GetTweens().All(); const auto& tween : tweens) tween->Kill();
            if (stage.Actor) stage.Actor->Destroy();
            app->Frame();
            EXPECT_EQ(app->GetTweens().Count(), 0);
        }
    }
}

}  // namespace
}  // namespace vellicor::engine
