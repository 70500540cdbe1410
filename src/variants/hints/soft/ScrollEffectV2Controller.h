#pragma once

#include <memory>
#include <vector>

#include "engine/Rectangle.h"
#include "engine/drawing/Material.h"

namespace vellicor::variants {

// Streaks of speed over the deck, one band for each of its rows. The template's children make up one band.
class ScrollEffectV2Controller : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<ScrollEffectV2Controller, Component>();
        fields("deckHeightScaleMultiplier", &ScrollEffectV2Controller::_deckHeightScaleMultiplier);
        fields("pieceBlurMaterial", &ScrollEffectV2Controller::_pieceBlurMaterial);
    }

    const std::shared_ptr<Material>& PieceBlurMaterial() const { return _pieceBlurMaterial; }  // may be null

    void Init(float deckHeight, int rowCount);
    void Play();
    void Stop();

private:
    void EnsureRows(int count);

    float _deckHeightScaleMultiplier = 1;  // an emitter's vertical scale for each unit of a row's height
    std::shared_ptr<Material> _pieceBlurMaterial;
    std::vector<Ref<Node>> _rows;
};

}  // namespace vellicor::variants
