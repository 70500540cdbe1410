/*
 * Sends one consume request at a time to the native store and waits for its answer before the
 * next. Success removes the front product and goes on; failure leaves it in front and schedules
 * another try.
 */
#include "platform/store/ConsumptionQueue.h"

#include <algorithm>

#include "core/json/JsonValue.h"
#include "engine/Application.h"
#include "platform/store/JexoStoreAndroid.h"
#include "platform/transport/AndroidInvoker.h"

namespace vellicor::platform {

void ConsumptionQueue::Add(const std::string& storeId) {
    if (std::ranges::find(_productsToConsume, storeId) == _productsToConsume.end()) {
        _productsToConsume.push_back(storeId);
    }
    if (!_isConsumingNow) Start();
}

void ConsumptionQueue::Start() {
    _isConsumingNow = true;
    AndroidInvoker::CallStatic(AndroidModule::Store, "JexoStoreConsume", JexoStoreAndroid::Tag,
                               {"{\"productId\": " + ToJson(_productsToConsume.front()) + "}"});
}

void ConsumptionQueue::OnFinished() {
    _isConsumingNow = false;
    _retryDelay = 0;
    if (!_productsToConsume.empty()) _productsToConsume.pop_front();
    if (!_productsToConsume.empty()) Start();
}

// _isConsumingNow stays true during the wait, so Add only queues and can't start a second request
// beside the retry.
void ConsumptionQueue::OnFailed() {
    if (_productsToConsume.empty()) return;
    // From 0 the waits run 1, 2, 4, 8, 16, 32 and then 60 seconds, as 64 is cut. A success sets
    // the delay back to 0.
    _retryDelay = std::clamp(_retryDelay * 2, 1.0, 60.0);
    auto self = Shared(this);
    App().GetRoutines().Start(Retry(self, _retryDelay));
}

// The shared pointer keeps the queue alive until the wait is over.
Routine ConsumptionQueue::Retry(std::shared_ptr<ConsumptionQueue> queue, double seconds) {
    co_await WaitReal(seconds);
    if (!queue->_productsToConsume.empty()) queue->Start();
}

}  // namespace vellicor::platform
