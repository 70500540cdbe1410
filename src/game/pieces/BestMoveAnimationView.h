#pragma once

#include "engine/Component.h"
#include "presentation/localization/LocalizedTmpTextField.h"

namespace vellicor::engine {
class Particles;
class Sequence;
}  // namespace vellicor::engine

namespace vellicor::game {

// A short praise that pops up over the board and goes by itself, or with the next touch.
class BestMoveAnimationView : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<BestMoveAnimationView, Component>();
        fields("label", &BestMoveAnimationView::_label);
    }

    // With the effects that end when the praise is cut short.
    void Play(const std::string& textKey, std::vector<Ref<Particles>> particles);
    void ForceHide();

    void OnUpdate() override;

private:
    void EndEffects();

    bool _isLeaving = false;
    Ref<presentation::LocalizedTmpTextFieldV2> _label;
    std::shared_ptr<Sequence> _sequence;
    std::vector<Ref<Particles>> _particles;
};

}  // namespace vellicor::game
