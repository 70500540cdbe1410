/*
 * Finds the title and subtitle of a won level by its type. Every lookup goes through
 * GetProviderOfType, which always yields a provider, so callers only have to handle a missing
 * text.
 */
#include "screens/win/flows/WinScreenTitleProviders.h"

#include <fmt/format.h>

#include "app/common/EDebugUtils.h"
#include "core/screen/ScreenUtils.h"
#include "engine/EnumNames.h"
#include "levels/model/LevelModelData.h"

namespace vellicor::screens {

std::optional<WinScreenText> WinScreenTitleProviderTdg::GetTitle() {
    return WinScreenText{core::ScreenUtils::IsTablet() ? "tg_secret_levels_completed_tablet"
                                                       : "tg_secret_levels_completed_phone"};
}

void WinScreenTitleProviderAggregate::AddProvider(levels::LevelType levelType,
                                                  std::shared_ptr<IWinScreenTitleProvider> provider) {
    // If the type is taken, try_emplace leaves the present provider in place and the call throws.
    if (_providers.try_emplace(levelType, std::move(provider)).second) return;
    throw std::invalid_argument(fmt::format("The level type {} has a title provider already", EnumName(levelType)));
}

std::optional<WinScreenText> WinScreenTitleProviderAggregate::GetTitle(levels::LevelType levelType) const {
    return GetProviderOfType(levelType).GetTitle();
}

std::optional<WinScreenText> WinScreenTitleProviderAggregate::GetSubtitle(levels::LevelModelData& level) const {
    return GetProviderOfType(level.Type).GetSubtitle(level);
}

IWinScreenTitleProvider& WinScreenTitleProviderAggregate::GetProviderOfType(levels::LevelType levelType) const {
    // Stored providers and the fallback must not be null, as they are dereferenced without a
    // check.
    if (auto found = _providers.find(levelType); found != _providers.end()) return *found->second;
    const std::string message = fmt::format("no title provider found for level type {}", EnumName(levelType));
    // Reported at each lookup, not once per type: GetTitle, GetSubtitle and HasTitle all come
    // through here.
    app::EDebugUtils::LogToLocalAndAnalytics("resources", "title", message, app::GameHandledReason::no_data);
    return *_fallbackProvider;
}

}  // namespace vellicor::screens
