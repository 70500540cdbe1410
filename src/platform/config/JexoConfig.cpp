/*
 * Keeps the latest configuration document and answers reads from it by key. The updater delivers
 * texts to OnConfigUpdated, which parses and stores them, and InvokeConfigUpdate then announces
 * them. A timeout started in the constructor limits the wait for a document that matches the
 * application's version: a match stops it early, otherwise its end triggers the announcement. The
 * first announcement also initialises the service, and the public reads throw until then.
 */
#include "platform/config/JexoConfig.h"

#include "engine/Application.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "platform/config/ConfigDataUpdaterAndroid.h"
#include "platform/transport/WrapperContext.h"

namespace vellicor::platform {

namespace {

constexpr const char* VersionKey = "config_app_version";
constexpr float UpdateTimeout = 3;

void ReportUnreadable(std::string_view object, const std::exception& error) {
    TalvenorAnalytics::WrappersException(JexoConfig::Tag, HandledExceptionReason::parse_error, object, error.what());
}

}  // namespace

JexoConfig::JexoConfig(bool skipVersionCheck)
    : _implementation(std::make_shared<ConfigDataUpdaterAndroid>()),
      _skipVersionCheck(skipVersionCheck),
      _timeoutHandler(std::make_shared<ConfigTimeoutHandler>()) {
    WrapperContext::Bind(_timeoutHandler.get());
    _timeoutHandler->TimeoutReached.Add(this, &JexoConfig::OnTimeout);
    // The three seconds run from construction, not from OnInitialize.
    _timeoutHandler->Start(UpdateTimeout);
}

void JexoConfig::OnInitialize() {
    WrapperContext::Bind<IConfigController>(this);
    _implementation->Initialize([this](const std::string& data) { OnConfigUpdated(data); });
}

void JexoConfig::OnConfigUpdated(const std::string& data) {
    // An empty text is reported and dropped, and an earlier document stays in use.
    if (data.empty()) {
        TalvenorAnalytics::WrappersException(Tag, HandledExceptionReason::no_data, nullptr,
                                             "empty config json from module");
        return;
    }
    try {
        // Parsed into a local first, so that a bad text changes neither the old document nor its
        // raw form. Valid JSON that is no object, such as a list, is refused as well, since reads
        // go by key.
        JsonValue parsed = JsonValue::Parse(data);
        if (!parsed.IsObject()) throw JsonError("the configuration is no JSON object");
        _config = std::move(parsed);
        _configData = data;
        _isConfigLoaded = true;
    } catch (const JsonError& error) {
        ReportUnreadable("_configData", error);
        return;
    }
    // Comes before the announcement, and since Stop raises no event, the call below is the only
    // one for this document.
    if (_skipVersionCheck || IsNewVersion()) _timeoutHandler->Stop();
    InvokeConfigUpdate();
}

bool JexoConfig::IsNewVersion() const {
    std::string version;
    // Goes through Convert because Read would throw: this check runs before the first announcement
    // has initialised the service. A document without a version counts as not matching.
    return Convert(VersionKey, TypeOf<std::string>(), &version) && version == App().Options().Version;
}

void JexoConfig::OnTimeout() {
    _timeoutHandler->TimeoutReached.Remove(this, &JexoConfig::OnTimeout);
    // Announces the document that has come by now, even if its version didn't match.
    InvokeConfigUpdate();
}

void JexoConfig::GoOnWithout() {
    // An empty object takes the usual path, so that reads find no key and the defaults apply. A
    // real document is never replaced by it.
    if (!_isConfigLoaded) OnConfigUpdated("{}");
}

void JexoConfig::InvokeConfigUpdate() {
    if (!IsConfigLoaded()) return;
    // Initialised before the event, because subscribers read values in their handlers. Later
    // documents raise only the event.
    if (!IsInitialized()) SetInitialized();
    ConfigUpdated();
}

void JexoConfig::CheckInitialized() const {
    if (!IsInitialized()) throw JexoInitializationException("Wait for ConfigUpdated event");
}

const JsonValue& JexoConfig::Document() const {
    // Asks only for a stored document, which is less than CheckInitialized asks; the version check
    // depends on that difference.
    if (!_isConfigLoaded) throw JexoInitializationException("Wait for ConfigUpdated event");
    return _config;
}

bool JexoConfig::Read(std::string_view key, const ValueType& type, void* value) {
    CheckInitialized();
    return Convert(key, type, value);
}

bool JexoConfig::ReadMerged(std::string_view key, const ValueType& type, const void* defaultValue, void* value) {
    CheckInitialized();
    return Merge(key, type, defaultValue, value);
}

bool JexoConfig::Convert(std::string_view key, const ValueType& type, void* value) const {
    const JsonValue* member = Document().Find(key);
    // An absent key is normal and isn't reported; only a value that doesn't convert is.
    if (!member) return false;
    try {
        member->Read(value, type, JsonNames::AnyCase);
        return true;
    } catch (const JsonError& error) {
        ReportUnreadable(key, error);
        // The value may be partly written by now. TryGetValue therefore reads into a local and
        // moves it out only on true.
        return false;
    }
}

bool JexoConfig::Merge(std::string_view key, const ValueType& type, const void* defaultValue, void* value) const {
    const JsonValue* member = Document().Find(key);
    // Only an object can be laid over the default; anything else answers false without a report.
    if (!member || !member->IsObject()) return false;
    try {
        // The default becomes JSON first, and the document's members go over it. With a default of
        // a = 1 and b = 2 and a document that holds only b = 5, the result has a = 1 and b = 5.
        JsonValue merged = JsonValue::Of(defaultValue, type);
        merged.Merge(*member);
        merged.Read(value, type, JsonNames::AnyCase);
        return true;
    } catch (const JsonError& error) {
        ReportUnreadable(key, error);
        return false;
    }
}

}  // namespace vellicor::platform
