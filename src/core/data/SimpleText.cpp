/*
 * Converts values to text and back by the kind, size and signedness in their ValueType, and hands
 * whatever isn't simple to the JSON provider. Numbers are read through Store into Parse, which
 * throws on a bad text. Store assigns only after Parse has returned, so a failed read leaves the
 * number unchanged.
 */
#include "core/data/SimpleText.h"

#include <charconv>
#include <stdexcept>
#include <utility>

#include "core/extensions/TextExtensions.h"

namespace vellicor::core::SimpleText {

namespace {

[[noreturn]] void Malformed(std::string_view text, const char* wanted) {
    throw std::invalid_argument("'" + std::string(text) + "' is no " + wanted);
}

[[noreturn]] void OutOfRange(std::string_view text) {
    throw std::out_of_range("'" + std::string(text) + "' is out of range");
}

template <class Number>
Number Parse(std::string_view text) {
    std::string_view digits = Trim(text);
    // from_chars takes no leading plus, so "+5" is cut to "5". "+-5" keeps its plus and is
    // refused, since cutting it would let it pass as -5.
    if (digits.starts_with('+') && digits.size() > 1 && digits[1] != '-') digits.remove_prefix(1);
    Number number{};
    auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    if constexpr (std::is_unsigned_v<Number>) {
        // from_chars takes no minus for unsigned types, so the text is parsed again as signed:
        // "-0" gives 0, "-5" is out of range, and "-x" is malformed in the inner call.
        if (digits.starts_with('-')) {
            if (Parse<int64_t>(digits) == 0) return 0;
            OutOfRange(text);
        }
    }
    // Leftover characters are tested first, so "999x" read as uint8_t is malformed, while "999" is
    // out of range.
    if (end != digits.data() + digits.size() || error == std::errc::invalid_argument) Malformed(text, "number");
    if (error == std::errc::result_out_of_range) OutOfRange(text);
    return number;
}

template <class Number>
void Store(std::string_view text, void* value) {
    *static_cast<Number*>(value) = Parse<Number>(text);
}

void ReadInteger(std::string_view text, void* value, const ValueType& type) {
    // Folds size and signedness into one number: four unsigned bytes give 4, four signed bytes 40.
    // Eight signed bytes give 80 and land in the default.
    switch (type.size * (type.isSigned ? 10 : 1)) {
        case 1:
            return Store<uint8_t>(text, value);
        case 2:
            return Store<uint16_t>(text, value);
        case 4:
            return Store<uint32_t>(text, value);
        case 8:
            return Store<uint64_t>(text, value);
        case 10:
            return Store<int8_t>(text, value);
        case 20:
            return Store<int16_t>(text, value);
        case 40:
            return Store<int32_t>(text, value);
        default:
            return Store<int64_t>(text, value);
    }
}

template <class Number>
std::string Print(Number number) {
    char text[32];
    return std::string(text, std::to_chars(text, text + sizeof text, number).ptr);
}

}  // namespace

bool IsSimple(const ValueType& type) {
    return type.kind == ValueKind::Bool || type.kind == ValueKind::Integer || type.kind == ValueKind::Float ||
           type.kind == ValueKind::String;
}

std::string Write(const void* value, const ValueType& type) {
    if (type.kind == ValueKind::String) return *static_cast<const std::string*>(value);
    if (type.kind == ValueKind::Bool) return *static_cast<const bool*>(value) ? "True" : "False";
    // Tested before the numeric branches, so that 'A' is written as "A" and not as "65".
    if (*type.type == typeid(char)) return std::string(1, *static_cast<const char*>(value));
    if (type.kind == ValueKind::Float) {
        return type.size == sizeof(float) ? Print(*static_cast<const float*>(value))
                                          : Print(*static_cast<const double*>(value));
    }
    long long number = type.ReadInteger(value);
    // A 64-bit unsigned value above the signed range is negative as a long long; the cast restores
    // it, so -1 prints as 18446744073709551615.
    return type.isSigned ? Print(number) : Print(static_cast<uint64_t>(number));
}

void Read(std::string_view text, void* value, const ValueType& type) {
    if (type.kind == ValueKind::String) {
        *static_cast<std::string*>(value) = text;
    } else if (type.kind == ValueKind::Bool) {
        std::string word = ToLowerInvariant(Trim(text));
        if (word != "true" && word != "false") Malformed(text, "truth value");
        *static_cast<bool*>(value) = word == "true";
    } else if (*type.type == typeid(char)) {
        // The text isn't trimmed here, so a single space can be read back as a character.
        if (text.size() != 1) Malformed(text, "single character");
        *static_cast<char*>(value) = text[0];
    } else if (type.kind == ValueKind::Float) {
        type.size == sizeof(float) ? Store<float>(text, value) : Store<double>(text, value);
    } else {
        ReadInteger(text, value, type);
    }
}

std::string WriteAny(const IJsonProvider& json, const void* value, const ValueType& type) {
    return IsSimple(type) ? Write(value, type) : json.Write(value, type);
}

void ReadAny(const IJsonProvider& json, const std::string& text, void* value, const ValueType& type) {
    IsSimple(type) ? Read(text, value, type) : json.Read(text, value, type);
}

}  // namespace vellicor::core::SimpleText
