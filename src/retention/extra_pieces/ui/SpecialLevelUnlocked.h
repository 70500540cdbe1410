#pragma once

#include <optional>

#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Particles.h"
#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"
#include "game/effects/PreWinAnimations.h"
#include "retention/extra_pieces/board/ExtraLevelPresentButton.h"
#include "ui/windows/core/AbstractWindowController.h"
#include "ui/windows/core/AbstractWindowView.h"

namespace vellicor::retention {

struct SpecialLevelUnlockedSettings {
    Ref<ExtraLevelPresentButton> PresentButton;  // optional; the present grows out of it
    Ref<Image> Fade;                             // optional; it goes together with the window
    Vec3 StartPositionGlobal;                    // counts when there is no button
    std::optional<Vec3> EndPositionGlobal;       // instead of the place that the template marks
    Action OnComplete;                           // runs once, when the window begins to go
};

// The present leaves its button, flies to the middle of the dimmed screen and shines there for a while.
class SpecialLevelUnlockedView : public ui::AbstractWindowView, public ui::IHideAnimation {
public:
    static void Describe(auto& fields) {
        using Self = SpecialLevelUnlockedView;
        fields.template Class<Self, AbstractWindowView>();
        fields("present", &Self::_present);
        fields("particles", &Self::_particles);
        fields("finalPosition", &Self::_presentFinalPosition);
        fields("text", &Self::_text);
        fields("button", &Self::Button);
    }

    Ref<ui::JexoButton> Button;  // covers the screen

    void Open(SpecialLevelUnlockedSettings settings, Action close);
    void PlayHide(Action hideLogic, Action onComplete) override;

private:
    void OnUnsubscribe() override { Button->UnsubscribeAll(); }
    void HideLogic(Action onComplete) override;
    Vec3 StartPosition() const;
    void Grow();
    void FlyToItsPlace();
    void ShowText();
    void Stop();

    Ref<CanvasGroup> _present, _text;
    std::vector<Ref<Particles>> _particles;
    Ref<Node> _presentFinalPosition;

    SpecialLevelUnlockedSettings _settings;
    Action _close;
    Sequence::Pointer _step;
};

class SpecialLevelUnlockedController : public ui::AbstractWindowController<SpecialLevelUnlockedView>,
                                       public ui::IOpen<SpecialLevelUnlockedSettings> {
public:
    std::string ScreenId() const override { return "special_level_is_ready"; }
    void Open(SpecialLevelUnlockedSettings settings) override;
    void Close();

private:
    void OnSubscribe() override;
};

// That window as a step of the chain before a win.
class UnlockSpecialLevelAnimation : public game::IPreWinAnimation, public game::ISkippable {
public:
    explicit UnlockSpecialLevelAnimation(SpecialLevelUnlockedSettings settings) : _settings(std::move(settings)) {}

    void Play(Action onComplete) override;
    bool TrySkip() override;

private:
    SpecialLevelUnlockedSettings _settings;
    Ref<SpecialLevelUnlockedController> _window;
};

}  // namespace vellicor::retention
