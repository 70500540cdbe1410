#pragma once

#include <string_view>

#include "engine/Component.h"

namespace vellicor::engine {

void ReportMissingPlace(const Component& owner, std::string_view field);

// Returns the node or component that a template has put into one of the owner's fields. If the template left the field
// empty, this logs an error and returns null, so that the game goes on but a test fails.
//
//     Image* Fade() const { return TemplatePlace(*this, "fade", _fade); }
template <class T>
T* TemplatePlace(const Component& owner, std::string_view field, const Ref<T>& place) {
    if (!place) ReportMissingPlace(owner, field);
    return place.Get();
}

}  // namespace vellicor::engine
