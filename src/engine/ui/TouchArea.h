#pragma once

#include "engine/drawing/Graphic.h"

namespace vellicor::engine {

// Takes touches over its rectangle and draws nothing.
class TouchArea : public Graphic {
public:
    static void Describe(auto& fields) { fields.template Class<TouchArea, Graphic>(); }

protected:
    void BuildGeometry(Mesh&) override {}
};

}  // namespace vellicor::engine
