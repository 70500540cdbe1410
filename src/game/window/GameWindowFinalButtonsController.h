#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "ui/controls/FadingButton.h"
#include "ui/controls/JexoButton.h"

namespace vellicor::game {

class LevelPlay;

// What can be pressed once the picture is whole: skip while it is celebrated, continue afterwards.
class GameWindowFinalButtonsController : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<GameWindowFinalButtonsController, Component>();
        fields("skipButton", &GameWindowFinalButtonsController::_skipAnimationButton);
        fields("continueButton", &GameWindowFinalButtonsController::_continueButton);
        fields("continueGroup", &GameWindowFinalButtonsController::_continueButtonGroup);
    }

    void Initialize(std::shared_ptr<LevelPlay> level);
    void Subscribe(Action onContinueButton);
    void Unsubscribe();
    void EnableSkipButton() { _skipAnimationButton->GetNode()->SetActive(true); }
    void SetContinueButtonActive(bool active) { _continueButton->GetNode()->SetActive(active); }
    ui::FadingButton& ContinueButton() const { return *_continueButton; }
    void ShowContinueButton();  // rises into its place, once it is active

private:
    Ref<ui::JexoButton> _skipAnimationButton;
    Ref<ui::FadingButton> _continueButton;
    Ref<CanvasGroup> _continueButtonGroup;
    std::shared_ptr<LevelPlay> _level;
    Vec2 _continueButtonPlace;
    std::shared_ptr<Tween> _continueButtonTween;
};

}  // namespace vellicor::game
