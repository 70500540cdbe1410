#pragma once

#include <string>

#include "engine/Object.h"

namespace vellicor::app {

// Reports taps on the gallery's pictures, and the choice made in a finished picture's action sheet.
class IThumbnailEventsSender : public Object {
public:
    virtual void SendTap(const std::string& type, const std::string& loaded, int levelId) {}
    virtual void SendActionList(const std::string& action) {}
};

}  // namespace vellicor::app
