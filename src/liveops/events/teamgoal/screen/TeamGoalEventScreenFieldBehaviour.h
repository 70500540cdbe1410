#pragma once

#include "engine/drawing/RectangleMask.h"
#include "liveops/events/teamgoal/screen/TeamGoalEventScreenCell.h"
#include "liveops/events/teamgoal/screen/TeamGoalEventScreenJewel.h"
#include "liveops/events/teamgoal/screen/TeamGoalEventScreenScriptableData.h"

namespace vellicor::teamgoal {

// How the cells of a new field fall in, the bottom row first. The times are in seconds.
struct TeamGoalEventScreenFieldAnimationData {
    std::vector<float> Delays;  // each column takes one of these
    float Duration = 0.3f, RowDelay = 0.1f, StartDelay = 0.5f;
    Ease FallEase = Ease::InSine;

    // Neighbours differ, unless all delays are the same.
    std::vector<float> PickColumnDelays(size_t columns) const;

    static void Describe(auto& fields) {
        using Self = TeamGoalEventScreenFieldAnimationData;
        fields.template Class<Self>();
        fields("delays", &Self::Delays);
        fields("duration", &Self::Duration);
        fields("rowDelay", &Self::RowDelay);
        fields("startDelay", &Self::StartDelay);
        fields("ease", &Self::FallEase);
    }
};

// Shows a field: a square of cells over a layer of jewels. It knows no rules, and only shows what it is told.
class TeamGoalEventScreenFieldBehaviour : public Component {
public:
    static void Describe(auto& fields) {
        using Self = TeamGoalEventScreenFieldBehaviour;
        fields.template Class<Self, Component>();
        fields("jewels", &Self::_rootJewels);
        fields("cells", &Self::_rootCells);
        fields("flights", &Self::_rootAnimation);
        fields("target", &Self::_animationTarget);
        fields("clip", &Self::_clip);
        fields("fall", &Self::_fall);
    }

    using Level = TeamGoalEventLevelProgressDataModel;
    struct Host {
        std::shared_ptr<const TeamGoalEventScreenScriptableData> Skin;
        std::function<void(Sounds)> PlaySound;
        std::function<void(Cell)> OnCellClick;
        Action OnJewelFadeStarts;
        std::function<void(bool stageCompleted)> OnJewelFlyFinished;
    };

    void Initialize(Host host) { _host = std::move(host); }
    void UpdateLevel(const Level& level);
    void UpdateLevelAnimated(std::shared_ptr<const Level> level);

    void RemoveCell(Cell coords);
    void JewelFound(const TeamGoalJewelDataModel& jewel, bool stageCompleted);
    // The level is over. Its jewels stay until the next one, so that the last of them can still fly.
    void DestroyAllVisibleCellsWithAnimation();

    bool IsLevelReady() const { return _isLevelReady; }
    bool IsFieldUpdateSequenceActive() const { return _updateFieldSequence && _updateFieldSequence->IsActive(); }
    bool IsAnyJewelAnimationPlayed() const;
    const std::vector<Ref<TeamGoalEventScreenCell>>& Cells() const { return _cells; }  // row by row
    const std::vector<Ref<TeamGoalEventScreenJewel>>& Jewels() const { return _jewels; }

private:
    void UpdateCells(const Level& level);
    void UpdateJewels(const Level& level);
    void SetupCellPosition(Rectangle& rect, Cell coords, Cell size) const;
    Sequence::Pointer PlayFieldChangeAnimation(int size);

    Ref<Node> _rootJewels, _rootCells, _rootAnimation, _animationTarget;
    Ref<RectangleMask> _clip;  // it is enabled only while cells fall in
    TeamGoalEventScreenFieldAnimationData _fall;

    Host _host;
    std::vector<Ref<TeamGoalEventScreenCell>> _cells;
    std::vector<Ref<TeamGoalEventScreenJewel>> _jewels;
    Vec2 _cellSize;
    Sequence::Pointer _updateFieldSequence;
    bool _isLevelReady = false;
};

}  // namespace vellicor::teamgoal
