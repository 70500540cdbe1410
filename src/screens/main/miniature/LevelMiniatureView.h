#pragma once

#include <optional>

#include "engine/Routine.h"
#include "engine/input/PointerEvent.h"
#include "engine/ui/LayoutElement.h"
#include "levels/assets/PreviewLoader.h"
#include "net/http/InternetStateProvider.h"
#include "screens/main/miniature/LevelMiniatureData.h"
#include "screens/main/miniature/MiniatureStatePool.h"
#include "screens/main/miniature/MiniatureViewResolver.h"
#include "ui/controls/JexoRaycastButton.h"

namespace vellicor::levels {
class LevelModel;
}

namespace vellicor::screens {

// The gallery's cell of one level. It decides which state the level is in, fetches its preview, and borrows the view of
// that state from the pool. Its row binds it to one level after another.
class LevelMiniatureView : public Component, public IPointerDownHandler, public IPointerUpHandler {
public:
    static void Describe(auto& fields) {
        fields.template Class<LevelMiniatureView, Component>();
        fields("layoutElement", &LevelMiniatureView::_layoutElement);
        fields("button", &LevelMiniatureView::_button);
    }

    Event<LevelMiniatureView*> ItemDataWasSet;

    void Init(Ref<levels::PreviewLoader> previewLoader, Ref<MiniatureStatePool> statePool);
    void SetData(LevelMiniatureData data);
    void Recycle();  // gives back its state view and its preview, and is deactivated

    LayoutElement& GetLayoutElement() const { return *_layoutElement; }
    const std::optional<LevelMiniatureData>& GetLevelMiniatureData() const { return _data; }
    std::optional<MiniatureViewState> ActiveState() const { return _activeState; }

    // ---- For the providers of MiniatureViewResolver ----
    void ShowDefaultState(const MiniatureResolveContext& context);
    void ShowLockedPreview() { ShowPreviewState(MiniatureViewState::Locked); }
    void ShowLockedStubArt(int indexInScroll);

    // An animation that is asked for while the preview loads plays when the picture is there.
    void StartCompletedAnimation(Rectangle& animationParent);
    void StartUnlockAnimation(float delay, bool showParticles);

    void OnPointerDown(PointerEvent&) override;
    void OnPointerUp(PointerEvent&) override;
    void OnDisabled() override { _cancellation.request_stop(); }
    void OnDestroyed() override;

private:
    void ShowMystery(const MiniatureResolveContext& context);
    void ShowPreviewState(MiniatureViewState target);
    void ApplyResolvedPreview(levels::LevelPreview& preview);
    template <class T>
    T* ShowState(MiniatureViewState state);
    void ReleaseActiveState();
    int ProgressPercent() const;

    void RequestToLoadPreview();
    void OnSpriteLoadSucceed(const levels::LevelContentRequestData& request,
                             const levels::PreviewLoader::Preview& preview);
    void OnSpriteLoadFailed();
    Routine RetryAfterDelay(float delaySeconds);
    void RestartPreviewLoading();
    void StopWaiting();
    void ReleasePreviewLoading();

    void OnButtonClicked();

    Ref<LayoutElement> _layoutElement;
    Ref<ui::JexoRaycastButton> _button;
    Ref<levels::PreviewLoader> _previewLoader;
    Ref<MiniatureStatePool> _statePool;
    Ref<net::IInternetStateProvider> _internetStateProvider;

    std::optional<LevelMiniatureData> _data;
    std::shared_ptr<levels::LevelModel> _levelModel;
    std::optional<MiniatureViewState> _activeState;
    Ref<MiniatureStateViewBase> _activeInstance;

    std::optional<levels::LevelContentRequestData> _requestData;  // of the preview that is reserved
    MiniatureViewState _pendingPreviewTarget = MiniatureViewState::Locked;
    Action _pendingAnimation;
    std::stop_source _cancellation;
    size_t _reloadAttempts = 0;
    RoutineHandle _retryRoutine;
    net::IInternetStateProvider::Ticket _internetWait = 0;
};

}  // namespace vellicor::screens
