/*
 * Builds and takes down the client side that network tests share, and moves time on so that tests
 * see what reached the server. Restart makes everything anew and ends in the Connect hook, while
 * Stop begins with Disconnect. Requests go from the server's watcher into _arrived and, with each
 * step of Frames, into the list that TakeRequests empties.
 */
#include "tests/net/NetTest.h"

#include "core/utils/ApplicationUtils.h"
#include "tests/support/Settle.h"

namespace vellicor::net {

namespace {

struct GermanListener : Object, ILocalizationListener {
    std::string GetLanguageCode() const override { return "de"; }
    std::string GetDefaultLanguageCode() const override { return "en"; }
    bool IsArabic() const override { return false; }
};

}  // namespace

void NetTest::Restart() {
    Stop();
    Start();
    Native->Answers = {{"GetJexoAppId", std::string("device-1")}, {"GetZolm", std::string("user-1")}};
    AppController = std::make_shared<platform::JexoAppController>();
    AppController->Initialize();
    Config = std::make_shared<FakeConfig>();
    Config->Initialize();
    Language = std::make_shared<GermanListener>();
    Client = std::make_shared<ClientHeaders>(AppController, Language, nullptr);
    Network = std::make_shared<ENetwork>();
    Network->Initialize(AppController, Config);
    Server().Watch([this](const Request& request) {
        _arrived.push_back(request.Method + " " + request.Service + request.Path);
        LastRequest = request;
    });
    Connect();
}

void NetTest::Stop() {
    // Derived tests let go of what uses the network before the network itself goes.
    Disconnect();
    Network.reset();
    AppController.reset();
}

void NetTest::TearDown() {
    Stop();
    BridgeTest::TearDown();
}

void NetTest::SetOnline(bool isOnline) {
    ApplicationUtils::SetInternetReachability(isOnline ? NetworkReachability::ViaLocalNetwork
                                                       : NetworkReachability::NotReachable);
}

// Makes count + 1 passes: the first settles without a frame, so Frames(0) takes in work that needs
// no time. Sorting each pass by itself keeps the order between frames but makes requests of the
// same frame comparable.
void NetTest::Frames(int count, double secondsEach) {
    for (int i = 0; i <= count; ++i) {
        if (i > 0) Frame(secondsEach);
        tests::Settle();
        std::ranges::sort(_arrived);
        _requests.insert(_requests.end(), _arrived.begin(), _arrived.end());
        _arrived.clear();
    }
}

std::vector<JsonValue> NetTest::TakeEvents(const std::string& name) {
    const std::string start = "AnalyticsSendEvent(" + name + "|";
    std::vector<JsonValue> events;
    std::erase_if(Native->Calls, [&](const std::string& call) {
        if (!call.starts_with(start)) return false;
        // Takes the JSON from after the bar to the last brace: for the name x the prefix has 21
        // characters, so {"a":1} ends at index 27 and 7 characters are parsed.
        events.push_back(JsonValue::Parse(call.substr(start.size(), call.rfind('}') + 1 - start.size())));
        return true;
    });
    return events;
}

NetTest::Texts NetTest::TakeFailures() {
    Texts failures;
    for (const JsonValue& event : TakeEvents("game_handled_exception")) {
        auto text = [&](const char* key) { return event[key].IsNone() ? "" : event[key].To<std::string>(); };
        failures.push_back(text("reason") + " " + text("object") + ": " + text("message"));
    }
    return failures;
}

}  // namespace vellicor::net
