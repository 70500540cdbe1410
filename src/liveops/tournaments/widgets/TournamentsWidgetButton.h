#pragma once

#include "ui/cards/JexoWidgetButton.h"

namespace vellicor::tournaments {

// The one button of the progress card, which either opens the tournament or asks the server again.
class TournamentsWidgetButton : public ui::cards::JexoWidgetButton {
public:
    static void Describe(auto& fields) {
        fields.template Class<TournamentsWidgetButton, ui::cards::JexoWidgetButton>();
    }

    Event<> Pressed;

    void SetConnectedStateText(bool isConnected);
    void SetLockedState(bool isLocked);
    void SetActive(bool state);
    void UpdateText() override;

private:
    void OnClick() override { Pressed(); }

    bool _isConnected = true;
};

}  // namespace vellicor::tournaments
