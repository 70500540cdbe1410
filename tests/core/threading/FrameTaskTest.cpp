/*
 * Runs coroutine tasks against a clock of 0.1 seconds a frame and records their progress as
 * letters. Note adds its letter once its delay is over, WhenAll joins several tasks, and Start
 * adds a full stop when the joined task has ended. A missing letter or stop therefore shows what
 * was cancelled, failed or stopped.
 */
#include <gtest/gtest.h>

#include "core/threading/FrameTask.h"
#include "engine/tween/Tween.h"
#include "tests/engine/AppTest.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::core {
namespace {

struct FrameTaskTest : AppTest {
    std::string happened;

    Routine Note(float after, char what, CancellationToken token = {}) {
        co_await FrameTask::Delay(after, token);
        happened += what;
    }
    template <class... Tasks>
    static Routine All(Tasks... tasks) {
        // The tasks are moved in one by one, since an initializer list could only copy them.
        std::vector<Routine> list;
        (list.push_back(std::move(tasks)), ...);
        return FrameTask::WhenAll(std::move(list));
    }
    // Its end is noted as a full stop.
    RoutineHandle Start(Routine task) {
        return app->GetRoutines().Start(FrameTask::Run(std::move(task), [this] { happened += '.'; }));
    }
    void PassFrames(int count) {
        while (count-- > 0) Frame(0.1);
    }
};

TEST_F(FrameTaskTest, WhatIsOverAlreadyTakesNoFrame) {
    auto killed = Tween::Call(1, [] {});
    killed->Kill();
    Start(All(Note(0, 'a'), FrameTask::DelayFrames(0), FrameTask::DelayWhile([] { return false; }), All(),
              FrameTask::Ended(killed), FrameTask::Ended(nullptr)));
    // No frame has passed yet, so all these waits, the killed tween and the null one included,
    // ended within Start.
    EXPECT_EQ(happened, "a.");
}

TEST_F(FrameTaskTest, RunsTasksSideBySideAndReportsAFailureWhenAllHaveEnded) {
    ExpectLogged("Value should be non-negative");
    Start(All(Note(0.35f, 'c'), Note(-1, 'x'), Note(0.15f, 'b'), Note(0, 'a')));
    PassFrames(3);
    // After 0.3 seconds a and b are done and c is still waiting. The negative delay has failed by
    // then, but it is reported only when c ends in the fourth frame.
    EXPECT_EQ(happened, "ab");
    EXPECT_TRUE(logged.empty());
    PassFrames(2);
    EXPECT_EQ(happened, "abc.");
}

TEST_F(FrameTaskTest, CancellingEndsQuietlyAndStoppingEndsTheTasksToo) {
    CancellationToken token;
    Start(All(Note(5, 'x', token), Note(0.15f, 'a')));
    RoutineHandle stopped = Start(All(Note(0.25f, 'y')));
    PassFrames(1);
    token.Cancel();
    stopped.Stop();
    PassFrames(4);
    // The cancelled task still lets its group end with a full stop and logs nothing. The stopped
    // group gives neither y nor a stop.
    EXPECT_EQ(happened, "a.");
}

}  // namespace
}  // namespace vellicor::core
