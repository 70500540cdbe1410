#pragma once

#include "engine/assets/Asset.h"
#include "game/pieces/MagnetizeWrapper.h"
#include "savedata/records/MagnetGridBalanceDataContainer.h"
#include "storage/Bytes.h"

namespace vellicor::net {
class ResourcesProvider;
}
namespace vellicor::app {
class IConfigValueProvider;
}
namespace vellicor::game {
class PiecesPerMinuteWrapper;
}

namespace vellicor::variants {

using MagnetGridBalance = std::shared_ptr<savedata::MagnetGridBalanceDataContainer>;

// The balances that come with the game, as paths of packages among its assets.
class MagnetGridDefaultBalanceProvider : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<MagnetGridDefaultBalanceProvider, Asset>();
        fields("balance1", &MagnetGridDefaultBalanceProvider::_balance1);
        fields("balance2", &MagnetGridDefaultBalanceProvider::_balance2);
        fields("default", &MagnetGridDefaultBalanceProvider::_default);
    }

    MagnetGridBalance GetBalance(const std::string& balanceName) const;  // reports a failure and returns null

private:
    std::string _balance1, _balance2, _default;
};

// Sets the magnet by the player's speed, after a balance from the server. Until that arrives, or if it is broken, the
// built-in balance of the same name holds.
class MagnetGridWrapper : public Object, public game::IMagnetizeProvider {
public:
    explicit MagnetGridWrapper(std::shared_ptr<MagnetGridDefaultBalanceProvider> defaultBalances)
        : _defaultBalances(std::move(defaultBalances)) {}

    void Initialize(net::ResourcesProvider& resources, game::MagnetizeWrapper& magnetize,
                    game::PiecesPerMinuteWrapper& piecesPerMinute, app::IConfigValueProvider& config);
    void ApplyDownloaded(const storage::Bytes& package);
    bool TryGetMagnetizeDistance(float& magnetizeDistance) override;

private:
    MagnetGridBalance ReadDownloaded(const storage::Bytes& package) const;
    void ApplyBuiltIn();

    const std::shared_ptr<MagnetGridDefaultBalanceProvider> _defaultBalances;
    Ref<game::PiecesPerMinuteWrapper> _piecesPerMinute;
    std::string _balanceName;
    MagnetGridBalance _balance;
};

}  // namespace vellicor::variants
