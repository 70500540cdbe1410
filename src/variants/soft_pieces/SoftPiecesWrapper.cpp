/*
 * Turns the feature flag and the config's parameters into the behaviour of soft pieces. Initialize
 * registers the gameplay and analytics modifiers once, and ReadFlags then sets the switches they
 * depend on, at the start and after each config update. The remaining methods answer questions
 * about a place or a level from those switches and from the resolver.
 */
#include "variants/soft_pieces/SoftPiecesWrapper.h"

#include "app/config/IConfigValueProvider.h"
#include "app/config/params/SoftPiecesParams.h"
#include "app/features/FeatureExtensions.h"
#include "levels/model/MainModel.h"
#include "variants/hints/HintTargetClearingModifier.h"
#include "variants/soft_pieces/ContourlessPiecesGameplayModifier.h"

namespace vellicor::variants {

void SoftPiecesWrapper::Initialize(app::IConfigValueProvider& config, game::GameplayModifiersProvider& modifiers,
                                   game::AnalyticsModifierCollection& analytics, levels::MainModel& mainModel,
                                   game::GameMaterials& gameMaterials) {
    _config = &config;
    _mainModel = &mainModel;
    _gameMaterials = &gameMaterials;

    // Asks the map by the level's own id and not the resolver's loaded list, because the resolver
    // is told of the level only when the modifier behind this condition is initialized.
    const auto hasContourlessPieces = [resolver = ContourlessPieces](levels::LevelModel& level) {
        return resolver->IsEnabled() && ContourlessPiecesMap::PieceIdsFor(level.Data->OrvilId);
    };
    const auto hasFreeplace = [self = Ref(this)](levels::LevelModel& level) {
        return self->IsFreeplaceEnabledFor(&level);
    };
    modifiers.AddModifier(std::make_shared<game::PredicateCondition>(hasContourlessPieces),
                          std::make_shared<ContourlessPiecesGameplayModifier>(ContourlessPieces));
    modifiers.AddModifier(std::make_shared<game::PredicateCondition>(hasFreeplace),
                          std::make_shared<HintTargetClearingModifier>());
    // These need no condition: the resolver says no while it is disabled, and the freeplace one
    // acts only on an id that was put into LeftOnField.
    analytics.AddPieceAnalyticsModifier(std::make_shared<ContourlessMatchAnalyticsModifier>(ContourlessPieces));
    analytics.AddPieceAnalyticsModifier(std::make_shared<FreeplaceMatchAnalyticsModifier>(LeftOnField));

    config.ConfigUpdated.Add(this, &SoftPiecesWrapper::ReadFlags);
    // The subscription covers later updates only, so the present values are read here. This has to
    // follow the assignments above, as ReadFlags uses _config and _gameMaterials.
    ReadFlags();
}

void SoftPiecesWrapper::ReadFlags() {
    const auto params = _config->GetValidatedConfigValue<app::SoftPiecesParams>(app::ConfigValue::soft_pieces);
    const bool isOn = app::FeatureExtensions::Enabled(app::Feature::SoftPieces);
    ContourlessPieces->SetEnabled(isOn && params.Contourless == 1);
    _gameMaterials->UseLinesStencil = ContourlessPieces->IsEnabled();
    _isFreeplaceConfigured = isOn && params.Freeplace == 1;
    // The parameter is a percentage, so 150 gives 1.5. It is stored even with the feature off,
    // where it has no effect because no place is contourless then.
    _contourlessMagnetMultiplier = static_cast<float>(params.ContourlessMagnet) / 100;
}

levels::LevelModel* SoftPiecesWrapper::CurrentLevel() const {
    return _mainModel ? _mainModel->CurrentLevelModel.get() : nullptr;
}

bool SoftPiecesWrapper::IsFreeplaceEnabledFor(const levels::LevelModel* level) const {
    // A missing level counts as no tutorial, so the configured value alone decides.
    return _isFreeplaceConfigured && !(level && level->Data->IsTutorial());
}

bool SoftPiecesWrapper::IsFreeplaceEnabled() {
    return IsFreeplaceEnabledFor(CurrentLevel());
}

bool SoftPiecesWrapper::CanPlaceEarly(game::IOriginalPieceInfoProvider& place) {
    return ContourlessPieces->IsContourless(place);
}

float SoftPiecesWrapper::GetMagnetMultiplier(game::IOriginalPieceInfoProvider& place) {
    // A multiplier of 1 leaves the magnet of other pieces unchanged.
    return ContourlessPieces->IsContourless(place) ? _contourlessMagnetMultiplier : 1;
}

void SoftPiecesWrapper::OnPieceReturnedFromField(const std::string& pieceId) {
    // The level is tested on its own, because freeplace can be enabled without one and the report
    // needs a level to refer to.
    if (CurrentLevel() && IsFreeplaceEnabled()) SoftPiecesAnalytics::OnPieceReturnedToDeck(*CurrentLevel(), pieceId);
}

}  // namespace vellicor::variants
