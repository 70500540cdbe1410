#include "platform/app/InstallDateHolder.h"

#include "platform/transport/WrapperSaveHelper.h"

namespace vellicor::platform {

namespace {
constexpr const char* InstallDateKey = "install_date";
}

InstallDateHolder::InstallDateHolder(const std::function<DateTime()>& source) {
    if (WrapperSaveHelper(0).TryToRead(InstallDateKey, Value)) return;
    Value = source();
    Store(Value);
}

void InstallDateHolder::Store(DateTime date) {
    WrapperSaveHelper(0).Save(InstallDateKey, date);
}

}  // namespace vellicor::platform
