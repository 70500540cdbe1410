/*
 * Takes an icon from its data to a visible thumbnail. SetData adopts a layout, hides it, scales it
 * and requests the picture; the skeletons stand in until SetSprite reveals the layout. _awardId
 * ties a late answer to the current request, and _picture is the one sprite the view has to give
 * back. Every change of award therefore begins with ReleaseGraphic.
 */
#include "liveops/awards/ui/AwardIconView.h"

#include "core/di/ProjectContext.h"
#include "liveops/awards/AwardsManager.h"

namespace vellicor::awards {

AwardsManager& AwardIconView::Manager() {
    if (!_manager) _manager = ProjectContext::GetInstance<AwardsManager>();
    return *_manager;
}

void AwardIconView::SetData(const AwardIconData& iconData, const AbstractAwardModel* award) {
    // This must precede the change of _activeView, because it takes the sprite off the layout that
    // still shows it.
    ReleaseGraphic();
    _activeView = iconData.LayoutInstance;
    _awardId = _activeView ? iconData.AwardId : 0;
    if (_awardId == 0) return;
    _activeView->GetNode()->SetActive(false);
    _activeView->GetNode()->SetParent(GetNode(), false);
    _activeView->SetAward(award, Manager().Catalog());
    SetSize(iconData.Height);
    // The timings have to be in place before RequestPicture starts the loading animation, which
    // reads them.
    _skeletons->SetData(iconData.SkeletonData);
    RequestPicture(iconData.Type);
}

void AwardIconView::SetPooledData(const AbstractAwardModel& award, float height) {
    AwardIcons& icons = Manager().Icons();
    ReleaseGraphic();
    // The old layout goes back before a new one is asked for, so an award with the same template
    // can take it again at once.
    icons.ReleaseIconLayoutInstance(_activeView.Get());
    SetData({award.AwardId, award.Type, icons.GetIconLayoutInstance(award.Params(), true), height}, &award);
}

void AwardIconView::SetSize(float height) {
    // The size is remembered once, so factors never build on each other. With a default height of
    // 120, a height of 60 gives 0.5, and 0 then restores the full size.
    if (!_defaultSize) _defaultSize = GetRectangle()->SizeDelta();
    const float factor = height > 0 ? height / _defaultSize->y : 1;
    GetRectangle()->SetSizeDelta(*_defaultSize * factor);
    if (_activeView) _activeView->SetScale(factor);
    _skeletons->SetScale(factor);
}

void AwardIconView::Deactivate() {
    // With the id at 0, a picture still on its way no longer matches and is released when it
    // arrives.
    _awardId = 0;
    _skeletons->SetState(StubCellState::None);
    ReleaseGraphic();
    if (_activeView) _activeView->SetAward(nullptr, Manager().Catalog());
}

// The callback outlives the view, because a picture that nobody wants any more must still be released.
void AwardIconView::RequestPicture(AwardType type) {
    AwardPictures& pictures = Manager().Pictures();
    _skeletons->SetState(StubCellState::Loading);
    pictures.LoadAwardPicture(_awardId, type, AwardResourceType::Thumbnail,
                              [view = Ref(this), &pictures, awardId = _awardId](const AwardPictures::Picture& picture) {
                                  view && view->_awardId == awardId ? view->SetSprite(picture)
                                                                    : pictures.ReleaseSprite(picture);
                              });
}

void AwardIconView::SetSprite(const AwardPictures::Picture& picture) {
    if (!picture) return _skeletons->SetState(StubCellState::NoWifi);
    // Two requests for the same award both match its id, so the second answer must give back the
    // picture of the first.
    ReleaseGraphic();
    _picture = picture;
    _skeletons->SetState(StubCellState::Off);
    _activeView->SetSprite(picture);
    _activeView->GetNode()->SetActive(true);
    OnSpriteSet();
}

void AwardIconView::ReleaseGraphic() {
    if (!_picture) return;
    if (_activeView) {
        _activeView->GetNode()->SetActive(false);
        _activeView->SetSprite(nullptr);
    }
    // The field is emptied first, so a repeated call, such as the one from OnDestroyed, releases
    // nothing twice.
    const AwardPictures::Picture picture = std::exchange(_picture, nullptr);
    if (_manager) _manager->Pictures().ReleaseSprite(picture);
}

}  // namespace vellicor::awards
