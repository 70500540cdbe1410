/*
 * Reads the stored installation date once, at construction, and when there is none or it isn't
 * believable, settles on another and stores that.
 */
#include "platform/app/InstallDateHolder.h"

#include "core/time/WrongClock.h"
#include "platform/transport/WrapperSaveHelper.h"

namespace vellicor::platform {

namespace {
constexpr const char* InstallDateKey = "install_date";
}

InstallDateHolder::InstallDateHolder(const std::function<DateTime()>& source) {
    const DateTime now = DateTime::UtcNow();
    const bool isStored = WrapperSaveHelper(0).TryToRead(InstallDateKey, Value);
    if (isStored && IsBelievable(Value.UnixSeconds(), now.UnixSeconds())) return;
    // Only a run without a stored date asks the source; a stored date that isn't believable gives
    // way to the current time.
    Value = isStored ? now : source();
    Store(Value);
}

void InstallDateHolder::Store(DateTime date) {
    WrapperSaveHelper(0).Save(InstallDateKey, date);
}

}  // namespace vellicor::platform
