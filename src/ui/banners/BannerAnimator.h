#pragma once

#include <deque>
#include <vector>

#include "engine/Routine.h"
#include "ui/banners/AnimationSettings.h"
#include "ui/banners/BannersScrollController.h"

namespace vellicor::ui::banners {

enum class RequestType : int32_t { Show = 0, Hide = 1 };

struct AnimationRequest {
    using Callback = std::function<void(IBannerHolder*)>;

    BannerHolderPointer Target;
    Callback OnStart, OnComplete;  // either may be empty
    banners::RequestType RequestType;
};

// Turns the carousel's show and hide requests into motion, one at a time and never while a banner still moves. A new
// banner slides in from the right or grows in place while its neighbours make room; one that leaves shrinks while they
// close the gap.
class BannerAnimator : public Object {
public:
    using Callback = AnimationRequest::Callback;

    Event<> BannerMoved;  // one has reached its new place in the row

    // The routine that works off the queue runs on `routineRunner`.
    void Initialize(std::shared_ptr<BannersRegistry> bannersRegistry, std::shared_ptr<LayoutApiMarkup> markup,
                    std::shared_ptr<AnimationSettings> animationSettings, BannersScrollController* scrollController,
                    Component* routineRunner);
    void Dispose();

    // A new request for a holder replaces its queued one.
    void Show(const BannerHolderPointer& holder, Callback onStart, Callback onComplete);
    void Hide(const BannerHolderPointer& holder, Callback onStart, Callback onComplete);
    void ForgetRequestsAbout(const IBannerHolder* holder);

    bool IsActive() const { return _isActive; }
    // With batching, the queued banners that the player has seen before come together.
    void StartProcessingAnimations(bool allowBatching, bool animateBatch);
    void StopAnimating();  // what runs jumps to its end; the queue stays
    void PauseRequestsProcessing();
    void TryResumeRequestsProcessing();

    void AddHolder(const BannerHolderPointer& target);  // at once; UpdateBannersPositions places it
    void UpdateBannersPositions();
    void OnOrientationChanged();
    void OnHolderDestroy(IBannerHolder* holder);

    virtual void BannerPointerDownAnimation(IBannerHolder* holder, Action callback);
    virtual void BannerPointerUpAnimation(IBannerHolder* holder, Action callback);

private:
    bool IsAnimatorValid() const { return _registry && _scroll; }
    bool HasAnimatedBanners() const;
    void Enqueue(AnimationRequest request);
    Routine CoAnimationCycle();

    std::vector<AnimationRequest> TakeRequestsToShowBatch();
    void ShowBatchNonAnimated(const std::vector<AnimationRequest>& batch);
    void ShowBatchAnimated(const std::vector<AnimationRequest>& batch);
    void PlaceAtOnce(const BannerHolderPointer& target);
    void ScrollToStart();

    void ProcessShowRequest(const AnimationRequest& request);
    void ShowSlideFromRight(const AnimationRequest& request);
    void ShowUpScale(const AnimationRequest& request);
    float HandleInitialPositionsOnShowUpscale(int index);
    float HandleScrollOnShowUpscale(int index, float positionsOffset);
    void AnimateUpScaleShow(const AnimationRequest& request, float delay, bool snapAfter);
    void ProcessHideRequest(const AnimationRequest& request);
    void FinishHide(const AnimationRequest& request);

    void AnimateMoveToDesiredPositions(const Curve& curve, float delay);
    Vec3 GetDesiredPosition(const IBannerHolder& target) const;
    void SetInDesiredPosition(const IBannerHolder& target);
    void AddToManagedBanners(const BannerHolderPointer& target);
    void RemoveFromManagedBanners(IBannerHolder* target);
    std::vector<BannerHolderPointer> ValidBanners() const;
    void SafeSnapCall();

    std::shared_ptr<BannersRegistry> _registry;
    std::shared_ptr<LayoutApiMarkup> _markup;
    std::shared_ptr<AnimationSettings> _settings;
    Ref<BannersScrollController> _scroll;
    Ref<Component> _routineRunner;

    std::deque<AnimationRequest> _requestsQueue;
    std::vector<BannerHolderPointer> _managedBanners;
    RoutineHandle _cycle;
    bool _isActive = false;
    bool _isDisposed = false;
};

}  // namespace vellicor::ui::banners
