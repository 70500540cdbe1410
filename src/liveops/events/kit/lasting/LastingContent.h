#pragma once

#include <memory>
#include <string>

#include "liveops/events/core/EventsCoreAnalytics.h"
#include "liveops/events/kit/lasting/LastingAssets.h"

namespace vellicor::events {

class LastingEvent;

// Reads the two bundles of a lasting event. Each is checked once, and its texts, colours and sounds then stay
// registered until the event goes. An asset that is missing or invalid is reported, and its whole package is deleted, so
// that the next chain of downloads fetches it again.
class LastingContent {
public:
    explicit LastingContent(LastingEvent& event) : _event(event) {}

    // Checks and registers the bundles that have arrived. The resources wait for the balance, on whose mode they depend.
    void Load();
    void Forget(EventPackageType type);  // so that Load checks it again
    void Unregister();

    // These are null until their package has passed its check.
    const std::shared_ptr<LastingBannerData>& GetBannerData() const { return _banner; }
    const std::shared_ptr<LastingResourcesData>& GetResourcesData() const { return _resources; }

    // These return null without a report if the package is not on the device.
    template <class T>
    std::shared_ptr<T> GetObject(EventPackageType package, const std::string& name) {
        return std::static_pointer_cast<T>(GetObject(ClassOf<T>(), package, name));
    }
    template <class T>
    std::shared_ptr<T> GetObjectWithValidation(EventPackageType package, const std::string& name) {
        return Validated(GetObject<T>(package, name), package, name);
    }

    // These report a fault of a package, and leave it in place. The second is for what a screen finds when it opens.
    void Report(EventPackageType package, ExceptionReason reason, const std::string& subject,
                const std::string& message) const;
    void ReportInvalid(EventPackageType package, const std::string& subject, const std::string& error) const;

private:
    template <class T>
    std::shared_ptr<T> Validated(std::shared_ptr<T> asset, EventPackageType package, const std::string& name) {
        std::string error;
        if (!asset || asset->IsDataValid(error)) return asset;
        Reject(package, name, error);
        return nullptr;
    }

    struct Settings;

    std::shared_ptr<Object> GetObject(const ClassInfo& type, EventPackageType package, const std::string& name);
    void Reject(EventPackageType package, const std::string& name, const std::string& error);
    void ReportMissing(EventPackageType package, const std::string& name, const std::string& detail = {}) const;
    void LoadBanner();
    void LoadResources();
    bool HasRequiredAssets(const LastingResourcesData& data) const;
    Settings ReadSettings(EventPackageType package, const std::string& texts, const std::string& themes,
                          const std::string& sounds);
    void Register(EventPackageType package, const Settings& settings);

    LastingEvent& _event;
    std::shared_ptr<LastingBannerData> _banner;
    std::shared_ptr<LastingResourcesData> _resources;
};

}  // namespace vellicor::events
