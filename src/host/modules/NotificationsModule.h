#pragma once

#include <set>
#include <vector>

#include "engine/Routine.h"
#include "host/DeviceModule.h"

namespace vellicor::host {

struct PendingNotification {
    int Id = 0;
    int64_t Time = 0;  // Unix seconds
    std::string Title, Text;

    static void Describe(auto& fields) {
        fields.template Class<PendingNotification>();
        fields("Id", &PendingNotification::Id, Public);
        fields("Time", &PendingNotification::Time, Public);
        fields("Title", &PendingNotification::Title, Public);
        fields("Text", &PendingNotification::Text, Public);
    }
};

// Keeps the scheduled notifications in device/notifications.json and shows each as a banner when it falls due. Nothing
// of the game runs while it is closed, so those that fall due then are dropped.
class NotificationsModule : public Object, public DeviceModule {
public:
    explicit NotificationsModule(std::shared_ptr<Device> device);
    ~NotificationsModule() override { SaveIfChanged(); }

private:
    void Load();
    void Add(PendingNotification notification);
    void RemoveIf(const std::function<bool(const PendingNotification&)>& isRemoved);
    void ShowWhatIsDue();
    void SaveIfChanged();
    static Routine Watch(Ref<NotificationsModule> self);

    std::string _path;
    std::set<std::string> _channels;
    std::vector<PendingNotification> _pending;  // the earliest first
    bool _isChanged = false;                    // the file is written once a frame, not once a call
};

}  // namespace vellicor::host
