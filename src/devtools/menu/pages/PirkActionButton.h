#pragma once

#include <vector>

#include "engine/Namespaces.h"
#include "engine/drawing/Graphic.h"
#include "engine/ui/Button.h"

namespace vellicor::devtools {

// A button of a page's action bar. Its icon and its text turn grey while it is not interactable.
class PirkActionButton : public Button {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkActionButton, Button>();
        fields("parts", &PirkActionButton::_parts);
    }

protected:
    void OnTransition(SelectionState state, bool) override {
        for (const Ref<Graphic>& part : _parts) {
            if (part) part->SetColor(Colors().Of(state));
        }
    }

private:
    std::vector<Ref<Graphic>> _parts;
};

}  // namespace vellicor::devtools
