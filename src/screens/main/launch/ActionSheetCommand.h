#pragma once

#include "screens/main/list/LibraryScrollController.h"
#include "screens/main/sheet/ActionSheetSettings.h"

namespace vellicor::levels {
class LevelModel;
}

namespace vellicor::screens {

// Offers the choices of a completed level (view or continue, restart, cancel) and carries out the one that is taken.
// All instances share the one sheet.
class ActionSheetCommand : public Object {
public:
    using Level = std::shared_ptr<levels::LevelModel>;

    // Does nothing while the sheet slides in or out, or shows this level already. Another level's sheet closes first.
    void Execute(const Level& level, ActionSheetType type, Ref<LibraryScrollController> scroll);

private:
    void Open(ActionSheetType type, const Level& level, Ref<LibraryScrollController> scroll);
    void OnView();
    void OnContinue() { Play(false); }
    void OnRestart() { Play(true); }
    void OnCancel();
    void Play(bool isRestart);
    static void Close();

    Level _levelModel;
};

}  // namespace vellicor::screens
