/*
 * Supplies the game screen's bar, stashes a level's coins and adds the balance to analytics
 * events. Both bar providers answer with null when they have no template to offer, and tutorials
 * get none from either. The coins are added on the level's completion event, which is heard
 * between the modifier's OnInitialize and OnUnInitialize.
 */
#include "economy/hooks/LevelHooks.h"

#include "game/events/VellicorGameEvents.h"
#include "levels/model/LevelModel.h"
#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::economy {

std::shared_ptr<Template> IapEconomyNavBarProvider::GetNavBarTemplate(levels::LevelModel& level,
                                                                      game::DeckType deckType) {
    if (!_controller->IsFeatureEnabledAndHasStoreSections() || level.Data->IsTutorial()) return nullptr;
    const auto graphics = _controller->GraphicProvider();
    return deckType == game::DeckType::Vertical3Line ? graphics->NavBarIapEconomyTablet
                                                     : graphics->NavBarIapEconomyPhone;
}

std::shared_ptr<Template> HintsShopNewDesignNavBarProvider::GetNavBarTemplate(levels::LevelModel& level,
                                                                              game::DeckType deckType) {
    if (!_controller->IsResourcesLoaded() || !_controller->HintsShopNewDesign()) return nullptr;
    // The tablet deck is left out here, so a Vertical3Line level gets its bar from
    // IapEconomyNavBarProvider or from neither of the two.
    if (deckType == game::DeckType::Vertical3Line || level.Data->IsTutorial()) return nullptr;
    return _controller->GraphicProvider()->NavBarIapEconomyPhone;
}

void IapEconomyAddCoinsForLevelModifier::OnInitialize() {
    GameEvents->OnLevelComplete.Add(this, &IapEconomyAddCoinsForLevelModifier::OnLevelComplete);
}

void IapEconomyAddCoinsForLevelModifier::OnUnInitialize() {
    if (GameEvents) GameEvents->OnLevelComplete.RemoveAll(this);
}

void IapEconomyAddCoinsForLevelModifier::OnLevelComplete(levels::LevelModel* level, bool) {
    // The handler removes itself before any check, so a completion event that is raised twice in
    // one level adds coins at most once.
    GameEvents->OnLevelComplete.RemoveAll(this);
    const bool earnsCoins =
        _controller->IsFeatureEnabled() && level->Data->IsFirstComplete && !level->Data->IsTutorial();
    if (!earnsCoins) return;
    _controller->AddCoinsForCompletedLevel();
    _controller->NoteLevelWithCoins(*level->Data);
}

bool IapEconomyAnalyticsModifier::IsModifierOfEvent(const std::string& eventName, levels::LevelModel&) {
    constexpr std::string_view TargetEvents[] = {"g_game_start", "g_game_finish", "g_game_continue", "g_game_quit"};
    return std::ranges::count(TargetEvents, eventName) > 0;
}

void IapEconomyAnalyticsModifier::Modify(platform::TalvenorAnalytics& event, levels::LevelModel&) {
    // Without the feature the event keeps its parameters as they are, rather than reporting a
    // balance of 0.
    if (!_controller || !_controller->IsFeatureEnabled()) return;
    event.AddParam("coins_volume", _controller->GetCurrency(PurchaseItemCurrencyId::Coin));
}

}  // namespace vellicor::economy
