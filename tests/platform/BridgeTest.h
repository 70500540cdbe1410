#pragma once

#include <gtest/gtest.h>

#include <deque>
#include <map>

#include "engine/Application.h"
#include "engine/Log.h"
#include "platform/transport/AndroidInvoker.h"
#include "platform/transport/JexoDispatcher.h"
#include "tests/support/SteppedTime.h"
#include "tests/support/TemporaryFolder.h"

namespace vellicor::platform {

// A native side that notes every call as "Method(arguments)" and answers what it was told to.
class FakeNative : public INativeRuntime, public std::enable_shared_from_this<FakeNative> {
public:
    std::vector<std::string> Calls;
    std::map<std::string, NativeValue> Answers;  // by method; other methods answer nothing
    std::map<std::string, std::function<void(const NativeArgs&)>> Actions;
    std::shared_ptr<INativeMessageHandler> Handler;

    void Send(const std::string& message, const std::string& data = {}) { Handler->OnMessage(message, data); }
    std::vector<std::string> TakeCalls() { return std::exchange(Calls, {}); }
    // Of the calls, only the reports of handled failures: their JSON.
    std::vector<std::string> TakeReports();

    std::shared_ptr<IAndroidNativeInvoker> FindClass(const std::string& path) override;
};

// A running application with a fake native side and a clock that stands until it is stepped.
class BridgeTest : public ::testing::Test {
    const tests::TemporaryFolder _folder;

protected:
    void SetUp() override { Start(); }
    void TearDown() override { App.reset(); }
    void Start();
    void Frame(double seconds = 0.01) {
        Time->Pass(seconds);
        App->Frame();
    }

    const std::string DataFolder = _folder.Path();
    std::shared_ptr<tests::SteppedTime> Time = std::make_shared<tests::SteppedTime>();
    std::unique_ptr<Application> App;
    std::shared_ptr<FakeNative> Native;
};

using Calls = std::vector<std::string>;

}  // namespace vellicor::platform
