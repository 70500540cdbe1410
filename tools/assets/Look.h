#pragma once

#include "Picture.h"
#include "game/board/PieceLook.h"

namespace vellicor::tools {

// `lines` are those that TraceContour finds in the drawing, at the same size.
game::PieceLook DescribeLook(const Picture& drawing, const Picture& lines);

}  // namespace vellicor::tools
