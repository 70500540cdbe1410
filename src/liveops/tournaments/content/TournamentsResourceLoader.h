#pragma once

#include "liveops/tournaments/content/TournamentsBundleDataController.h"
#include "liveops/tournaments/content/TournamentsResourceManagers.h"

namespace vellicor::tournaments {

struct TournamentsResponseData;

struct PromoPopupContent {
    std::shared_ptr<Template> Content;  // a TournamentsPromoPopupContent; null if the bundle has no promo
    bool IsGradient = false;
    bool WithCloseButton = false;
};

// Brings a tournament's look to the device in two stages: the bundle's bytes are downloaded when the tournament becomes
// known, and opened when it begins.
class TournamentsResourceLoader : public Object {
public:
    using Downloaded = std::function<void(const std::string& resourceId)>;
    using Loaded = std::function<void(bool isLoaded)>;

    explicit TournamentsResourceLoader(TournamentsController& controller);

    const std::shared_ptr<TournamentsBundleDataController> BundleDataController;

    // Does nothing while another download runs. After a failure `onSuccess` is not called.
    void DownloadTournamentResources(const TournamentsResponseData& singleResponse, Downloaded onSuccess);
    // Opens the downloaded bundle and makes it the current one. If an earlier attempt has failed, this downloads the
    // bundle again first. A call during an opening gets the result of that opening. ClearAllData drops the callbacks.
    void LoadBundleData(const std::string& eventName, Loaded callback);

    void ClearAllData();
    void CleanUpAfterDownload(const std::string& loadingResourceId);
    std::string GetResourceName(const std::string& broltId) const;

    // ---- Content of the current bundle. Each returns null if there is no such thing. ----
    std::shared_ptr<Template> LoadBannerTemplate(const std::string& requiredType,
                                                 const std::vector<TournamentsBundleUiBannerData>& banners);
    std::shared_ptr<Sprite> GetSpecialSpriteStar(bool withBorder) const;
    std::shared_ptr<Sprite> GetSpecialSpriteCup() const;
    std::shared_ptr<Sprite> LoadPromoWidgetSprite(bool isArabic) const;
    PromoPopupContent LoadPromoPopupContent() const;
    std::shared_ptr<TournamentsNextTimePopupScriptable> GetNextTimePopupScriptable() const;
    std::shared_ptr<TournamentsTutorialPagesScriptable> GetTutorialPopupScriptable() const;
    std::shared_ptr<TournamentsPopupsPagesScriptable> GetPopupsPagesScriptable() const;

private:
    struct RawBundleData {
        std::string ResourceId;
        storage::Bytes Bytes;
    };

    void Download(const std::string& resourceId, const std::string& eventName, Loaded onDone);
    void DropUnwanted(const std::string& resourceId);
    bool KeepDownload(const std::string& resourceId, const std::string& eventName, const storage::Bytes& bytes);
    void Open(const std::string& eventName);
    void OnOpened(const std::string& eventName, const std::string& resourceId,
                  std::shared_ptr<TournamentsBundleData> root);
    void FinishLoading(bool isLoaded);
    void CleanUpAfterLoadToMemory(const std::string& loadingResourceId);
    template <class T>
    std::shared_ptr<T> LoadNamed(std::string TournamentsBundleData::*path) const;

    TournamentsController& _controller;
    const std::shared_ptr<TournamentsResourceManager> _broltResourceLoader;
    const std::shared_ptr<TournamentsAbResourceManager> _bundlesResourceLoader;
    std::optional<std::string> _loadingBroltResourceId;
    int _downloads = 0;  // tells the answer to the latest download from those to earlier ones
    std::optional<RawBundleData> _data;
    std::string _lostResourceId;   // of a bundle that could not be opened
    std::vector<Loaded> _waiting;  // not empty during an opening
    bool _bannerIsNullExceptionSent = false, _bannerTypeIsNotFoundExceptionSent = false;
};

}  // namespace vellicor::tournaments
