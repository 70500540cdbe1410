#pragma once

#include <optional>

#include "core/utils/ApplicationUtils.h"
#include "engine/DateTime.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/tween/Sequence.h"
#include "liveops/awards/records/AwardModels.h"
#include "liveops/daily/DailyChallengeEnums.h"

namespace vellicor::daily {

class DailyChallengeCupsProvider;

// Shows the cup of a month. Until its picture is there, a light passes over a placeholder, or a sign says that the
// device is offline. After a failure it loads again by itself as soon as there is a reason to hope.
class DailyChallengeCupImage : public Component {
public:
    static void Describe(auto& fields) {
        using Self = DailyChallengeCupImage;
        fields.template Class<Self, Component>();
        fields("resourceType", &Self::_resourceType);
        fields("image", &Self::_image);
        fields("cupPlaceholder", &Self::_cupPlaceholder);
        fields("cupPlaceholderLoader", &Self::_cupPlaceholderLoader);
        fields("offlineIcon", &Self::_offlineIcon);
        fields("skipFadeAnimations", &Self::_skipFadeAnimations);
    }

    Event<DailyChallengeToastType> ToastRequest;
    Event<bool> CupImageStateChanged;  // true once the picture is shown, false when it begins to load

    void LoadCupSprite(const DateTime& month);
    // Gives the picture back, or gives up loading it, and hides the cup.
    void ClearCupSprite();

    Image& Picture() const { return *_image; }
    void SetColor(const Color& color) { _image->SetColor(color); }
    void SetCupObjectActive(bool active) { _image->GetNode()->SetActive(active); }

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;
    void OnDestroyed() override { ReleaseSprite(); }

private:
    void Load();
    void RequestSprite(bool asksForCatalogue = true);
    void OnLoaded(const std::shared_ptr<Sprite>& sprite);
    void WaitForAnotherTry(bool isLoadingError);
    void OnCatalogUpdated(bool success);
    Routine WaitForInternet();
    void StopWaiting();
    void ReleaseSprite();

    void ShowPicture();
    void ShowPlaceholder();
    void ShowLoader();
    Sequence::Pointer ShowOfflineIcon();
    void StopTweens();

    awards::AwardResourceType _resourceType = awards::AwardResourceType::Thumbnail;
    Ref<Image> _image;
    Ref<CanvasGroup> _cupPlaceholder;  // inside the image's node
    Ref<Graphic> _cupPlaceholderLoader, _offlineIcon;
    bool _skipFadeAnimations = false;

    Ref<DailyChallengeCupsProvider> _cupsProvider;
    std::optional<DateTime> _month;  // whose cup is shown or awaited
    std::shared_ptr<Sprite> _sprite;
    float _stateChangeTimer = 0;  // seconds since loading began
    NetworkReachability _reachability{};
    RoutineHandle _waitForInternet;
    Tween::Pointer _changeStateSequence, _loaderMovingSequence, _placeholderToCupFade;
};

}  // namespace vellicor::daily
