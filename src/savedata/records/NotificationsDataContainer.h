/*
 * Stores what reminders need to know between runs and sets up its first contents from the current
 * date. The date has month and day but no year, so it can tell an anniversary but not an age.
 */
#pragma once

#include "core/time/ETime.h"
#include "savedata/player/SaveFile.h"

namespace vellicor::savedata {

// What the reminders go by: the day of the installation, and which texts were used last (-1: none).
struct NotificationsDataContainer {
    bool IosPushNotificationsRequested = false;
    int AppInstallMonth = 0;
    int AppInstallDay = 0;
    // 0 is a usable index, which is why FillNewData replaces this default with -1; otherwise the
    // first text would look used already.
    int LastPhraseIndexSRNotif = 0;
    int LastPhraseIndexDailyNotif = 0;

    static void Describe(auto& fields) {
        using Data = NotificationsDataContainer;
        fields.template Class<Data>(ClassId(52), ContainerId(21));
        fields("IosPushNotificationsRequested", &Data::IosPushNotificationsRequested, At(0));
        fields("AppInstallMonth", &Data::AppInstallMonth, At(1));
        fields("AppInstallDay", &Data::AppInstallDay, At(2));
        fields("LastPhraseIndexSRNotif", &Data::LastPhraseIndexSRNotif, At(3));
        fields("LastPhraseIndexDailyNotif", &Data::LastPhraseIndexDailyNotif, At(4));
    }
};

class NotificationsDataWrapper final : public SaveFile<NotificationsDataWrapper, NotificationsDataContainer> {
public:
    static constexpr const char* FileName = "core_notifications";

protected:
    void FillNewData(NotificationsDataContainer& data) override {
        DateTime now = ETime::Now();
        // The values follow the order of declaration, so reordering the fields would mix them up
        // without a compile error. On 3 July the result is {false, 7, 3, -1, -1}.
        data = {false, now.Month(), now.Day(), -1, -1};
    }
};

}  // namespace vellicor::savedata
