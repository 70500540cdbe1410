#pragma once

#include "Picture.h"

namespace vellicor::tools {

// The lines along which a drawing's colours meet, as a pencil would trace them: one colour, even width, soft edges. The
// drawing comes at twice the size of the result.
Picture TraceContour(const Picture& drawing, float width);

}  // namespace vellicor::tools
