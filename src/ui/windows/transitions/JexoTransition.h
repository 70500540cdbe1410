#pragma once

#include "ui/windows/core/IWindowController.h"
#include "ui/windows/transitions/TransitionWindow.h"

namespace vellicor::ui {

enum class JexoTransitionDirection : int32_t { FromLeftToRight = 0, FromRightToLeft = 1, UpToDown = 2, DownToUp = 3 };

// The new window's content slides in over the old one, or the old one's slides away.
class JexoTransition : public Object, public IWindowTransition {
public:
    static constexpr float AnimationDuration = 0.3f;

    JexoTransition(JexoTransitionType type, JexoTransitionDirection direction) : _type(type), _direction(direction) {}

    void Transition(Node* oldWindow, Node* newWindow, Action onComplete) override;

protected:
    JexoTransitionType _type;

private:
    JexoTransitionDirection _direction;
};

// The same, and the window beneath is dimmed meanwhile.
class JexoTransitionWithFading : public JexoTransition {
public:
    using JexoTransition::JexoTransition;

    void Transition(Node* oldWindow, Node* newWindow, Action onComplete) override;
};

enum class ESwipeAnimationType : int32_t { FromLeftToRight = 0, FromRightToLeft = 1, Down = 2, DownUp = 3 };

// The new window slides in as a whole, in the game's own time.
class WindowSwipeTransitionForward : public Object, public IWindowTransition {
public:
    WindowSwipeTransitionForward(ESwipeAnimationType animationType, float duration)
        : _animationType(animationType), _duration(duration) {}

    void Transition(Node* oldWindow, Node* newWindow, Action onComplete) override;

private:
    ESwipeAnimationType _animationType;
    float _duration;
};

// The old window slides away as a whole.
class WindowSwipeTransitionBack : public Object, public IWindowTransition {
public:
    WindowSwipeTransitionBack(ESwipeAnimationType animationType, float duration)
        : _animationType(animationType), _duration(duration) {}

    void Transition(Node* oldWindow, Node* newWindow, Action onComplete) override;

private:
    ESwipeAnimationType _animationType;
    float _duration;
};

}  // namespace vellicor::ui
