#pragma once

#include "devtools/menu/views/PirkViewHeadered.h"
#include "engine/ui/Toggle.h"

namespace vellicor::devtools {

// Deletes all that the game has stored on this device, and ends the game.
class PirkViewWipeData : public PirkViewHeadered {
public:
    static void Describe(auto& fields) { fields.template Class<PirkViewWipeData, PirkViewHeadered>(); }

protected:
    void OnInitialize() override;
    void OnApply() override;

private:
    void WipeAndQuit();

    Ref<Toggle> _clearData;
};

}  // namespace vellicor::devtools
