/*
 * Runs the skip and continue buttons at the end of a level. Initialize must come first, as it
 * stores the level that Subscribe uses and hides both buttons. ShowContinueButton only animates,
 * so the continue button has to be activated separately.
 */
#include "game/window/GameWindowFinalButtonsController.h"

#include "engine/Rectangle.h"
#include "game/board/LevelPlay.h"

namespace vellicor::game {

namespace {
constexpr float ContinueDelay = 1.5f, ContinueSeconds = 0.5f, ContinueOffset = 25;
}

void GameWindowFinalButtonsController::Initialize(std::shared_ptr<LevelPlay> level) {
    _level = std::move(level);
    // Taken before an animation moves the button, because each later rise is measured from this
    // place and ends at it.
    _continueButtonPlace = _continueButton->GetRectangle()->AnchoredPosition();
    SetContinueButtonActive(false);
    _skipAnimationButton->GetNode()->SetActive(false);
}

void GameWindowFinalButtonsController::Subscribe(Action onContinueButton) {
    _level->Subscribe(WhileAlive(this, &GameWindowFinalButtonsController::EnableSkipButton));
    _skipAnimationButton->Subscribe([level = Ref(_level.get())] {
        // Tested at the press, as the level may be gone by then.
        if (level) level->Skip();
    });
    _continueButton->Subscribe([me = Ref(this), onContinueButton = std::move(onContinueButton)] {
        Call(onContinueButton);
        // The callback may have destroyed this component, hence the test before the button is
        // hidden.
        if (me) me->SetContinueButtonActive(false);
    });
}

void GameWindowFinalButtonsController::Unsubscribe() {
    _skipAnimationButton->UnsubscribeAll();
    _continueButton->UnsubscribeAll();
}

void GameWindowFinalButtonsController::ShowContinueButton() {
    // Ends a rise still under way; otherwise two tweens would move the same button.
    SafeKill(_continueButtonTween);
    Rectangle* button = _continueButton->GetRectangle();
    _continueButtonGroup->SetAlpha(0);
    // A button resting at y = 100 starts at 75, waits 1.5 seconds, then fades in and rises
    // together for 0.5 seconds.
    button->SetAnchoredPosition(_continueButtonPlace - Vec2{0, ContinueOffset});
    _continueButtonTween =
        Sequence::Make()
            ->AppendInterval(ContinueDelay)
            ->Append(Tween::FadeTo(_continueButtonGroup.Get(), 1, ContinueSeconds)->SetEase(Ease::Linear))
            ->Join(Tween::AnchoredTo(button->GetNode(), _continueButtonPlace, ContinueSeconds)->SetEase(Ease::OutCubic))
            ->SetLink(this);
}

}  // namespace vellicor::game
