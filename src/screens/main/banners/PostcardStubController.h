#pragma once

#include "savedata/records/PostcardStubDataContainer.h"
#include "screens/main/banners/ClientBannersProviderAggregate.h"
#include "ui/banners/ClientBannersController.h"
#include "ui/banners/JexoBannerViewBase.h"
#include "ui/banners/LayoutApiMarkup.h"

namespace vellicor::screens {

// The placeholder banner. It does nothing, but spans the whole row while it is alone there.
class LiveOpsBannerStub : public ui::banners::JexoBannerViewBase {
public:
    static void Describe(auto& fields) { fields.template Class<LiveOpsBannerStub, JexoBannerViewBase>(); }

    bool IsFirstShow() const override { return false; }

protected:
    void OnShow() override;

private:
    void FitRow();
    float WidthBeyondSlot() const;

    Ref<ui::banners::LayoutApiMarkup> _markup;
    Tween::Pointer _resizing;
};

// Remembers whether the player has seen the placeholder; the carousel animates a banner that is new.
class PostcardStubDataController
    : public savedata::StoredDataController<savedata::PostcardStubDataContainer, savedata::PostcardStubDataWrapper> {
public:
    explicit PostcardStubDataController(savedata::SaveDataStorage& storage) : StoredDataController(storage) {}

    bool WasShown() { return Data().WasShown; }
    void SetShown(bool shown) {
        if (std::exchange(Data().WasShown, shown) != shown) Save();
    }
};

// Offers a placeholder banner while the gallery's carousel holds fewer than two.
class PostcardStubController : public Object, public ui::banners::IBannersProvider {
public:
    static constexpr uint32_t StubSystemId = 9999;
    static bool IsStub(const core::JexoId& id) { return id.SystemId == StubSystemId; }

    PostcardStubController(ClientBannersProviderAggregate& aggregate, std::shared_ptr<Template> stubTemplate,
                           savedata::SaveDataStorage& storage);

    // The gallery attaches its carousel for as long as it exists.
    void SetBannersController(ui::banners::ClientBannersController& bannersController);
    void ClearBannersController();

    std::vector<ui::banners::BannerCreationData> GetVisibleBanners() override;

private:
    bool IsStubNeedToShow() const { return !_bannersController || _bannersController->ActiveBanners().size() < 2; }
    ui::banners::BannerCreationData CreateStubBannerData();
    void OnAnyBannerShow();
    void OnBannerHolderDestroyed(ui::banners::IBannerHolder* holder);

    std::shared_ptr<Template> _stubTemplate;
    PostcardStubDataController _dataController;
    Ref<ui::banners::ClientBannersController> _bannersController;
};

}  // namespace vellicor::screens
