#pragma once

#include "engine/Component.h"

namespace vellicor::game {

// Marks what a level shows only with its finished picture.
class AdditionalPiece : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<AdditionalPiece, Component>(); }
};

// Marks decoration of a stage.
class FxPiece : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<FxPiece, Component>(); }
};

}  // namespace vellicor::game
