#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "platform/analytics/EventValue.h"
#include "platform/analytics/HandledReasons.h"
#include "platform/analytics/TextOrNone.h"

namespace vellicor::platform {

class IAnalytics;

using EventArgs = std::vector<std::pair<std::string, EventValue>>;

// One analytics event under construction; the parameters are written as they are added:
//
//     TalvenorAnalytics::Create("level_start").AddParam("level", 5).AddParam("mode", "game").Send();
//
// Builders are pooled, so a builder that was sent must not be touched again. Misuse never throws: it is reported as a
// handled exception, and the rest of the event goes out. Create and Send may be called from any thread.
class TalvenorAnalytics {
public:
    static constexpr const char* Tag = "[analytics]";

    static TalvenorAnalytics& Create(TextOrNone eventId);
    template <class E>
        requires std::is_enum_v<E>
    static TalvenorAnalytics& Create(E eventId) {
        return Create(EnumName(eventId));
    }

    template <class T>
    TalvenorAnalytics& AddParam(TextOrNone key, const T& value) {
        if (BeginParam(key, "AddParam")) WriteEventValue(_json, value);
        return *this;
    }
    template <size_t Size>
    TalvenorAnalytics& AddParam(TextOrNone key, const char (&text)[Size]) {
        return AddParam(key, std::string_view(text));
    }
    template <class Condition, class T>
    TalvenorAnalytics& AddOptionalParam(TextOrNone key, const Condition& condition, const T& value) {
        if constexpr (std::is_invocable_v<Condition, const T&>) {
            return condition(value) ? AddParam(key, value) : *this;
        } else {
            return condition ? AddParam(key, value) : *this;
        }
    }
    TalvenorAnalytics& AddParamIfNotNull(TextOrNone key, TextOrNone value);
    // Without the characters that some receivers of the event can't read.
    TalvenorAnalytics& AddParamWithValidation(TextOrNone key, TextOrNone value);
    TalvenorAnalytics& AddJson(TextOrNone key, TextOrNone json);  // a nested value, as it is

    // With consent parameters the event goes out without the parameters added here.
    void Send(bool withConsentParams = false, TextOrNone callerName = __builtin_FUNCTION());

    static void SendEvent(TextOrNone eventId, const EventArgs& args, TextOrNone callerName = __builtin_FUNCTION());
    static void SetCommonParam(const std::string& key, const std::string& value);  // added to every event
    static void RemoveCommonParam(const std::string& key);
    static void LogToFirebase(const std::string& log);
    static void SetFirebaseCustomValue(const std::string& key, const std::string& value);

    // Installs the way to the native module; called once when the application starts.
    static void OnBeforeSplashScreen();
    static IAnalytics& Implementation();

    // "game_handled_exception": something failed and the game went on.
    static void HandledException(TextOrNone module, TextOrNone source, TextOrNone reason, TextOrNone version,
                                 TextOrNone obj = {}, TextOrNone message = {});
    static void HandledException(TextOrNone module, TextOrNone source, HandledExceptionReason reason,
                                 TextOrNone version, TextOrNone obj = {}, TextOrNone message = {});
    static void GameHandledException(TextOrNone source, TextOrNone reason, TextOrNone obj = {},
                                     TextOrNone message = {});
    static void GameHandledException(TextOrNone source, HandledExceptionReason reason, TextOrNone obj = {},
                                     TextOrNone message = {});
    static void WrappersException(TextOrNone source, HandledExceptionReason reason, TextOrNone obj = {},
                                  TextOrNone message = {});

    // The text without backspaces, tabs, line breaks, double quotes and backslashes.
    static std::string RemoveInvalidJsonFieldSymbols(std::string_view parameter);
    static std::string DictionaryToJson(const EventArgs& args);  // empty for no args

private:
    friend class EventsPool;
    TalvenorAnalytics() { _json.reserve(DefaultBuilderCapacity); }
    static constexpr size_t DefaultBuilderCapacity = 1024;

    void Reset(TextOrNone eventId);
    bool BeginParam(TextOrNone key, const char* operation);

    std::string _json;
    std::string _eventId;
    bool _hasEventId = false;
    bool _isFirst = true;
};

}  // namespace vellicor::platform
