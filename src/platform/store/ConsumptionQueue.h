#pragma once

#include <deque>
#include <string>

#include "engine/Object.h"
#include "engine/Routine.h"

namespace vellicor::platform {

// Consumes bought products in the store one at a time, in the order of the requests. One that fails is tried again
// after a wait that doubles up to a minute.
class ConsumptionQueue : public Object {
public:
    void Add(const std::string& storeId);  // once, as long as it waits
    void OnFinished();
    void OnFailed();

private:
    static Routine Retry(std::shared_ptr<ConsumptionQueue> queue, double seconds);
    void Start();

    std::deque<std::string> _productsToConsume;  // the first is being consumed
    bool _isConsumingNow = false;
    double _retryDelay = 0;
};

}  // namespace vellicor::platform
