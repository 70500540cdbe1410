/*
 * Turns the configuration into the set of screen animations that the board's providers use.
 * Initialize reads the flags once and again with each update; ReadFlags then runs the Apply
 * methods, which install what is on and reset or remove what is off. Displays are announced
 * through one event, to which analytics is subscribed. Templates come from GetTemplate, which
 * gives null for a missing asset.
 */
#include "variants/animations/screen/GsAnimationsWrapper.h"

#include "app/config/IConfigValueProvider.h"
#include "app/features/FeatureExtensions.h"
#include "core/di/ProjectContext.h"
#include "game/pieces/BestMoveWrapper.h"
#include "game/window/GameFieldMistakeOverrideProvider.h"
#include "levels/model/MainModel.h"
#include "variants/animations/screen/GsAnimationsPieceAnimation.h"
#include "variants/animations/screen/LevelOpenShowAnimation.h"
#include "variants/animations/screen/StageChangeAnimation.h"

namespace vellicor::variants {

void GsAnimationsWrapper::Initialize(app::IConfigValueProvider& configuration) {
    _configuration = &configuration;
    AnimationDisplayed.AddCall(this, [this](const std::string& type) { _analytics.OnAnimationDisplayed(type); });
    configuration.ConfigUpdated.Add(this, &GsAnimationsWrapper::ReadFlags);
    ReadFlags();
}

void GsAnimationsWrapper::ReadFlags() {
    // Starting from the defaults keeps the values of an earlier configuration from surviving when
    // the feature is off.
    _flags = {};
    if (app::FeatureExtensions::Enabled(app::Feature::GsAnimations)) {
        _flags = _configuration->GetValidatedConfigValue<app::GsAnimationsParams>(app::ConfigValue::gs_animations);
    }
    _analytics.ReadGate(*_configuration);
    // The Apply methods read _flags, so they have to follow the reading above.
    ApplyStageChange();
    ApplyLevelOpen();
    ApplyWrongPlace();
    ApplyPieceAnimations();
}

// A level that opens with a reveal has its lines at once, which is the stage change's business as well.
void GsAnimationsWrapper::ApplyStageChange() {
    const auto provider = ProjectContext::GetInstance<game::LineCompleteAnimationProvider>();
    if (!IsStageChangeEnabled() && !IsLevelOpenEnabled()) return provider->ResetFactory();
    // The factory builds a new animation for each request, and each of them asks this wrapper for
    // its settings.
    provider->SetFactory([self = Ref(this)] { return std::make_shared<StageChangeAnimation>(*self); });
}

void GsAnimationsWrapper::ApplyLevelOpen() {
    const auto background = ProjectContext::GetInstance<game::BackgroundShowAnimationProvider>();
    const auto field = ProjectContext::GetInstance<game::LevelStartFieldAnimationProvider>();
    if (!IsLevelOpenEnabled()) {
        background->ResetAnimation();
        field->ResetAnimation();
        return;
    }
    // One instance is kept across updates, so an opening that is under way keeps its overlay and
    // deck state when the configuration is read again.
    if (!_levelOpen) _levelOpen = std::make_shared<LevelOpenShowAnimation>(*this);
    background->SetAnimation(_levelOpen);
    // The field needs no entrance of its own, because the overlay covers it and the wipe reveals
    // it.
    field->SetAnimation(std::make_shared<LevelStartFieldAnimationInstant>());
}

void GsAnimationsWrapper::ApplyWrongPlace() {
    const auto provider = ProjectContext::GetInstance<game::GameFieldMistakeOverrideProvider>();
    if (!IsWrongPlaceEnabled()) return provider->ResetTemplate();
    provider->SetTemplate(GetTemplate(app::OptionalObjectType::GsAnimationsWrongPlaceMistake));
}

void GsAnimationsWrapper::ApplyPieceAnimations() {
    using enum app::OptionalObjectType;
    const auto registry = ProjectContext::GetInstance<game::PieceMatchAnimationWrapper>();
    // Removing first keeps repeated updates from registering the factory twice, and leaves nothing
    // registered if the method returns early below.
    registry->RemoveAnimationFactory(game::PieceMatchAnimationWrapper::GsAnimationsPiecePlaced);
    // Null stands both for an effect that is off and for one whose template is missing; the
    // factory makes no pool for either.
    const auto placed = IsPiecePlacedEnabled() ? GetTemplate(GsAnimationsPiecePlacedSquares) : nullptr;
    const auto bestMove =
        IsBestMoveEnabled() ? GetTemplate(app::OptionalObjectType::GsAnimationsBestMoveGlow) : nullptr;
    if (!placed && !bestMove) return;
    // The factory is rebuilt only if it lacks a pool that is now needed. If it was made for the
    // wave alone and the glow is then turned on, Supports is false and a new one is built. Turning
    // an effect off keeps the factory, as each piece checks the switches itself.
    if (!_pieceFactory || !_pieceFactory->Supports(bestMove, placed)) {
        _pieceFactory = std::make_shared<GsAnimationsPieceAnimationFactory>(
            *ProjectContext::GetInstance<game::BestMoveWrapper>(), *this, bestMove, placed);
    }
    registry->AddAnimationFactory(game::PieceMatchAnimationWrapper::GsAnimationsPiecePlaced, _pieceFactory);
}

// The frames also change when a finished picture is only looked at, which is no win.
void GsAnimationsWrapper::NotifyWinTransitionDisplayed() {
    const auto level = ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel;
    if (level && level->Data->Mode == levels::LevelMode::Game) AnimationDisplayed("win_transition");
}

std::shared_ptr<Template> GsAnimationsWrapper::GetTemplate(app::OptionalObjectType type) {
    // A type once found missing is not looked up again, so it stays null for the lifetime of this
    // wrapper.
    if (_reportedMissing.contains(type)) return nullptr;
    auto found = ProjectContext::GetInstance<app::OptionalObjectsProvider>()->GetOptionalObjectTemplate(type);
    if (found) return found;
    _reportedMissing.insert(type);
    const std::string name = EnumName(type);
    ReportAnimationFailure(name,
                           name +
                               " is missing in OptionalObjectsProvider, the animation stays on the default. "
                               "The asset is rebuilt from FeatureConfig by FeatureResourceBuilder.OnPreprocessBuild.",
                           "no_data");
    return nullptr;
}

}  // namespace vellicor::variants
