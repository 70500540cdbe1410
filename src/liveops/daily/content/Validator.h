#pragma once

#include "liveops/daily/content/DailyChallengeMessages.h"

namespace vellicor::daily {

// Checks catalogues, and reports each month that is wrong.
struct Validator {
    // Drops the months that can't be used. Returns false if the catalogue then lacks months, files or addresses.
    static bool ValidateBackendResponse(DailyChallengeBackendResponseModel& response, bool useCustomKiv);
    static bool IsValidContent(const DailyChallengeBackendContentModel& content);  // of the built-in catalogue
};

}  // namespace vellicor::daily
