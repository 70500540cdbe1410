/*
 * Makes a clip with its own copy of the asset's bytes, undecoded.
 */
#include "engine/video/VideoClip.h"

#include "engine/assets/Assets.h"

namespace vellicor::engine {

std::shared_ptr<VideoClip> VideoClip::Load(const AssetData& data) {
    return std::make_shared<VideoClip>(std::string(data.Bytes));
}

}  // namespace vellicor::engine
