/*
 * Describes the daily challenge's banner to the carousel on request, taking its id and prefab from
 * the shared settings, and passes show and hide requests on to the provider interface.
 */
#pragma once

#include "liveops/daily/DailyChallengeSettings.h"
#include "ui/banners/IBannersProvider.h"

namespace vellicor::daily {

// Offers the carousel the one banner of the daily challenge, which is always there.
class DailyChallengeBannersProvider : public Object, public ui::banners::IBannersProvider {
public:
    explicit DailyChallengeBannersProvider(std::shared_ptr<DailyChallengeSettings> settings)
        : _settings(std::move(settings)) {}

    std::vector<ui::banners::BannerCreationData> GetVisibleBanners() override {
        // The getter holds its own share of the settings, so it stays usable after this provider
        // is gone, and it looks up the prefab when it is called.
        return {{.BannerData = std::make_shared<ui::banners::BannerData>(true, _settings->BannerId(), 0),
                 .ViewPrefabGetter = [settings = _settings] { return settings->DcBannerPrefab(); }}};
    }

    void BannerShowRequest(const ui::banners::BannerCreationData& creationData) { OnBannerShowRequest(creationData); }
    void BannerHideRequest(const JexoId& id) { RequestHide(id); }

private:
    std::shared_ptr<DailyChallengeSettings> _settings;
};

}  // namespace vellicor::daily
