#include "levels/catalogue/LevelUnpacker.h"

#include <map>

#include "core/threading/BackgroundWork.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/Routine.h"
#include "engine/assets/Assets.h"
#include "engine/assets/BundleFile.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Texture.h"
#include "engine/drawing/TextureLoader.h"
#include "engine/drawing/TextureSource.h"
#include "engine/platform/Window.h"

namespace vellicor::levels {

namespace {

struct UnpackedBundle {
    std::shared_ptr<const BundleFile> File;           // null if it is damaged
    std::map<int, TextureUploader::Upload> Textures;  // by their entries' numbers
};

// A bundle whose textures are on the graphics card already.
class UploadedBundle : public Bundle {
public:
    explicit UploadedBundle(const UnpackedBundle& unpacked) : Bundle(App().GetAssets(), unpacked.File) {
        for (const auto& [index, upload] : unpacked.Textures) {
            const std::string& name = unpacked.File->Entries()[static_cast<size_t>(index)].Name;
            auto unpack = [file = unpacked.File, index] { return PackedTexture::Read(file->Bytes(index)).Pixels; };
            _textures[name] = Texture::FromSource(std::make_shared<TextureSource>(upload, std::move(unpack)));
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

UnpackedBundle UnpackTextures(std::shared_ptr<const BundleFile> file, const TextureUploader& uploader) {
    // All are read before the first is uploaded, so that a damaged one leaves nothing on the graphics card.
    std::map<int, PackedTexture> pictures;
    for (int index = 0; const BundleFile::Entry& entry : file->Entries()) {
        if (entry.Type == "Texture") pictures[index] = PackedTexture::Read(file->Bytes(index));
        ++index;
    }
    UnpackedBundle unpacked{std::move(file)};
    for (auto& [index, picture] : pictures) unpacked.Textures[index] = uploader.Prepare(std::move(picture));
    return unpacked;
}

std::shared_ptr<Bundle> MakeBundle(const UnpackedBundle& unpacked) {
    if (!unpacked.File) return nullptr;
    std::shared_ptr<Bundle> checked;
    Contain([&] {
        auto bundle = std::make_shared<UploadedBundle>(unpacked);
        for (const std::string& name : bundle->Names<Texture>()) bundle->Get<Texture>(name);  // throws if damaged
        checked = std::move(bundle);
    });
    return checked;
}

std::shared_ptr<Node> MakeLevelObject(const Bundle& bundle) {
    std::shared_ptr<Node> levelObject;
    Contain([&] {
        if (auto first = bundle.First<Template>()) levelObject = first->InstantiateDetached();
    });
    return levelObject;
}

// The caller goes on to change the scene. Asked at the end of this frame, that happens in the next one, so making the
// level and opening its screen don't add up.
Routine DeliverAtFrameEnd(std::shared_ptr<Node> levelObject, std::function<void(std::shared_ptr<Node>)> callback) {
    co_await EndOfFrame();
    callback(std::move(levelObject));
}

}  // namespace

void LevelUnpacker::UnpackBundle(Source source, std::function<void(std::shared_ptr<Bundle>)> callback) {
    // While nothing is drawn, textures wait for their first use by themselves.
    const bool isDrawn = App().GetWindow().HasGraphics() && !App().GetRenderer().IsPaused();
    BackgroundWork::Run(
        [source = std::move(source), uploader = isDrawn ? App().Shared<TextureLoader>().Uploader() : nullptr] {
            return uploader ? UnpackTextures(source(), *uploader) : UnpackedBundle{source()};
        },
        [callback = std::move(callback)](const UnpackedBundle& unpacked) { callback(MakeBundle(unpacked)); });
}

void LevelUnpacker::UnpackLevel(Source source, std::function<void(std::shared_ptr<Node>)> callback) {
    UnpackBundle(std::move(source), [callback = std::move(callback)](const std::shared_ptr<Bundle>& bundle) {
        App().GetRoutines().Start(DeliverAtFrameEnd(bundle ? MakeLevelObject(*bundle) : nullptr, callback));
    });
}

}  // namespace vellicor::levels
