/*
 * Reports touches on the game screen and makes the optional objects that variants put there.
 * Templates are looked up by object type, or by deck type for the present button, and a missing
 * place or template gives null. Stars are kept in a list and lent out again after release, while
 * the present button, the stage 2 hint button and the scroll effect are remembered once made.
 */
#include "game/window/GameWindowViewAbObjects.h"

#include "app/common/OptionalService.h"
#include "app/features/OptionalObjectsProvider.h"
#include "engine/drawing/Particles.h"
#include "engine/input/Input.h"
#include "game/window/PresentButtonProviders.h"

namespace vellicor::game {

using app::OptionalObjectType;

void GameWindowViewAbObjects::Initialize(std::shared_ptr<game::LevelData> levelData) {
    _levelData = std::move(levelData);
    // Tests the field itself, because GameScreenShadow() would log an error for a template without
    // a shadow.
    if (_gameScreenShadow) _gameScreenShadow->SetActive(false);
}

void GameWindowViewAbObjects::OnUpdate() {
    const Input& input = App().GetInput();
    // The two checks are independent, so a press and a release seen in the same update raise both
    // events, the tap first.
    if (input.PointerWentDown()) ScreenTapped(input.PointerPosition());
    if (input.PointerWentUp()) ScreenReleased();
}

namespace {

Node* Create(OptionalObjectType type, Node* parent) {
    auto found = app::OptionalService<app::OptionalObjectsProvider>().GetOptionalObjectTemplate(type);
    return found ? found->Instantiate(parent) : nullptr;
}

// Accepts a null place, so callers can pass on a getter's result without checking it.
Node* CreateIn(const Component* place, OptionalObjectType type) {
    return place ? Create(type, place->GetNode()) : nullptr;
}

}  // namespace

// ---- Stars ----

Particles* GameWindowViewAbObjects::GetFreeStarParticles(Node* parent) {
    // An instance may have been destroyed since it was lent, for example together with its parent.
    // Such entries go first, so the loop doesn't touch them.
    std::erase_if(_starParticles, [](const PooledParticles& pooled) { return !pooled.Instance; });
    for (PooledParticles& pooled : _starParticles) {
        if (!pooled.IsFree) continue;
        Node* node = pooled.Instance->GetNode();
        node->SetParent(parent);
        node->SetActive(true);
        pooled.IsFree = false;
        return pooled.Instance.Get();
    }
    Node* created = Create(OptionalObjectType::StarsParticles, parent);
    Particles* particles = created ? created->GetInChildren<Particles>(true) : nullptr;
    // Enters the list as taken. With two entries, both taken, a third is made; after one is
    // released, the next call returns that one and the list stays at three.
    if (particles) _starParticles.push_back({particles, false});
    return particles;
}

void GameWindowViewAbObjects::ReleaseStarParticles(Particles* particles) {
    if (!particles) return;
    particles->GetNode()->SetActive(false);
    for (PooledParticles& pooled : _starParticles) {
        if (pooled.Instance == particles) pooled.IsFree = true;
    }
}

// ---- Objects of variants ----

Node* GameWindowViewAbObjects::CreateFinishAnimation() {
    return CreateIn(FinishEffectsContainer(), OptionalObjectType::RewardAnimationFlash);
}

Node* GameWindowViewAbObjects::GetOrCreatePresentButton(DeckType deckType) {
    // The container belongs to the nav bars, but it goes through Place so that its absence is
    // logged like that of the other places.
    Rectangle* container = Place("presentContainer", Ref(_navBars ? _navBars->PresentContainer() : nullptr));
    if (_presentButton || !container) return _presentButton.Get();
    auto buttons = ProjectContext::GetInstance<PresentButtonProviderAggregate>();
    auto button = buttons ? buttons->GetPresentButtonTemplate(deckType) : nullptr;
    if (!button) return nullptr;
    // Switched on only now, so the container isn't activated when there is no button to put in it.
    container->GetNode()->SetActive(true);
    _presentButton = button->Instantiate(container->GetNode());
    return _presentButton.Get();
}

Node* GameWindowViewAbObjects::GetOrCreateStage2HintButton() {
    if (!_stage2HintButton) _stage2HintButton = CreateIn(Stage2Container(), OptionalObjectType::SoftHintStage2Button);
    return _stage2HintButton.Get();
}

void GameWindowViewAbObjects::SetStage2HintButtonVisible(bool visible) {
    if (Rectangle* container = Stage2Container()) container->GetNode()->SetActive(visible);
}

Node* GameWindowViewAbObjects::CreateSoftHintTooltipHand(OptionalObjectType type) {
    return CreateIn(GameWindowFade(), type);
}

Node* GameWindowViewAbObjects::CreateSoftHintTip() {
    return CreateSoftHintTooltipHand(OptionalObjectType::SoftHintTip);
}

Node* GameWindowViewAbObjects::GetOrCreateScrollEffect() {
    if (!_scrollEffect) {
        Rectangle* container = Place("scrollEffectContainer", _scrollEffectContainer);
        _scrollEffect = CreateIn(container, OptionalObjectType::SoftHintScrollEffect);
        if (_scrollEffect && _scrollEffect->GetRectangle()) _scrollEffect->GetRectangle()->SetAnchoredPosition({});
    }
    return _scrollEffect.Get();
}

}  // namespace vellicor::game
