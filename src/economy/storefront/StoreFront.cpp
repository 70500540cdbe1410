/*
 * Obtains the shop's configuration from the service and keeps a copy on disk for later runs. Every
 * text, whether downloaded, saved or built in, goes through Read, which checks its version, syntax
 * and content before it can become current. The saved text and its ETag belong together: the tag
 * is sent only if the copy was usable, and stored only after the text was written. Initialize has
 * to come before the first use, since the built-in copy and the request depend on its arguments.
 */
#include "economy/storefront/StoreFront.h"

#include <fmt/format.h>

#include <filesystem>

#include "app/config/AbGroupsWrapper.h"
#include "core/json/JsonValue.h"
#include "economy/EconomyTypes.h"
#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/assets/Assets.h"
#include "net/http/ClientHeaders.h"
#include "net/http/ENetwork.h"
#include "net/http/InternetStateProvider.h"
#include "net/http/Revalidate.h"

namespace vellicor::economy {

namespace {

// A group "a" becomes {"name": "a", "group": "a"} in the list "ab". The list is created before the
// loop, so without groups it is sent empty and not left out.
std::string StoreFrontRequestBody(const std::vector<std::string>& groups) {
    JsonValue body;
    body["app_version"] = net::ClientHeaders::AppVersion();
    body["ab"] = JsonValue::List();
    for (const std::string& group : groups) body["ab"].Add(JsonValue::Object{{"name", group}, {"group", group}});
    return body.ToText();
}

}  // namespace

void StoreFront::Initialize(int iapEconomyType, Ref<app::IActualGroupsProvider> actualGroupsProvider) {
    _iapEconomyType = iapEconomyType;
    _actualGroupsProvider = std::move(actualGroupsProvider);
    _services.InternetState->DoWithInternetAvailable(WhileAlive(this, &StoreFront::RequestStoreConfig));
}

const StoreFrontConfig& StoreFront::Config() {
    // The first call takes a local copy and doesn't wait for the network. InitializeCurrentConfig
    // leaves no null behind, which the dereference below needs.
    if (!_config) InitializeCurrentConfig();
    return *_config;
}

// ---- The request ----

void StoreFront::RequestStoreConfig() {
    // The tag of a damaged copy would make the service answer "unchanged" for good, so the copy is tried first.
    if (!_config) InitializeCurrentConfig();
    const std::string etag = _hasUsableCopy ? _services.DataProvider->SavedConfigETag() : "";
    const std::string body = StoreFrontRequestBody(_actualGroupsProvider->ActualGroups());
    net::RevalidateRequest request{.Type = net::ENetworkRequestType::Post,
                                   .Model = {.Url = _services.ServerLink->GetLink(),
                                             .Headers = {{"x-jexo-qorv", _services.Client->Qorv()},
                                                         {"x-jexo-zolm", _services.Client->Zolm()},
                                                         {"Content-Type", "application/json"},
                                                         {"Accept", "application/json"}},
                                             .Data = {body.begin(), body.end()}},
                                   .TagHeader = "x-jexo-etag",
                                   .IsEmptyBodyUnchanged = true};
    net::Revalidate(*_services.Network, std::move(request), etag, WhileAlive(this, &StoreFront::OnReply));
}

void StoreFront::OnReply(const net::Revalidation& reply) {
    // A fresh text that SetConfig refuses ends in the last branch, just like a failed request.
    if (reply.Outcome == net::Revalidation::Fresh && SetConfig(TextOf(reply.Body))) {
        _isUpToDate = true;
        // The tag may be stored only once its text is on disk. Otherwise the next run would send
        // the new tag with an old copy, and the answer "unchanged" would confirm the wrong text.
        if (TrySave(TextOf(reply.Body)) && reply.ETag) _services.DataProvider->SetSavedConfigETag(*reply.ETag);
    } else if (reply.Outcome == net::Revalidation::Unchanged) {
        // "Unchanged" speaks of the saved copy. If the built-in or the empty configuration is in
        // use instead, it isn't up to date.
        _isUpToDate = _hasUsableCopy;
    } else {
        // Replaces the configuration even if one is in use, so references from Config() must not
        // be kept across a reply.
        InitializeCurrentConfig();
    }
    // Comes last, so that listeners such as IapEconomyResourcesManager::Load already read the
    // final configuration.
    OnConfigReady();
}

// ---- Accepting a text ----

bool StoreFront::SetConfig(std::string_view json) {
    const std::shared_ptr<StoreFrontConfig> config = Read(json);
    // A refused text leaves the previous configuration in place.
    if (config) _config = config;
    return config != nullptr;
}

std::shared_ptr<StoreFrontConfig> StoreFront::Read(std::string_view json) const {
    // The version is checked first, so that a text of another version is reported as such and
    // doesn't reach the full parser.
    if (!HasRequiredVersion(json)) {
        ReportStoreFrontFault(
            fmt::format("StoreFrontConfig version mismatch, required version: {}", StoreFrontConfig::RequiredVersion));
        return nullptr;
    }
    std::shared_ptr<StoreFrontConfig> config;
    try {
        config = _services.ConfigReader->Read(json);
    } catch (const JsonError& error) {
        ReportStoreFrontFault(error.what(), GameHandledReason::parse_error);
        return nullptr;
    }
    if (!config) ReportStoreFrontFault("StoreFrontConfig is empty!");
    return config && config->Validate() ? config : nullptr;
}

bool StoreFront::HasRequiredVersion(std::string_view json) const {
    constexpr int Required = StoreFrontConfig::RequiredVersion;
    std::string failure;
    try {
        const auto holder = _services.Json->FromJson<std::optional<StoreFrontConfigVersionHolder>>(json);
        // A text that yields no holder fails without a report here, as Read reports each false
        // itself.
        if (!holder || holder->Version == Required) return holder.has_value();
        failure = fmt::format("required version: {}. Actual version: {}", Required, holder->Version);
    } catch (const JsonError& error) {
        failure = error.what();
    }
    ReportStoreFrontFault("Config version check failed: " + failure, GameHandledReason::parse_error);
    return false;
}

// ---- Copies ----

std::string StoreFront::SavedCopyPath() {
    return ApplicationUtils::GameResources() + "/storefront/StoreFrontConfig";
}

void StoreFront::InitializeCurrentConfig() {
    _hasUsableCopy = TryUseSavedCopy();
    // On success TryUseSavedCopy has already set _config. Otherwise the built-in configuration
    // replaces it, even with null, and the next line turns null into an empty configuration.
    if (!_hasUsableCopy) _config = BuiltInConfig();
    if (!_config) _config = std::make_shared<StoreFrontConfig>(StoreFrontConfig{.Version = -1});
}

bool StoreFront::TryUseSavedCopy() {
    try {
        // A file that can't be read counts as no copy and isn't reported here, whereas a refused
        // text is reported by Read.
        return SetConfig(TextOf(ReadWholeFile(SavedCopyPath())));
    } catch (const std::system_error&) {
        return false;
    }
}

std::shared_ptr<StoreFrontConfig> StoreFront::BuiltInConfig() const {
    const std::string path = StoreFrontConfig::BuiltInPath(_iapEconomyType);
    // Goes through Read and not SetConfig, so a caller can look at the built-in configuration
    // without making it current.
    if (App().GetAssets().HasFile(path)) return Read(App().GetAssets().File(path));
    ReportStoreFrontFault(
        "StoreFrontConfig can't find in Resources folder: " + StoreFrontConfig::BuiltInName(_iapEconomyType),
        GameHandledReason::no_file);
    return nullptr;
}

// A failure costs only the copy: OnReply has already made the text current, and it then leaves the
// stored tag alone.
bool StoreFront::TrySave(std::string_view json) {
    const std::string path = SavedCopyPath();
    try {
        // The folder may not exist before the first save. If it does, this is no error.
        std::filesystem::create_directories(std::filesystem::path(path).parent_path());
        WriteWholeFile(path, BytesOf(json));
        return true;
    } catch (const std::system_error& error) {
        app::EDebugUtils::LogToLocalAndAnalytics(path, "store_front_config", error, GameHandledReason::write_exception);
        return false;
    }
}

}  // namespace vellicor::economy
