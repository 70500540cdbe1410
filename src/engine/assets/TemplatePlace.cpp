/*
 * Logs which field of which component a template left empty, with the path of the node that holds
 * the component.
 */
#include "engine/assets/TemplatePlace.h"

#include <fmt/format.h>

#include "engine/Log.h"

namespace vellicor::engine {

void ReportMissingPlace(const Component& owner, std::string_view field) {
    if (owner.IsDestroyed()) return;  // its places were destroyed with it
    LogError(fmt::format("The template sets no '{}' of <{}> at {}", field, owner.Type().Class->name,
                         owner.GetNode()->Path()));
}

}  // namespace vellicor::engine
