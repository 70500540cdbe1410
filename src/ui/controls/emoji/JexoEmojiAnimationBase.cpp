/*
 * Records the pose of a face's parts and puts it back, so that the face can be played again from
 * the same start.
 */
#include "ui/controls/emoji/JexoEmojiAnimationBase.h"

namespace vellicor::ui {

JexoEmojiElementState JexoEmojiElementState::Of(const Rectangle& element) {
    return {element.AnchoredPosition(), element.SizeDelta(), element.GetNode()->Scale(), element.GetNode()->Rotation()};
}

void JexoEmojiElementState::RestoreElementState(Rectangle& element) const {
    element.SetAnchoredPosition(AnchoredPosition);
    element.SetSizeDelta(SizeDelta);
    element.GetNode()->SetScale(Scale);
    element.GetNode()->SetRotation(Rotation);
}

void JexoEmojiAnimationBase::SaveInitialState() {
    // Starting afresh lets a second save replace the first.
    _elementStates.clear();
    for (Rectangle* part : GetNode()->GetAllInChildren<Rectangle>(true)) {
        // The face's own rectangle is left out, so restoring does not move the face within its
        // parent.
        if (part != GetRectangle()) _elementStates.emplace_back(part, JexoEmojiElementState::Of(*part));
    }
}

void JexoEmojiAnimationBase::RestoreInitialState() {
    for (const auto& [part, state] : _elementStates) state.RestoreElementState(*part);
}

}  // namespace vellicor::ui
