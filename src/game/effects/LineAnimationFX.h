#pragma once

#include "game/board/GameMaterials.h"
#include "game/board/TextureScale.h"
#include "game/effects/LevelAnimations.h"
#include "game/events/PieceEvents.h"

namespace vellicor::game {

// On the line object of every group of a level on the board: the lines appear with their group and go with it.
class LineAnimationFX : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<LineAnimationFX, Component>(); }

    void Init(PieceGroup* group, int stageNumber);
    void SetPassiveMaterial(std::shared_ptr<GameMaterials> materials) { _lines.Materials = std::move(materials); }
    void ShowLinesInstantly(PieceGroup* group);

    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override;

private:
    void OnLevelStart(PieceGroup* group) { _isLevelStartGroup = group && group == _lines.Group; }
    void OnShowGroup(PieceGroup* group, PieceEvents::Completion updateProgress);
    void OnHideGroup(PieceGroup* group);
    void MakeLineCompleteAnimation();

    GroupLines _lines;
    std::vector<Ref<TextureScale>> _textureScales;
    Ref<PieceEvents> _pieceEvents;
    std::shared_ptr<ILineCompleteAnimation> _lineCompleteAnimation;
    bool _isLevelStartGroup = false;
};

}  // namespace vellicor::game
