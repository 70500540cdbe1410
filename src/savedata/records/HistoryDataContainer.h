/*
 * Keeps the player's level completions as a list that is saved under one file name. A record holds
 * its moment as plain seconds, and the methods convert it only when text or a comparison is asked
 * for.
 */
#pragma once

#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

// One completion of a level.
struct HistoryRecord {
    int OrvilId = 0;
    uint32_t DateTimeUnix = 0;  // local time

    std::string DateTime() const;  // "07/03/2024 14:05:09"

    static void Describe(auto& fields) {
        fields.template Class<HistoryRecord>(ClassId(39));
        fields("OrvilId", &HistoryRecord::OrvilId, At(0));
        fields("DateTimeUnix", &HistoryRecord::DateTimeUnix, At(1));
    }
};

struct HistoryDataContainer {
    std::vector<HistoryRecord> History;  // the latest is the last

    // Tests each record instead of stopping at the first old one, so the count does not depend on
    // the order of History.
    int Last7DaysCount() const;

    static void Describe(auto& fields) {
        fields.template Class<HistoryDataContainer>(ClassId(38), ContainerId(26));
        fields("History", &HistoryDataContainer::History, At(0));
    }
};

class HistoryDataWrapper final : public SaveFile<HistoryDataWrapper, HistoryDataContainer> {
public:
    static constexpr const char* FileName = "_history_data";
};

}  // namespace vellicor::savedata
