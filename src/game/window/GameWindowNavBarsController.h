/*
 * Presents up to two navigation bars as one. The getters for parts return the first one found,
 * asking the active bar before the local one, while commands usually go to both. Initialize
 * creates the active bar and has to run before anything can reach it.
 */
#pragma once

#include "game/window/GameNavBar.h"
#include "game/window/NavBarProviderAggregate.h"
#include "ui/controls/DeviceSpecificValue.h"

namespace vellicor::game {

// The bars of the game screen: the one at its top, which variants may replace, and another that may be part of the
// screen itself. What the first one lacks is asked of the second.
class GameWindowNavBarsController : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<GameWindowNavBarsController, Component>();
        fields("defaultNavBar", &GameWindowNavBarsController::_defaultNavBar);
        fields("parent", &GameWindowNavBarsController::_parent);
        fields("localNavBar", &GameWindowNavBarsController::_localNavBar);
        fields("progressSliderSize", &GameWindowNavBarsController::_progressSliderSize);
    }

    void Initialize(levels::MainModel& mainModel, app::IAdsVellicorManager& ads, savedata::PlayerData& playerData,
                    DeckType deckType);

    // This getter and those below return null when neither bar has the part, so callers must test
    // the result.
    game::HintView* HintView() const { return Part(&GameNavBar::HintView); }
    HintButtonExpanderBase* HintExpander() const { return Part(&GameNavBar::HintExpander); }
    Rectangle* HintButtonPosition() const { return Part(&GameNavBar::HintButtonPosition); }
    Rectangle* HintPositionCenter() const { return Part(&GameNavBar::HintPositionCenter); }
    Rectangle* PresentContainer() const { return Part(&GameNavBar::PresentContainer); }
    Text* SecretLevelTitle() const { return Part(&GameNavBar::SecretLevelTitle); }

    void Subscribe(const Action& onBack, const std::function<void(HintButtonPlacement)>& onBoosterButton,
                   bool isTutorial);
    void Unsubscribe();
    void SetActive(bool active);
    void SetActiveBackButton(bool active);
    void SetBackButtonInteractable(bool interactable);
    void SetHintInteractable(bool interactable);
    void UpdateHintButton();
    void UpdateSliderValue(float progress, bool animate);
    void SetProgressBarSize();  // for the device as it is held now
    void SetProgressBarVisible();
    void PaintProgressBar(const Color& sliderColor, const Color& backColor);

private:
    template <class T>
    T* Part(T* (GameNavBar::*part)() const) const {
        // The member pointer picks the getter, which keeps the order of asking in one place. If
        // the active bar gives null for PresentContainer and the local bar has one, the local one
        // is returned.
        T* found = _activeNavBar ? (_activeNavBar.Get()->*part)() : nullptr;
        return found || !_localNavBar ? found : (_localNavBar.Get()->*part)();
    }
    // Runs the action on each bar that exists, the active one first. With two bars it runs twice,
    // so it must not move from what it captured.
    template <class Do>
    void OnBars(Do act) {
        if (_activeNavBar) act(*_activeNavBar);
        if (_localNavBar) act(*_localNavBar);
    }

    // Needed whenever no provider supplies a template.
    std::shared_ptr<Template> _defaultNavBar;
    Ref<Node> _parent;
    // The local bar is a described field and may be empty; the active one is made by Initialize.
    Ref<GameNavBar> _localNavBar, _activeNavBar;
    // If empty, SetProgressBarSize does nothing.
    std::shared_ptr<ui::DeviceSpecificFloat> _progressSliderSize;
};

}  // namespace vellicor::game
