/*
 * Shows an award's thumbnail, with a spinner while it loads and a no-wifi sign if no picture
 * comes, and gives back the sprites it requested.
 */
#include "liveops/events/ui/components/AwardPicture.h"

#include "core/di/ProjectContext.h"
#include "liveops/awards/AwardPictures.h"
#include "liveops/awards/AwardsManager.h"

namespace vellicor::events {

void AwardPicture::ShowAward(uint32_t awardId) {
    Release();
    ShowOnly(_spinner.Get());
    _pictures = &ProjectContext::GetInstance<awards::AwardsManager>()->Pictures();
    // The number tells late answers apart: if award 5 is request 1 and award 8 request 2, an
    // answer to 1 is released unseen.
    const auto onAnswer = [self = Ref(this), pictures = _pictures, request = ++_request](const auto& picture) {
        if (self && self->_request == request) return self->OnAnswer(picture);
        if (pictures) pictures->ReleaseSprite(picture);
    };
    _pictures->ProvideSprite(awardId, awards::AwardResourceType::Thumbnail, onAnswer);
}

void AwardPicture::OnAnswer(const std::shared_ptr<Sprite>& picture) {
    // ShowPicture releases the held picture, so the new one is stored only afterwards.
    ShowPicture(picture);
    _picture = picture;
}

void AwardPicture::ShowPicture(std::shared_ptr<Sprite> picture) {
    Release();
    // This makes a pending request stale, so its answer can't replace the picture set here.
    ++_request;
    ShowOnly(picture ? _awardImage->GetNode() : _noWifi.Get());
    _awardImage->SetSprite(std::move(picture));
}

void AwardPicture::ShowOnly(const Node* part) {
    for (Node* each : {_awardImage->GetNode(), &*_spinner, &*_noWifi}) each->SetActive(each == part);
}

void AwardPicture::Release() {
    if (_pictures) _pictures->ReleaseSprite(std::exchange(_picture, nullptr));
}

}  // namespace vellicor::events
