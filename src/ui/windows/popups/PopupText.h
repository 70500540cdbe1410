#pragma once

#include <string>

#include "engine/Namespaces.h"

namespace vellicor::engine {
class Text;
}  // namespace vellicor::engine

namespace vellicor::ui {

// Shows the text of a key, or the key itself, in a label with a LocalizedTmpFont. Arabic is shaped and its lines are put
// in order, so the label must have its final width.
void ShowPopupText(Text& label, const std::string& key, bool keysAsText);

}  // namespace vellicor::ui
