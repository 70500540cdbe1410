/*
 * Fits the parts of the event screen into the safe area and runs its fade and its confetti.
 * Initialize comes first, because the timer choice, the layout, the fade and the confetti all read
 * the settings it stores. Configure then asks the settings asset for a layout and applies it part
 * by part. The confetti maker is created by the first PlayParticles that has a template, and later
 * calls reuse it until OnDestroyed.
 */
#include "liveops/events/postcards/screen/PostcardScreenParts.h"

#include "core/screen/ScreenUtils.h"
#include "liveops/events/ui/BindToEvent.h"

namespace vellicor::postcards {

namespace {

void MovePartToY(const Component& part, float y) {
    Rectangle& place = *part.GetRectangle();
    place.SetAnchoredPosition({place.AnchoredPosition().x, y});
}

}  // namespace

void PostcardScreenParts::Initialize(PostcardEventScreenSettings settings) {
    _settings = std::move(settings);
    // This precedes the wallet's Init, which is given the sorting order read back from this
    // canvas.
    _settings.Sorting.ApplyTo(*Ref(Get<Canvas>()));
    events::BindToEvent(*GetNode(), _settings.Ev->Info().Id, _settings.Ev->EventId());
    // The row that holds the timer is switched, not the timer itself. Timer() chooses by the
    // event's mode, so the settings must be stored by now.
    for (const Ref<events::EventCountdown>& timer : {_timer, _timerThroughProgress}) {
        if (timer) timer->GetNode()->Parent()->SetActive(timer == &Timer());
    }
    if (Wallet) Wallet->Init(SortingOrder(), AnimationsOf(_settings));
}

events::EventCountdown& PostcardScreenParts::Timer() const {
    return _settings.Ev->IsThroughProgress() ? *_timerThroughProgress : *_timer;
}

int PostcardScreenParts::SortingOrder() const {
    return Ref(Get<Canvas>())->SortingOrder();
}

float PostcardScreenParts::Configure() {
    const Vec2 room = SafeContent->GetRectangle()->Size();
    const ScreenLayout layout = _settings.EventScreenSettings->Arrange(
        {room, ScreenUtils::IsTablet(), ScreenUtils::IsLandscape(), _settings.Ev->IsThroughProgress()});
    Rectangle& timerRow = *Timer().GetNode()->Parent()->GetRectangle();
    // A height or top that the layout leaves out keeps its present value. The wallet follows the
    // timer's top.
    if (layout.TimerHeight) timerRow.SetHeight(*layout.TimerHeight);
    if (layout.TimerTop) MovePartToY(timerRow, -*layout.TimerTop);
    if (layout.TimerTop && Wallet) MovePartToY(*Wallet, -*layout.TimerTop);
    MovePartToY(*Viewer, -layout.CardsTop);
    MovePartToY(*Paginator, layout.PaginatorBottom);
    MovePartToY(*PlayButton, layout.ButtonBottom);
    // With the defaults of 280 and 24, a room 320 wide gives a button of 272, and one 400 wide
    // stops at 280.
    PlayButton->GetRectangle()->SetWidth(std::min(_buttonMaxWidth, room.x - 2 * _buttonMinOffset));
    if (AvatarBadgeRoot) MovePartToY(*AvatarBadgeRoot, -layout.AvatarBadgeTop);
    if (WidgetRoot) {
        WidgetRoot->SetSize(layout.WidgetSize);
        MovePartToY(*WidgetRoot, -layout.WidgetTop);
    }
    return layout.CardSize;
}

// ---- The cover ----

void PostcardScreenParts::LaunchHide() {
    if (!_settings.WithFade) return _fader->SetCovered(false);
    _fader->FadeOut(_hideFadeDuration, ui::Curves::Default());
}

void PostcardScreenParts::LaunchShow(Action onCovered) {
    // Without the fade, the callback runs before this method returns.
    if (!_settings.WithFade) return Call(onCovered);
    _fader->FadeIn(_showFadeDuration, ui::Curves::Default())->OnComplete(std::move(onCovered));
}

// ---- Confetti ----

void PostcardScreenParts::PlayParticles() {
    constexpr Vec3 FarAway{0, 10000, 0};
    const std::shared_ptr<Template>& prefab = _settings.EventScreenSettings->ParticleMaker;
    if (!prefab) return;
    if (!_particleMakerInstance) {
        Node* maker = prefab->InstantiateAt(FarAway);
        maker->SetName("Postcard.ParticlesMaker");
        _particleMakerInstance = maker->Get<PostcardParticleMaker>();
    }
    // This is repeated for each burst, as the maker may be left from an earlier one.
    _particleMakerInstance->SetupRawImageAndReferenceRect(*_rawImage, *_rawImage->GetNode()->Parent()->GetRectangle());
    if (_settings.ConfettiMaterial) _particleMakerInstance->SetMaterial(_settings.ConfettiMaterial);
    _particleMakerInstance->RenderForSecondsFromParticles(true);
}

void PostcardScreenParts::StopParticles() {
    if (_particleMakerInstance) _particleMakerInstance->StopRender();
}

void PostcardScreenParts::OnOrientationChanged() {
    if (_particleMakerInstance) _particleMakerInstance->OnOrientationChanged();
}

void PostcardScreenParts::OnDestroyed() {
    // The maker was instantiated at a position with no parent given, so it is destroyed
    // explicitly.
    if (_particleMakerInstance) _particleMakerInstance->GetNode()->Destroy();
}

}  // namespace vellicor::postcards
