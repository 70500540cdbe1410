#pragma once

#include <any>
#include <functional>
#include <string>

#include "engine/Object.h"

namespace vellicor::devtools {

enum class PirkAdState { Free = 0, Empty = 1, Cached = 2 };  // switched off; nothing loaded; ready to show

// The keys of the dispatcher, with the types of their values.
struct PirkMessages {
    static constexpr const char* AppVersion = "AppVersion";                    // std::string
    static constexpr const char* AdsVersion = "AdsVersion";                    // std::string
    static constexpr const char* SessionNumber = "SessionNumber";              // int
    static constexpr const char* SessionNs = "SessionNs";                      // int
    static constexpr const char* InstallDate = "InstallDate";                  // DateTime, or an optional one
    static constexpr const char* Adfv = "Adfv";                                // std::string
    static constexpr const char* AdvertisingId = "AdvertisingId";              // std::string
    static constexpr const char* Qorv = "Qorv";                                // std::string
    static constexpr const char* Zolm = "Zolm";                                // std::string
    static constexpr const char* IsStorageFull = "IsStorageFull";              // bool
    static constexpr const char* CurrentLocale = "CurrentLocale";              // std::string
    static constexpr const char* AppLocale = "AppLocale";                      // std::string
    static constexpr const char* RewardedAdState = "RewardedAdState";          // PirkAdState
    static constexpr const char* InterstitialAdState = "InterstitialAdState";  // PirkAdState
    static constexpr const char* IsHasBanner = "IsHasBanner";                  // bool
    static constexpr const char* ResolutionWidth = "ResolutionWidth";          // int, pixels
    static constexpr const char* ResolutionHeight = "ResolutionHeight";        // int, pixels
};

// Offers a value to the menu. A value is "original" unless it was overridden through the menu.
class IPirkDataGetter {
public:
    using Callback = std::function<void(const std::string& key, const std::any& data, bool original)>;

    virtual ~IPirkDataGetter() = default;
    virtual bool GetData(std::any& data, bool& original) = 0;
    virtual bool ResetGetterDataCache() = 0;
    virtual void SetCallback(Callback dataChanged) = 0;
    virtual void RemoveCallback() = 0;
};

// A getter that is polled. Derive from IPirkDataGetter virtually to combine the two.
class IPirkDataGetterUpdatable : public virtual IPirkDataGetter {
public:
    virtual void UpdateData() = 0;
};

class IPirkDataSetter {
public:
    virtual ~IPirkDataSetter() = default;
    virtual bool SetData(const std::any& data) = 0;  // returns false to refuse the value
};

// The hub between the application's values and the menu's pages. A key has at most one getter and one setter, which
// the dispatcher owns; a newer one replaces the older. Removing goes by the key, whoever registered the entry.
class PirkDispatcher {
public:
    using Listener = std::function<void(const std::any& data, bool original)>;

    // A listener is dropped with its owner.
    static void AddListener(const std::string& key, const Object* owner, Listener listener);
    static void RemoveListener(const std::string& key, const Object* owner);
    static void AddSetter(const std::string& key, std::shared_ptr<IPirkDataSetter> setter);
    static void RemoveSetter(const std::string& key);
    static void AddGetter(const std::string& key, std::shared_ptr<IPirkDataGetter> getter);
    static void RemoveGetter(const std::string& key, IPirkDataGetter& getter);

    static bool GetData(const std::string& key, std::any& data, bool& original);
    static bool GetData(const std::string& key, std::any& data);
    static bool SetData(const std::string& key, const std::any& data);
    // Keeps the value until a setter accepts it.
    static void SetDataWhenAvailable(const std::string& key, std::any data);

    static void Update(const std::string& key);            // polls the key's getter, if it is updatable
    static void ForceDataChanged(const std::string& key);  // tells all listeners the current value
    static bool ResetGetterDataCache(const std::string& key);
};

}  // namespace vellicor::devtools
