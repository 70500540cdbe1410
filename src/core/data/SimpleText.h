#pragma once

#include <string>
#include <string_view>

#include "core/json/IJsonProvider.h"
#include "engine/Describe.h"

// Simple values as texts that ignore the machine's language: "True", "-5", "0.5".
namespace vellicor::core::SimpleText {

// Truth values, numbers, characters and texts.
bool IsSimple(const ValueType& type);
std::string Write(const void* value, const ValueType& type);
// A text of another form throws std::invalid_argument, a number too large std::out_of_range.
void Read(std::string_view text, void* value, const ValueType& type);

// The same for every value: those that aren't simple are JSON.
std::string WriteAny(const IJsonProvider& json, const void* value, const ValueType& type);
void ReadAny(const IJsonProvider& json, const std::string& text, void* value, const ValueType& type);

}  // namespace vellicor::core::SimpleText
