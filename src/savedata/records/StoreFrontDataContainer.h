/*
 * Saves the tag of the shop configuration, but not the configuration itself.
 */
#pragma once

#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

struct StoreFrontDataContainer {
    // Has to change together with the kept configuration; a tag stored without it would describe
    // content that is not there.
    std::string SavedConfigETag;  // of the shop's configuration that is kept

    static void Describe(auto& fields) {
        fields.template Class<StoreFrontDataContainer>(ClassId(64), ContainerId(40));
        fields("SavedConfigETag", &StoreFrontDataContainer::SavedConfigETag, At(0));
    }
};

class StoreFrontDataWrapper final : public SaveFile<StoreFrontDataWrapper, StoreFrontDataContainer> {
public:
    static constexpr const char* FileName = "store_front_data";
};

}  // namespace vellicor::savedata
