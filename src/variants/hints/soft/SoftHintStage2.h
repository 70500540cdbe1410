#pragma once

#include <memory>

#include "game/hints/HintBoosterData.h"
#include "variants/hints/effects/HintLightsAnimation.h"
#include "variants/hints/soft/ISoftHintStages.h"

namespace vellicor::variants {

// The screen's hand drags from the piece to its place, again and again.
class SoftHintStage2Finger : public ISoftHintStage2 {
public:
    explicit SoftHintStage2Finger(const game::HintBoosterData& data) : _view(data.View) {}

    void Play(game::DraggablePiece& piece) override;
    void Stop() override;

private:
    Ref<game::IGameWindowView> _view;
    bool _isPlaying = false;
};

// A beam of light rises from the piece to its place, and follows the piece as the deck scrolls.
class SoftHintStage2Beam : public ISoftHintStage2 {
public:
    // Without a template it shows nothing.
    SoftHintStage2Beam(game::HintBoosterData data, std::shared_ptr<Template> lights)
        : _data(std::move(data)), _lightsTemplate(std::move(lights)) {}

    void Play(game::DraggablePiece& piece) override;
    void Stop() override;

private:
    void Spawn();
    void Aim();
    void DismissBeam();
    void Lower(const Ref<game::DraggablePiece>& piece) const;
    void OnPieceOccupy(game::DraggablePiece* piece);
    void OnOrientationChanged();

    game::HintBoosterData _data;
    std::shared_ptr<Template> _lightsTemplate;
    Ref<game::DraggablePiece> _piece;
    Ref<game::DraggablePiece> _elevatedPiece;  // is drawn above the beam
    Ref<HintLightsAnimation> _beam;
};

}  // namespace vellicor::variants
