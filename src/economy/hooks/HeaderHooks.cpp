/*
 * Shares the store's currency header between the gallery, a level and the win screen. Each
 * modifier asks the controller for it and holds a claim on its sorting order while it needs the
 * header on top; without a header they leave the screen as it is. The gallery also makes room for
 * the streak's badge and hides its own title. A level may first play the sign of focus mode or
 * show its secret title, and keeps the header unsubscribed until its counters have appeared.
 */
#include "economy/hooks/HeaderHooks.h"

#include <cmath>

#include "core/di/ProjectContext.h"
#include "core/screen/ScreenUtils.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/tween/Sequence.h"
#include "game/events/VellicorGameEvents.h"
#include "game/window/GameWindowViewAbObjects.h"
#include "levels/model/LevelModel.h"
#include "levels/model/MainModel.h"
#include "retention/extra_pieces/ExtraPiecesWrapper.h"
#include "screens/main/MainWindowView.h"
#include "ui/SortingOrders.h"
#include "ui/controls/Curves.h"

namespace vellicor::economy {

namespace {

constexpr int HeaderOverGallery = ui::SortingOrders::Board + 1;
constexpr int HeaderOverLevel = ui::SortingOrders::Deck + 2;
constexpr float RoomForPresentButton = 103, RoomForStreakBadge = 86;
constexpr float PopInFade = 0.3f, PopInGrowth = 0.5f, SecretTitlePause = 1;

// Hides a text or a group at once, and returns the animation that lets it appear.
template <class T>
Sequence::Pointer PopIn(T* target) {
    // Set at once and not by the animation, so the target is already invisible while earlier parts
    // of a sequence play.
    target->SetAlpha(0);
    // Only the sign of the present scale is kept. A label mirrored at -1 starts at (-0.8, 0.8,
    // 0.8) and grows to (-1, 1, 1); a plain 1 would turn it round.
    const Vec3 full{std::copysign(1.0f, target->GetNode()->Scale().x), 1, 1};  // Arabic labels are mirrored
    target->GetNode()->SetScale(full * 0.8f);
    return Sequence::Make()
        ->Append(Tween::FadeTo(target, 1, PopInFade)->SetEase(ui::Curves::Default()))
        ->Join(Tween::ScaleTo(target, full, PopInGrowth)->SetEase(ui::Curves::Overshoot()));
}

}  // namespace

// ---- The gallery ----

IapEconomyMainScreenModifier::IapEconomyMainScreenModifier(Ref<IapEconomyController> controller)
    : _controller(std::move(controller)) {
    _controller->ResourcesLoaded.Add(this, &IapEconomyMainScreenModifier::OnResourcesLoaded);
}

void IapEconomyMainScreenModifier::OnInitialize(screens::MainWindowView& view,
                                                screens::MainWindowAbObjects& abObjects) {
    _view = &view;
    _abObjects = &abObjects;
    // A new view comes with its title showing. With a stale true here, OnShow would see no change
    // and leave that title beside the header.
    _isShown = _isTitleHidden = false;
}

// A gallery that is on the screen when the bundle arrives gains the shop at once.
void IapEconomyMainScreenModifier::OnResourcesLoaded(const IapEconomyResources&) {
    // The bundle may arrive before there is a view. A hidden gallery needs nothing now, since its
    // next OnShow asks for the header anyway.
    if (!_view || !_isShown) return;
    _view->GetTabBar().UpdateButtons();
    OnShow();
}

void IapEconomyMainScreenModifier::OnShow() {
    _isShown = true;
    // This applies the stashed currencies, so it comes before the refresh of the coin counter.
    _controller->OnGalleryShown();
    _controller->UpdateCurrencyHeaderValue(PurchaseItemCurrencyId::Coin);
    _header = _controller->GetOrCreateStoreHeader();
    ClaimHeader(HeaderOverGallery);
    if (_header) PutStreakBeside();
    // The title is switched only when the header's presence has changed, so showing the gallery
    // again doesn't touch it.
    const bool wasTitleHidden = std::exchange(_isTitleHidden, static_cast<bool>(_header));
    if (wasTitleHidden != _isTitleHidden) _abObjects->MainScreenTitle->GetNode()->SetActive(!_isTitleHidden);
}

// The streak's badge is the last pill of the counters' row.
void IapEconomyMainScreenModifier::PutStreakBeside() {
    _header->SetConstraintRight(RoomForStreakBadge);
    const Ref<Node> place = _header->PlaceBeside();
    // Without a place in the row the badge stays where it was. Otherwise the two are tied both
    // ways: the badge takes its x from the header, and the header learns the badge's rectangle.
    if (!place) return;
    screens::SelectivePositionConstraint& streak = *_abObjects->StreakPlace;
    streak.Sources = {{place}};
    streak.ConstrainX = true;
    _header->SetBeside(streak.GetNode()->GetRectangle());
}

void IapEconomyMainScreenModifier::OnHide() {
    _isShown = false;
    // The field is emptied first, so an OnUnsubscribe that comes after hiding finds no header to
    // move.
    if (const Ref<StoreCurrencyHeader> header = std::exchange(_header, nullptr)) header->ClearConstrains();
    _claim.Back();
}

void IapEconomyMainScreenModifier::OnSubscribe() {
    ClaimHeader(HeaderOverGallery);
}

// Most popups have the gallery's own sorting order and cover it by coming later in the tree. The header goes between
// the two, so that it is dimmed with the gallery.
void IapEconomyMainScreenModifier::OnUnsubscribe() {
    if (!_header || !_view) return;
    ClaimHeader(ui::SortingOrders::Board);
    _header->GetNode()->SetAsLastSibling();  // so that the gallery's index doesn't count it
    // Say the header is at 2, the gallery at 5 and a popup at 6. Moving the header to the end
    // shifts these to 4 and 5, so it goes in at 5, right between them. With the gallery's old
    // index it would go to 6 and end up over the popup.
    _header->GetNode()->SetSiblingIndex(_view->GetNode()->SiblingIndex() + 1);
}

void IapEconomyMainScreenModifier::ClaimHeader(int sortingOrder) {
    // Without a header an empty claim takes the place of the old one, so callers needn't check.
    _claim = _header ? _header->PushSortOrderAll(sortingOrder) : HeaderClaim();
}

// ---- The game screen ----

void ShowStoreHeaderGameplayModifier::OnInitialize() {
    // Outside the Game mode the header stays null, and then nothing below is registered or
    // changed.
    _header = LevelModelData->Mode == levels::LevelMode::Game ? _controller->GetOrCreateStoreHeader() : nullptr;
    if (!_header) return;
    GameEvents->OnLevelComplete.Add(this, &ShowStoreHeaderGameplayModifier::OnLevelComplete);
    GameEvents->OnLevelQuit.Add(this, &ShowStoreHeaderGameplayModifier::OnLevelQuit);
    _header->Subscribe();
    const auto extraPieces = ProjectContext::GetInstance<retention::ExtraPiecesWrapper>();
    if (!ScreenUtils::IsTablet() && extraPieces->PresentButtonWillBeAdded(*LevelModel)) {
        _header->SetConstraintRight(RoomForPresentButton);
    }

    const bool isSecret = LevelModelData->Type == levels::LevelType::TodaysGoals;
    const Ref<Text> title = isSecret ? AbObjects->NavBarSecretLevelTitle() : nullptr;
    if (!_controller->IsFocusMode(*LevelModel)) return PlayHeaderAnimation(title.Get(), false);
    // The header and the title make way for the sign of focus mode, and PlayHeaderAnimation brings
    // them in when it is over. Until then the header stays unsubscribed.
    _header->CanvasGroup().SetAlpha(0);
    if (title) title->GetNode()->SetActive(false);
    _header->Unsubscribe();
    _header->PlayFocusModeAnimation(WhileAlive(this, [this, title] { PlayHeaderAnimation(title.Get(), true); }));
}

void ShowStoreHeaderGameplayModifier::PlayHeaderAnimation(Text* secretTitle, bool isFocus) {
    // The level may have been completed during the sign, and ReleaseHeader has then emptied the
    // field.
    if (!_header) return;
    _claim = _header->PushSortOrderAll(HeaderOverLevel);
    // With neither a title nor focus the header simply stands there; the claim was all it needed.
    if (!secretTitle && !isFocus) return;
    _header->Show();
    _header->Unsubscribe();
    const Sequence::Pointer sequence = Sequence::Make()->SetLink(_header.Get());
    if (secretTitle) {
        // Animations still running on the title would fight with the new ones over its alpha and
        // scale.
        Tween::KillAll(secretTitle);
        secretTitle->GetNode()->SetActive(true);
        sequence->Append(PopIn(secretTitle))->AppendInterval(SecretTitlePause);
    }
    // After a secret title the counters start at 1.5 s, that is 0.5 s of growth and a pause of 1
    // s. They take 0.5 s while the title fades within 0.3 s, so the whole lasts 2 s. Without a
    // title they start at once.
    sequence->Append(PopIn(&_header->CoinsItem().Group()))->Join(PopIn(&_header->SkipitItem().Group()));
    if (secretTitle) sequence->Join(Tween::FadeTo(secretTitle, 0, PopInFade)->SetEase(ui::Curves::Default()));
    // Holds references of its own, because ReleaseHeader may have emptied the modifier's field by
    // the time this runs.
    sequence->OnComplete([header = _header, title = Ref(secretTitle)] {
        if (title) title->GetNode()->SetActive(false);
        header->Subscribe();
    });
}

void ShowStoreHeaderGameplayModifier::OnLevelComplete(levels::LevelModel*, bool) {
    // Lets go of the header now and not at teardown, so that the win screen can make its own claim
    // on it.
    ReleaseHeader();
}

void ShowStoreHeaderGameplayModifier::OnLevelQuit(levels::LevelModel*) {
    // Quitting only stops the updates; the claim and the constraints are given up in
    // OnUnInitialize.
    if (_header) _header->Unsubscribe();
}

void ShowStoreHeaderGameplayModifier::OnUnInitialize() {
    if (GameEvents) {
        GameEvents->OnLevelComplete.RemoveAll(this);
        GameEvents->OnLevelQuit.RemoveAll(this);
    }
    ReleaseHeader();
}

// Runs twice for a completed level, at completion and at teardown. The second time there is no
// header left, and Back() has to bear the repeated call.
void ShowStoreHeaderGameplayModifier::ReleaseHeader() {
    _claim.Back();
    if (const Ref<StoreCurrencyHeader> header = std::exchange(_header, nullptr)) header->ClearConstrains();
}

// ---- The win screen ----

void StoreHeaderWinScreenModifier::OnShow() {
    const auto& level = _mainModel->CurrentLevelModel;
    // With no current level, or after a tutorial, the win screen goes without the header.
    if (!level || level->Data->IsTutorial()) return;
    StoreCurrencyHeader* header = _controller->GetOrCreateStoreHeader();
    if (!header) return;
    header->Show();  // a level may have been won before the sign of focus mode was over
    // Raises the coins alone, whereas a level raises the whole header.
    _claim = header->PushSortOrderCoins(HeaderOverLevel);
}

}  // namespace vellicor::economy
