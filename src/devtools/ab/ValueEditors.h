#pragma once

#include "app/config/ConfigValue.h"
#include "devtools/ab/OverriddenAbParams.h"
#include "engine/Node.h"

namespace vellicor::devtools {

// Appends the editor that suits the key: arrows for a set, a slider for a range, a block of rows for an object, and
// otherwise an input field. It shows what the game would read from the record, and writes each change into it.
void CreateValueEditor(Node* parent, app::ConfigValue key, const std::shared_ptr<OverriddenAbParams>& record);

}  // namespace vellicor::devtools
