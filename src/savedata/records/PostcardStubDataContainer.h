#pragma once

#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

struct PostcardStubDataContainer {
    bool WasShown = false;  // the banner that stands in while there are hardly any

    static void Describe(auto& fields) {
        fields.template Class<PostcardStubDataContainer>(ClassId(73), ContainerId(45));
        fields("WasShown", &PostcardStubDataContainer::WasShown, At(0));
    }
};

class PostcardStubDataWrapper final : public SaveFile<PostcardStubDataWrapper, PostcardStubDataContainer> {
public:
    static constexpr const char* FileName = "postcard_stub_data";
};

}  // namespace vellicor::savedata
