#include "engine/drawing/ShaderSource.h"

namespace vellicor::engine {

const std::vector<ShaderSource>& BoardShaders() {
    static const std::vector<ShaderSource> sources = {};
    return sources;
}

}  // namespace vellicor::engine
