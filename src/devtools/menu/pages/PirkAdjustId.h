#pragma once

#include <string>

#include "devtools/menu/PirkValues.h"

namespace vellicor::devtools {

// The device's id at the attribution service. The first read asks for it, and it is empty until the answer has come.
class PirkAdjustId : public PirkValueBase<std::string> {
public:
    static constexpr int64_t TimeoutMs = 1000;

    std::string GetValue() override;

private:
    void OnAnswer(const std::string& id);

    std::string _id;
    bool _isRequested = false;
};

}  // namespace vellicor::devtools
