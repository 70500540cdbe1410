/*
 * Gives the goals' record files their folder, their writing at the end of a session and their
 * error reports.
 */
#include "liveops/goals/records/TodaysGoalsFiles.h"

#include "core/utils/ApplicationUtils.h"
#include "liveops/goals/Constants.h"
#include "platform/app/IJexoAppController.h"

namespace vellicor::goals {

std::string TodaysGoalsFile::Directory() {
    return ApplicationUtils::OpsSaveDirectory() + "/" + Constants::RecordsDirectory;
}

void TodaysGoalsFile::WriteWhenSessionEnds(storage::DataWrapperBase& wrapper,
                                           platform::IJexoAppController& appController) {
    using State = platform::JexoSessionState;
    // The wrapper is captured by reference, so it must live as long as this subscription. Both
    // states write, so a session that passes through both writes twice.
    appController.SessionStateChanged.AddCall(&wrapper, [&wrapper](State state) {
        if (state == State::may_stop || state == State::stopped) wrapper.Write();
    });
}

// Names the file by its relative path and the wrapper, whereas ReportDiskError gives the full path
// and the record's class.
void TodaysGoalsFile::ReportCodingError(TodaysGoalsAnalytics::ExceptionReason reason, const std::string& error) const {
    TodaysGoalsAnalytics::SendDataException(std::string(Constants::RecordsDirectory) + "/" + Name, reason, WrapperName,
                                            error);
}

void TodaysGoalsFile::ReportDiskError(TodaysGoalsAnalytics::ExceptionReason reason, const ClassInfo& record,
                                      const std::string& error) const {
    TodaysGoalsAnalytics::SendDataException(Directory() + "/" + Name, reason, record.name, error);
}

}  // namespace vellicor::goals
