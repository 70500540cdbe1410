#include "screens/main/LevelPicture.h"

#include <fmt/format.h>

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "levels/model/LevelModel.h"

namespace vellicor::screens {

void LevelPicture::Show(levels::LevelModel& level, bool isFinished) {
    Release();
    const std::string path =
        fmt::format("{}/levels/0/{}/preview.bundle", App().Options().AssetsFolder, level.Data->OrvilId);
    std::shared_ptr<Sprite> sprite;
    Contain([&] {
        _bundle = App().GetAssets().Open(path);
        sprite = _bundle->Get<Sprite>(isFinished ? "solved" : "unsolved");
    });
    _image->SetSprite(sprite);
    _image->SetEnabled(sprite != nullptr);
}

void LevelPicture::Release() {
    if (_bundle) _bundle->Unload(true);
    _bundle = nullptr;
}

}  // namespace vellicor::screens
