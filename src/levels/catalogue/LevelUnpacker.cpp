#include "levels/catalogue/LevelUnpacker.h"

#include <map>

#include "core/threading/BackgroundWork.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/assets/Assets.h"
#include "engine/assets/BundleFile.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Texture.h"
#include "engine/drawing/TextureUploader.h"
#include "engine/platform/Window.h"

namespace vellicor::levels {

namespace {

struct UnpackedLevel {
    std::shared_ptr<const BundleFile> File;  // null if it is damaged
    std::map<std::string, TextureUploader::Upload> Textures;
};

// A bundle whose textures are on the graphics card already.
class UploadedBundle : public Bundle {
public:
    explicit UploadedBundle(const UnpackedLevel& level) : Bundle(App().GetAssets(), level.File) {
        for (const auto& [name, upload] : level.Textures) {
            _textures[name] = TextureUploader::Finish(upload);
            _textures[name]->SetName(name);
        }
    }

protected:
    std::shared_ptr<Object> Load(const ClassInfo& type, std::string_view name) const override {
        const auto texture = &type == &ClassOf<Texture>() ? _textures.find(name) : _textures.end();
        return texture != _textures.end() ? texture->second : Bundle::Load(type, name);
    }

private:
    std::map<std::string, std::shared_ptr<Texture>, std::less<>> _textures;
};

UnpackedLevel UnpackTextures(std::shared_ptr<const BundleFile> file, const TextureUploader& uploader) {
    // All are read before the first is uploaded, so that a damaged one leaves nothing on the graphics card.
    std::map<std::string, PackedTexture> pictures;
    for (int index = 0; const BundleFile::Entry& entry : file->Entries()) {
        if (entry.Type == "Texture") pictures[entry.Name] = PackedTexture::Read(file->Bytes(index));
        ++index;
    }
    UnpackedLevel level{std::move(file)};
    for (auto& [name, picture] : pictures) level.Textures[name] = uploader.Prepare(std::move(picture));
    return level;
}

std::shared_ptr<Node> MakeLevelObject(const UnpackedLevel& level) {
    if (!level.File) return nullptr;
    std::shared_ptr<Node> levelObject;
    Contain([&] {
        const auto bundle = std::make_shared<UploadedBundle>(level);
        for (const std::string& name : bundle->Names<Texture>()) bundle->Get<Texture>(name);  // throws if damaged
        if (auto first = bundle->First<Template>()) levelObject = first->InstantiateDetached();
    });
    return levelObject;
}

}  // namespace

LevelUnpacker::LevelUnpacker() {
    // Making the context takes a frame's time, which is better spent at the start than on the first level.
    if (App().GetWindow().HasGraphics()) _uploader = std::make_shared<TextureUploader>();
}

void LevelUnpacker::Unpack(Source source, Callback callback) {
    // While nothing is drawn, textures wait for their first use by themselves.
    const bool isDrawn = App().GetWindow().HasGraphics() && !App().GetRenderer().IsPaused();
    if (isDrawn && !_uploader) _uploader = std::make_shared<TextureUploader>();
    BackgroundWork::Run(
        [source = std::move(source), uploader = isDrawn ? _uploader : nullptr] {
            return uploader ? UnpackTextures(source(), *uploader) : UnpackedLevel{source()};
        },
        [callback = std::move(callback)](const UnpackedLevel& level) { callback(MakeLevelObject(level)); });
}

}  // namespace vellicor::levels
