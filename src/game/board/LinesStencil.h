#pragma once

#include <memory>

namespace vellicor::engine {
class Material;
}

namespace vellicor::game {

// How the stencil buffer tells the lines of one stage from those of the others, and what lies inside the field.
class LinesStencil {
public:
    static int ToRef(int stage);      // 16 × the stage, which counts up to 15
    static int ToMaskRef(int stage);  // the same, inside the field
    static void SetRef(const std::shared_ptr<engine::Material>& material, int reference);
    static void SetStage(const std::shared_ptr<engine::Material>& material, int stage) {
        SetRef(material, ToRef(stage));
    }
};

}  // namespace vellicor::game
