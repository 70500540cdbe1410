/*
 * Implements the fake native side and the start of the application under test. Whatever class the
 * code looks up, it gets an invoker that turns the call into text, notes it in the shared fake,
 * runs a prepared action and returns a prepared answer. The message handler that the application
 * registers is caught on the way, and through it tests send messages back.
 */
#include "tests/platform/BridgeTest.h"

#include <fmt/ranges.h>

#include "engine/MainThread.h"
#include "platform/transport/NativeArray.h"

namespace vellicor::platform {

namespace {

std::string Numbers(const auto& numbers) {
    return fmt::format("{}", fmt::join(numbers, " "));
}

// Whole numbers of 64 bits get an "L", so 5 and 5L differ in an expected call, but arrays of both
// widths print alike. Floats have six decimals: 1.5 becomes "1.500000".
std::string TextOf(const NativeValue& value) {
    struct Printer {
        std::string operator()(std::monostate) const { return "none"; }
        std::string operator()(const std::string& text) const { return text; }
        std::string operator()(const std::shared_ptr<NativeObject>& object) const {
            if (auto numbers = std::dynamic_pointer_cast<NativeArray<int32_t>>(object)) return Numbers(numbers->Items);
            if (auto numbers = std::dynamic_pointer_cast<NativeArray<int64_t>>(object)) return Numbers(numbers->Items);
            return "object";
        }
        std::string operator()(bool flag) const { return flag ? "true" : "false"; }
        std::string operator()(int32_t number) const { return std::to_string(number); }
        std::string operator()(int64_t number) const { return std::to_string(number) + "L"; }
        std::string operator()(float number) const { return std::to_string(number); }
    };
    return std::visit(Printer(), value);
}

class FakeClass : public NativeObject, public IAndroidNativeInvoker {
public:
    explicit FakeClass(std::shared_ptr<FakeNative> native) : _native(std::move(native)) {}
    // A method exists once a test has prepared an answer for it; an action alone does not count.
    bool HasMethod(const std::string& method) const override { return _native->Answers.contains(method); }

protected:
    NativeValue Invoke(const std::string& method, const NativeArgs& args) override {
        std::string call = method + "(";
        for (size_t i = 0; i < args.size(); ++i) call += (i ? "|" : "") + TextOf(args[i]);
        // Noted before the action runs, so a call whose action throws is still on record.
        _native->Calls.push_back(call + ")");
        if (method == "SetEngineMessageHandler") {
            _native->Handler =
                std::dynamic_pointer_cast<INativeMessageHandler>(std::get<std::shared_ptr<NativeObject>>(args.at(1)));
        }
        // The action comes before the lookup of the answer and may therefore still change it.
        if (auto action = _native->Actions.find(method); action != _native->Actions.end()) action->second(args);
        auto answer = _native->Answers.find(method);
        return answer == _native->Answers.end() ? NativeValue() : answer->second;
    }
    NativeValue ReadField(const std::string& field) override { return Invoke(field, {}); }

private:
    std::shared_ptr<FakeNative> _native;
};

}  // namespace

std::shared_ptr<IAndroidNativeInvoker> FakeNative::FindClass(const std::string&) {
    return std::make_shared<FakeClass>(shared_from_this());
}

std::vector<std::string> FakeNative::TakeReports() {
    constexpr std::string_view Start = "AnalyticsSendEvent(game_handled_exception|";
    std::vector<std::string> reports;
    for (const std::string& call : TakeCalls()) {
        // Cuts off the start and the closing bracket, leaving the bare JSON. Other calls are
        // dropped, since taking them has emptied the list.
        if (call.starts_with(Start)) reports.push_back(call.substr(Start.size(), call.size() - Start.size() - 1));
    }
    return reports;
}

void BridgeTest::Start() {
    // Tests call this again to restart: the old application must be gone before the new one opens
    // the same data folder. Time carries on, while the native side starts anew without calls,
    // answers or actions.
    App.reset();
    ApplicationOptions options;
    options.Headless = true;
    options.DataFolder = DataFolder;
    options.Time = Time;
    App = std::make_unique<Application>(std::move(options));
    App->GetLog().SetQuiet(true);
    App->GetMainThread().Open();
    Native = std::make_shared<FakeNative>();
    AndroidInvoker::Connect(Native);
}

}  // namespace vellicor::platform
