#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/Object.h"
#include "levels/model/LevelTypes.h"

namespace vellicor::levels {
class LevelModelData;
}

namespace vellicor::screens {

struct WinScreenText {
    std::string Value;
    bool IsKey = true;  // false: the value is translated already
};

// Gives the win screen of one type of level its title and subtitle. By itself it has neither.
class IWinScreenTitleProvider {
public:
    virtual ~IWinScreenTitleProvider() = default;
    virtual std::optional<WinScreenText> GetTitle() { return {}; }
    virtual std::optional<WinScreenText> GetSubtitle(levels::LevelModelData&) { return {}; }
};

class WinScreenTitleProviderEmpty : public IWinScreenTitleProvider {};

// For the secret level of today's goals.
class WinScreenTitleProviderTdg : public IWinScreenTitleProvider {
public:
    std::optional<WinScreenText> GetTitle() override;
};

// The title providers by level type. A type without one is reported and gets the fallback.
class WinScreenTitleProviderAggregate : public Object {
public:
    explicit WinScreenTitleProviderAggregate(std::shared_ptr<IWinScreenTitleProvider> fallbackProvider)
        : _fallbackProvider(std::move(fallbackProvider)) {}

    // Throws if the type has a provider already.
    void AddProvider(levels::LevelType levelType, std::shared_ptr<IWinScreenTitleProvider> provider);
    void RemoveProvider(levels::LevelType levelType) { _providers.erase(levelType); }

    bool HasTitle(levels::LevelType levelType) const { return GetTitle(levelType).has_value(); }
    std::optional<WinScreenText> GetTitle(levels::LevelType levelType) const;
    std::optional<WinScreenText> GetSubtitle(levels::LevelModelData& level) const;

private:
    IWinScreenTitleProvider& GetProviderOfType(levels::LevelType levelType) const;

    std::map<levels::LevelType, std::shared_ptr<IWinScreenTitleProvider>> _providers;
    std::shared_ptr<IWinScreenTitleProvider> _fallbackProvider;
};

}  // namespace vellicor::screens
