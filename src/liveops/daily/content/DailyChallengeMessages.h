#pragma once

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "engine/Describe.h"

// The catalogue of the daily challenge, as its service sends it. Times are seconds since 1970.
namespace vellicor::daily {

// One month.
struct DailyChallengeBackendContentModel {
    uint32_t Date = 0;  // midnight on the first of the month
    uint32_t FileId = 0;
    uint32_t AwardId = 0;  // 0 for a month without a cup
    uint32_t UpdatedAt = 0;

    bool operator==(const DailyChallengeBackendContentModel&) const = default;

    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeBackendContentModel>(ClassId(102));
        fields("Date", &DailyChallengeBackendContentModel::Date, At(1));
        fields("FileId", &DailyChallengeBackendContentModel::FileId, At(2));
        fields("AwardId", &DailyChallengeBackendContentModel::AwardId, At(3));
        fields("UpdatedAt", &DailyChallengeBackendContentModel::UpdatedAt, At(4));
    }
};

// One pack: a Kiv package that lists the levels of a month.
struct DailyChallengeBackendFileModel {
    uint32_t FileId = 0;
    std::string Url;  // below an address of Cdn
    uint32_t Crc = 0;
    uint32_t UpdatedAt = 0;

    bool operator==(const DailyChallengeBackendFileModel&) const = default;

    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeBackendFileModel>(ClassId(103));
        fields("FileId", &DailyChallengeBackendFileModel::FileId, At(1));
        fields("Url", &DailyChallengeBackendFileModel::Url, At(2));
        fields("Crc", &DailyChallengeBackendFileModel::Crc, At(3));
        fields("UpdatedAt", &DailyChallengeBackendFileModel::UpdatedAt, At(4));
    }
};

using PackFile = std::optional<DailyChallengeBackendFileModel>;

struct DailyChallengeBackendResponseModel {
    std::vector<DailyChallengeBackendContentModel> Content;
    std::vector<DailyChallengeBackendFileModel> Files;
    std::vector<std::string> Cdn;
    bool IsRepeatable = false;  // a month's pack also serves that month in other years

    PackFile FindFile(uint32_t fileId) const {
        const auto found = std::ranges::find(Files, fileId, &DailyChallengeBackendFileModel::FileId);
        return found == Files.end() ? std::nullopt : PackFile(*found);
    }

    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeBackendResponseModel>(ClassId(101), ContainerId(100));
        fields("Content", &DailyChallengeBackendResponseModel::Content, At(1), Array);
        fields("Files", &DailyChallengeBackendResponseModel::Files, At(2), Array);
        fields("Cdn", &DailyChallengeBackendResponseModel::Cdn, At(3), Array);
        fields("IsRepeatable", &DailyChallengeBackendResponseModel::IsRepeatable, At(4));
    }
};

}  // namespace vellicor::daily
