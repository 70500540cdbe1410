/*
 * Holds the authored materials of the board and hands out copies of them, made on first use and
 * then shared by those who ask. Changing such a copy therefore changes it for everyone who has it.
 * Outline and best move are handed out as authored. The stencil flag picks between variants at the
 * moment of the call, so materials taken earlier don't follow a later switch.
 */
#pragma once

#include <map>

#include "engine/drawing/Material.h"

namespace vellicor::game {

// The board's materials, shared by pieces, background and lines. What is shown are working copies, so that the authored
// ones stay as they are; lines have one for each stage.
class GameMaterials : public Asset {
public:
    using Pointer = std::shared_ptr<Material>;

    // Ties the names in the authored asset to the fields; a renamed string would no longer match
    // the content.
    static void Describe(auto& fields) {
        fields.template Class<GameMaterials, Asset>();
        fields("pieceMaterialMultiply", &GameMaterials::_pieceMaterialMultiply);
        fields("pieceMaterialOverlay", &GameMaterials::_pieceMaterialOverlay);
        fields("passiveMultiply", &GameMaterials::_passiveMultiply);
        fields("passiveOverlay", &GameMaterials::_passiveOverlay);
        fields("outlineMaterial", &GameMaterials::_outlineMaterial);
        fields("bestMoveMaterial", &GameMaterials::_bestMoveMaterial);
        fields("backgroundActiveMultiply", &GameMaterials::_backgroundActiveMultiply);
        fields("backgroundActiveOverlay", &GameMaterials::_backgroundActiveOverlay);
        fields("lineMaterial", &GameMaterials::_lineMaterial);
        fields("lineRevealMaterial", &GameMaterials::_lineRevealMaterial);
        fields("linePassiveMaterial", &GameMaterials::_linePassiveMaterial);
        fields("linesStencilMaskMaterial", &GameMaterials::_linesStencilMaskMaterial);
        fields("lineStencilMaterial", &GameMaterials::_lineStencilMaterial);
        fields("lineRevealStencilMaterial", &GameMaterials::_lineRevealStencilMaterial);
    }

    Pointer PieceActiveMultiply() { return WorkingCopy(_pieceMaterialMultiply); }
    Pointer PieceActiveOverlay() { return WorkingCopy(_pieceMaterialOverlay); }
    Pointer PassiveMultiply() { return WorkingCopy(_passiveMultiply); }
    Pointer PassiveOverlay() { return WorkingCopy(_passiveOverlay); }
    Pointer BackgroundActiveMultiply() { return WorkingCopy(_backgroundActiveMultiply); }
    Pointer BackgroundActiveOverlay() { return WorkingCopy(_backgroundActiveOverlay); }
    // The stencil variant if the flag is on and one is authored, otherwise the plain one.
    Pointer LineMaterial();
    Pointer LineRevealMaterial();                                          // null without an authored one
    const Pointer& OutlineMaterial() const { return _outlineMaterial; }    // the authored one itself
    const Pointer& BestMoveMaterial() const { return _bestMoveMaterial; }  // so is this
    // With the flag off, or without an authored material for it, this is the shared
    // PassiveMultiply copy, whatever the stage.
    Pointer GetLinePassive(int stageNumber);
    Pointer GetLinesStencilMask(int stageNumber);  // null without an authored one

    bool UseLinesStencil = false;  // while pieces without contours are played

private:
    Pointer WorkingCopy(const Pointer& source);
    // Expects a source that isn't null; both callers check that first.
    static Pointer StageCopy(std::map<int, Pointer>& copies, const Pointer& source, int reference);

    Pointer _pieceMaterialMultiply, _pieceMaterialOverlay, _passiveMultiply, _passiveOverlay, _outlineMaterial,
        _bestMoveMaterial, _backgroundActiveMultiply, _backgroundActiveOverlay, _lineMaterial, _lineRevealMaterial,
        _linePassiveMaterial, _linesStencilMaskMaterial, _lineStencilMaterial, _lineRevealStencilMaterial;
    // From the authored material to its working copy. Holding the source as the key keeps it
    // alive, so its address can't be reused by another material.
    std::map<Pointer, Pointer> _materials;
    // Keyed by the stencil reference, not the stage: for passive lines, stages 15 and 16 both give
    // 240 and share a copy.
    std::map<int, Pointer> _linePassiveByStage, _linesStencilMaskByStage;
};

}  // namespace vellicor::game
