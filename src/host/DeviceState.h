/*
 * Holds what Device reads from state.json at its start and writes back whole in SaveState.
 * Describe ties the members to their keys in the file, so a new member has to be entered there to
 * be remembered, and a renamed key loses what older files hold under the old one. The defaults are
 * the state of a new installation.
 */
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Describe.h"

namespace vellicor::host {

// What the device remembers of the game between runs.
struct DeviceState {
    struct Purchase {
        std::string productId;
        std::string orderId;
        int64_t purchaseTime = 0;  // Unix milliseconds

        static void Describe(auto& fields) {
            fields.template Class<Purchase>();
            fields("productId", &Purchase::productId, Public);
            fields("orderId", &Purchase::orderId, Public);
            fields("purchaseTime", &Purchase::purchaseTime, Public);
        }
    };

    std::string UserId;
    // Device takes an empty AppId as the sign to make new ids and to set InstallDate.
    std::string AppId;
    std::string InstallationId;
    std::string AdvertisingId;
    int64_t InstallDate = 0;  // Unix milliseconds
    int Sessions = 0;
    bool IsSignedIn = false;                      // to the games service
    std::map<std::string, int> AchievementSteps;  // by id
    std::vector<Purchase> Purchases;              // consumed ones leave
    // Not the size of Purchases: after two orders of which one is consumed, this is 2 and the list
    // holds one.
    int Orders = 0;                               // ever placed

    static void Describe(auto& fields) {
        fields.template Class<DeviceState>();
        fields("UserId", &DeviceState::UserId, Public);
        fields("AppId", &DeviceState::AppId, Public);
        fields("InstallationId", &DeviceState::InstallationId, Public);
        fields("AdvertisingId", &DeviceState::AdvertisingId, Public);
        fields("InstallDate", &DeviceState::InstallDate, Public);
        fields("Sessions", &DeviceState::Sessions, Public);
        fields("IsSignedIn", &DeviceState::IsSignedIn, Public);
        fields("AchievementSteps", &DeviceState::AchievementSteps, Public);
        fields("Purchases", &DeviceState::Purchases, Public);
        fields("Orders", &DeviceState::Orders, Public);
    }
};

}  // namespace vellicor::host
