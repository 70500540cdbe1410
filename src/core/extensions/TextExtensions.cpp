/*
 * Changes the case of UTF-8 text, compares texts and trims them. Changing case decodes, maps and
 * encodes one character at a time, so the result may differ in length.
 */
#include "core/extensions/TextExtensions.h"

#include <algorithm>
#include <clocale>
#include <cwctype>

namespace vellicor::core {

namespace {

locale_t Neutral() {
    // Made at the first call and kept, so the mapping doesn't follow the locale that the process
    // sets.
    static const locale_t locale = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return locale;
}

template <class Change>
std::string Changed(std::string_view text, Change change) {
    std::string changed;
    changed.reserve(text.size());
    while (!text.empty()) AppendUtf8(changed, change(TakeCharacter(text)));
    return changed;
}

}  // namespace

std::string ToLowerInvariant(std::string_view text) {
    return Changed(text, [](char32_t c) { return static_cast<char32_t>(towlower_l(c, Neutral())); });
}

std::string ToUpperInvariant(std::string_view text) {
    return Changed(text, [](char32_t c) { return static_cast<char32_t>(towupper_l(c, Neutral())); });
}

bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
    // Folds ASCII letters only; bytes of other characters must match exactly, so "É" and "é"
    // differ here.
    auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? c - 'A' + 'a' : c; };
    return std::ranges::equal(a, b, {}, lower, lower);
}

std::string_view Trim(std::string_view text) {
    size_t first = text.find_first_not_of(" \t\r\n\v\f");
    // A blank text must end here, as substr throws for a start of npos.
    if (first == std::string_view::npos) return {};
    // The result points into the caller's text and must not outlive it.
    return text.substr(first, text.find_last_not_of(" \t\r\n\v\f") - first + 1);
}

}  // namespace vellicor::core
