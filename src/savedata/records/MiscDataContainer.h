#pragma once

#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

struct MiscDataContainer {
    bool Awards160To200Migrated = false;  // the awards' own data; the flag of this name among the migrations is another

    static void Describe(auto& fields) {
        fields.template Class<MiscDataContainer>(ClassId(37), ContainerId(25));
        fields("Awards160To200Migrated", &MiscDataContainer::Awards160To200Migrated, At(0));
    }
};

class MiscDataWrapper final : public SaveFile<MiscDataWrapper, MiscDataContainer> {
public:
    static constexpr const char* FileName = "misc_data";
};

}  // namespace vellicor::savedata
