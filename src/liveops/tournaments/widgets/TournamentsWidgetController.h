#pragma once

#include "liveops/tournaments/widgets/TournamentsWidgetContent.h"
#include "ui/cards/JexoBaseWidgetController.h"

namespace vellicor::tournaments {

// The tournament's progress card on the win screen. While it is shown, it chooses its state anew with every update of
// the tournament.
class TournamentsWidgetController : public ui::cards::JexoBaseWidgetController {
public:
    static void Describe(auto& fields) {
        fields.template Class<TournamentsWidgetController, ui::cards::JexoBaseWidgetController>();
    }

    void Initialize(std::shared_ptr<ui::cards::JexoAbstractWidgetControllerData> data) override;
    bool GetWidgetStateOnShow() const override;
    void Show() override;
    void Hide() override;

private:
    void StopFollowing();
    void UpdateTournamentState();
    void UpdateButton();
    void OnClick();

    Ref<TournamentsWidgetButton> _button;
    Ref<TournamentsWidgetContent> _content;
};

}  // namespace vellicor::tournaments
