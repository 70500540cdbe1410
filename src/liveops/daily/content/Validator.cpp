/*
 * Looks for zero fields in the months of a catalogue and reports those it checks to analytics. The
 * backend's catalogue is filtered in place, while a built-in month is only judged, under an error
 * type of its own.
 */
#include "liveops/daily/content/Validator.h"

#include "liveops/daily/DailyChallengeAnalytics.h"

namespace vellicor::daily {

namespace {

bool CheckIsSet(uint32_t value, const std::string& field, ErrorType source) {
    if (value == 0) DailyChallengeAnalytics::DailyChallengeError(ErrorCode::ContentIsNotValid, field + "=0", source);
    return value != 0;
}

}  // namespace

bool Validator::ValidateBackendResponse(DailyChallengeBackendResponseModel& response, bool useCustomKiv) {
    // This return comes before the filter, so Content stays as it was and nothing is reported.
    if (response.Cdn.empty() || response.Files.empty()) return false;
    std::erase_if(response.Content, [useCustomKiv](const DailyChallengeBackendContentModel& content) {
        if (!CheckIsSet(content.Date, "Date", ErrorType::dc_content)) return true;
        CheckIsSet(content.AwardId, "AwardId", ErrorType::dc_content);  // the month can be played without a cup
        // With custom packs the && stops first, so a zero FileId is neither reported nor a reason
        // to drop the month.
        return !useCustomKiv && !CheckIsSet(content.FileId, "FileId", ErrorType::dc_content);
    });
    return !response.Content.empty();
}

bool Validator::IsValidContent(const DailyChallengeBackendContentModel& content) {
    return CheckIsSet(content.Date, "Date", ErrorType::dc_content_local) &&
           CheckIsSet(content.FileId, "FileId", ErrorType::dc_content_local);
}

}  // namespace vellicor::daily
