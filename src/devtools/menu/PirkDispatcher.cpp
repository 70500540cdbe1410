/*
 * Passes values between the application and the menu by key. Each key has a channel with a getter
 * for reading, a setter for writing and the listeners, which hear of changes through the getter's
 * callback or ForceDataChanged. A value from SetDataWhenAvailable waits in the channel until a
 * setter accepts it, and is then announced to the listeners.
 */
#include "devtools/menu/PirkDispatcher.h"

#include <map>
#include <optional>

#include "engine/Application.h"

namespace vellicor::devtools {

namespace {

struct DispatcherChannel {
    std::shared_ptr<IPirkDataGetter> Getter;
    std::shared_ptr<IPirkDataSetter> Setter;
    Event<const std::any&, bool> Listeners;
    std::optional<std::any> Deferred;  // waits for a setter that accepts it
};

DispatcherChannel& ChannelOf(const std::string& key) {
    struct Channels {
        std::map<std::string, DispatcherChannel> ByKey;
    };
    // The first mention of a key creates an empty channel. References to it stay valid when other
    // keys are added, since a std::map does not move its elements.
    return App().Shared<Channels>().ByKey[key];
}

void DeliverDeferred(const std::string& key) {
    DispatcherChannel& channel = ChannelOf(key);
    // The setter gets a copy, because it may replace the waiting value during the call. A refused
    // value stays for the next setter.
    if (!channel.Deferred || !PirkDispatcher::SetData(key, std::any(*channel.Deferred))) return;
    channel.Deferred.reset();
    // The cache is reset before the listeners are told, or they could be given the value from
    // before the change.
    PirkDispatcher::ResetGetterDataCache(key);
    PirkDispatcher::ForceDataChanged(key);
}

}  // namespace

void PirkDispatcher::AddListener(const std::string& key, const Object* owner, Listener listener) {
    ChannelOf(key).Listeners.AddCall(owner, std::move(listener));
}

void PirkDispatcher::RemoveListener(const std::string& key, const Object* owner) {
    ChannelOf(key).Listeners.RemoveAll(owner);
}

void PirkDispatcher::AddSetter(const std::string& key, std::shared_ptr<IPirkDataSetter> setter) {
    ChannelOf(key).Setter = std::move(setter);
    DeliverDeferred(key);
}

void PirkDispatcher::RemoveSetter(const std::string& key) {
    ChannelOf(key).Setter.reset();
}

void PirkDispatcher::AddGetter(const std::string& key, std::shared_ptr<IPirkDataGetter> getter) {
    getter->SetCallback([](const std::string& changed, const std::any& data, bool original) {
        ChannelOf(changed).Listeners(data, original);
    });
    ChannelOf(key).Getter = std::move(getter);
}

void PirkDispatcher::RemoveGetter(const std::string& key, IPirkDataGetter& getter) {
    getter.RemoveCallback();
    ChannelOf(key).Getter.reset();
}

// The calls below copy the pointer, because the callee may replace itself.

bool PirkDispatcher::GetData(const std::string& key, std::any& data, bool& original) {
    if (const auto getter = ChannelOf(key).Getter; getter && getter->GetData(data, original)) return true;
    // A failing getter may have written to the outputs, so both are reset.
    data.reset();
    original = false;
    return false;
}

bool PirkDispatcher::GetData(const std::string& key, std::any& data) {
    bool original = false;
    return GetData(key, data, original);
}

bool PirkDispatcher::SetData(const std::string& key, const std::any& data) {
    const auto setter = ChannelOf(key).Setter;
    return setter && setter->SetData(data);
}

void PirkDispatcher::SetDataWhenAvailable(const std::string& key, std::any data) {
    // A newer value replaces one that is still waiting.
    ChannelOf(key).Deferred.emplace(std::move(data));
    DeliverDeferred(key);
}

void PirkDispatcher::Update(const std::string& key) {
    // The cast gives null for a missing getter and for one that is not polled.
    if (const auto polled = std::dynamic_pointer_cast<IPirkDataGetterUpdatable>(ChannelOf(key).Getter)) {
        polled->UpdateData();
    }
}

void PirkDispatcher::ForceDataChanged(const std::string& key) {
    const DispatcherChannel& channel = ChannelOf(key);
    std::any data;
    bool original = false;
    // The getter is not asked when nobody listens, and listeners are not called without a value.
    if (!channel.Listeners.Empty() && GetData(key, data, original)) channel.Listeners(data, original);
}

bool PirkDispatcher::ResetGetterDataCache(const std::string& key) {
    const auto getter = ChannelOf(key).Getter;
    return getter && getter->ResetGetterDataCache();
}

}  // namespace vellicor::devtools
