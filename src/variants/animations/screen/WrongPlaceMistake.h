#pragma once

#include <optional>

#include "engine/drawing/Image.h"
#include "game/pieces/GameFieldMistake.h"
#include "variants/animations/screen/RevealEdge.h"

namespace vellicor::variants {

// A marker that pulses twice where a piece was dropped, and then dissolves into sparks.
class WrongPlaceMistake : public game::GameFieldMistake {
public:
    static void Describe(auto& fields) {
        fields.template Class<WrongPlaceMistake, game::GameFieldMistake>();
        fields("image", &WrongPlaceMistake::_image);
        fields("particles", &WrongPlaceMistake::_particles);
        fields("sparksPerSecond", &WrongPlaceMistake::_sparksPerSecond);
    }

    void Show(Vec3 position) override;

private:
    void Dissolve(float progress);

    Ref<Image> _image;
    Ref<Particles> _particles;  // may be null
    float _sparksPerSecond = 60;
    std::optional<RevealEdgeEmitter> _emitter;
};

}  // namespace vellicor::variants
