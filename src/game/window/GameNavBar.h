/*
 * Declares the bar that the game screen talks to instead of to its single parts. Describe ties the
 * parts to their field names, and the methods accept that a part is absent. Initialize prepares
 * the hint view and the title for the current level, while Subscribe and Unsubscribe connect the
 * buttons and switch the raycasts along with them. The progress keeps a preferred width and a goal
 * between calls, as resizing and new values depend on the earlier ones.
 */
#pragma once

#include "engine/drawing/Canvas.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Slider.h"
#include "game/window/HintView.h"
#include "game/window/NavBarProgressExpandLayout.h"

namespace vellicor::levels {
class MainModel;
}

namespace vellicor::game {

// The bar at the top of the game screen: the way back, the stage's progress, the hint button. Every part may be
// missing.
class GameNavBar : public Component {
public:
    // A field added to this class needs a line here to be described, under a key of its own.
    static void Describe(auto& fields) {
        fields.template Class<GameNavBar, Component>();
        fields("backButton", &GameNavBar::_backButton);
        fields("button", &GameNavBar::_button);
        fields("sliderPlace", &GameNavBar::_sliderPlace);
        fields("slider", &GameNavBar::_slider);
        fields("sliderBackground", &GameNavBar::_sliderBackground);
        fields("background", &GameNavBar::_background);
        fields("hintView", &GameNavBar::_hintView);
        fields("raycaster", &GameNavBar::_raycaster);
        fields("hintButtonPosition", &GameNavBar::_hintButtonPosition);
        fields("hintPositionCenter", &GameNavBar::_hintPositionCenter);
        fields("presentContainer", &GameNavBar::_presentContainer);
        fields("presentGap", &GameNavBar::_presentGap);
        fields("secretLevelTitle", &GameNavBar::_secretLevelTitle);
        fields("expandLayout", &GameNavBar::_expandLayout);
    }

    // These tell callers in advance whether a part exists; the getters below return null for a
    // missing one.
    bool HasProgressBar() const { return static_cast<bool>(_slider); }
    bool HasHintView() const { return static_cast<bool>(_hintView); }
    bool HasBackButton() const { return static_cast<bool>(_backButton); }
    game::HintView* HintView() const { return _hintView.Get(); }
    // Null without a hint view, and whatever that view returns otherwise, so callers have to check
    // it.
    HintButtonExpanderBase* HintExpander() const { return _hintView ? _hintView->Expander() : nullptr; }
    Rectangle* HintButtonPosition() const { return _hintButtonPosition.Get(); }
    Rectangle* HintPositionCenter() const { return _hintPositionCenter.Get(); }
    Rectangle* PresentContainer() const { return _presentContainer.Get(); }
    Text* SecretLevelTitle() const { return _secretLevelTitle.Get(); }

    void Initialize(levels::MainModel& mainModel, app::IAdsVellicorManager& ads, savedata::PlayerData& playerData);
    // The back callback goes to _backButton; the plain _button gets none here.
    void Subscribe(const Action& onBack, std::function<void(HintButtonPlacement)> onBoosterButton, bool isTutorial);
    void Unsubscribe();

    void SetActive(bool active);
    void SetActiveBackButton(bool active);
    void SetBackButtonInteractable(bool interactable);
    void SetActiveHintView(bool active);
    void SetHintInteractable(bool interactable);
    void SetUIVisibility(bool visible);  // of the progress
    // The wish, not the result: a present can make the bar narrower.
    void SetProgressBarSize(float size);
    void SetProgressBarSliderColor(const Color& color);
    void SetProgressBarBackColor(const Color& color);
    void UpdateSliderValue(float progress, bool animate);
    void UpdateHintButton();

    // The present's edge moves with the layout, so the width is worked out again from the
    // preferred one.
    void OnResized() override { FitProgressBar(); }

private:
    void FitProgressBar();
    // Needs a slider, which UpdateSliderValue checks before it calls this.
    std::shared_ptr<Tween> MakeSliderTween(float progress) const;

    Ref<ui::JexoButton> _backButton;
    Ref<Button> _button;  // a second one, which can be pressed whenever the first can
    Ref<Rectangle> _sliderPlace;
    Ref<Slider> _slider;
    Ref<Image> _sliderBackground, _background;
    Ref<game::HintView> _hintView;
    Ref<Canvas> _raycaster;
    Ref<Rectangle> _hintButtonPosition, _hintPositionCenter, _presentContainer;
    float _presentGap = 0;  // above 0, the progress is narrowed to keep this far from a present
    Ref<Text> _secretLevelTitle;
    Ref<NavBarProgressExpandLayout> _expandLayout;

    // Kept unclamped, so that the bar can grow back when there is more room.
    float _preferredBarWidth = 0;
    std::shared_ptr<Tween> _sliderTween;
    // Where the latest update wants the slider to end, which can differ from its value while a
    // tween runs.
    float _sliderGoal = 0;
};

}  // namespace vellicor::game
