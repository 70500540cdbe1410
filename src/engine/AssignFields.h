#pragma once

#include "engine/Describe.h"

namespace vellicor::engine {

// Copies the described fields from one object of a class to another, except for those that can't be copied.
inline void AssignFields(const ClassInfo& type, void* to, const void* from) {
    for (const Field& field : type.fields) {
        if (field.type().assign) field.type().assign(field.In(to), field.In(from));
    }
}

}  // namespace vellicor::engine
