/*
 * Tells how long ago the last ANR and crash were, as the utils object reports them, and asks the
 * platform for a rating. On Android both rating calls go to static methods of one Java helper
 * class.
 */
#include "engagement/rate_us/NativeRateUsProvider.h"

#include "core/threading/RoutineManager.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/Application.h"
#include "engine/Routine.h"
#include "platform/transport/AndroidInvoker.h"

namespace vellicor::engagement::rate_us {

namespace {

// A count of -1 becomes a zero span, which therefore means "none known" and not "just now"; 90
// becomes a span of 90 seconds.
TimeSpan SpanOfSecondsAgo(int64_t seconds) {
    return seconds == -1 ? TimeSpan() : TimeSpan::FromSeconds(static_cast<double>(seconds));
}

void CallRateHelper(const char* method, const platform::NativeArgs& arguments = {}) {
    platform::AndroidInvoker::FindClass(NativeRateUsProviderAndroid::HelperClass)->CallStatic(method, arguments);
}

}  // namespace

TimeSpan NativeRateUsProviderMock::GetLastAnrDateTime() {
    return SpanOfSecondsAgo(_utils->SecondsFromLastAnr());
}

TimeSpan NativeRateUsProviderMock::GetLastCrashDateTime() {
    return SpanOfSecondsAgo(_utils->SecondsFromLastCrash());
}

bool NativeRateUsProviderIos::OpenAppInPlayStore() {
    return ApplicationUtils::IsInternetConnection();
}

void NativeRateUsProviderAndroid::ShowRateDialog(int delayMilliseconds) {
    // The cast keeps the fraction: 500 gives 0.5 seconds, where a division of integers would give
    // 0.
    RoutineManager::Instance()->Delay(static_cast<float>(delayMilliseconds) / 1000,
                                      [] { CallRateHelper("ShowRateUsDialog"); });
}

bool NativeRateUsProviderAndroid::OpenAppInPlayStore() {
    // The helper's outcome isn't read, so true says only that the call was made.
    CallRateHelper("OpenAppInPlayStore", {App().Options().PackageId});
    return true;
}

}  // namespace vellicor::engagement::rate_us
