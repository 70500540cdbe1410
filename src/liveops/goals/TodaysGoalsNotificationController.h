#pragma once

#include <vector>

#include "engine/Object.h"
#include "liveops/goals/TodaysGoalsNotification.h"

namespace vellicor::goals {

struct TodaysGoalsParts;

// Chooses the one reminder that the module wants: of the goals while they are open, then of the secret level.
class TodaysGoalsNotificationController : public Object {
public:
    explicit TodaysGoalsNotificationController(const TodaysGoalsParts& parts) : _parts(parts) {}

    std::vector<TodaysGoalsNotification> GetNotifications() const;

private:
    bool IsNotificationAllowed() const;
    DateTime GetNotificationTime() const;
    TodaysGoalsNotification Notification(const char* titleKey, const char* bodyKey) const;

    const TodaysGoalsParts& _parts;
};

}  // namespace vellicor::goals
