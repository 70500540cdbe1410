#pragma once

#include "ui/windows/core/IWindowController.h"
#include "ui/windows/transitions/ModalWindow.h"

namespace vellicor::ui {

enum class ModalOpenType : int32_t {
    New = 0,     // rises from the bottom, over the one before, which shrinks and darkens
    Change = 1,  // takes the place of the one before, from the right
};

class ModalWindowTransition : public Object, public IWindowTransition {
public:
    static constexpr float AnimationDuration = 0.3f;
    static constexpr float NavigationBarColorChangedDuration = 0.15f;  // until a covered modal is dark
    static constexpr float NavigationBarColorChangedDelay = 0.15f;
    static constexpr float ScaleFactor = 0.95f;  // of a covered modal
    static constexpr float Offset = 12;          // by which it looks out above the new one

    ModalWindowTransition(JexoTransitionType type, ModalOpenType openType) : _type(type), _openType(openType) {}

    void Transition(Node* oldWindow, Node* newWindow, Action onComplete) override;

private:
    void ForwardNew(Node* oldWindow, Action onComplete);
    void BackNew(Node* oldWindow, Action onComplete);
    void ForwardChange(Node* newWindow, Action onComplete);
    void BackChange(Node* oldWindow, Action onComplete);

    JexoTransitionType _type;
    ModalOpenType _openType;
    Ref<IAnimatedModalWindow> _oldModal, _newModal;
};

}  // namespace vellicor::ui
