#pragma once

#include <memory>
#include <string>

#include "engine/assets/Asset.h"

namespace vellicor::engine {

struct AssetData;

// A video file inside a bundle. Nothing reads it until a VideoPlayer gets it as a file.
class VideoClip : public Asset {
public:
    static void Describe(auto& fields) { fields.template Class<VideoClip, Asset>(); }

    static std::shared_ptr<VideoClip> Load(const AssetData& data);

    explicit VideoClip(std::string bytes = {}) : _bytes(std::move(bytes)) {}

    const std::string& Bytes() const { return _bytes; }

private:
    const std::string _bytes;
};

}  // namespace vellicor::engine
