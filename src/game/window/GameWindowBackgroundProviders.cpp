/*
 * Supplies the usual colours of the game screen and a variant for decks on tiles, and chooses
 * among the registered providers by priority and level. The variant starts from the usual colours
 * and changes only what differs.
 */
#include "game/window/GameWindowBackgroundProviders.h"

#include "levels/model/LevelModel.h"

namespace vellicor::game {

namespace {

constexpr Color Sand = Rgb(226, 206, 191), DeckSand = Rgb(212, 191, 175), ProgressBack = Rgb(201, 154, 127);
// With an alpha of 0, whatever lies behind shows through.
constexpr Color None{0, 0, 0, 0};

}  // namespace

BackgroundColorsConfig GameWindowBackgroundProviderDefault::GetConfigForLevel(levels::LevelModel&) {
    return {.GameBackgroundColor = Sand,
            .NavBarBackgroundColor = None,
            .DeckBackgroundColor = DeckSand,
            .DeckGradientColor = None,
            .AdsBannerSpaceColor = Sand,
            .ProgressBarBackColor = ProgressBack};
}

BackgroundColorsConfig GameWindowBackgroundProviderDeckParams::GetConfigForLevel(levels::LevelModel& level) {
    BackgroundColorsConfig colors = GameWindowBackgroundProviderDefault().GetConfigForLevel(level);
    // A tutorial level leaves before the two changes below, so its deck stays painted and has no
    // delimiter.
    if (level.Data->IsTutorial()) return colors;
    colors.DeckBackgroundColor = None;
    colors.NeedAdsDelimiter = true;
    return colors;
}

void GameWindowBackgroundColorsAggregator::AddProvider(int priority, Provider provider,
                                                       std::shared_ptr<ILevelCondition> condition) {
    // A null provider is ignored. To replace one, remove it first, as a second one at the same
    // priority is dropped.
    if (provider) _providers.try_emplace(priority, Entry{std::move(provider), std::move(condition)});
}

GameWindowBackgroundColorsAggregator::Provider GameWindowBackgroundColorsAggregator::GetProviderWithHighestPriority(
    levels::LevelModel& level) const {
    // The map runs from high to low, so the first match wins. With 3 bound to a condition that
    // fails and 1 without a condition, 1 is returned. Negative priorities are never chosen.
    for (const auto& [priority, entry] : _providers) {
        if (priority >= 0 && (!entry.Condition || entry.Condition->Match(level))) return entry.Colors;
    }
    return _default;
}

void GameWindowBackgroundColorsAggregator::OnInitialize() {
    _default = std::make_shared<GameWindowBackgroundProviderDefault>();
    SetInitialized();
}

}  // namespace vellicor::game
