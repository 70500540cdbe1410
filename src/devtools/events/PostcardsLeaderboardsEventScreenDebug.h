#pragma once

#include "engine/Rectangle.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/ui/Button.h"

namespace vellicor::devtools {

// A column of tester's buttons on the screen of a postcard race: the event's id, the creator's actions, and "X", which
// fades the column so that the screen below can be seen. It replaces whatever the root holds.
class PostcardsLeaderboardsEventScreenDebug : public Object {
public:
    // Without `addCurrency` there is no button for it.
    PostcardsLeaderboardsEventScreenDebug(Rectangle* root, uint32_t evId, Action completeOne,
                                          Action completeAllMinusOne, Action addCurrency);

    void Subscribe();
    void Unsubscribe();

private:
    void PrepareRoot();
    void CreateLabel(uint32_t evId);
    void CreateButton(const std::string& caption, Action action);
    void ToggleAlpha() { _cg->SetAlpha(_cg->Alpha() == 1 ? 0.3f : 1); }

    Ref<Node> _root;
    Ref<CanvasGroup> _cg;
    std::vector<std::pair<Ref<Button>, Action>> _buttons;
};

}  // namespace vellicor::devtools
