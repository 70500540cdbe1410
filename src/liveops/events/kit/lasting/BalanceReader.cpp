/*
 * Finds the balance and segment records in an event's levels package, decodes them, and reports
 * what is missing or broken. FindBalance has to run first, because it stores the balance index
 * that FindSegment and the reports use. Both return raw bytes with their path, which Decode turns
 * into a record.
 */
#include "liveops/events/kit/lasting/BalanceReader.h"

#include <fmt/format.h>

#include "liveops/events/core/common/BalanceVariantsUtils.h"
#include "liveops/events/core/delivery/SubControllerPackages.h"
#include "liveops/events/kit/lasting/LastingController.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::events {

std::string PathHelper::GetBalancePath(uint32_t balanceIndex) {
    return balanceIndex == 0 ? "balance" : fmt::format("balance_{}", balanceIndex);
}

// Balance 0 has the short names: segment 3 is "segment3" there, and "segment_2_3" under balance 2.
std::string PathHelper::GetSegmentPath(uint32_t balanceIndex, uint32_t segment) {
    return balanceIndex == 0 ? fmt::format("segment{}", segment) : fmt::format("segment_{}_{}", balanceIndex, segment);
}

std::optional<BalanceReader::Document> BalanceReader::FindBalance() {
    const uint32_t variant = _event.Stored().VariantIndex;
    std::string error;
    const std::optional<uint32_t> index = BalanceVariantsUtils::TrySelectBalanceVariant(
        *_event.Controller().Core().Packages, _event.Package(EventPackageType::Levels), variant, error);
    if (!index) {
        Report(ExceptionReason::invalid_value, "balance_variant_table",
               fmt::format("event_id: {}. variant_index: {}, error: '{}'", _event.EventId(), variant, error));
        return {};
    }
    // Stored before the lookup, so that a report about a missing balance names the index that was
    // chosen rather than an earlier one.
    _index = *index;
    const std::string path = PathHelper::GetBalancePath(_index);
    if (std::optional<Document> document = Find(path, "variant")) return document;
    Report(ExceptionReason::no_data, path, fmt::format("event_id: {}, variant: {}", _event.EventId(), _index));
    return {};
}

// The fallback covers a missing record, not one that is found but can't be decoded or is invalid.
std::optional<BalanceReader::Document> BalanceReader::FindSegment(uint32_t segment) const {
    const BalanceRules& rules = _event.LastingInfo().Balance;
    const std::string path = PathHelper::GetSegmentPath(_index, segment);
    if (std::optional<Document> document = Find(path, rules.IndexWord)) return document;
    ReportBroken({.Path = path, .IndexWord = "variant"}, ExceptionReason::invalid_value, "missing segment");
    // Segment 0 is the default itself, so it gets no second lookup.
    if (segment == 0) return {};

    // For balance 2 and segment 3, the second try is "segment0" if the type falls back to the
    // first balance, and "segment_2_0" otherwise.
    const std::string fallback = PathHelper::GetSegmentPath(rules.FallsBackToFirstBalance ? 0 : _index, 0);
    if (std::optional<Document> document = Find(fallback, rules.IndexWord)) return document;
    Report(ExceptionReason::no_data, fallback,
           fmt::format("event_id:{}, variant: {}, error: 'missing default segment'", _event.EventId(), _index));
    return {};
}

std::optional<BalanceReader::Document> BalanceReader::Find(const std::string& path,
                                                           const std::string& indexWord) const {
    // The event must have a levels package by now, since value() throws on an empty optional.
    std::optional<storage::Bytes> bytes = _event.Controller().Core().Packages->GetKivResourceBytes(
        _event.Package(EventPackageType::Levels).value(), path);
    // An empty record counts as missing, so it leads to the fallback instead of a parse error.
    if (!bytes || bytes->empty()) return {};
    return Document{path, std::move(*bytes), indexWord};
}

// The result is untyped, and Read casts it to the class whose ClassInfo it passed in. A failure is
// reported here, so Read returns the null without a second report.
std::shared_ptr<void> BalanceReader::Decode(const ClassInfo& type, const Document& document) const {
    std::shared_ptr<void> record;
    std::string error;
    if (storage::JexoSerializer::TryDeserialize(type, document.Bytes, record, &error)) return record;
    ReportBroken(document, ExceptionReason::parse_error, error);
    return nullptr;
}

void BalanceReader::ReportBroken(const Document& document, ExceptionReason reason, const std::string& error) const {
    Report(reason, document.Path,
           fmt::format("event_id: {}, {}: {}, error: '{}'", _event.EventId(), document.IndexWord, _index, error));
}

void BalanceReader::Report(ExceptionReason reason, const std::string& subject, const std::string& message) const {
    _event.Content().Report(EventPackageType::Levels, reason, subject, message);
}

}  // namespace vellicor::events
