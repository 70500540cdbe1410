/*
 * Builds analytics events as JSON text and hands them to the platform's implementation. Create
 * takes a builder from the pool, the Add methods append to its text, and Send closes the object,
 * passes it on and gives the builder back; the static SendEvent does the same for a ready list
 * without a builder. A missing key or event id is itself reported as an event through
 * WrappersException. The pool and the implementation are shared by all callers, each behind its
 * own lock.
 */
#include "platform/analytics/TalvenorAnalytics.h"

#include "core/extensions/NameOrNumber.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "platform/analytics/AnalyticsAndroid.h"
#include "platform/analytics/EventsPool.h"
#include "platform/analytics/EventsValidator.h"
#include "platform/transport/WrapperConstants.h"

namespace vellicor::platform {

namespace {

struct AnalyticsOfRun {
    EventsPool pool;
    // Guards the creation of the implementation; the pool has a lock of its own.
    std::mutex mutex;
    std::unique_ptr<IAnalytics> implementation;
};

// Many modules report a failure by this event alone. The line goes to the log's file, not to the terminal.
void LogIfFailure(std::string_view eventId, const std::string& json) {
    if (eventId == "game_handled_exception") LogInfo("Handled failure: " + json);
}

AnalyticsOfRun& OfRun() {
    return App().Shared<AnalyticsOfRun>();
}

bool IsValid(TextOrNone value, EventsValidator::ParamName name, TextOrNone clientCaller, const char* wrapperCaller) {
    std::string message;
    if (EventsValidator::IsParamValueValid(value, name, clientCaller, message, wrapperCaller)) return true;
    // This report takes a second builder while the rejected one may still be out. It can't lead
    // back here, since its event id and keys are fixed, non-empty texts.
    TalvenorAnalytics::WrappersException("analytic", HandledExceptionReason::invalid_value, nullptr, message);
    return false;
}

bool IsSpecialChar(char c) {
    return c == '\b' || c == '\t' || c == '\n' || c == '\r' || c == '"' || c == '\\';
}

void WriteKey(std::string& json, bool isFirst, std::string_view key) {
    if (!isFirst) json += ',';
    WriteEventText(json, key);
    json += ':';
}

}  // namespace

TalvenorAnalytics& TalvenorAnalytics::Create(TextOrNone eventId) {
    return OfRun().pool.GetFromPool(eventId);
}

void TalvenorAnalytics::Reset(TextOrNone eventId) {
    _hasEventId = static_cast<bool>(eventId);
    // Copied, because TextOrNone is a view and the builder outlives the call that passed it.
    _eventId = eventId ? *eventId : std::string_view();
    _json = "{";
    _isFirst = true;
}

bool TalvenorAnalytics::BeginParam(TextOrNone key, const char* operation) {
    // A rejected key writes nothing and leaves _isFirst alone, so the object stays well formed and
    // gets no leading comma.
    if (!IsValid(key, EventsValidator::ParamName::key, nullptr, operation)) return false;
    WriteKey(_json, _isFirst, *key);
    _isFirst = false;
    return true;
}

TalvenorAnalytics& TalvenorAnalytics::AddParamIfNotNull(TextOrNone key, TextOrNone value) {
    return value ? AddParam(key, *value) : *this;
}

TalvenorAnalytics& TalvenorAnalytics::AddParamWithValidation(TextOrNone key, TextOrNone value) {
    // A null value is still sent, as an empty text; AddParamIfNotNull is the one that skips it.
    return AddParam(key, value ? RemoveInvalidJsonFieldSymbols(*value) : std::string());
}

TalvenorAnalytics& TalvenorAnalytics::AddJson(TextOrNone key, TextOrNone json) {
    // The text goes in without quotes or checks, so it must be a complete JSON value, or the whole
    // event becomes unreadable.
    if (BeginParam(key, "AddJson")) _json += json.NoneOrEmpty() ? std::string_view(WrapperConstants::EmptyJson) : *json;
    return *this;
}

void TalvenorAnalytics::Send(bool withConsentParams, TextOrNone callerName) {
    _json += '}';
    // Keeps a null id apart from an empty one, so that the report can name the right case.
    TextOrNone eventId = _hasEventId ? TextOrNone(_eventId) : TextOrNone();
    // Gives the builder back on every way out, also for a rejected id or an exception. It must
    // happen last: once back, another thread may take the builder and reset the texts that
    // SendEvent is still reading.
    struct Return {
        TalvenorAnalytics& builder;
        ~Return() { OfRun().pool.ReturnToPool(builder); }
    } atEnd{*this};
    if (IsValid(eventId, EventsValidator::ParamName::event_id, callerName, "SendEvent")) {
        LogIfFailure(_eventId, _json);
        Implementation().SendEvent(_eventId, _json, withConsentParams);
    }
}

void TalvenorAnalytics::SendEvent(TextOrNone eventId, const EventArgs& args, TextOrNone callerName) {
    if (!IsValid(eventId, EventsValidator::ParamName::event_id, callerName, "SendEvent")) return;
    std::string json = DictionaryToJson(args);
    LogIfFailure(*eventId, json);
    // DictionaryToJson returns no text for an empty list, so the constant stands in for it.
    Implementation().SendEvent(std::string(*eventId), json.empty() ? WrapperConstants::EmptyJson : json, false);
}

void TalvenorAnalytics::SetCommonParam(const std::string& key, const std::string& value) {
    Implementation().SetCommonParam(key, value);
}
void TalvenorAnalytics::RemoveCommonParam(const std::string& key) {
    Implementation().RemoveCommonParam(key);
}
void TalvenorAnalytics::LogToFirebase(const std::string& log) {
    Implementation().LogToFirebase(log);
}
void TalvenorAnalytics::SetFirebaseCustomValue(const std::string& key, const std::string& value) {
    Implementation().SetFirebaseCustomValue(key, value);
}

void TalvenorAnalytics::OnBeforeSplashScreen() {
    // Creates the implementation ahead of the first event; without this call the first use would
    // do it.
    Implementation();
}

IAnalytics& TalvenorAnalytics::Implementation() {
    AnalyticsOfRun& run = OfRun();
    // The constructor of the implementation runs under this lock, which is not recursive, so it
    // must not send events through this class. The lock ends with the call, and the returned
    // reference stays valid because nothing here replaces the object.
    std::lock_guard lock(run.mutex);
    if (!run.implementation) run.implementation = std::make_unique<AnalyticsAndroid>();
    return *run.implementation;
}

void TalvenorAnalytics::HandledException(TextOrNone module, TextOrNone source, TextOrNone reason, TextOrNone version,
                                         TextOrNone obj, TextOrNone message) {
    // Module, source and reason are written even when null, then as empty texts, while the other
    // three are left out. Quotes and line breaks in object and message are escaped here, not
    // removed as in AnalyticsEvents.
    Create("game_handled_exception")
        .AddParam("module", module)
        .AddParam("source", source)
        .AddParam("reason", reason)
        .AddParamIfNotNull("object", obj)
        .AddParamIfNotNull("message", message)
        .AddParamIfNotNull("version", version)
        .Send(false, "HandledException");
}

void TalvenorAnalytics::HandledException(TextOrNone module, TextOrNone source, HandledExceptionReason reason,
                                         TextOrNone version, TextOrNone obj, TextOrNone message) {
    HandledException(module, source, NameOrNumber(reason), version, obj, message);
}

void TalvenorAnalytics::GameHandledException(TextOrNone source, TextOrNone reason, TextOrNone obj, TextOrNone message) {
    // The null version leaves that field out of the event.
    HandledException("game", source, reason, nullptr, obj, message);
}

void TalvenorAnalytics::GameHandledException(TextOrNone source, HandledExceptionReason reason, TextOrNone obj,
                                             TextOrNone message) {
    GameHandledException(source, NameOrNumber(reason), obj, message);
}

void TalvenorAnalytics::WrappersException(TextOrNone source, HandledExceptionReason reason, TextOrNone obj,
                                          TextOrNone message) {
    HandledException("wrapper", source, reason, WrapperConstants::Version, obj, message);
}

std::string TalvenorAnalytics::RemoveInvalidJsonFieldSymbols(std::string_view parameter) {
    std::string clean(parameter);
    // Characters are dropped, not replaced by spaces, so words parted only by a tab or line break
    // run together.
    std::erase_if(clean, IsSpecialChar);
    return clean;
}

std::string TalvenorAnalytics::DictionaryToJson(const EventArgs& args) {
    if (args.empty()) return {};
    std::string json = "{";
    for (const auto& [key, value] : args) {
        // A size of 1 means that only the opening brace is there, so no comma is due. Keys are not
        // validated here, unlike those given to a builder.
        WriteKey(json, json.size() == 1, key);
        json += value.Json();
    }
    return json + '}';
}

}  // namespace vellicor::platform
