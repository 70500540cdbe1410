#pragma once

#include <vector>

#include "engine/tween/Sequence.h"
#include "game/effects/LevelAnimations.h"
#include "variants/animations/screen/RevealEdge.h"

namespace vellicor::variants {

class GsAnimationsWrapper;

// The lines of a new stage spread from the middle of the picture behind a sparkling front.
class StageChangeAnimation : public Object, public game::ILineCompleteAnimation {
public:
    explicit StageChangeAnimation(GsAnimationsWrapper& wrapper);

    void Init(const game::GroupLines& lines) override;
    void UnInitialize() override;
    // The lines of a level's first stage come without a callback.
    void Show(game::PieceGroup* group, const Action& updateGroupProgress) override;
    void Hide(game::PieceGroup* group) override;

private:
    void StartReveal(const std::shared_ptr<Material>& reveal);
    void CreateEmitters(const Material& reveal);
    void SetProgress(float progress);
    void EndReveal();

    Ref<GsAnimationsWrapper> _wrapper;
    game::GroupLines _lines;
    std::shared_ptr<game::LineCompleteAnimationDefault> _default;
    std::vector<std::shared_ptr<Material>> _materials;  // of the running reveal
    std::vector<RevealEdgeEmitter> _emitters;
    std::shared_ptr<Sequence> _sequence;
};

}  // namespace vellicor::variants
