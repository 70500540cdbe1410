/*
 * Keeps the deck and the screen around it in step with the configuration. Initialize must run
 * before the controller is used: it subscribes to updates and does the first load. Each reload
 * first takes back what the last one registered, then builds a new controller. With the feature
 * on, it also registers the layout, the start condition and, for tiles, the colours and frames.
 * The start condition doubles as the mark that these are registered.
 */
#include "variants/deck/DeckParamsWrapper.h"

#include "app/config/IConfigValueProvider.h"
#include "app/features/FeatureExtensions.h"
#include "core/di/ProjectContext.h"
#include "game/win/WinBorder.h"
#include "game/window/GameScreenLayoutResolver.h"
#include "game/window/GameWindowBackgroundProviders.h"
#include "levels/model/LevelModel.h"
#include "variants/deck/DeckParamsGameScreenLayoutProvider.h"

namespace vellicor::variants {

namespace {
constexpr int TilesBorderPriority = 1;  // of both frames
// Providers are taken back by the priority that they were added with, so adding and removing must
// share these constants.
constexpr int TilesColorsPriority = game::GameWindowBackgroundColorsAggregator::Priority::UseTiles;
constexpr auto DeckLayoutPriority = game::GameScreenLayoutResolver::Priority::DeckParams;
}  // namespace

// Used for its side effect: the settings learn whether the level is a tutorial.
bool SelectGameScreenStartCondition::Match(levels::LevelModel& level, levels::LevelFailure& mismatch) {
    _settings->IsTutorial = level.Data->IsTutorial();
    mismatch = nullptr;
    return true;
}

void DeckParamsWrapper::Initialize(app::IConfigValueProvider& config) {
    // Has to be set before the reload below, which reads the configuration through it.
    _config = &config;
    config.ConfigUpdated.Add(this, &DeckParamsWrapper::ReloadFeature);
    ReloadFeature();
}

void DeckParamsWrapper::ReloadFeature() {
    // Comes before the check of the feature, so that an update which turns it off also clears the
    // screen of the old deck's look.
    Unload();
    if (app::FeatureExtensions::Enabled(app::Feature::DeckParams)) return LoadConfigParams();
    // Even without the feature there must be a controller, as Controller() dereferences it
    // unchecked.
    _controller =
        std::make_shared<DeckParamsController>(DeckParamsControllerInitializationData::GetDefault(), _content.Tile);
}

std::shared_ptr<game::IDeckLayoutProvider> DeckParamsWrapper::GetDeckLayoutProvider(levels::LevelModel& level) {
    if (_startCondition && !level.Data->IsTutorial()) return _controller;
    return IDeckParams::GetDeckLayoutProvider(level);
}

void DeckParamsWrapper::Unload() {
    if (!_startCondition) return;
    // The colours and frames were added only if the deck had tiles, so these three removals may
    // find nothing. The layout and the condition are added with every load.
    ProjectContext::GetInstance<game::GameWindowBackgroundColorsAggregator>()->TryRemoveProvider(TilesColorsPriority);
    ProjectContext::GetInstance<game::GameWindowBorderProvider>()->TryRemove(TilesBorderPriority);
    ProjectContext::GetInstance<game::WinScreenBorderProvider>()->TryRemove(TilesBorderPriority);
    ProjectContext::GetInstance<game::GameScreenLayoutResolver>()->RemoveLayoutProvider(DeckLayoutPriority);
    // Empties the field in the same step, so a second Unload does nothing.
    ProjectContext::GetInstance<levels::LevelStartConditionCollection>()->Remove(std::exchange(_startCondition, {}));
}

void DeckParamsWrapper::LoadConfigParams() {
    const auto configured = _config->GetConfigValue<app::DeckParamsValues>(app::ConfigValue::deck);
    const auto defaults = _config->GetDefaultValue<app::DeckParamsValues>(app::ConfigValue::deck);
    auto data = DeckParamsControllerInitializationData::Initialize(configured, defaults);
    // The reference is the defaults filled from themselves, so a bad number falls back to the
    // default for the same device. The defaults are not checked, and must be in range.
    data.Validate(DeckParamsControllerInitializationData::Initialize(defaults, defaults));
    // The old controller is only let go of here. A level that still holds it as its layout
    // provider keeps it alive.
    _controller = std::make_shared<DeckParamsController>(data, _content.Tile);
    if (data.HasTiles()) AddTilesLook();

    auto layouts = ProjectContext::GetInstance<game::GameScreenLayoutResolver>();
    layouts->AddLayoutProvider(
        DeckLayoutPriority, true,
        std::make_shared<DeckParamsGameScreenLayoutProvider>(layouts->DefaultLayoutProvider(), data));
    _startCondition = std::make_shared<SelectGameScreenStartCondition>(_content.SceneSettings);
    ProjectContext::GetInstance<levels::LevelStartConditionCollection>()->AddCondition(_startCondition);
}

void DeckParamsWrapper::AddTilesLook() {
    ProjectContext::GetInstance<game::GameWindowBackgroundColorsAggregator>()->AddProvider(
        TilesColorsPriority, std::make_shared<game::GameWindowBackgroundProviderDeckParams>());
    ProjectContext::GetInstance<game::GameWindowBorderProvider>()->Add(
        TilesBorderPriority, std::make_shared<game::GameWindowBorderDifferentOnTutorContainer>(_content.TutorialBorder,
                                                                                               _content.RoundedBorder));
    ProjectContext::GetInstance<game::WinScreenBorderProvider>()->Add(
        TilesBorderPriority, std::make_shared<game::TilesWinScreenBorderProvider>());
}

}  // namespace vellicor::variants
