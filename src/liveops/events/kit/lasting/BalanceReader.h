#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "liveops/events/core/EventsCoreAnalytics.h"
#include "liveops/events/kit/lasting/LastingRecords.h"
#include "storage/Bytes.h"

namespace vellicor::events {

class LastingEvent;

// The names of the records in a package of levels.
struct PathHelper {
    static std::string GetBalancePath(uint32_t balanceIndex);
    static std::string GetSegmentPath(uint32_t balanceIndex, uint32_t segment);
    static std::string GetGradualConfigPath() { return "gradual"; }
};

template <class EventBalance, class SegmentBalance>
struct VariantBalance {
    uint32_t Index = 0;
    std::shared_ptr<EventBalance> Balance;
    std::shared_ptr<SegmentBalance> Segment;
};

// Reads the balance that an event's levels package holds for the player's A/B variant and segment.
class BalanceReader {
public:
    // Returns the mode in which the event is played under a balance, if that was fixed earlier.
    using StoredMode = std::function<std::optional<LevelsMode>(uint32_t balanceIndex)>;

    explicit BalanceReader(LastingEvent& event) : _event(event) {}

    // Reports why if it returns nothing. The segment is valid both for the balance's own mode and for the stored one.
    template <class EventBalance, class SegmentBalance>
    std::optional<VariantBalance<EventBalance, SegmentBalance>> ReadVariantBalance(uint32_t segment,
                                                                                   const StoredMode& storedMode) {
        std::optional<Document> document = FindBalance();
        const auto balance = Read<EventBalance>(document);
        if (!balance) return {};

        std::vector<LevelsMode> modes = {balance->LevelsMode};
        if (const std::optional<LevelsMode> stored = storedMode(_index)) modes.push_back(*stored);
        const auto content = Read<SegmentBalance>(FindSegment(segment), modes);
        if (!content) return {};
        return {{_index, balance, content}};
    }

private:
    struct Document {
        std::string Path;
        storage::Bytes Bytes;
        std::string IndexWord;  // for the reports
    };

    template <class Record, class... Args>
    std::shared_ptr<Record> Read(const std::optional<Document>& document, const Args&... args) const {
        const auto record = document ? std::static_pointer_cast<Record>(Decode(ClassOf<Record>(), *document)) : nullptr;
        std::string error;
        if (!record || record->IsDataValid(args..., error)) return record;
        ReportBroken(*document, ExceptionReason::invalid_value, error);
        return nullptr;
    }

    std::optional<Document> FindBalance();
    std::optional<Document> FindSegment(uint32_t segment) const;
    std::optional<Document> Find(const std::string& path, const std::string& indexWord) const;
    std::shared_ptr<void> Decode(const ClassInfo& type, const Document& document) const;
    void ReportBroken(const Document& document, ExceptionReason reason, const std::string& error) const;
    void Report(ExceptionReason reason, const std::string& subject, const std::string& message) const;

    LastingEvent& _event;
    uint32_t _index = 0;
};

}  // namespace vellicor::events
