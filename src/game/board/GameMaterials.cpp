/*
 * Turns authored materials into copies that can be changed while playing. Plain ones are copied
 * once and kept under their source; lines get a copy per stencil reference, which LinesStencil
 * works out from the stage number. A copy that has been destroyed is made anew on the next
 * request.
 */
#include "game/board/GameMaterials.h"

#include <algorithm>

#include "game/board/LinesStencil.h"

namespace vellicor::game {

namespace {
constexpr int Shift = 4, MaxStage = 15, InsideField = 1;
const PropertyName Reference("_LinesStencilRef");
}  // namespace

// Stage 3 gives 48; stage 20 is held to 15 and gives 240, so the low four bits stay free and the
// result fits in eight bits.
int LinesStencil::ToRef(int stage) {
    return std::clamp(stage, 0, MaxStage) << Shift;
}

// Stage 3 gives 49: its line reference with the lowest bit set.
int LinesStencil::ToMaskRef(int stage) {
    return ToRef(stage) | InsideField;
}

void LinesStencil::SetRef(const std::shared_ptr<Material>& material, int reference) {
    if (material) material->SetFloat(Reference, static_cast<float>(reference));
}

GameMaterials::Pointer GameMaterials::WorkingCopy(const Pointer& source) {
    if (!source) return nullptr;
    Pointer& copy = _materials[source];
    if (!copy || copy->IsDestroyed()) copy = source->Copy();
    return copy;
}

// The source isn't part of the key, so one map must serve one source.
GameMaterials::Pointer GameMaterials::StageCopy(std::map<int, Pointer>& copies, const Pointer& source, int reference) {
    Pointer& copy = copies[reference];
    if (!copy || copy->IsDestroyed()) {
        copy = source->Copy();
        LinesStencil::SetRef(copy, reference);
    }
    return copy;
}

GameMaterials::Pointer GameMaterials::LineMaterial() {
    return WorkingCopy(UseLinesStencil && _lineStencilMaterial ? _lineStencilMaterial : _lineMaterial);
}

// The plain material decides: without it there is no reveal, even if a stencil one is authored.
GameMaterials::Pointer GameMaterials::LineRevealMaterial() {
    if (!_lineRevealMaterial) return nullptr;
    return WorkingCopy(UseLinesStencil && _lineRevealStencilMaterial ? _lineRevealStencilMaterial
                                                                     : _lineRevealMaterial);
}

GameMaterials::Pointer GameMaterials::GetLinePassive(int stageNumber) {
    if (!UseLinesStencil || !_linePassiveMaterial) return PassiveMultiply();
    return StageCopy(_linePassiveByStage, _linePassiveMaterial, LinesStencil::ToRef(stageNumber));
}

GameMaterials::Pointer GameMaterials::GetLinesStencilMask(int stageNumber) {
    if (!_linesStencilMaskMaterial) return nullptr;
    return StageCopy(_linesStencilMaskByStage, _linesStencilMaskMaterial, LinesStencil::ToMaskRef(stageNumber));
}

}  // namespace vellicor::game
