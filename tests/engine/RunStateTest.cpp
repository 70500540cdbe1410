/*
 * Checks that a thread may go on asking a RunState for new objects while another thread clears it.
 * The Worker in the state joins that thread in its destructor, so it can't be destroyed before the
 * thread is through all its calls of Get.
 */
#include "engine/RunState.h"

#include <gtest/gtest.h>

#include <atomic>
#include <string>
#include <thread>

namespace vellicor::engine {
namespace {

template <int Number>
struct Early {
    std::string Text = std::string(50, 'e');
};
template <int Number>
struct Late {
    std::string Text = std::string(50, 'l');
};

template <template <int> class Kind, int... Numbers>
void GetAll(RunState& state, std::integer_sequence<int, Numbers...>) {
    (state.Get<Kind<Numbers>>(), ...);
}

// Ends once its thread has done what is left, as the game's workers do.
struct Worker {
    std::atomic<bool> Goes = false;
    std::thread Thread;
    ~Worker() { Thread.join(); }
};

TEST(RunStateTest, AThreadMayAskForObjectsWhileTheOthersEnd) {
    constexpr auto Numbers = std::make_integer_sequence<int, 200>();
    for (int round = 0; round < 5; ++round) {
        RunState state;
        auto& worker = state.Get<Worker>();
        GetAll<Early>(state, Numbers);
        worker.Thread = std::thread([&] {
            worker.Goes = true;
            worker.Goes.notify_one();
            for (int i = 0; i < 20; ++i) GetAll<Late>(state, Numbers);
        });
        // Clear starts only after the thread is known to run, so that the two can overlap.
        worker.Goes.wait(false);
        state.Clear();
    }
}

}  // namespace
}  // namespace vellicor::engine
