#pragma once

#include <optional>
#include <vector>

#include "ui/banners/BannerAnimator.h"
#include "ui/banners/FocusStateController.h"
#include "ui/banners/IBannersProvider.h"

namespace vellicor::ui::banners {

// The set-up of one carousel. Without an animator or a comparer it gets the standard ones.
struct ClientBannersControllerData {
    std::vector<Ref<IBannersProvider>> Providers;
    std::shared_ptr<IBannerHolderFactory> BannerHolderFactory;
    std::shared_ptr<BannerAnimator> Animator = nullptr;
    std::shared_ptr<IBannerComparer> BannerComparer = nullptr;
};

struct BannersShowData {
    struct SnapParams {
        int Index = 0;
        bool Instant = false;
        Curve CurveOverride = {};
    };
    std::optional<SnapParams> Snap;
};

// A carousel of banners (the template "ui/banners/carousel"). It turns its providers' requests into holders and hands
// them to the animator. Its screen calls Initialize once, then OnScreenShown and ShowBanners whenever it appears, and
// passes on its other events. While the screen is hidden, requests wait and nothing is animated.
class ClientBannersController : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<ClientBannersController, Component>();
        fields("layoutSettings", &ClientBannersController::LayoutSettings);
        fields("scrollController", &ClientBannersController::ScrollController);
        fields("focusStateController", &ClientBannersController::FocusStateController);
        fields("animationSettings", &ClientBannersController::AnimationSettings);
    }

    std::shared_ptr<DeviceSpecificBannersLayoutSettings> LayoutSettings;
    Ref<BannersScrollController> ScrollController;
    Ref<banners::FocusStateController> FocusStateController;
    std::shared_ptr<banners::AnimationSettings> AnimationSettings;
    bool ShowPerformed = false;  // the first fill is over
    bool IsScreenActive = false;
    // The holder has left the carousel. Its view may be gone already; its CreationData tells which banner it was.
    Event<IBannerHolder*> BeforeHolderDestroy;

    void Initialize(ClientBannersControllerData data);
    // The first call asks the providers for their banners; every call applies the snap.
    void ShowBanners(const BannersShowData& data = {});
    void OnScreenShown();
    void OnScreenHidden();
    void OnSubscribe();
    void OnUnsubscribe();
    void OnOrientationChanged();
    void Dispose();

    bool IsInitialized() const { return _isInitialized; }
    bool IsSubscribed() const { return _isSubscribed; }
    const ClientBannersControllerData& Data() const { return _data; }
    // In the order of their arrival. A banner leaves this list as soon as its hide is requested.
    const std::vector<BannerHolderPointer>& ActiveBanners() const { return _banners; }
    const std::vector<BannerCreationData>& PendingBanners() const { return _pendingShowRequests; }

    void OnEnabled() override;
    void OnDisabled() override;
    void OnResized() override;
    void OnDestroyed() override { Dispose(); }

private:
    void OnShowRequest(const BannerCreationData& request);
    void HandleShowRequest(const BannerCreationData& request, bool initialShow);
    BannerHolderPointer FindHolder(const JexoId& id) const;
    BannerHolderPointer CreateHolder(const BannerCreationData& request);
    void CreateView(IBannerHolder& holder, const Template& viewTemplate);
    void OnShowStarted(IBannerHolder* holder);
    void OnShowCompleted(IBannerHolder* holder);
    void OnHideRequest(const JexoId& id);
    void OnHideCompleted(IBannerHolder* holder);
    void OnHolderDestroyed(IBannerHolder* holder);
    void OnMarkupChanged();
    void UpdateScrollEnabled();
    void ForEachView(const std::function<void(IBannerHolder&, IBannerView&)>& action);

    ClientBannersControllerData _data;
    std::shared_ptr<BannersRegistry> _bannersRegistry;
    std::shared_ptr<LayoutApiMarkup> _markup;
    std::vector<BannerHolderPointer> _banners;
    std::vector<BannerCreationData> _pendingShowRequests;
    bool _isInitialized = false, _isSubscribed = false, _isDisposed = false;
};

}  // namespace vellicor::ui::banners
