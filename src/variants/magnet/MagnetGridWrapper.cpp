/*
 * Answers with a magnetize distance taken from a balance, by the player's pieces per minute.
 * Initialize registers the object as a provider and requests the balance that the config names. A
 * downloaded package passes through ReadDownloaded into _balance, and a failed request or an
 * unusable package leads to ApplyBuiltIn, which reads a package from the assets. Both sources
 * share the entry name and the checks of DecodeBalance.
 */
#include "variants/magnet/MagnetGridWrapper.h"

#include "app/common/EDebugUtils.h"
#include "app/config/IConfigValueProvider.h"
#include "app/features/FeatureExtensions.h"
#include "engine/Application.h"
#include "game/hints/PiecesPerMinuteWrapper.h"
#include "net/brolt/ResourcesProvider.h"
#include "net/kiv/KivOnePassReaders.h"
#include "savedata/player/SaveFile.h"

namespace vellicor::variants {

namespace {

constexpr const char* Balance1 = "magnet_grid_balance1";
constexpr const char* Balance2 = "magnet_grid_balance2";

bool TryReadBalanceEntry(const net::KivInput& package, storage::Bytes& entry, net::KivFailMessage& failure) {
    return net::OptimizedSingleResourceKivPackageParser::TryGetBytes(package, "balance", entry, failure);
}

// A balance without segments has no answer for anybody, so it counts as broken.
MagnetGridBalance DecodeBalance(const storage::Bytes& entry) {
    MagnetGridBalance balance;
    const bool isRead = savedata::LevelDataFacade().TryDeserialize(entry, balance);
    // The order matters: the balance is dereferenced only after a successful read.
    return isRead && !balance->Segments.empty() ? balance : nullptr;
}

// Returns null, so that a caller can report a failure and give up in one statement.
MagnetGridBalance FailBalance(const std::string& name, const std::string& message, std::string_view reason) {
    app::EDebugUtils::LogToLocalAndAnalytics("magnet_grid", name, message, reason);
    return nullptr;
}

}  // namespace

MagnetGridBalance MagnetGridDefaultBalanceProvider::GetBalance(const std::string& balanceName) const {
    // A name other than the two known ones, an empty one included, leads to _default.
    const std::string& path = balanceName == Balance1 ? _balance1 : balanceName == Balance2 ? _balance2 : _default;
    storage::Bytes entry;
    net::KivFailMessage failure;
    if (TryReadBalanceEntry(App().Options().AssetsFolder + "/" + path, entry, failure)) {
        if (MagnetGridBalance balance = DecodeBalance(entry)) return balance;
    }
    return FailBalance(balanceName, "Can't get DEFAULT magnet grid balance from kiv.", "parse_error");
}

void MagnetGridWrapper::Initialize(net::ResourcesProvider& resources, game::MagnetizeWrapper& magnetize,
                                   game::PiecesPerMinuteWrapper& piecesPerMinute, app::IConfigValueProvider& config) {
    constexpr uint8_t ProviderPriority = 2;
    _piecesPerMinute = &piecesPerMinute;
    // With the feature off, both named balances are dropped from the cache, and the object is
    // neither added as a provider nor asks for a download.
    if (app::FeatureExtensions::Disabled(app::Feature::MagnetGrid)) {
        for (const char* id : {Balance1, Balance2}) {
            if (resources.IsResourceCached(id)) resources.InvalidateResource(id);
        }
        return;
    }
    // Added before the name is checked, so that without a configured name there is still a
    // distance, from the built-in _default balance.
    magnetize.AddMagnetizeProvider(ProviderPriority, Shared(this));
    _balanceName = config.GetConfigValue<std::string>(app::ConfigValue::magnet_force_balance);
    if (_balanceName.empty()) return;  // there is nothing to ask for
    // The same callback serves the first answer and a successful retry, so a balance that arrives
    // after OnFailed still replaces the built-in one.
    const auto apply = WhileAlive(this, [this](const storage::Bytes& package) { ApplyDownloaded(package); });
    resources.GetResourceAsBytesArray(
        _balanceName,
        {.OnSuccess = apply, .OnFailed = WhileAlive(this, &MagnetGridWrapper::ApplyBuiltIn), .OnRetrySuccess = apply});
}

MagnetGridBalance MagnetGridWrapper::ReadDownloaded(const storage::Bytes& package) const {
    if (package.empty()) {
        return FailBalance(_balanceName, "Can't apply magnet grid balance. Bytes are empty", "no_data");
    }
    storage::Bytes entry;
    net::KivFailMessage failure;
    if (!TryReadBalanceEntry(package, entry, failure)) {
        const std::string reason(EnumName(failure.Reason));
        // An exception puts its own text into the message, while the reason that is logged stays
        // the plain enum name.
        const std::string& detail = failure.Reason == net::KivFailReason::Exception ? failure.Exception : reason;
        return FailBalance(_balanceName, "Can't get magnet grid balance bytes from kiv: " + detail, reason);
    }
    if (MagnetGridBalance balance = DecodeBalance(entry)) return balance;
    return FailBalance(_balanceName, "Can't deserialize magnet grid balance from kiv.", "parse_error");
}

void MagnetGridWrapper::ApplyDownloaded(const storage::Bytes& package) {
    if (MagnetGridBalance balance = ReadDownloaded(package)) {
        _balance = std::move(balance);
    } else {
        ApplyBuiltIn();
    }
}

void MagnetGridWrapper::ApplyBuiltIn() {
    // A null result never overwrites _balance, so whatever was there before stays in use.
    if (MagnetGridBalance balance = _defaultBalances->GetBalance(_balanceName)) _balance = std::move(balance);
}

bool MagnetGridWrapper::TryGetMagnetizeDistance(float& magnetizeDistance) {
    constexpr int LevelsCounted = 4;
    magnetizeDistance = 0;
    // Covers a query that comes before the download has ended, and the case where no name was
    // configured. If the built-in balance fails too, the caller gets false and a distance of 0.
    if (!_balance) ApplyBuiltIn();
    if (!_balance) return false;
    // The speed picks a segment and the segment gives the force. There is at least one segment
    // here, because DecodeBalance turns down a balance without any.
    const auto segment = _balance->GetPlayerSegment(_piecesPerMinute->GetPiecesPerMinuteValue(LevelsCounted));
    magnetizeDistance = static_cast<float>(_balance->GetMagnetForceForSegment(segment));
    return true;
}

}  // namespace vellicor::variants
