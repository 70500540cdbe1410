#pragma once

#include "engine/Object.h"

namespace vellicor::levels {

// How many levels there are without bonus levels: first those shipped with the application, then the catalogue's.
class RegularLevelsData : public Object {
public:
    explicit RegularLevelsData(int localLevelsCount) : LocalLevelsCount(localLevelsCount) {}

    const int LocalLevelsCount;
    int RemoteLevelsCount() const;  // asked anew each time: the catalogue may change
    int TotalLevelsCount() const { return LocalLevelsCount + RemoteLevelsCount(); }
};

}  // namespace vellicor::levels
