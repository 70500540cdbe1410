#pragma once

#include <string>
#include <vector>

#include "engine/drawing/Sprite.h"

namespace vellicor::screens {

class LibraryScrollController;

enum class ActionSheetType { Continue = 0, Restart = 1 };

struct ActionSheetButtonModel {
    std::string Text;  // in the player's language
    Action OnClick;
    std::shared_ptr<Sprite> IconSprite;  // may be null
};

struct ActionSheetSettings {
    std::vector<ActionSheetButtonModel> ButtonsModels;  // from top to bottom
    Ref<LibraryScrollController> Scroll;                // if there is one, its movement cancels the sheet
    Action OnCancel;                                    // without it, cancelling goes back one window
};

// Builds the buttons of a level's sheet. Each plays the click sound before its action.
class ActionSheetButtonsConstructor {
public:
    using Self = ActionSheetButtonsConstructor;

    Self& CreateFirstButton(ActionSheetType type, Action onView, Action onContinue) {
        if (type == ActionSheetType::Continue) return CreateFirstContinueButton(std::move(onContinue));
        return Add("completed_popup_view", std::move(onView));
    }
    Self& CreateFirstContinueButton(Action action) { return Add("completed_popup_continue", std::move(action)); }
    Self& CreateRestartButton(Action action) { return Add("completed_popup_restart", std::move(action)); }
    Self& CreateCancelButton(Action action) { return Add("completed_popup_cancel", std::move(action)); }
    std::vector<ActionSheetButtonModel> GetResult() const { return _buttons; }

private:
    Self& Add(const std::string& textKey, Action action);

    std::vector<ActionSheetButtonModel> _buttons;
};

}  // namespace vellicor::screens
