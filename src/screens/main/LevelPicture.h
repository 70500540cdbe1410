#pragma once

#include "engine/assets/Template.h"
#include "engine/drawing/Image.h"

namespace vellicor::engine {
class Bundle;
}
namespace vellicor::levels {
class LevelModel;
}

namespace vellicor::screens {

// Shows what a level looks like, as a faint drawing until it is finished.
class LevelPicture : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<LevelPicture, Component>();
        fields("image", &LevelPicture::_image);
    }

    void Show(levels::LevelModel& level, bool isFinished);

    void OnDestroyed() override { Release(); }

private:
    void Release();

    Ref<Image> _image;
    std::shared_ptr<Bundle> _bundle;
};

}  // namespace vellicor::screens
