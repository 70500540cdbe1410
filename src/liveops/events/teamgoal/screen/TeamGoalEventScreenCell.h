#pragma once

#include "engine/drawing/Image.h"
#include "engine/ui/Button.h"
#include "liveops/events/teamgoal/records/TeamGoalLevels.h"

namespace vellicor::teamgoal {

// One cell of the field. It hides what lies under it until it bursts.
class TeamGoalEventScreenCell : public Component {
public:
    static void Describe(auto& fields) {
        using Self = TeamGoalEventScreenCell;
        fields.template Class<Self, Component>();
        fields("face", &Self::Face);
        fields("button", &Self::_button);
        fields("burst", &Self::_burst);
    }

    Ref<Image> Face;

    void Initialize(Cell coords, std::function<void(Cell)> onCellClick);  // only a closed cell calls back
    Cell Coords() const { return _coords; }
    bool IsClosed() const { return Face->Enabled(); }

    void DisableCell() { Face->SetEnabled(false); }
    void DisableCellWithAnimation();
    void DestroyCellWithAnimation();  // a closed cell bursts first; any cell stays until its chips have fallen

private:
    Routine DestroyAfterBurst();

    Ref<Button> _button;
    Ref<Rectangle> _burst;  // it is inactive until it plays, and is scaled from its own size to the cell's
    Cell _coords;
};

}  // namespace vellicor::teamgoal
