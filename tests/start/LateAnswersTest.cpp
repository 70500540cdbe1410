/*
 * Starts the game on a desktop device whose messages arrive late or not at all, and measures how
 * long the first level takes to appear. SlowDevice wraps the real desktop device and replaces the
 * handler that the game registers with one of its own, which passes each message on after its
 * delay. Each call of Start plays a new game, while Mistakes gathers over all of them within a
 * test.
 */
#include <gtest/gtest.h>

#include "app/navigation/ScreenManager.h"
#include "engine/Routine.h"
#include "host/DesktopHost.h"
#include "platform/transport/AndroidInvoker.h"
#include "platform/transport/JexoDispatcher.h"
#include "start/Start.h"
#include "tests/support/Player.h"

namespace vellicor::start {
namespace {

using namespace app;

using namespace platform;

// A mark, not a duration: messages with this delay are dropped.
constexpr double Never = -1;

// When the device's messages reach the game, in seconds after they were sent.
struct Delays {
    double Consent = 0, Others = 0;
};

// The desktop with slow messages.
class SlowDevice : public INativeRuntime {
public:
    explicit SlowDevice(const Delays& delays) : _delays(delays), _device(host::DesktopHost::Start()) {}

    std::shared_ptr<IAndroidNativeInvoker> FindClass(const std::string& path) override {
        std::shared_ptr<IAndroidNativeInvoker> found = _device->FindClass(path);
        // Only the class through which the game registers its handler is wrapped; all others are
        // used as they are.
        if (path != AndroidInvoker::GetNativeClassName(AndroidModule::WrapperAndroid)) return found;
        return std::make_shared<Wrapper>(found, _delays);
    }

private:
    // Stands between the device and the game: the device calls this handler, and Game is the one
    // the game gave.
    struct Handler : INativeMessageHandler {
        std::shared_ptr<NativeObject> Game;
        Delays Delayed;

        void OnMessage(const std::string& message, const std::string& data) override {
            double seconds = message == "EConsent" ? Delayed.Consent : Delayed.Others;
            if (seconds != Never) App().GetRoutines().Start(Deliver(Game, seconds, message, data));
        }
        // Static and with parameters by value, as the routine goes on after OnMessage has returned
        // and must not depend on the handler or on the caller's strings.
        static Routine Deliver(std::shared_ptr<NativeObject> game, double seconds, std::string message,
                               std::string data) {
            // Without a delay the message is passed on with no wait at all.
            if (seconds > 0) co_await WaitReal(seconds);
            dynamic_cast<INativeMessageHandler&>(*game).OnMessage(message, data);
        }
    };
    // The native class that takes the game's handler.
    struct Wrapper : IAndroidNativeInvoker {
        std::shared_ptr<IAndroidNativeInvoker> Native;
        Delays Delayed;

        Wrapper(std::shared_ptr<IAndroidNativeInvoker> native, const Delays& delays)
            : Native(std::move(native)), Delayed(delays) {}
        bool HasMethod(const std::string& method) const override { return Native->HasMethod(method); }
        // Expects the game's handler as the second argument and throws if there is none. The first
        // argument goes on unchanged, and the native method's result is dropped.
        NativeValue Invoke(const std::string& method, const NativeArgs& args) override {
            auto handler = std::make_shared<Handler>();
            handler->Game = std::get<std::shared_ptr<NativeObject>>(args.at(1));
            handler->Delayed = Delayed;
            Native->CallStatic(method, {args.at(0), std::shared_ptr<NativeObject>(handler)});
            return {};
        }
        NativeValue ReadField(const std::string&) override { return {}; }
    };

    Delays _delays;
    std::shared_ptr<host::DesktopHost> _device;
};

struct LateAnswersTest : ::testing::Test {
    std::string Mistakes;

    // The seconds until the first level is on the screen; none within a minute.
    std::optional<double> Start(const Delays& delays, double playOn = 0) {
        tests::Player player({.Begin = [&] {
            // The slow device has to be connected before the game starts, or the first messages
            // would come without delay.
            AndroidInvoker::Connect(std::make_shared<SlowDevice>(delays));
            start::Start();
        }});
        std::optional<double> start;
        // Looks every half second, and returns the time before the last half second: a level found
        // at the third look gives 1.0, after 1.5 seconds of play.
        for (double seconds = 0; seconds < 60 && !start; seconds += 0.5) {
            player.Seconds(0.5);
            if (ScreenManager::ActualScreenId() == "game_screen") start = seconds;
        }
        // Gives messages that are still on their way the time to reach a game that has already
        // begun.
        if (start) player.Seconds(playOn);
        Mistakes += player.Mistakes;
        return start;
    }
};

TEST_F(LateAnswersTest, TheGameWaitsForThemButNotForEver) {
    std::optional<double> start = Start({.Consent = 5, .Others = 5});
    ASSERT_TRUE(start);
    EXPECT_LT(*start, 13);
    // Without the other messages the game has to start by itself at some point within the minute.
    EXPECT_TRUE(Start({.Others = Never}));
    EXPECT_TRUE(Start({.Others = 25}, 30));  // the game is on its way when they come
    EXPECT_EQ(Mistakes, "");
}

TEST_F(LateAnswersTest, NothingBeginsBeforeThePlayerAgrees) {
    // Unlike the other messages, a missing consent holds the game back for the whole minute.
    EXPECT_FALSE(Start({.Consent = Never}));
}

}  // namespace
}  // namespace vellicor::start
