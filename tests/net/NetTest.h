#pragma once

#include <gmock/gmock.h>

#include "core/localization/ILocalizationListener.h"
#include "net/http/ClientHeaders.h"
#include "net/http/ENetwork.h"
#include "platform/app/JexoAppController.h"
#include "services/server/Server.h"
#include "tests/platform/BridgeTest.h"
#include "tests/platform/FakeConfig.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::net {

using platform::FakeConfig;

// An application with the real HTTP client before the real server, to which a test adds its own routes.
class NetTest : public platform::BridgeTest {
protected:
    using Fault = services::Fault;
    using Reply = services::Reply;
    using Request = services::Request;
    using Texts = std::vector<std::string>;

    void SetUp() override { Restart(); }
    void TearDown() override;
    void Restart();  // what was stored stays
    virtual void Connect() {}
    virtual void Disconnect() {}

    static services::Server& Server() { return services::Server::Current(); }
    static void SetOnline(bool isOnline);
    void Frames(int count, double secondsEach = 0.01);
    void Seconds(double seconds) { Frames(static_cast<int>(seconds * 10), 0.1); }

    // "GET content/a": the requests that have reached the server since the last call, sorted within each frame.
    Texts TakeRequests() { return std::exchange(_requests, {}); }
    // The parameters of the analytics events of this name since the last call.
    std::vector<JsonValue> TakeEvents(const std::string& name);
    // "reason object: message" of each handled failure since the last call.
    Texts TakeFailures();

    std::shared_ptr<platform::JexoAppController> AppController;
    std::shared_ptr<FakeConfig> Config;
    std::shared_ptr<ILocalizationListener> Language;
    std::shared_ptr<ClientHeaders> Client;
    std::shared_ptr<ENetwork> Network;
    Request LastRequest;

private:
    void Stop();
    Texts _arrived, _requests;
};

}  // namespace vellicor::net
