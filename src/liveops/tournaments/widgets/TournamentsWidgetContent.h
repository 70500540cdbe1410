#pragma once

#include "liveops/tournaments/widgets/WidgetStates.h"
#include "ui/cards/UnlockableContent.h"

namespace vellicor::tournaments {

// The content of the progress card. Its face holds four states, of which one is enabled; the fifth, Locked, is the lock
// that lies over the face.
class TournamentsWidgetContent : public ui::cards::UnlockableContent {
public:
    using StateId = TournamentsWidgetStateId;

    static void Describe(auto& fields) {
        fields.template Class<TournamentsWidgetContent, ui::cards::UnlockableContent>();
        fields("states", &TournamentsWidgetContent::_states);
        fields("pictures", &TournamentsWidgetContent::_pictures);
    }

    Event<> RequestStateUpdate, RequestButtonStateUpdate;

    std::optional<StateId> CurrentState() const { return _current; }
    void SetButton(TournamentsWidgetButton* button);
    void SelectState(StateId id, TournamentEvent& tournament);

    bool OnInit(std::shared_ptr<ui::cards::JexoAbstractWidgetContentData> data) override;
    void LaunchAnimation(Action onComplete) override;
    void OnResized() override;

private:
    float MeasureFace() override;
    ui::cards::UnlockStyle GetUnlockStyle() const override;

    TournamentsWidgetState* FindState(std::optional<StateId> id) const;
    void EnableState(StateId id, TournamentEvent& tournament);
    void UpdateHeight();
    void OnUnlocked();

    std::vector<Ref<TournamentsWidgetState>> _states;
    std::vector<Ref<Image>> _pictures;  // these show the tournament's promo picture
    Ref<TournamentsWidgetButton> _button;
    std::optional<StateId> _current;
    bool _isUnlockOwed = false, _isUnlocking = false;
    float _width = 0;  // at the last measuring
};

}  // namespace vellicor::tournaments
