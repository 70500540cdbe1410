#pragma once

#include "engine/drawing/Mesh.h"
#include "engine/text/TextStyle.h"

namespace vellicor::engine {

class TextComposer;

// Makes the mesh of a composed text, and notes in the layout which corners belong to which character.
void AddText(Mesh& mesh, const TextComposer& composer, TextLayout& layout, const Color& color);

}  // namespace vellicor::engine
