/*
 * Joins the parts of the praise: the rule when it is due, the analytics of it, the animations of
 * pieces and the objects on screen. Initialize creates the modifiers and registers them together
 * with the animation factory. Later the animations come back to this object with their questions,
 * and it passes them on to the modifier or to the provider of optional objects. Before Initialize
 * it answers that no move is a best move.
 */
#include "game/pieces/BestMoveWrapper.h"

#include "app/common/ListExtensions.h"
#include "app/common/OptionalService.h"
#include "app/config/IConfigValueProvider.h"
#include "engine/drawing/Particles.h"
#include "game/modifiers/GameplayModifiers.h"
#include "game/pieces/BestMoveAnalyticsModifier.h"
#include "game/pieces/BestMoveAnimationView.h"
#include "game/pieces/BestMoveGameplayModifier.h"
#include "game/pieces/BestMovePieceAnimations.h"
#include "game/pieces/DraggablePiece.h"
#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::game {

using app::OptionalService;

// ---- Texts ----

const std::array<std::string, 5> ShuffledTextProvider::Keys = {"best_move_perfect_fit", "best_move_clean_move",
                                                               "best_move_spot_on", "best_move_well_placed",
                                                               "best_move_exact_match"};

const std::string& ShuffledTextProvider::GetRandomKey() {
    // The index starts at the end, so the very first call shuffles as well. After five keys it is
    // 5 again and a new round begins; the last key of one round may also be the first of the next.
    if (_currentIndex >= Keys.size()) {
        app::ListExtensions::ShuffleInPlace(_shuffledIndices);
        _currentIndex = 0;
    }
    return Keys[_shuffledIndices[_currentIndex++]];
}

// ---- Analytics ----

void BestMoveAnalyticsModifier::Modify(platform::TalvenorAnalytics& event, const std::string& pieceId) {
    // 1 only when the event is about the very piece that was noted as praised.
    event.AddParam("success", _lastBestMovePieceId == pieceId ? 1 : 0);
    // Dropped whether it matched or not, so a noted id is compared with one event at most.
    _lastBestMovePieceId.reset();
}

// ---- The feature ----

void BestMoveWrapper::Initialize(savedata::SaveDataStorage& storage) {
    const auto params = OptionalService<app::IConfigValueProvider>().GetValidatedConfigValue<app::BestMoveParams>(
        app::ConfigValue::best_move_animation);
    _modifier = std::make_shared<BestMoveGameplayModifier>(std::make_shared<BestMoveDataController>(storage), params);
    _analyticsModifier = std::make_shared<BestMoveAnalyticsModifier>();
    // The factory gets a reference to this object, through which its animations reach the modifier
    // made above.
    ProjectContext::GetInstance<PieceMatchAnimationWrapper>()->AddAnimationFactory(
        PieceMatchAnimationWrapper::BestMoveAnimation, std::make_shared<BestMoveAnimationFactory>(*this));
    ProjectContext::GetInstance<AnalyticsModifierCollection>()->AddPieceAnalyticsModifier(_analyticsModifier);
    // The condition is constantly true; whether the feature is switched on is decided by the
    // Enabled parameter in IsBestMove.
    ProjectContext::GetInstance<GameplayModifiersProvider>()->AddModifier(std::make_shared<PredefinedCondition>(true),
                                                                          _modifier);
}

bool BestMoveWrapper::IsBestMove(DraggablePiece& piece) {
    return _modifier && _modifier->IsBestMove(piece);
}

void BestMoveWrapper::OnBestMoveShown(DraggablePiece& piece) {
    // Both must hear of it: one notes the piece for its analytics event, the other starts the
    // delay.
    if (_analyticsModifier) _analyticsModifier->OnBestMoveShown(piece.PieceId());
    if (_modifier) _modifier->OnBestMoveShown();
}

Particles* BestMoveWrapper::GetParticles(app::OptionalObjectType type, Node* parent) {
    return OptionalService<app::OptionalObjectsProvider>().Create<Particles>(type, parent);
}

BestMoveAnimationView* BestMoveWrapper::InstantiateView(Rectangle* parent) {
    // The parent must not be null here; ShowPraise checks the container before it asks for a view.
    return OptionalService<app::OptionalObjectsProvider>().Create<BestMoveAnimationView>(
        app::OptionalObjectType::BestMoveView, parent->GetNode());
}

Rectangle* BestMoveWrapper::GetInfoMessageContainer() {
    IGameWindowView* view = _modifier ? _modifier->View() : nullptr;
    return view ? view->InfoMessageContainer() : nullptr;
}

}  // namespace vellicor::game
