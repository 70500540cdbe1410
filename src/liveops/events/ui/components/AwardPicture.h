#pragma once

#include "engine/drawing/Image.h"

namespace vellicor::awards {
class AwardPictures;
}

namespace vellicor::events {

// The picture of an award ("events/award-picture"): a spinner while it loads, and a placeholder if it can't be had.
class AwardPicture : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<AwardPicture, Component>();
        fields("award", &AwardPicture::_awardImage);
        fields("spinner", &AwardPicture::_spinner);
        fields("noWifi", &AwardPicture::_noWifi);
    }

    void ShowAward(uint32_t awardId);
    void ShowPicture(std::shared_ptr<Sprite> picture);  // one that the caller has; null shows the placeholder

    void OnDestroyed() override { Release(); }

private:
    void OnAnswer(const std::shared_ptr<Sprite>& picture);  // null if the load has failed
    void ShowOnly(const Node* part);
    void Release();

    Ref<Image> _awardImage;
    Ref<Node> _spinner, _noWifi;
    Ref<awards::AwardPictures> _pictures;
    std::shared_ptr<Sprite> _picture;  // owed back to the awards
    int _request = 0;
};

}  // namespace vellicor::events
