/*
 * Holds the places where variants of the game put their objects, and the objects already made.
 * Describe fills the places from the template, and their getters go through Place, which passes on
 * the field's key along with the reference. The hint and title getters ask the nav bars instead.
 * Touches go out through two events raised in OnUpdate, and the star methods lend and take back
 * instances from one list.
 */
#pragma once

#include "engine/Event.h"
#include "engine/assets/TemplatePlace.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/ui/LineLayout.h"
#include "game/deck/DeckBase.h"
#include "game/window/AffirmationHeight.h"
#include "game/window/FadeSpotlight.h"
#include "game/window/GameWindowNavBarsController.h"

namespace vellicor::app {
// An enum class declared without its values is already complete, with int beneath it, so it can be
// passed by value below.
enum class OptionalObjectType;
class OptionalObjectsProvider;
}  // namespace vellicor::app
namespace vellicor::engine {
class Particles;
}

namespace vellicor::game {

class LevelData;

// Gives variants of the game their places and objects on the game screen. If the template lacks a place, asking for it
// logs an error and returns null. The GetOrCreate methods create their object only once.
class GameWindowViewAbObjects : public Component {
public:
    // Keep these keys equal to the strings that the getters pass to Place, or a missing place is
    // looked up and reported under a different name.
    static void Describe(auto& fields) {
        fields.template Class<GameWindowViewAbObjects, Component>();
        fields("longTapIndicatorContainer", &GameWindowViewAbObjects::_longTapIndicatorContainer);
        fields("gameFieldContainer", &GameWindowViewAbObjects::_gameFieldRectContainer);
        fields("adsEmptySpace", &GameWindowViewAbObjects::_adsEmptySpace);
        fields("finishEffectsContainer", &GameWindowViewAbObjects::_finishEffectsContainer);
        fields("stage2HintButtonContainer", &GameWindowViewAbObjects::_stage2HintButtonContainer);
        fields("scrollEffectContainer", &GameWindowViewAbObjects::_scrollEffectContainer);
        fields("fade", &GameWindowViewAbObjects::_gameWindowFade);
        fields("fadeSpotlight", &GameWindowViewAbObjects::_fadeSpotlight);
        fields("pieceCounter", &GameWindowViewAbObjects::_pieceCounter);
        fields("hintLayoutGroup", &GameWindowViewAbObjects::_hintLayoutGroup);
        fields("navBars", &GameWindowViewAbObjects::_navBars);
        fields("zoomRenderRect", &GameWindowViewAbObjects::_zoomRenderRect);
        fields("screenShadow", &GameWindowViewAbObjects::_gameScreenShadow);
        fields("affirmationHeight", &GameWindowViewAbObjects::_affirmationHeight);
        fields("raysContainer", &GameWindowViewAbObjects::_raysContainer);
    }

    // Raised when the pointer goes down, not when it is lifted. ScreenReleased follows on the way
    // up and carries no position.
    Event<Vec2> ScreenTapped;  // device pixels
    Event<> ScreenReleased;
    // Left to others to set and clear, as the class itself doesn't act on it.
    bool ArePopupsSuppressed = false;  // while something on the screen wants the player's attention

    void Initialize(std::shared_ptr<game::LevelData> levelData);

