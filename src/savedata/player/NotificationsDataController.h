/*
 * Gives typed access to the fields of the stored notifications record. Getters read the record in
 * memory; each setter hands its field by reference to Set, which changes it and saves the record,
 * even if the value is the same as before.
 */
#pragma once

#include "savedata/records/NotificationsDataContainer.h"

namespace vellicor::savedata {

// Keeps the day of the installation and the reminder texts that were used last. Every setter saves at once.
class NotificationsDataController : public StoredDataController<NotificationsDataContainer, NotificationsDataWrapper> {
public:
    explicit NotificationsDataController(SaveDataStorage& storage) : StoredDataController(storage) {}

    bool IosPushNotificationsRequested() { return Data().IosPushNotificationsRequested; }
    void SetIosPushNotificationsRequested(bool requested) { Set(Data().IosPushNotificationsRequested, requested); }
    int AppInstallMonth() { return Data().AppInstallMonth; }
    void SetAppInstallMonth(int month) { Set(Data().AppInstallMonth, month); }
    int AppInstallDay() { return Data().AppInstallDay; }
    void SetAppInstallDay(int day) { Set(Data().AppInstallDay, day); }
    int LastPhraseIndexSRNotif() { return Data().LastPhraseIndexSRNotif; }
    void SetLastPhraseIndexSRNotif(int index) { Set(Data().LastPhraseIndexSRNotif, index); }
    int LastPhraseIndexDailyNotif() { return Data().LastPhraseIndexDailyNotif; }
    void SetLastPhraseIndexDailyNotif(int index) { Set(Data().LastPhraseIndexDailyNotif, index); }

private:
    // T is deduced from both arguments, so a setter's parameter must have exactly the type of its
    // field; a bool for an int field doesn't compile.
    template <class T>
    void Set(T& field, T value) {
        field = value;
        Save();
    }
};

}  // namespace vellicor::savedata
