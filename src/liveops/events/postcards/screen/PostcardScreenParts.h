#pragma once

#include "engine/drawing/RawImage.h"
#include "liveops/events/kit/ui/EventCountdown.h"
#include "liveops/events/postcards/screen/PostcardScreenSettings.h"
#include "liveops/events/postcards/views/PostcardEventScreenWallet.h"
#include "liveops/events/postcards/views/PostcardParticleMaker.h"
#include "liveops/events/postcards/views/PostcardPlayButton.h"
#include "liveops/events/postcards/views/PostcardViewer.h"
#include "ui/controls/PageDots.h"
#include "ui/controls/ScreenCover.h"
#include "ui/windows/layout/SafeAreaFitter.h"

namespace vellicor::postcards {

// The parts of the event screen ("postcards/screen"), and their places on it.
class PostcardScreenParts : public Component {
public:
    static void Describe(auto& fields) {
        using Self = PostcardScreenParts;
        fields.template Class<Self, Component>();
        fields("safeContent", &Self::SafeContent);
        fields("backButton", &Self::BackButton);
        fields("infoButton", &Self::InfoButton);
        fields("playButton", &Self::PlayButton);
        fields("wallet", &Self::Wallet);
        fields("viewer", &Self::Viewer);
        fields("paginator", &Self::Paginator);
        fields("debugRoot", &Self::DebugRoot);
        fields("widgetRoot", &Self::WidgetRoot);
        fields("avatarBadgeRoot", &Self::AvatarBadgeRoot);
        fields("timer", &Self::_timer);
        fields("timerThroughProgress", &Self::_timerThroughProgress);
        fields("particles", &Self::_rawImage);
        fields("fader", &Self::_fader);
        fields("hideFadeDuration", &Self::_hideFadeDuration);
        fields("showFadeDuration", &Self::_showFadeDuration);
        fields("buttonMaxWidth", &Self::_buttonMaxWidth);
        fields("buttonMinOffset", &Self::_buttonMinOffset);
    }

    Ref<ui::SafeAreaContent> SafeContent;  // the others lie in it
    Ref<Button> BackButton, InfoButton;
    Ref<PostcardPlayButton> PlayButton;
    Ref<PostcardEventScreenWallet> Wallet;  // may be null if no keys buy the levels
    Ref<PostcardViewer> Viewer;
    Ref<ui::PageDots> Paginator;
    Ref<Rectangle> DebugRoot;
    Ref<Rectangle> WidgetRoot, AvatarBadgeRoot;  // may be null

    // Takes the event's texts, colours and sorting order, and the timer of its levels mode.
    void Initialize(PostcardEventScreenSettings settings);
    // Shares the safe area out, and returns the size that is left for a card.
    float Configure();
    events::EventCountdown& Timer() const;
    int SortingOrder() const;

    void LaunchHide();  // uncovers the screen
    void LaunchShow(Action onCovered);

    void PlayParticles();
    void StopParticles();
    void OnOrientationChanged();

    void OnDestroyed() override;

private:
    // Each timer is a child of the row that the layout moves. The second may be null, like the wallet.
    Ref<events::EventCountdown> _timer, _timerThroughProgress;
    Ref<RawImage> _rawImage;
    Ref<ui::ScreenCover> _fader;
    float _hideFadeDuration = 0.2f, _showFadeDuration = 0.1f;
    float _buttonMaxWidth = 280, _buttonMinOffset = 24;

    PostcardEventScreenSettings _settings;
    Ref<PostcardParticleMaker> _particleMakerInstance;
};

// Returns the part of a screen's settings that its wallet, cards and cells keep.
inline AnimationSettings AnimationsOf(const PostcardEventScreenSettings& settings) {
    return {settings.EventScreenSettings, &settings.EventScreenSettings->WalletAnimationSettings};
}

}  // namespace vellicor::postcards
