/*
 * Registers the component classes of the board's variants and puts their wrappers into the
 * context. Most variants come in two steps: Install creates the wrapper, with its assets if it
 * needs them, and binds it; Start fetches it again and hands it the services it works with. So
 * each Start needs its Install to have run first, and the services to be available by then. The
 * pause timer has no Start and does both at once.
 */
#include "variants/InstallBoardVariants.h"

#include "app/ads/AdsVellicorManager.h"
#include "app/ads/MetricsWrapper.h"
#include "app/config/IConfigValueProvider.h"
#include "app/time/IApplicationPauseProvider.h"
#include "core/di/ContextBase.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "game/board/GameMaterials.h"
#include "game/hints/PiecesPerMinuteWrapper.h"
#include "levels/model/LevelIdCollection.h"
#include "levels/model/MainModel.h"
#include "net/brolt/ResourcesProvider.h"
#include "variants/ads/GsFirstInterWrapper.h"
#include "variants/ads/GsPauseTimerWrapper.h"
#include "variants/deck/DeckParamsWrapper.h"
#include "variants/deck/LevelBorderRounded.h"
#include "variants/deck/PieceTile.h"
#include "variants/layout/DerivedLayoutElements.h"
#include "variants/layout/TextLayoutElements.h"
#include "variants/magnet/MagnetGridWrapper.h"
#include "variants/soft_pieces/SoftPiecesWrapper.h"
#include "variants/tablet/GameScreenDesignWrapper.h"
#include "variants/tablet/GsIpadLayout.h"
#include "variants/tablet/ProgressBarLayoutUpdater.h"
#include "variants/tablet/ThreeColumnScrollDeck.h"

namespace vellicor::variants {

// The registry belongs to Assets, and SoftPieceIds and MagnetGridDefaultBalanceProvider are loaded
// from there by InstallSoftPieces and InstallMagnetGrid, so this goes before them.
void InstallBoardVariantClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<LevelBorderRounded, PieceTile, SoftPieceIds, MagnetGridDefaultBalanceProvider>();
    registry.Add<ThreeColumnScrollDeck, ScrollMask, GsIpadLayout, ProgressBarLayoutUpdater>();
    registry.Add<AggregateLayoutElement, CopyOtherLayoutElement, MinMaxTextLayoutElement, ParentConstraintTextLayout,
                 ParentConstraintTextLayoutElement, levels::LevelIdCollection>();
}

void InstallDeckParams(ContextBase& context) {
    Assets& assets = App().GetAssets();
    // Bound so that the game can ask for IDeckParams while StartDeckParams asks for the wrapper's
    // own type; a binding to the interface alone would not serve the latter.
    context.BindWithImplementation<game::IDeckParams>(std::make_shared<DeckParamsWrapper>(DeckParamsWrapper::Content{
        .RoundedBorder = assets.Get<Template>("variants/deck/RoundedBorder"),
        .TutorialBorder = assets.Get<Template>("win/LevelBorder"),
        .Tile = assets.Get<Template>("variants/deck/Tile"),
        .SceneSettings = assets.Get<game::GameWindowUiSceneSettings>("game/GameWindows")}));
}

void StartDeckParams(ContextBase& context) {
    context.GetInstance<DeckParamsWrapper>()->Initialize(*context.GetInstance<app::IConfigValueProvider>());
}

void InstallTabletDesign(ContextBase& context) {
    Assets& assets = App().GetAssets();
    // The second template is the same asset that the deck uses as its RoundedBorder, so a change
    // to that asset reaches both.
    context.BindWithImplementation<game::IGameScreenDesign>(std::make_shared<GameScreenDesignWrapper>(
        assets.Get<Template>("variants/tablet/Border"), assets.Get<Template>("variants/deck/RoundedBorder")));
}

void StartTabletDesign(ContextBase& context) {
    context.GetInstance<GameScreenDesignWrapper>()->Initialize(*context.GetInstance<app::IConfigValueProvider>());
}

void InstallSoftPieces(ContextBase& context) {
    context.BindWithImplementation<game::ISoftPieces>(
        std::make_shared<SoftPiecesWrapper>(App().GetAssets().Get<SoftPieceIds>("variants/SoftPieceIds")));
}

void StartSoftPieces(ContextBase& context) {
    // Takes the most services of all the starts here: the config, the modifiers, the analytics
    // modifiers, the main model and the materials must all be available from the context.
    context.GetInstance<SoftPiecesWrapper>()->Initialize(
        *context.GetInstance<app::IConfigValueProvider>(), *context.GetInstance<game::GameplayModifiersProvider>(),
        *context.GetInstance<game::AnalyticsModifierCollection>(), *context.GetInstance<levels::MainModel>(),
        *context.GetInstance<game::GameMaterials>());
}

void InstallMagnetGrid(ContextBase& context) {
    // Bound under its own type only, with no game interface in front, so users of the magnet grid
    // have to ask for the wrapper itself.
    context.Bind<MagnetGridWrapper>(std::make_shared<MagnetGridWrapper>(
        App().GetAssets().Get<MagnetGridDefaultBalanceProvider>("variants/MagnetGridBalances")));
}

void StartMagnetGrid(ContextBase& context) {
    // Works along with two other wrappers of the game, for magnetizing and for pieces per minute,
    // which therefore have to be bound before this start.
    context.GetInstance<MagnetGridWrapper>()->Initialize(
        *context.GetInstance<net::ResourcesProvider>(), *context.GetInstance<game::MagnetizeWrapper>(),
        *context.GetInstance<game::PiecesPerMinuteWrapper>(), *context.GetInstance<app::IConfigValueProvider>());
}

void InstallFirstInterstitial(ContextBase& context) {
    // Needs no assets. The wrapper measures nothing until StartFirstInterstitial, and it owns the
    // controller made there.
    context.Bind<GsFirstInterWrapper>(std::make_shared<GsFirstInterWrapper>());
}

void StartFirstInterstitial(ContextBase& context) {
    context.GetInstance<GsFirstInterWrapper>()->Initialize(*context.GetInstance<app::IConfigValueProvider>(),
                                                           *context.GetInstance<app::MetricsWrapper>(),
                                                           *context.GetInstance<savedata::SaveDataStorage>());
}

void InstallPauseTimer(ContextBase& context) {
    auto wrapper = std::make_shared<GsPauseTimerWrapper>();
    // Initialized before it is bound, so whoever gets the wrapper from the context finds the
    // choice of timer already made. The adverts' manager and the pause provider must therefore be
    // available at install time, not just at the start.
    wrapper->Initialize(*context.GetInstance<app::AdsVellicorManager>(),
                        *context.GetInstance<app::IApplicationPauseProvider>());
    // Only the interface is bound, which is enough because no later step asks for the concrete
    // type.
    context.Bind<app::IGsPauseTimerWrapper>(wrapper);
}

}  // namespace vellicor::variants
