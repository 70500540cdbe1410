/*
 * Appends quoted texts and rounded numbers to a JSON string that the caller is building, keeping
 * what it already holds. A number is first printed in scientific form, then laid out anew from its
 * digits and exponent. Values that are not finite go through the text writer.
 */
#include "platform/analytics/EventValue.h"

#include <fmt/format.h>

#include <cmath>

namespace vellicor::platform {

void WriteEventText(std::string& json, std::string_view text) {
    json += '"';
    for (char c : text) {
        switch (c) {
            case '\t':
                json += "\\t";
                break;
            case '\n':
                json += "\\n";
                break;
            case '\r':
                json += "\\r";
                break;
            case '"':
                json += "\\\"";
                break;
            case '\\':
                json += "\\\\";
                break;
            default:
                // Without the cast, bytes from 0x80 up, as in UTF-8 sequences, would be negative
                // where char is signed and be taken for control characters.
                if (static_cast<unsigned char>(c) < 0x20) {
                    json += fmt::format("\\u{:04x}", static_cast<unsigned>(c));
                } else {
                    json += c;
                }
        }
    }
    json += '"';
}

void WriteEventNumber(std::string& json, double value, int significantDigits) {
    if (!std::isfinite(value)) {
        // No numbers of JSON, so they go as texts.
        WriteEventText(json, std::isnan(value) ? "NaN" : value > 0 ? "Infinity" : "-Infinity");
        return;
    }
    // "d.ddde±XX": the digits and the exponent after rounding.
    std::string text = fmt::format("{:.{}e}", std::fabs(value), significantDigits - 1);
    size_t mark = text.find('e');
    int exponent = std::stoi(text.substr(mark + 1));
    // Skips the point at index 1, which is printed only if significantDigits is at least 2.
    std::string digits = text.substr(0, 1) + text.substr(2, mark - 2);
    digits.erase(digits.find_last_not_of('0') + 1);
    // Zero has lost all its digits here, so negative zero is written as 0 too.
    if (digits.empty()) {
        json += '0';
        return;
    }
    if (value < 0) json += '-';
    // The exponent is the one after rounding: with 7 digits, 9999999.6 becomes 1.000000e+07 and is
    // written as 1E+07.
    if (exponent < -5 || exponent >= significantDigits) {
        json += digits[0];
        if (digits.size() > 1) json += '.' + digits.substr(1);
        json += fmt::format("E{}{:02}", exponent < 0 ? '-' : '+', std::abs(exponent));
    } else if (exponent < 0) {
        // 0.00012 has the digits 12 and exponent -4, so three zeros come before them.
        json += "0." + std::string(static_cast<size_t>(-exponent - 1), '0') + digits;
    } else {
        // 1500 has the digits 15 and four whole places, so zeros are padded; 12.5 has 125 and two,
        // so a point follows 12.
        auto whole = static_cast<size_t>(exponent) + 1;
        if (digits.size() < whole) digits.resize(whole, '0');
        json += digits.substr(0, whole);
        if (digits.size() > whole) json += '.' + digits.substr(whole);
    }
}

}  // namespace vellicor::platform
