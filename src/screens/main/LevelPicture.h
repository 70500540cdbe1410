#pragma once

#include "engine/assets/Template.h"
#include "engine/drawing/Image.h"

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
        fields("done", &LevelPicture::_done);
    }

    void Show(levels::LevelModel& level, bool isFinished);

private:
    void SetPreview(std::shared_ptr<Sprite> preview);

    Ref<Image> _image;
    Ref<Node> _done;  // a sign on finished ones
};

}  // namespace vellicor::screens