    const std::shared_ptr<game::LevelData>& LevelData() const { return _levelData; }
    // This getter and the others that use Place report a missing place whenever they are called,
    // so they don't suit a silent test for whether a place exists.
    Rectangle* LongTapIndicatorContainer() const {
        return Place("longTapIndicatorContainer", _longTapIndicatorContainer);
    }
    Rectangle* GameFieldRectContainer() const { return Place("gameFieldContainer", _gameFieldRectContainer); }
    Rectangle* AdsEmptySpace() const { return Place("adsEmptySpace", _adsEmptySpace); }
    Rectangle* FinishEffectsContainer() const { return Place("finishEffectsContainer", _finishEffectsContainer); }
    Rectangle* ZoomRenderRect() const { return Place("zoomRenderRect", _zoomRenderRect); }
    Rectangle* RaysContainer() const { return Place("raysContainer", _raysContainer); }
    game::AffirmationHeight* AffirmationHeight() const { return Place("affirmationHeight", _affirmationHeight); }
    game::GameScreenShadow* GameScreenShadow() const { return Place("screenShadow", _gameScreenShadow); }
    Image* GameWindowFade() const { return Place("fade", _gameWindowFade); }
    game::FadeSpotlight* FadeSpotlight() const { return Place("fadeSpotlight", _fadeSpotlight); }
    CanvasGroup* PieceCounter() const { return Place("pieceCounter", _pieceCounter); }
    LineLayout* HintLayoutGroup() const { return Place("hintLayoutGroup", _hintLayoutGroup); }
    // Bypasses Place, so missing nav bars give null without an error from here. The three getters
    // below do the same.
    game::HintView* HintView() const { return _navBars ? _navBars->HintView() : nullptr; }
    Rectangle* HintPositionCenter() const { return _navBars ? _navBars->HintPositionCenter() : nullptr; }
    Rectangle* HintButtonPosition() const { return _navBars ? _navBars->HintButtonPosition() : nullptr; }
    Text* NavBarSecretLevelTitle() const { return _navBars ? _navBars->SecretLevelTitle() : nullptr; }

    // Stars for a piece that has come to its place; they are used again and again.
    Particles* GetFreeStarParticles(Node* parent);
    // Give back what GetFreeStarParticles returned, or the entry stays taken and further instances
    // are made. Null is accepted.
    void ReleaseStarParticles(Particles* particles);

    Node* CreateFinishAnimation();
    // The deck type counts only until a button exists. After that the same button is returned
    // whatever type is passed.
    Node* GetOrCreatePresentButton(DeckType deckType);
    Node* GetOrCreateStage2HintButton();
    // Switches the container and not the button, so it can be called before the button has been
    // made.
    void SetStage2HintButtonVisible(bool visible);
    // Makes a new object under the fade on each call and keeps no reference to it, so the caller
    // has to.
    Node* CreateSoftHintTooltipHand(app::OptionalObjectType type);
    Node* CreateSoftHintTip();
    Node* GetOrCreateScrollEffect();

    void OnUpdate() override;

private:
    // IsFree is true only between a release and the next loan. New entries start as taken.
    struct PooledParticles {
        Ref<Particles> Instance;
        bool IsFree = false;
    };

    template <class T>
    T* Place(std::string_view field, const Ref<T>& place) const {
        return TemplatePlace(*this, field, place);
    }
    Rectangle* Stage2Container() const { return Place("stage2HintButtonContainer", _stage2HintButtonContainer); }

    Ref<Rectangle> _longTapIndicatorContainer, _gameFieldRectContainer, _adsEmptySpace, _finishEffectsContainer,
        _stage2HintButtonContainer, _scrollEffectContainer, _zoomRenderRect, _raysContainer;
    Ref<Image> _gameWindowFade;
    Ref<game::FadeSpotlight> _fadeSpotlight;
    Ref<CanvasGroup> _pieceCounter;
    Ref<LineLayout> _hintLayoutGroup;
    Ref<GameWindowNavBarsController> _navBars;
    Ref<game::AffirmationHeight> _affirmationHeight;
    Ref<game::GameScreenShadow> _gameScreenShadow;
    std::shared_ptr<game::LevelData> _levelData;
    // Grows only when no entry is free, so its size follows the largest number of stars lent out
    // at once. Destroyed instances are dropped at the next request.
    std::vector<PooledParticles> _starParticles;
    // Each stays null until its creation succeeds, so a request that failed for lack of a place or
    // template is tried again next time.
    Ref<Node> _presentButton, _stage2HintButton, _scrollEffect;
};

}  // namespace vellicor::game
