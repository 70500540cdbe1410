/*
 * Replaces the names of sorting orders in XML by numbers, and stops with a Mistake where a name
 * can't be resolved. WithSortingNumbers finds each attribute, OrderOf computes its number, and
 * Advice words the error. BandOf uses a binary search, so Bands must be sorted by First.
 */
#include "SortingBands.h"

#include <algorithm>
#include <charconv>
#include <optional>

#include "Document.h"
#include "ui/SortingOrders.h"

namespace vellicor::tools {

namespace {

using ui::SortingOrders::Band, ui::SortingOrders::Bands;

// The number must take up the whole text: "12px" gives nothing, while "-5" is read.
std::optional<int> WholeNumber(std::string_view text) {
    int number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

// upper_bound finds the first band that begins above the order, so the one before it holds the
// order. An order below all bands gets the first band.
const Band& BandOf(int order) {
    const Band* above = std::ranges::upper_bound(Bands, order, {}, &Band::First);
    return above == Bands ? *above : above[-1];
}

std::optional<int> OrderOf(std::string_view name) {
    const size_t plus = name.find('+');
    const Band* band = std::ranges::find(Bands, name.substr(0, plus), &Band::Name);
    const std::optional<int> offset = plus == name.npos ? 0 : WholeNumber(name.substr(plus + 1));
    if (band == std::end(Bands) || !offset || *offset < 0 || *offset > Bands[std::size(Bands) - 1].First) return {};
    // The sum must still fall in the band that was named. If bands began at 100 and 200, an offset
    // of 99 on the first would give 199, and 100 would be refused.
    return &BandOf(band->First + *offset) == band ? std::optional(band->First + *offset) : std::nullopt;
}

std::string Advice(const std::string& written) {
    const std::optional<int> number = WholeNumber(written);
    if (!number || *number < Bands[0].First) return "'" + written + "' is in no band of src/ui/SortingOrders.h";
    const Band& band = BandOf(*number);
    const std::string offset = *number > band.First ? "+" + std::to_string(*number - band.First) : "";
    return "name the band of this sorting order: write \"" + std::string(band.Name) + offset + "\" for " + written;
}

}  // namespace

std::string WithSortingNumbers(const std::string& xml, const std::string& place) {
    constexpr std::string_view Attribute = "sortingOrder=\"";
    std::string result = xml;
    for (size_t at = result.find(Attribute); at != result.npos; at = result.find(Attribute, at)) {
        at += Attribute.size();
        const std::string written = result.substr(at, result.find('"', at) - at);
        const std::optional<int> order = OrderOf(written);
        if (!order) {
            const auto line = 1 + std::ranges::count(std::string_view(result).substr(0, at), '\n');
            throw Mistake(place, static_cast<int>(line), Advice(written));
        }
        result.replace(at, written.size(), std::to_string(*order));
    }
    return result;
}

}  // namespace vellicor::tools
