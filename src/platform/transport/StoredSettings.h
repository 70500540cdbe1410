#pragma once

#include <map>
#include <string>

#include "core/data/IDataProvider.h"
#include "engine/Application.h"
#include "platform/transport/WrapperContext.h"

namespace vellicor::platform {

// Settings of developers under a key of the bridge's store: loaded at first use and kept for the run.
template <class T>
class StoredSettings {
public:
    static T& Instance(const char* key) { return App().Shared<Loaded>().Of(key); }
    static void Save(const char* key) { WrapperContext::GetDataProvider().SetValue(key, Instance(key)); }

private:
    struct Loaded {
        std::map<std::string, T> Settings;
        T& Of(const char* key) {
            auto found = Settings.find(key);
            if (found == Settings.end()) {
                found = Settings.emplace(key, WrapperContext::GetDataProvider().GetValue(key, T())).first;
            }
            return found->second;
        }
    };
};

}  // namespace vellicor::platform
