#pragma once

#include "liveops/events/watersort/game/WaterSortFlasksLayoutBehaviour.h"

namespace vellicor::watersort {

class WaterSortEvent;

// Turns taps on flasks into pours. It changes the level's record at once and tells the event; the flasks catch up as
// they animate, so the player may go on pouring meanwhile. It serves one opening of the screen.
class WaterSortLevelGameplayController : public Object {
public:
    WaterSortLevelGameplayController(WaterSortFlasksLayoutBehaviour* layout, std::shared_ptr<WaterSortEvent> event,
                                     Action onOpenGetMoreMovesPopup);

    void OnFlaskClick(WaterSortFlaskBehaviour* flask);
    // Puts the selected flask back. Returns false if there was none.
    bool DeselectFlask();
    // Shuffles at once if the level on the field allows no move.
    void CheckLevelOnMovesPossibility();

    // What happens between two levels.
    struct LevelChange {
        std::shared_ptr<Sequence> Celebration;
        bool StageCompleted = false, EventCompleted = false;
        Action OnUpdateField;  // puts the next level on the field while it is hidden
        // However the change ends, these run once; but the celebration of a stage shows the interstitial itself.
        Action ShowInterstitial, OnCompleted;
    };
    void UpdateFieldAnimated(LevelChange change);

    bool IsSequenceActive() const { return _sequence && _sequence->IsActive(); }
    bool IsAnySequenceActive() const;  // its own or a flask's
    void KillSequence() { SafeKill(std::exchange(_sequence, nullptr), true); }
    // Completes all animations and forgets the selection. The caller then lays the field out again.
    void OnOrientationChanged();

private:
    bool CanSelectFlask(const WaterSortFlaskBehaviour& flask) const;
    bool IsMovePossible() const;
    void TrySelect(WaterSortFlaskBehaviour& flask);
    void MakeMove(WaterSortFlaskBehaviour& from, WaterSortFlaskBehaviour& to);
    void Shuffle();

    Ref<WaterSortFlasksLayoutBehaviour> _layout;
    std::shared_ptr<WaterSortEvent> _event;
    Action _onOpenGetMoreMovesPopup;
    Ref<WaterSortFlaskBehaviour> _selected;
    std::shared_ptr<Sequence> _sequence;  // a shuffle or a change of level; taps wait for it
};

}  // namespace vellicor::watersort
