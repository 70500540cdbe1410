#include "platform/app/InstallDateHolder.h"

#include "platform/transport/WrapperSaveHelper.h"

namespace vellicor::platform {

InstallDateHolder::InstallDateHolder(const std::function<DateTime()>& source) {
    constexpr const char* SaveKey = "install_date";
    WrapperSaveHelper saved(0);
    if (saved.TryToRead(SaveKey, Value)) return;
    Value = source();
    saved.Save(SaveKey, Value);
}

}  // namespace vellicor::platform
