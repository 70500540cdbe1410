/*
 * Loads the picture of a prize into a page and gives it back when the page no longer needs it. The
 * base view controls the order of loading and releasing, while the medal and avatar views only
 * name the source. A request number, raised by each Clear, tells a current answer from a late one.
 */
#include "liveops/tournaments/popups/AwardPages.h"

#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/content/TournamentsAvatarController.h"
#include "liveops/tournaments/model/TournamentsAwardsController.h"

namespace vellicor::tournaments {

void TournamentsAwardPageBaseView::Show(uint32_t awardId) {
    Clear();
    SetPicture(nullptr);
    // Stored before Load, so that Clear can give the picture back even if it arrives during the
    // call.
    _release = GetRelease(awardId);
    Load(awardId, [page = Ref(this), request = _request, release = _release](const Picture& picture) {
        // On a new page, Show(5) makes request 1 and Show(7) request 2. The picture of 5 then
        // finds 2 instead of 1 and goes straight to its own release, as it also does when the page
        // is gone.
        page && page->_request == request ? page->SetPicture(picture) : release(picture);
    });
}

void TournamentsAwardPageBaseView::SetPicture(Picture picture) {
    _picture = std::move(picture);
    _award->SetSprite(_picture);
    if (_loader) _loader->SetActive(!_picture);
    for (const Ref<Node>& part : _whenLoaded) part->SetActive(_picture != nullptr);
}

void TournamentsAwardPageBaseView::Clear() {
    // Raised even when no picture is held, because one may still be on its way.
    ++_request;
    if (!_picture) return;
    if (_award) _award->SetSprite(nullptr);
    _release(std::exchange(_picture, nullptr));
}

void TournamentsAwardPageMedalView::Load(uint32_t awardId, PictureCallback onLoaded) {
    TournamentsController::Instance()->AwardsController->LoadMedalSprite(awardId, awards::AwardResourceType::Thumbnail,
                                                                         std::move(onLoaded));
}

TournamentsAwardPageBaseView::PictureCallback TournamentsAwardPageMedalView::GetRelease(uint32_t) const {
    return WhileAlive(TournamentsController::Instance()->AwardsController,
                      &TournamentsAwardsController::UnloadMedalSprite);
}

void TournamentsAwardPageAvatarView::Load(uint32_t awardId, PictureCallback onLoaded) {
    TournamentsController::Instance()->AvatarController->LoadAvatar(awardId, std::move(onLoaded), this);
}

TournamentsAwardPageBaseView::PictureCallback TournamentsAwardPageAvatarView::GetRelease(uint32_t awardId) const {
    const Ref avatars = TournamentsController::Instance()->AvatarController.get();
    // The award id and the holder are the ones given to LoadAvatar. They are captured by value,
    // since the page may be gone when this runs.
    return [avatars, awardId, holder = static_cast<const Object*>(this)](const Picture& picture) {
        if (avatars) avatars->UnloadAvatarSprite(awardId, holder, picture);
    };
}

void TournamentsAwardSliderPage::Configure(const std::any& data) {
    // Data of another type gives null here, and the medal stays as it was.
    if (const auto* page = std::any_cast<TournamentsAwardSliderPageData>(&data)) _medal->Show(page->AwardId);
}

}  // namespace vellicor::tournaments
